namespace LanternDrift.Engine.Drawing;

/// <summary>
/// A picture with something in every pass that a fight can fill. A driver compiles a shader when it first draws with
/// it, and again for each other state; without a graphics card that takes longer than several frames.
/// </summary>
internal static class Rehearsal
{
    /// <summary>In cells from the eye: in sight, so that no driver can skip it. The real picture wipes it out.</summary>
    private const float Distance = 20;

    public static void Fill(DrawList list, in View view)
    {
        var place = view.Facing(view.Eye + view.Ahead * Distance, width: 1, height: 1);
        MeshInstance speck = new(place, Vector4.One, default);

        list.Begin(view);
        list.Solids.Add(Mesh.Square, speck);
        list.Crowds.Add(Mesh.Square, speck);
        list.GivingWay.Add(Mesh.Square, speck);
        list.Dissolving.Add(Mesh.Square, speck);
        foreach (var kind in Enum.GetValues<QuadKind>())
        {
            // The other passes of quads draw in the state of one of these two.
            list.Glows.Add(kind, place, Vector4.One);
            list.Over.Add(kind, place, Vector4.One);
        }
    }
}
