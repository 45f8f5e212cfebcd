namespace LanternDrift.Engine.Drawing;

/// <summary>The heights and colours of a place's ground, its terraces and its far islands. Lengths are in cells.</summary>
internal sealed class Terrain
{
    // Between the points of the triangles.
    private const float NearSpacing = 0.9f;
    private const float FarSpacing = 1.5f;

    // How far from its middle an island may reach: the main one in cells, a round one in radii.
    private const float GroundReach = 19;
    private const float RoundReach = 1.3f;

    /// <summary>So far inside its edge a patch begins, since points are moved right onto the edge.</summary>
    private const float PatchInset = 0.02f;

    /// <summary>From the lowest to the highest point of the ground where units walk.</summary>
    private const float Unevenness = 0.08f;

    /// <summary>The way beyond the walkable cells over which the ground comes to its full rise.</summary>
    private const float RimWidth = 2;

    // The height from 0 to 1 at which the low colour begins to turn into the high one, and how quickly it does.
    private const float ColourTurnsAt = 0.25f;
    private const float ColourContrast = 1.9f;

    /// <summary>Of a terrace whose sides are not stretched.</summary>
    private const float UsualTerraceHeight = 1.2f;

    /// <summary>How much a far island's cliff is stretched for each cell of its radius.</summary>
    private const float FarDepthPerRadius = 0.13f;

    /// <summary>Of a far island's colour, between low and high.</summary>
    private const float FarHighShare = 0.4f;

    private static readonly Grain _patchShade = new(Frequency: 1.9f, Least: 0.93f, Span: 0.09f);
    private static readonly Grain _grassShade = new(Frequency: 2.3f, Least: 0.97f, Span: 0.05f) { Shift = new(5, 0) };
    private static readonly Grain _rimRise = new(Frequency: 0.6f) { Shift = new(0, 7) };
    private static readonly Grain _terraceHeight = new(Frequency: 0.7f, Span: 0.2f);
    private static readonly Grain _terraceHighShare = new(Frequency: 0.8f, Least: 0.3f, Span: 0.7f);
    private static readonly Grain _farHeight = new(Frequency: 0.4f, Span: 0.7f);
    private static readonly Grain _farShade = new(Frequency: 1, Least: 0.95f, Span: 0.1f);

    private readonly Vector3 _low;
    private readonly Vector3 _high;
    private readonly (Vector3 Light, Vector3 Dark) _rock;
    private readonly float _rise;
    private readonly Grain _hills;

    /// <summary>For a place that has not described its ground yet: all black.</summary>
    public Terrain() { }

    public Terrain(DataRow row)
    {
        _low = row.Colour("low", Vector3.One);
        _high = row.Colour("high", Vector3.One);
        _rock = (row.Colour("rock", Vector3.One), row.Colour("dark", Vector3.One));
        _rise = row.Number("rise", 0.35f);
        _hills = new(row.Number("grain", 0.42f)) { Shift = new(9, 4) };
    }

    public void AddGround(Mesh mesh, Coast coast, List<Patch> patches)
    {
        Island island = new(coast, NearSpacing) { Ground = at => GroundAt(at, patches), Rock = _rock, Patches = patches };
        island.Build(mesh, GroundReach);
    }

    public void AddTerrace(Mesh mesh, Vector2 middle, float radius, float height)
    {
        Island terrace = new(Coast.Round(radius, seed: middle.X), NearSpacing)
        {
            Centre = Axes.Seen(middle.X, middle.Y, height),
            Ground = at => (_terraceHeight.At(at), Vector3.Lerp(_low, _high, _terraceHighShare.At(at))),
            Rock = _rock,
        };
        terrace.Build(mesh, radius * RoundReach, depth: height / UsualTerraceHeight, terrace: true);
    }

    public void AddFarIsland(Mesh mesh, Vector3 centre, float radius, float seed)
    {
        var green = Vector3.Lerp(_low, _high, FarHighShare);
        Island island = new(Coast.Round(radius, seed), FarSpacing)
        {
            Centre = centre,
            Ground = at => (_farHeight.At(at), green * _farShade.At(at)),
            Rock = _rock,
        };
        island.Build(mesh, radius * RoundReach, depth: radius * FarDepthPerRadius);
    }

    /// <summary>Flat where units walk, rising a little towards the coast.</summary>
    private (float Height, Vector3 Colour) GroundAt(Vector2 at, List<Patch> patches)
    {
        if (patches.FindLast(each => each.Distance(at) < -PatchInset) is { } patch)
            return (-patch.Sunk, patch.Colour * _patchShade.At(at));

        var hill = _hills.At(at);
        var beyondCells = MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Y)) - Place.Cells / 2;
        var rim = Math.Clamp(beyondCells / RimWidth, 0, 1);
        var height = (hill - 0.5f) * Unevenness + rim * _rise * _rimRise.At(at);
        var highShare = Math.Clamp((hill - ColourTurnsAt) * ColourContrast, 0, 1);
        return (height, Vector3.Lerp(_low, _high, highShare) * _grassShade.At(at));
    }
}
