namespace LanternDrift.Engine.Drawing;

/// <summary>An island's outline: a smooth closed line round its middle, with a little noise.</summary>
internal sealed class Coast
{
    /// <summary>Between two given points.</summary>
    private const int Pieces = 8;

    private const int RoundCorners = 8;

    /// <summary>Below this, a ray and a side count as parallel.</summary>
    private const float Parallel = 1e-6f;

    /// <summary>By rising angle.</summary>
    private readonly Vector2[] _line;

    /// <summary>By direction, as a share of the radius.</summary>
    private readonly Grain _roughness;

    public Coast(Vector2[] points, float seed)
    {
        Vector2[] corners = [.. points.OrderBy(Angle)];
        _line = [.. Enumerable.Range(0, corners.Length * Pieces).Select(piece => OnSpline(corners, piece))];
        _roughness = new(Frequency: 5, Least: 0.985f, Span: 0.03f) { Shift = new(seed) };
    }

    public static Coast Round(float radius, float seed)
    {
        Grain bulge = new(Frequency: 1.3f, Least: 0.86f, Span: 0.3f) { Shift = new(seed) };
        Vector2 Corner(int i) => Turned(i * MathF.Tau / RoundCorners) * radius * bulge.At(new(i, 0));

        return new([.. Enumerable.Range(0, RoundCorners).Select(Corner)], seed);
    }

    public static Vector2 Turned(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    /// <summary>From the middle to the coast.</summary>
    public float Radius(float angle)
    {
        var ray = Turned(angle);
        for (var i = 0; i < _line.Length; i++)
        {
            var start = _line[i];
            var side = _line[(i + 1) % _line.Length] - start;
            var cross = Cross(ray, side);
            if (MathF.Abs(cross) < Parallel) continue;

            var along = Cross(start, ray) / cross;
            var reach = Cross(start, side) / cross;
            if (along is >= 0 and <= 1 && reach > 0) return reach * _roughness.At(ray);
        }

        return 0;
    }

    /// <summary>Above 0 outside, below 0 inside; exact only near the coast.</summary>
    public float Distance(Vector2 point) => point.Length() - Radius(Angle(point));

    /// <summary>Twice the signed area between the two.</summary>
    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    private static float Angle(Vector2 point) => MathF.Atan2(point.Y, point.X);

    /// <summary>A Catmull-Rom spline, which runs through all corners.</summary>
    private static Vector2 OnSpline(Vector2[] corners, int piece)
    {
        Vector2 Corner(int after) => corners[(piece / Pieces + corners.Length + after) % corners.Length];

        var t = piece % Pieces / (float)Pieces;
        var linear = Corner(1) - Corner(-1);
        var square = 2 * Corner(-1) - 5 * Corner(0) + 4 * Corner(1) - Corner(2);
        var cubic = 3 * Corner(0) - Corner(-1) - 3 * Corner(1) + Corner(2);
        return 0.5f * (2 * Corner(0) + linear * t + square * t * t + cubic * t * t * t);
    }
}
