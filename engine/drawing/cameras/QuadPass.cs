namespace LanternDrift.Engine.Drawing;

/// <summary>Quads, kind after kind in the order of <see cref="QuadKind"/>, and those of a kind as they came.</summary>
internal sealed class QuadPass : Pass
{
    private readonly Batch[] _byKind = [.. Enum.GetValues<QuadKind>().Select(kind => new Batch(Mesh.Square, kind))];

    /// <param name="adds">At 0 the quad covers what lies behind it, at 1 it only adds light.</param>
    public void Add(QuadKind kind, in Matrix4x4 place, Vector4 colour, float first = 0, float second = 0, float adds = 0)
    {
        var batch = _byKind[(int)kind];
        if (batch.Instances.Count == 0) Batches.Insert(KindsBefore(kind), batch);

        batch.Instances.Add(MeshInstance.SeeThrough(place, colour, new(first, second), adds));
    }

    private int KindsBefore(QuadKind kind)
    {
        var count = 0;
        while (count < Batches.Count && Batches[count].Kind < kind)
            count++;

        return count;
    }
}
