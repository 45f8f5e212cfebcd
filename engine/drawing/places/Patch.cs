namespace LanternDrift.Engine.Drawing;

/// <summary>A piece of the ground with a clean edge and a colour of its own: a path, a disc, a ring or a rectangle.</summary>
internal sealed class Patch
{
    /// <summary>As a share of the width that its line gives.</summary>
    private static readonly Grain _pathWidth = new(Frequency: 0.5f, Least: 0.9f, Span: 0.25f);

    private readonly string _kind;
    private readonly Vector2[] _points;
    private readonly Vector2 _at;
    private readonly Vector2 _half;
    private readonly float _radius;
    private readonly float _width;

    public Patch(DataRow row)
    {
        _kind = row.Kind;
        _points = row.Kind == "path" ? row.Points("points", 2) : [];
        _at = row.Vector("at").AsVector2();
        _half = row.Vector("size").AsVector2() / 2;
        _radius = row.Number("radius", 1);
        _width = row.Number("width", 1);
        Colour = row.Colour("color", Vector3.One);
        Sunk = row.Number("sunk", 0.05f);
    }

    public Vector3 Colour { get; }

    /// <summary>How far it lies below the ground around it.</summary>
    public float Sunk { get; }

    /// <summary>Below 0 inside.</summary>
    public float Distance(Vector2 point) => _kind switch
    {
        "disc" => (point - _at).Length() - _radius,
        "ring" => MathF.Abs((point - _at).Length() - _radius) - _width / 2,
        "rect" => DistanceFromRectangle(point),
        _ => DistanceFromLine(point) - _width / 2 * _pathWidth.At(point),
    };

    private float DistanceFromRectangle(Vector2 point)
    {
        var outside = Vector2.Abs(point - _at) - _half;
        return MathF.Max(outside.X, outside.Y);
    }

    private float DistanceFromLine(Vector2 point)
    {
        var nearest = float.MaxValue;
        for (var i = 0; i + 1 < _points.Length; i++)
        {
            var start = _points[i];
            var side = _points[i + 1] - start;
            var along = Math.Clamp(Vector2.Dot(point - start, side) / side.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(point, start + side * along));
        }

        return nearest;
    }
}
