namespace LanternDrift.Engine.Drawing;

/// <summary>An island and all that stands on and around it, built once into still meshes.</summary>
internal sealed class Place
{
    public const int Cells = 20;        // walkable ground, cells of size 1 around the middle
    private const float Clear = 1.25f;  // taller things would hide units behind them
    private const float ViewTilt = 37;  // of the camera that must see past them

    private readonly ModelLibrary _library;
    private readonly List<Patch> _patches = [];
    private readonly Random _random;
    private readonly bool _isBackdrop;
    private readonly bool[,] _blocked = new bool[Cells, Cells];
    private Mesh _land = new(), _sea = new();
    private Coast _coast = Coast.Round(14, 1);
    private Vector3 _low, _high, _rock, _rockDark;

    public Place(DataRow head, ModelLibrary library)
    {
        (_library, _random, _isBackdrop) = (library, new(head.Count("seed", 1)), head.Has("backdrop"));
        Light = head.Text("light") is { } light ? head.Find(library.Lights, "light", light) : null;
    }

    public Light? Light { get; }
    public Tile[] Land { get; private set; } = [];
    public Tile[] Sea { get; private set; } = [];
    public List<(Vector3 At, float Width, float Height)> Shadows { get; } = [];
    public List<(Vector3 At, float Reach)> Lamps { get; } = [];

    public Haze Haze { get; } = new();

    public static Place Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Places, "place", name).Value;

    /// <summary>Whether a unit can stand there: inside the walkable cells, and neither coast nor thing takes the cell.</summary>
    public bool IsFree(Vector3 at)
    {
        int x = (int)MathF.Floor(-at.X) + Cells / 2, y = (int)MathF.Floor(-at.Z) + Cells / 2;
        return x is >= 0 and < Cells && y is >= 0 and < Cells && !_blocked[x, y];
    }

    public void Finish() => (Land, Sea, _land, _sea) = (_land.Split(8), _sea.Split(12), new(), new());

    public void Read(DataRow row)
    {
        switch (row.Kind)
        {
            case "coast": _coast = new(row.Points("points", 3), row.Number("noise", 1)); break;
            case "path" or "disc" or "ring" or "rect": _patches.Add(new(row)); break;
            case "ground": BuildGround(row); break;
            case "terrace": BuildTerrace(row); break;
            case "far": BuildFar(row); break;
            case "put": Put(row); break;
            case "scatter": Scatter(row); break;
            case "sea": BuildSea(row); break;
            default: throw row.Error($"a place has no '{row.Kind}'");
        }
    }

    private Figure Thing(DataRow row, string name) => row.Find(_library.Figures, "figure", name);
    private float Random(Vector2 range) => float.Lerp(range.X, range.Y, _random.NextSingle());
    private float Spread(float most) => Random(new(-most, most));

    /// <summary>Flat where units walk, rising a little towards the coast.</summary>
    private void BuildGround(DataRow row)
    {
        (_low, _high) = (row.Colour("low", Vector3.One), row.Colour("high", Vector3.One));
        (_rock, _rockDark) = (row.Colour("rock", Vector3.One), row.Colour("dark", Vector3.One));
        float rise = row.Number("rise", 0.35f), grain = row.Number("grain", 0.42f);
        (float, Vector3) Ground(Vector2 p)
        {
            if (_patches.LastOrDefault(a => a.Distance(p) < -0.02f) is Patch patch)
                return (-patch.Sunk, patch.Colour * (0.93f + 0.09f * Noise.At(p.X * 1.9f, p.Y * 1.9f)));
            float n = Noise.At(p.X * grain + 9, p.Y * grain + 4), fine = 0.97f + 0.05f * Noise.At(p.X * 2.3f + 5, p.Y * 2.3f);
            float rim = Math.Clamp((MathF.Max(MathF.Abs(p.X), MathF.Abs(p.Y)) - Cells / 2) / 2, 0, 1);
            Vector3 colour = Vector3.Lerp(_low, _high, Math.Clamp((n - 0.25f) * 1.9f, 0, 1)) * fine;
            return ((n - 0.5f) * 0.08f + rim * rise * Noise.At(p.X * 0.6f, p.Y * 0.6f + 7), colour);
        }
        new Island(_coast, 0.9f) { Ground = Ground, Rock = (_rock, _rockDark), Patches = _patches }.Build(_land, 19);
        for (int x = 0; x < Cells; x++)
            for (int y = 0; y < Cells; y++)
                _blocked[x, y] = _coast.Distance(Cell(x, y)) > -0.5f;
    }

    private void BuildTerrace(DataRow row)
    {
        Vector3 at = row.Vector("at");
        float radius = row.Number("radius", 3, 1, 50), height = row.Number("height", 1.2f);
        new Island(Coast.Round(radius, at.X), 0.9f)
        {
            Centre = Axes.Seen(at.X, at.Y, height), Rock = (_rock, _rockDark),
            Ground = p => (
                0.2f * Noise.At(p.X * 0.7f, p.Y * 0.7f),
                Vector3.Lerp(_low, _high, 0.3f + 0.7f * Noise.At(p.X * 0.8f, p.Y * 0.8f))),
        }.Build(_land, radius * 1.3f, height / 1.2f, true);
        Block(new(at.X, at.Y), radius);
    }

    /// <summary>Islands in the mist, with woods and sometimes two houses.</summary>
    private void BuildFar(DataRow row)
    {
        Vector3 at = row.Vector("at");
        float radius = row.Number("radius", 4, 1, 50);
        Vector3 centre = Axes.Seen(at.X, at.Y, at.Z), green = Vector3.Lerp(_low, _high, 0.4f);
        new Island(Coast.Round(radius, at.X), 1.5f)
        {
            Centre = centre, Rock = (_rock, _rockDark),
            Ground = p => (Noise.At(p.X * 0.4f, p.Y * 0.4f) * 0.7f, green * (0.95f + 0.1f * Noise.At(p.X, p.Y))),
        }.Build(_land, radius * 1.3f, radius * 0.13f);
        Figure tree = Thing(row, row.Text("trees") ?? throw row.Error("'trees' is missing"));
        Figure? house = row.Text("houses") is { } name ? Thing(row, name) : null;  // with the trees behind them
        for (int i = 0; i < radius * 1.3f; i++)
        {
            float angle = Random(new(0, house is null ? MathF.Tau : MathF.PI)), reach = Random(new(0.3f, 0.78f)) * radius;
            Vector3 place = centre + Axes.Seen(reach * MathF.Cos(angle), reach * MathF.Sin(angle), 0.3f);
            Bake(tree, place, Random(new(1.6f, 2.5f)), angle * 50, Vector3.One);
        }
        if (house is null) return;
        Bake(house, centre + Axes.Seen(-0.6f, -radius * 0.25f, 0.35f), 1.3f, 104, Vector3.One);
        Bake(house, centre + Axes.Seen(1.8f, -radius * 0.1f, 0.35f), 1.05f, 73, Vector3.One);
    }

    /// <summary>Things at given places. Tall ones are refused where they would stand between the camera and the squad.</summary>
    private void Put(DataRow row)
    {
        Figure thing = Thing(row, row.Word());
        Vector2 size = row.Range("size", 1), turn = row.Range("turn", 0);
        float up = row.Number("up", 0), tone = row.Number("tone", 1);
        bool flat = row.Has("flat");
        foreach (Vector2 at in row.Points("at", 1))
        {
            float s = Random(size), hidden = (up + thing.Height * s) / MathF.Tan(float.DegreesToRadians(ViewTilt));
            bool onGrid = MathF.Abs(at.X) < Cells / 2 && at.Y + hidden > -Cells / 2 && at.Y < Cells / 2 - 1;
            if (onGrid && !_isBackdrop && up + thing.Height * s > Clear)
                throw row.Error($"the one at {at.X},{at.Y} would hide the fight");
            Bake(thing, Axes.Seen(at.X, at.Y, up), s, Random(turn), new(tone));
            if (up > -0.5f) Shadows.Add((Axes.Seen(at.X, at.Y), thing.Width * s, thing.Height * s));
            if (!flat) Block(at, thing.Width * s / 2);
        }
    }

    /// <summary>Small things by chance on the open ground; they stop nobody.</summary>
    private void Scatter(DataRow row)
    {
        Figure thing = Thing(row, row.Word());
        Vector2 size = row.Range("size", 1), tone = row.Range("tone", 1);
        Vector3 at = row.Vector("at");
        float radius = row.Number("radius", 13);
        bool onPatch = row.Has("paved");
        for (int i = row.Count("count", 10); i > 0; i--)
        {
            Vector2 p = new(at.X + Spread(radius), at.Y + Spread(radius));
            float edge = _patches.Count == 0 ? 1 : _patches.Min(a => a.Distance(p));
            if (_coast.Distance(p) > -0.6f || (onPatch ? edge > -0.35f : edge < 0.3f)) continue;
            Vector3 place = Axes.Seen(p.X, p.Y, onPatch ? -0.05f : 0);
            Bake(thing, place, Random(size), Random(new(0, 360)), new(Random(tone)));
        }
    }

    /// <summary>Round puffs, row behind row and wider apart with distance.</summary>
    private void BuildSea(DataRow row)
    {
        const int coastPuffs = 44;
        Mesh puff = row.Find(_library.Solids, "solid", row.Word());
        Vector3 colour = row.Colour("colour", Vector3.One);
        float level = row.Number("level", -12);
        for (float v = -26; v < 85; v += 2.7f + MathF.Max(v, 0) * 0.045f)
        {
            float far = MathF.Max(v, 0), wide = 34 + far * 0.7f;
            for (float u = -wide; u < wide; u += 4.1f + far * 0.06f)
            {
                float size = Random(new(4.2f, 8.4f)) * (1 + far * 0.014f);
                Vector3 at = Axes.Seen(u + Spread(1.8f), v + Spread(1.1f), level + Spread(0.7f));
                Vector3 stretch = new(size, size * Random(new(0.55f, 0.8f)), size);
                _sea.Add(puff, Axes.Place(at, stretch, new(0, Random(new(0, 360)), 0)), colour);
            }
        }

        for (int i = 0; i < coastPuffs; i++)
        {
            float angle = i * MathF.Tau / coastPuffs, reach = _coast.Radius(angle) + 1.6f;
            // Lower in front, where one looks down on it.
            Haze.Mist.Add(Axes.Seen(MathF.Cos(angle) * reach, MathF.Sin(angle) * reach, MathF.Sin(angle) < 0 ? -4.2f : -1.4f));
        }

        if (row.Text("glade") is { } glade) Haze.Glade = (Axes.Seen(15, 27, level + 2.8f), row.Colour(glade));
    }

    private void Bake(Figure thing, Vector3 at, float size, float turn, Vector3 tint)
    {
        Matrix4x4 place = Axes.Place(at, new(size * thing.Size), new(0, turn, 0));
        thing.Bake(_land, place, tint);
        if (thing.Lamp is var (_, lamp, reach)) Lamps.Add((Vector3.Transform(lamp, place), reach));
    }

    private static Vector2 Cell(int x, int y) => new(x - Cells / 2 + 0.5f, y - Cells / 2 + 0.5f);

    private void Block(Vector2 at, float radius)
    {
        for (int x = 0; x < Cells; x++)
            for (int y = 0; y < Cells; y++)
                _blocked[x, y] |= Vector2.Distance(Cell(x, y), at) < radius + 0.2f;
    }
}
