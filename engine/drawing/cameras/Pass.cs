using System.Runtime.InteropServices;

namespace LanternDrift.Engine.Drawing;

/// <summary>One drawn copy of a mesh: three rows of its world matrix and two vectors whose meaning the shader knows.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly struct Copy(in Matrix4x4 m, Vector4 tint, Vector4 extra)
{
    public readonly Vector4 Row0 = new(m.M11, m.M21, m.M31, m.M41);
    public readonly Vector4 Row1 = new(m.M12, m.M22, m.M32, m.M42);
    public readonly Vector4 Row2 = new(m.M13, m.M23, m.M33, m.M43);
    public readonly Vector4 Tint = tint, Extra = extra;
}

/// <summary>All copies of one mesh, drawn in one call.</summary>
internal sealed class Batch(Mesh mesh)
{
    public Mesh Mesh => mesh;

    public List<Copy> Copies { get; } = [];

    public int LastPicture { get; set; }

    /// <summary>Made by the painter when it first draws the batch.</summary>
    public BatchBuffers? Buffers { get; set; }
}

/// <summary>Meshes that are drawn in the same way, in the order in which each first came up.</summary>
internal sealed class Pass
{
    // Pictures after which a mesh that nobody showed leaves the graphics card.
    private const int Patience = 512;

    private static readonly Mesh _quad = MakeQuad();

    private readonly Dictionary<Mesh, Batch> _known = [];
    private int _picture;

    public List<Batch> Batches { get; } = [];

    public void Add(Mesh mesh, in Copy copy)
    {
        if (mesh.Triangles == 0) return;
        var batch = CollectionsMarshal.GetValueRefOrAddDefault(_known, mesh, out _) ??= new(mesh);
        if (batch.Copies.Count == 0) Batches.Add(batch);
        batch.Copies.Add(copy);
        batch.LastPicture = _picture;
    }

    /// <param name="adds">At 0 the quad covers what lies behind it, at 1 it only adds light.</param>
    public void AddQuad(in Matrix4x4 place, Vector4 colour, QuadKind kind, float first = 0, float second = 0, float adds = 0) =>
        Add(_quad, new(place, colour, new((int)kind, first, second, adds)));

    public void Clear()
    {
        foreach (var batch in Batches) batch.Copies.Clear();
        Batches.Clear();
        if (++_picture % Patience != 0) return;
        foreach (var (mesh, batch) in _known)
        {
            if (_picture - batch.LastPicture < Patience) continue;
            batch.Buffers?.Release();
            _known.Remove(mesh);
        }
    }

    private static Mesh MakeQuad()
    {
        Mesh quad = new();
        quad.Set([new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)], [0, 1, 2, 0, 2, 3]);
        return quad;
    }
}
