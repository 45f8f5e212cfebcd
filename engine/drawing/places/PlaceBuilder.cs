namespace LanternDrift.Engine.Drawing;

/// <summary>Builds a place from its lines, one after the other. Lengths are in cells; points are right and ahead.</summary>
internal sealed class PlaceBuilder
{
    // The sides of the squares that are drawn or left out as one.
    private const float LandTileSide = 8;
    private const float SeaTileSide = 12;

    private const float UsualIslandRadius = 14;

    /// <summary>Taller things would hide units behind them.</summary>
    private const float ClearHeight = 1.25f;

    /// <summary>In degrees, of the camera that must see past them.</summary>
    private const float ViewTilt = 37;

    /// <summary>What is put deeper than this has no ground for its shadow.</summary>
    private const float DeepestWithShadow = -0.5f;

    // What a cell's middle keeps free of a thing and of the coast.
    private const float ThingMargin = 0.2f;
    private const float CoastMargin = 0.5f;

    // What a scattered thing keeps free of the coast, and of a patch's edge from within and from without.
    private const float ScatterCoastMargin = 0.6f;
    private const float PavedMargin = 0.35f;
    private const float OpenMargin = 0.3f;
    private const float PavedHeight = -0.05f;

    // On a far island. Its trees stand between two shares of its radius from the middle.
    private const float TreesPerRadius = 1.3f;
    private const float TreeFoot = 0.3f;
    private const float TreeTurnPerRadian = 50;
    private const float HouseFoot = 0.35f;
    private static readonly Vector2 _treeReach = new(0.3f, 0.78f);
    private static readonly Vector2 _treeSize = new(1.6f, 2.5f);

    private static readonly FarHouse[] _farHouses =
    [
        new(Right: -0.6f, RadiiInFront: 0.25f, Size: 1.3f, Turn: 104),
        new(Right: 1.8f, RadiiInFront: 0.1f, Size: 1.05f, Turn: 73),
    ];

    private readonly ModelLibrary _library;
    private readonly Dice _dice;
    private readonly bool _isBackdrop;
    private readonly Place _place;
    private readonly List<Patch> _patches = [];
    private readonly Mesh _land = new();
    private readonly Mesh _sea = new();
    private Coast _coast = Coast.Round(UsualIslandRadius, seed: 1);
    private Terrain _terrain = new();

    public PlaceBuilder(DataRow head, ModelLibrary library)
    {
        _library = library;
        _dice = new(head.Count("seed", 1));
        _isBackdrop = head.Has("backdrop");
        _place = new(head.Text("light") is { } light ? head.Find(library.Lights, "light", light) : null);
    }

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

    public Place Finish()
    {
        _place.Land = _land.Split(LandTileSide);
        _place.Sea = _sea.Split(SeaTileSide);
        return _place;
    }

    private static bool HidesFight(Vector2 at, float top)
    {
        if (top <= ClearHeight) return false;

        const int half = Place.Cells / 2;
        var hiddenWay = top / MathF.Tan(float.DegreesToRadians(ViewTilt));
        return MathF.Abs(at.X) < half && at.Y + hiddenWay > -half && at.Y < half - 1;
    }

    private void BuildGround(DataRow row)
    {
        _terrain = new(row);
        _terrain.AddGround(_land, _coast, _patches);
        _place.Block(cell => _coast.Distance(cell) > -CoastMargin);
    }

    private void BuildTerrace(DataRow row)
    {
        var at = row.Vector("at").AsVector2();
        var radius = row.Number("radius", 3, least: 1, most: 50);
        _terrain.AddTerrace(_land, at, radius, row.Number("height", 1.2f));
        BlockAround(at, radius);
    }

    /// <summary>Islands in the mist, with woods and sometimes two houses.</summary>
    private void BuildFar(DataRow row)
    {
        var at = row.Vector("at");
        var radius = row.Number("radius", 4, least: 1, most: 50);
        var centre = Axes.Seen(at.X, at.Y, at.Z);
        var tree = Thing(row, row.Text("trees") ?? throw row.Error("'trees' is missing"));
        var house = row.Text("houses") is { } name ? Thing(row, name) : null;
        _terrain.AddFarIsland(_land, centre, radius, seed: at.X);

        // Where there are houses, the trees keep behind them.
        Vector2 angles = new(0, house is null ? MathF.Tau : MathF.PI);
        for (var i = 0; i < radius * TreesPerRadius; i++)
        {
            var angle = _dice.Within(angles);
            var reach = _dice.Within(_treeReach) * radius;
            var foot = centre + Axes.Seen(reach * MathF.Cos(angle), reach * MathF.Sin(angle), TreeFoot);
            Bake(tree, foot, _dice.Within(_treeSize), angle * TreeTurnPerRadian, tone: 1);
        }

        if (house is null) return;

        foreach (var each in _farHouses)
            Bake(house, centre + Axes.Seen(each.Right, -radius * each.RadiiInFront, HouseFoot), each.Size, each.Turn, tone: 1);
    }

    /// <summary>Things at given places. Tall ones are refused where they would stand between the camera and the squad.</summary>
    private void Put(DataRow row)
    {
        var thing = Thing(row, row.Word());
        var sizes = row.Range("size", 1);
        var turns = row.Range("turn", 0);
        var up = row.Number("up", 0);
        var tone = row.Number("tone", 1);
        var isFlat = row.Has("flat");

        foreach (var at in row.Points("at", 1))
        {
            var size = _dice.Within(sizes);
            var width = thing.Width * size;
            var height = thing.Height * size;
            if (!_isBackdrop && HidesFight(at, up + height)) throw row.Error($"the one at {at.X},{at.Y} would hide the fight");

            Bake(thing, Axes.Seen(at.X, at.Y, up), size, _dice.Within(turns), tone);
            if (up > DeepestWithShadow) _place.Shadows.Add((Axes.Seen(at.X, at.Y), width, height));
            if (!isFlat) BlockAround(at, width / 2);
        }
    }

    /// <summary>Small things by chance on the open ground; they stop nobody.</summary>
    private void Scatter(DataRow row)
    {
        var thing = Thing(row, row.Word());
        var sizes = row.Range("size", 1);
        var tones = row.Range("tone", 1);
        var middle = row.Vector("at");
        var radius = row.Number("radius", 13);
        var isPaved = row.Has("paved");
        var count = row.Count("count", 10);

        for (var i = 0; i < count; i++)
        {
            Vector2 at = new(middle.X + _dice.Spread(radius), middle.Y + _dice.Spread(radius));
            if (!HasRoomForScatter(at, isPaved)) continue;

            var foot = Axes.Seen(at.X, at.Y, isPaved ? PavedHeight : 0);
            Bake(thing, foot, _dice.Within(sizes), _dice.Turn(), _dice.Within(tones));
        }
    }

    private bool HasRoomForScatter(Vector2 at, bool isPaved)
    {
        if (_coast.Distance(at) > -ScatterCoastMargin) return false;

        return isPaved
            ? _patches.Any(patch => patch.Distance(at) <= -PavedMargin)
            : _patches.All(patch => patch.Distance(at) >= OpenMargin);
    }

    private void BuildSea(DataRow row)
    {
        MistSea sea = new(row, _library);
        sea.AddPuffs(_sea, _dice);
        sea.AddHaze(_place.Haze, _coast);
    }

    private Figure Thing(DataRow row, string name) => row.Find(_library.Figures, "figure", name);

    private void Bake(Figure thing, Vector3 at, float size, float turn, float tone)
    {
        var place = Axes.Matrix(at, new(size * thing.Size), new(0, turn, 0));
        thing.Bake(_land, place, new(tone));
        if (thing.Lamp is var (_, lamp, reach)) _place.Lamps.Add((Vector3.Transform(lamp, place), reach));
    }

    private void BlockAround(Vector2 at, float radius) => _place.Block(cell => Vector2.Distance(cell, at) < radius + ThingMargin);

    private readonly record struct FarHouse(float Right, float RadiiInFront, float Size, float Turn);
}
