using System.Runtime.InteropServices;

namespace LanternDrift.Engine.Drawing;

/// <summary>Meshes, in the order in which each first came up.</summary>
internal sealed class MeshPass : Pass
{
    // Pictures after which a mesh that nobody showed leaves the graphics card.
    private const int Patience = 512;

    private readonly Dictionary<Mesh, Batch> _known = [];
    private int _picture;

    public void Add(Mesh mesh, in MeshInstance instance)
    {
        if (mesh.Triangles == 0) return;

        ref var batch = ref CollectionsMarshal.GetValueRefOrAddDefault(_known, mesh, out _);
        batch ??= new(mesh);
        if (batch.Instances.Count == 0) Batches.Add(batch);

        batch.Instances.Add(instance);
        batch.LastPicture = _picture;
    }

    public override void Clear()
    {
        base.Clear();
        _picture++;
        if (_picture % Patience == 0) ReleaseUnused();
    }

    private void ReleaseUnused()
    {
        foreach (var (mesh, batch) in _known)
        {
            if (_picture - batch.LastPicture < Patience) continue;

            batch.Buffers?.Release();
            _known.Remove(mesh);
        }
    }
}
