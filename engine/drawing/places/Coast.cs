namespace LanternDrift.Engine.Drawing;

/// <summary>An island's outline: a smooth closed line round its middle, with a little noise.</summary>
internal sealed class Coast
{
    private const int Pieces = 8;  // between two given points

    private readonly Vector2[] _line;  // by rising angle
    private readonly float _seed;

    public Coast(Vector2[] points, float seed)
    {
        _seed = seed;
        Vector2[] p = [.. points.OrderBy(Angle)];
        _line = new Vector2[p.Length * Pieces];
        for (int i = 0; i < _line.Length; i++)
        {
            int k = i / Pieces, n = p.Length;
            float t = i % Pieces / (float)Pieces;
            Vector2 a = p[(k + n - 1) % n], b = p[k], c = p[(k + 1) % n], d = p[(k + 2) % n];
            _line[i] = 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
        }
    }

    public static Coast Round(float radius, float seed)
    {
        Vector2 Corner(int i) => Turned(i * MathF.Tau / 8) * radius * (0.86f + 0.3f * Noise.At(i * 1.3f + seed, seed));
        return new([.. Enumerable.Range(0, 8).Select(Corner)], seed);
    }

    /// <summary>From the middle to the coast.</summary>
    public float Radius(float angle)
    {
        Vector2 ray = Turned(angle);
        for (int i = 0; i < _line.Length; i++)
        {
            Vector2 a = _line[i], side = _line[(i + 1) % _line.Length] - a;
            float cross = ray.X * side.Y - ray.Y * side.X;
            if (MathF.Abs(cross) < 1e-6f) continue;
            float along = (a.X * ray.Y - a.Y * ray.X) / cross, reach = (a.X * side.Y - a.Y * side.X) / cross;
            if (along is >= 0 and <= 1 && reach > 0)
                return reach * (0.985f + 0.03f * Noise.At(ray.X * 5 + _seed, ray.Y * 5 + _seed));
        }
        return 0;
    }

    /// <summary>Above 0 outside, below 0 inside; exact only near the coast.</summary>
    public float Distance(Vector2 p) => p.Length() - Radius(Angle(p));

    public static float Angle(Vector2 p) => MathF.Atan2(p.Y, p.X);
    private static Vector2 Turned(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));
}
