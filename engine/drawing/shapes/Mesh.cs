using System.Runtime.InteropServices;

namespace LanternDrift.Engine.Drawing;

/// <summary>
/// A corner of a triangle. On a lit mesh the colour's fourth number is the share that shines by itself, and from .5 up
/// the corner gets no outline; on a see-through mesh it is the share that has faded.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector4 Colour)
{
    /// <summary>Where the outline grows to: shared by all triangles that meet here, or it would tear at hard edges.</summary>
    public Vector3 Outward { get; init; } = Normal;
}

/// <summary>Triangles. The graphics card gets them when they are first drawn, and again after a change.</summary>
public sealed class Mesh
{
    internal static readonly Vector4 White = new(1, 1, 1, 0);

    /// <summary>A corner of which this share shines, or more, gets no outline. As in outline.vert.</summary>
    internal const float Bare = 0.5f;

    private readonly List<Vertex> _corners = [];

    public int Triangles => _corners.Count / 3;

    internal ReadOnlySpan<Vertex> Corners => CollectionsMarshal.AsSpan(_corners);

    internal int Version { get; private set; }

    /// <summary>False where all of it shines, as a spark does.</summary>
    internal bool HasOutline { get; private set; }

    /// <summary>From -1 to 1 in x and y.</summary>
    internal static Mesh Square { get; } = MakeSquare();

    /// <summary>One of the library's solids. It is shared, so don't change it.</summary>
    public static Mesh Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Solids, "solid", name);

    /// <summary>Replaces all triangles. Three indices make one; it is seen from the side where they run clockwise.</summary>
    public void Set(ReadOnlySpan<Vector3> points, ReadOnlySpan<int> indices)
    {
        if (indices.Length % 3 != 0 || indices.ContainsAnyExceptInRange(0, points.Length - 1))
            throw new ArgumentException($"Indices come in threes and lie below {points.Length}.", nameof(indices));

        Clear();
        for (var i = 0; i < indices.Length; i += 3)
        {
            var a = points[indices[i]];
            var b = points[indices[i + 1]];
            var c = points[indices[i + 2]];
            AddFacet(a, b, c, Vector3.Cross(b - a, c - a), White);
        }
    }

    public void Clear()
    {
        _corners.Clear();
        HasOutline = false;
        Version++;
    }

    /// <summary>Turns the triangle so that its front looks along the normals.</summary>
    internal void Add(in Vertex a, in Vertex b, in Vertex c)
    {
        var front = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
        var swap = Vector3.Dot(front, a.Normal + b.Normal + c.Normal) > 0;
        _corners.Add(a);
        _corners.Add(swap ? c : b);
        _corners.Add(swap ? b : c);
        HasOutline |= a.Colour.W < Bare || b.Colour.W < Bare || c.Colour.W < Bare;
        Version++;
    }

    /// <summary>One normal for the whole triangle: it shows as a facet.</summary>
    internal void AddFacet(Vector3 a, Vector3 b, Vector3 c, Vector3 outward, Vector4 colour)
    {
        var normal = Vector3.Cross(b - a, c - a);
        if (normal.LengthSquared() < 1e-10f) return;

        normal = Vector3.Normalize(normal);
        if (Vector3.Dot(normal, outward) < 0) normal = -normal;

        Add(new(a, normal, colour), new(b, normal, colour), new(c, normal, colour));
    }

    internal void Add(Mesh piece, Matrix4x4 place, Vector3 colour, float shine = 0)
    {
        if (!Matrix4x4.Invert(place, out var back)) return;
        var forNormals = Matrix4x4.Transpose(back);
        Vertex Moved(in Vertex v) => new(
            Vector3.Transform(v.Position, place),
            Vector3.Normalize(Vector3.TransformNormal(v.Normal, forNormals)),
            new(v.Colour.AsVector3() * colour, MathF.Max(v.Colour.W, shine)));

        var corners = piece.Corners;
        for (var i = 0; i < corners.Length; i += 3)
            Add(Moved(corners[i]), Moved(corners[i + 1]), Moved(corners[i + 2]));
    }

    internal void CloseOutline()
    {
        // Corners that are this near count as one. Where their normals all but cancel out, each keeps its own.
        const float stepsInCell = 1000;
        const float leastSum = 0.1f;
        static Vector3 Key(Vector3 place) => Vector3.Round(place * stepsInCell);

        Dictionary<Vector3, Vector3> sums = [];
        foreach (var corner in _corners)
            sums[Key(corner.Position)] = sums.GetValueOrDefault(Key(corner.Position)) + corner.Normal;

        foreach (ref var corner in CollectionsMarshal.AsSpan(_corners))
        {
            var sum = sums[Key(corner.Position)];
            if (sum.Length() > leastSum) corner = corner with { Outward = Vector3.Normalize(sum) };
        }
    }

    /// <summary>Sorts the triangles into squares on the ground, so that those out of sight can be left out.</summary>
    internal Tile[] Split(float size)
    {
        Dictionary<(int, int), Mesh> tiles = [];
        var corners = Corners;
        for (var i = 0; i < corners.Length; i += 3)
        {
            var square = ((int)MathF.Floor(corners[i].Position.X / size), (int)MathF.Floor(corners[i].Position.Z / size));
            ref var tile = ref CollectionsMarshal.GetValueRefOrAddDefault(tiles, square, out _);
            tile ??= new();
            tile._corners.AddRange(corners.Slice(i, 3));
        }

        return [.. tiles.Values.Select(mesh => mesh.AsTile())];
    }

    private static Mesh MakeSquare()
    {
        Mesh square = new();
        square.Set([new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)], [0, 2, 1, 0, 3, 2]);
        return square;
    }

    private Tile AsTile()
    {
        var low = Corners[0].Position;
        var high = low;
        foreach (ref readonly var corner in Corners)
        {
            low = Vector3.Min(low, corner.Position);
            high = Vector3.Max(high, corner.Position);
        }

        return new(this, (low + high) / 2, (high - low) / 2);
    }
}

/// <summary>A part of a large still mesh and the box around it.</summary>
internal readonly record struct Tile(Mesh Mesh, Vector3 Middle, Vector3 Half);
