namespace LanternDrift.Engine.Drawing;

/// <summary>
/// Builds an island's ground and cliffs. The triangles' points move onto the coast and onto the edges of patches,
/// which gives clean curves in one layer.
/// </summary>
internal sealed class Island(Coast coast, float spacing)
{
    public Vector3 Centre { get; init; }
    public required Func<Vector2, (float Height, Vector3 Colour)> Ground { get; init; }
    public required (Vector3 Light, Vector3 Dark) Rock { get; init; }
    public IReadOnlyList<Patch> Patches { get; init; } = [];

    private readonly Dictionary<(int, int), Vector2> _points = [];
    private readonly HashSet<(Vector2, Vector2)> _sides = [];

    // depth below the ground's edge and the share by which the outline shrinks there: a grass lip, then rock
    private static readonly (float Depth, float Inset)[]
        _cliff = [(0, 0), (0.28f, -0.012f), (0.36f, 0.02f), (1.2f, 0.035f), (2.9f, 0.16f), (5.4f, 0.42f), (9, 0.9f)],
        _step = [(0, 0), (0.2f, -0.02f), (0.26f, 0.01f), (0.8f, -0.02f), (1.5f, -0.07f)];

    /// <summary>A terrace stands on other ground and has straight, short sides.</summary>
    public void Build(Mesh mesh, float reach, float depth = 1, bool terrace = false)
    {
        int n = (int)(reach / spacing) + 2;
        for (int j = -n; j <= n; j++)
            for (int i = -n; i <= n; i++) AddPoint(i, j);
        for (int j = -n; j < n; j++)
            for (int i = -n; i < n; i++)
            {
                int odd = j & 1;  // every other row is shifted by half
                AddTriangle(mesh, (i, j), (i + 1, j), (i + odd, j + 1));
                AddTriangle(mesh, (i + 1 - odd, j), (i + 1, j + 1), (i, j + 1));
            }
        foreach ((Vector2 a, Vector2 b) in _sides) AddCliff(mesh, a, b, terrace ? _step : _cliff, depth);
    }

    private void AddPoint(int i, int j)
    {
        Vector2 p = new((i + (j & 1) * 0.5f) * spacing, j * spacing * 0.866f);
        p += new Vector2(Noise.At(i * 1.7f + 3, j * 2.3f) - 0.5f, Noise.At(i * 2.1f, j * 1.3f + 3) - 0.5f) * spacing * 0.42f;
        foreach (Patch patch in Patches)
        {
            float edge = patch.Distance(p);
            if (MathF.Abs(edge) > spacing * 0.5f) continue;
            Vector2 away = new(
                patch.Distance(p + new Vector2(0.05f, 0)) - edge, patch.Distance(p + new Vector2(0, 0.05f)) - edge);
            if (away.LengthSquared() > 1e-6f) p -= Vector2.Normalize(away) * edge;
            break;
        }
        float outside = coast.Distance(p);
        if (outside > spacing * 0.62f) return;
        if (outside > -spacing * 0.38f) p *= 1 - outside / p.Length();
        _points[(i, j)] = p;
    }

    private Vector3 Top(Vector2 p) => Centre + Axes.Seen(p.X, p.Y, Ground(p * 0.999f).Height);

    private void AddTriangle(Mesh mesh, (int, int) i, (int, int) j, (int, int) k)
    {
        if (!_points.TryGetValue(i, out var a) || !_points.TryGetValue(j, out var b) || !_points.TryGetValue(k, out var c))
            return;
        if (MathF.Abs((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) < 0.02f * spacing * spacing) return;
        mesh.AddFacet(Top(a), Top(b), Top(c), Vector3.UnitY, new(Ground((a + b + c) / 3).Colour, 0));
        // a side that no second triangle shares is the coast
        foreach ((Vector2 from, Vector2 to) in ((Vector2, Vector2)[])[(a, b), (b, c), (c, a)])
            if (!_sides.Remove((to, from))) _sides.Add((from, to));
    }

    private void AddCliff(Mesh mesh, Vector2 a, Vector2 b, (float Depth, float Inset)[] rows, float depth)
    {
        Vector3 Corner(Vector2 p, int row)
        {
            float rough = row < 3 ? 0 : Noise.At(p.X * 0.9f + row * 5, p.Y * 0.9f) - 0.5f;
            Vector2 q = p * (1 - rows[row].Inset - rough * (row > 3 ? 0.16f : 0.07f));
            float down = rows[row].Depth * (row < 3 ? 1 : depth * (1 + rough * 0.5f));
            return Centre + Axes.Seen(q.X, q.Y, (row < 3 ? Ground(p * 0.999f).Height : 0) - down);
        }
        Vector2 middle = (a + b) / 2;
        Vector3 grass = Ground(middle * 0.97f).Colour * 0.86f, outward = Axes.Seen(b.Y - a.Y, a.X - b.X);
        for (int row = 0; row + 1 < rows.Length; row++)
        {
            Vector3 Colour(float x, float y) =>
                row == 0 ? grass : Vector3.Lerp(Rock.Light, Rock.Dark, Noise.At(middle.X * x + row * 3, middle.Y * y));
            Vector3 down = row > 3 ? outward - new Vector3(0, 0.4f * (b - a).Length(), 0) : outward;
            mesh.AddFacet(Corner(a, row), Corner(b, row), Corner(b, row + 1), down, new(Colour(1.1f, 1.1f), 0));
            mesh.AddFacet(Corner(a, row), Corner(b, row + 1), Corner(a, row + 1), down, new(Colour(1.3f, 0.8f), 0));
        }
    }
}
