namespace LanternDrift.Engine.Drawing;

/// <summary>
/// Builds an island's ground and cliffs. The triangles' points move onto the coast and onto the edges of patches,
/// which gives clean curves in one layer.
/// </summary>
/// <param name="spacing">In cells, between the points of a row.</param>
internal sealed class Island(Coast coast, float spacing)
{
    // In spacings. The rows stand as close as triangles with equal sides ask for.
    private const float RowGap = 0.866f;
    private const float Disorder = 0.42f;
    private const float PatchPull = 0.5f;
    private const float CoastPullFromOutside = 0.62f;
    private const float CoastPullFromInside = 0.38f;

    /// <summary>In square spacings, and doubled. Thinner triangles are left out.</summary>
    private const float LeastArea = 0.02f;

    /// <summary>In cells: the step by which the way out of a patch is felt for.</summary>
    private const float Feeler = 0.05f;

    // Shares of the way from the middle, at which the ground is asked for the coast's height and for its colour.
    private const float JustInside = 0.999f;
    private const float WellInside = 0.97f;

    /// <summary>Of the grass that hangs over the edge.</summary>
    private const float LipShade = 0.86f;

    /// <summary>The rings above it follow the ground; those below it face downwards.</summary>
    private const int FirstRockRing = 3;

    // How unevenly the rock shrinks, in its first ring and below, and how unevenly it falls. All are shares.
    private const float UpperRoughness = 0.07f;
    private const float LowerRoughness = 0.16f;
    private const float DepthRoughness = 0.5f;

    /// <summary>How far the lower rock faces downwards, for each cell that it faces outwards.</summary>
    private const float Overhang = 0.4f;

    // A grass lip, then rock.
    private static readonly Ring[] _cliff =
        [new(0, 0), new(0.28f, -0.012f), new(0.36f, 0.02f), new(1.2f, 0.035f), new(2.9f, 0.16f), new(5.4f, 0.42f), new(9, 0.9f)];

    private static readonly Ring[] _step =
        [new(0, 0), new(0.2f, -0.02f), new(0.26f, 0.01f), new(0.8f, -0.02f), new(1.5f, -0.07f)];

    private readonly Dictionary<(int Column, int Row), Vector2> _points = [];

    /// <summary>Those that no second triangle shares. In the end they are the coast.</summary>
    private readonly HashSet<(Vector2 From, Vector2 To)> _openSides = [];

    public Vector3 Centre { get; init; }

    public required Func<Vector2, (float Height, Vector3 Colour)> Ground { get; init; }

    public required (Vector3 Light, Vector3 Dark) Rock { get; init; }

    public IReadOnlyList<Patch> Patches { get; init; } = [];

    /// <param name="reach">In cells from the middle. Nothing is built beyond it.</param>
    /// <param name="depth">Stretches the rock.</param>
    /// <param name="terrace">A terrace stands on other ground and has straight, short sides.</param>
    public void Build(Mesh mesh, float reach, float depth = 1, bool terrace = false)
    {
        var last = (int)(reach / spacing) + 2;
        for (var row = -last; row <= last; row++)
        {
            for (var column = -last; column <= last; column++)
                AddPoint(column, row);
        }

        for (var row = -last; row < last; row++)
        {
            for (var column = -last; column < last; column++)
                AddTwoTriangles(mesh, column, row);
        }

        foreach (var (from, to) in _openSides)
            AddCliff(mesh, from, to, terrace ? _step : _cliff, depth);
    }

    // The numbers in these three mean nothing: they pick places in the noise that are not alike.
    private static Vector2 Jitter(int column, int row) =>
        new(Noise.At(column * 1.7f + 3, row * 2.3f) - 0.5f, Noise.At(column * 2.1f, row * 1.3f + 3) - 0.5f);

    private static float Roughness(Vector2 point, int ring) => Noise.At(point.X * 0.9f + ring * 5, point.Y * 0.9f) - 0.5f;

    private static (float First, float Second) RockDarkness(Vector2 point, int ring) =>
        (Noise.At(point.X * 1.1f + ring * 3, point.Y * 1.1f), Noise.At(point.X * 1.3f + ring * 3, point.Y * 0.8f));

    /// <summary>Every other row is shifted by half a spacing.</summary>
    private static int Shift(int row) => row & 1;

    private void AddPoint(int column, int row)
    {
        Vector2 point = new((column + Shift(row) * 0.5f) * spacing, row * spacing * RowGap);
        point += Jitter(column, row) * spacing * Disorder;
        point = OntoNearPatch(point);

        var outside = coast.Distance(point);
        if (outside > spacing * CoastPullFromOutside) return;

        if (outside > -spacing * CoastPullFromInside) point *= 1 - outside / point.Length();
        _points[(column, row)] = point;
    }

    private Vector2 OntoNearPatch(Vector2 point)
    {
        foreach (var patch in Patches)
        {
            var outside = patch.Distance(point);
            if (MathF.Abs(outside) > spacing * PatchPull) continue;

            Vector2 outward = new(
                patch.Distance(point + Vector2.UnitX * Feeler) - outside,
                patch.Distance(point + Vector2.UnitY * Feeler) - outside);
            return outward.LengthSquared() > 1e-6f ? point - Vector2.Normalize(outward) * outside : point;
        }

        return point;
    }

    private void AddTwoTriangles(Mesh mesh, int column, int row)
    {
        AddTriangle(mesh, (column, row), (column + 1, row), (column + Shift(row), row + 1));
        AddTriangle(mesh, (column + 1 - Shift(row), row), (column + 1, row + 1), (column, row + 1));
    }

    private void AddTriangle(Mesh mesh, (int, int) first, (int, int) second, (int, int) third)
    {
        if (!_points.TryGetValue(first, out var a)) return;
        if (!_points.TryGetValue(second, out var b)) return;
        if (!_points.TryGetValue(third, out var c)) return;
        if (MathF.Abs(Coast.Cross(b - a, c - a)) < LeastArea * spacing * spacing) return;

        var colour = Ground((a + b + c) / 3).Colour;
        mesh.AddFacet(Top(a), Top(b), Top(c), Vector3.UnitY, new(colour, 0));
        NoteSide(a, b);
        NoteSide(b, c);
        NoteSide(c, a);
    }

    private void NoteSide(Vector2 from, Vector2 to)
    {
        if (!_openSides.Remove((to, from))) _openSides.Add((from, to));
    }

    private float HeightAt(Vector2 point) => Ground(point * JustInside).Height;

    private Vector3 Top(Vector2 point) => Centre + Axes.Seen(point.X, point.Y, HeightAt(point));

    private void AddCliff(Mesh mesh, Vector2 from, Vector2 to, Ring[] rings, float depth)
    {
        var middle = (from + to) / 2;
        var grass = Ground(middle * WellInside).Colour * LipShade;
        var outward = Axes.Seen(to.Y - from.Y, from.X - to.X);
        var downward = outward - Vector3.UnitY * (Overhang * (to - from).Length());

        for (var ring = 0; ring + 1 < rings.Length; ring++)
        {
            Vector3 Corner(Vector2 point, int below) => CliffCorner(point, rings, ring + below, depth);
            Vector4 Colour(float darkness) => new(ring == 0 ? grass : Vector3.Lerp(Rock.Light, Rock.Dark, darkness), 0);

            var facing = ring > FirstRockRing ? downward : outward;
            var darkness = RockDarkness(middle, ring);
            mesh.AddFacet(Corner(from, 0), Corner(to, 0), Corner(to, 1), facing, Colour(darkness.First));
            mesh.AddFacet(Corner(from, 0), Corner(to, 1), Corner(from, 1), facing, Colour(darkness.Second));
        }
    }

    private Vector3 CliffCorner(Vector2 point, Ring[] rings, int ring, float depth)
    {
        var (down, inset) = rings[ring];
        if (ring < FirstRockRing)
        {
            var lip = point * (1 - inset);
            return Centre + Axes.Seen(lip.X, lip.Y, HeightAt(point) - down);
        }

        var rough = Roughness(point, ring);
        var rock = point * (1 - inset - rough * (ring > FirstRockRing ? LowerRoughness : UpperRoughness));
        return Centre + Axes.Seen(rock.X, rock.Y, -down * (depth * (1 + rough * DepthRoughness)));
    }

    /// <param name="Depth">In cells below the ground's edge.</param>
    /// <param name="Inset">The share by which the outline has shrunk there.</param>
    private readonly record struct Ring(float Depth, float Inset);
}
