using System.Runtime.InteropServices;

namespace LanternDrift.Engine.Drawing;

/// <summary>A band through points of the world, facing the camera: a line, a ring, or its object's trail.</summary>
[Tag("ribbon")]
public sealed class Ribbon : Drawable
{
    // In cells.
    private const float ShortestStep = 0.05f;
    private const float WidestSeam = 0.001f;

    private readonly Mesh _mesh = new();
    private readonly Queue<double> _laidAt = [];

    /// <summary>Where the last point is the first again, the band closes without a seam.</summary>
    public List<Vector3> Points { get; } = [];

    /// <summary>From the first point to the last; a trail ends at its object.</summary>
    [Bound] public Curve Width { get; set; } = new(0.1f);

    [Bound] public Curve Alpha { get; set; } = new(1);

    [Bound] public float Adds { get; set; }

    /// <summary>Above 0 it lays its own points where its object goes, and each stays for this many seconds.</summary>
    [Bound] public float Trail { get; set; }

    internal override void Draw(DrawList list)
    {
        var points = CollectionsMarshal.AsSpan(Points);
        if (points.Length < 2) return;
        _mesh.Clear();
        var (left, right) = Edges(points, 0, list.View.Eye);
        for (var i = 1; i < points.Length; i++)
        {
            var (nextLeft, nextRight) = Edges(points, i, list.View.Eye);
            _mesh.Add(left, right, nextRight);
            _mesh.Add(left, nextRight, nextLeft);
            left = nextLeft;
            right = nextRight;
        }

        list.Shapes.Add(_mesh, MeshInstance.SeeThrough(Matrix4x4.Identity, Tint, adds: Adds));
    }

    protected internal override void OnLateUpdate()
    {
        if (Trail <= 0) return;
        while (_laidAt.TryPeek(out var time) && Time.WorldNow - time > Trail)
        {
            _laidAt.Dequeue();
            if (Points.Count > 0) Points.RemoveAt(0);
        }

        if (Points is [.., var last] && Vector3.Distance(last, SceneObject.Position) < ShortestStep) return;
        Points.Add(SceneObject.Position);
        _laidAt.Enqueue(Time.WorldNow);
    }

    /// <summary>From the point before to the one after.</summary>
    private static Vector3 WayAt(ReadOnlySpan<Vector3> points, int index)
    {
        var last = points.Length - 1;
        var isEnd = index == 0 || index == last;
        if (isEnd && Vector3.Distance(points[0], points[last]) < WidestSeam) return points[1] - points[last - 1];

        return points[Math.Min(index + 1, last)] - points[Math.Max(index - 1, 0)];
    }

    private (Vertex Left, Vertex Right) Edges(ReadOnlySpan<Vector3> points, int index, Vector3 eye)
    {
        var share = (float)index / (points.Length - 1);
        var across = Vector3.Cross(WayAt(points, index), points[index] - eye);
        if (across != default) across = Vector3.Normalize(across) * Width.At(share) / 2;

        Vector4 colour = new(Vector3.One, 1 - Alpha.At(share));
        return (new(points[index] - across, default, colour), new(points[index] + across, default, colour));
    }
}
