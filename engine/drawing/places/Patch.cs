namespace LanternDrift.Engine.Drawing;

/// <summary>A piece of the ground with a clean edge and a colour of its own: a path, a disc, a ring or a rectangle.</summary>
internal sealed class Patch
{
    private readonly string _kind;
    private readonly Vector2[] _points;
    private readonly Vector2 _at, _half;
    private readonly float _radius, _width;

    public Vector3 Colour { get; }
    public float Sunk { get; }

    public Patch(DataRow row)
    {
        Vector2[] points = row.Kind == "path" ? row.Points("points", 2) : [];
        Vector3 at = row.Vector("at"), size = row.Vector("size");
        (_kind, _points, _at, _half) = (row.Kind, points, new(at.X, at.Y), new Vector2(size.X, size.Y) / 2);
        (_radius, _width) = (row.Number("radius", 1), row.Number("width", 1));
        (Colour, Sunk) = (row.Colour("colour", Vector3.One), row.Number("sunk", 0.05f));
    }

    /// <summary>Below 0 inside.</summary>
    public float Distance(Vector2 p)
    {
        Vector2 d = p - _at;
        switch (_kind)
        {
            case "disc": return d.Length() - _radius;
            case "ring": return MathF.Abs(d.Length() - _radius) - _width / 2;
            case "rect": d = Vector2.Abs(d) - _half; return MathF.Max(d.X, d.Y);
        }
        float nearest = float.MaxValue;
        for (int i = 0; i + 1 < _points.Length; i++)
        {
            Vector2 a = _points[i], side = _points[i + 1] - a;
            float t = Math.Clamp(Vector2.Dot(p - a, side) / side.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(p, a + side * t));
        }
        return nearest - _width / 2 * (0.9f + 0.25f * Noise.At(p.X * 0.5f, p.Y * 0.5f));
    }
}
