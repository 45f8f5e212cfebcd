namespace LanternDrift.Engine.Drawing;

/// <summary>
/// Everything that the 3D data files describe, by name. Its own file lists them in the order in which they are read.
/// A broken entry is logged and left out; the rest stays usable.
/// </summary>
internal sealed class ModelLibrary : IAsset<ModelLibrary>
{
    public const string Address = "AddressableBundle/World/library.txt";

    private static ModelLibrary? _current;

    private readonly Dictionary<string, Vector3> _palette = [];

    public static ModelLibrary Current => _current ??= Assets.Get<ModelLibrary>(Address);

    public Dictionary<string, Mesh> Solids { get; } = [];
    public Dictionary<string, Motion> Motions { get; } = [];
    public Dictionary<string, Figure> Figures { get; } = [];
    public Dictionary<string, Effect> Effects { get; } = [];
    public Dictionary<string, Light> Lights { get; } = [];
    public Dictionary<string, RenderQuality> Qualities { get; } = [];
    public Dictionary<string, LookProfile> Looks { get; } = [];

    /// <summary>Building one takes a moment, so it waits until a template names it.</summary>
    public Dictionary<string, Lazy<Place>> Places { get; } = [];

    /// <summary>The light that is added to a figure when it is hit.</summary>
    public Vector3 Flash { get; private set; }

    /// <summary>Hangs on every lamp.</summary>
    public Effect? LampGlow { get; private set; }

    public static ModelLibrary Read(AssetFile file) => Read(file, Assets.Store.Read);

    /// <param name="open">Gives the listed files by their addresses.</param>
    public static ModelLibrary Read(AssetFile file, Func<string, AssetFile> open)
    {
        ModelLibrary library = new();
        var folder = file.Address[..(file.Address.LastIndexOf('/') + 1)];
        foreach (var row in DataRow.Read(file.Path, file.Text, library._palette))
            Log.Guarded(() => library.ReadOwnLine(row, name => open(folder + name)));

        return library;
    }

    /// <summary>For the <c>Parse</c> methods by which templates name things.</summary>
    public static T Named<T>(Dictionary<string, T> known, string what, string name) =>
        known.TryGetValue(name, out var found) ? found : throw new FormatException($"there is no {what} '{name}'");

    /// <summary>Reads one file. False if there is no such kind of file.</summary>
    public bool Add(string kind, string file, string text)
    {
        var rows = DataRow.Read(file, text, _palette);
        switch (kind)
        {
            case "palette": AddEach(rows, _palette, row => row.Kind, row => row.Colour(row.Word())); break;
            case "solids": AddEach(rows, Solids, row => row.Word(), Solid.Read); break;
            case "motions": AddEntries(rows, "motion", Motions, head => new(head, this), motion => motion.Read); break;
            case "figures": AddEntries(rows, "figure", Figures, head => new(head, this), figure => figure.Read); break;
            case "effects": AddEntries(rows, "effect", Effects, head => new(head, this), effect => effect.Read); break;
            case "lights": AddEntries(rows, "light", Lights, head => new(head.Has("night")), light => light.Read); break;
            case "places": AddEntries(rows, "place", Places, (head, body) => new(() => BuildPlace(head, body))); break;
            case "qualities": AddEach(rows, Qualities, row => row.Kind, row => new RenderQuality(row)); break;
            case "looks": AddEach(rows, Looks, row => row.Kind, row => new LookProfile(row)); break;
            default: return false;
        }

        return true;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _current = null;

    private static void Keep<T>(Dictionary<string, T> into, DataRow head, string name, T value)
    {
        if (!into.TryAdd(name, value)) throw head.Error($"there is a '{name}' already");
    }

    private static T Fill<T>(T entry, DataRow head, List<DataRow> body, Action<DataRow> read)
    {
        head.Done();
        foreach (var row in body)
        {
            read(row);
            row.Done();
        }

        return entry;
    }

    /// <summary>Entries of one line each.</summary>
    private static void AddEach<T>(
        IEnumerable<DataRow> rows, Dictionary<string, T> into, Func<DataRow, string> name, Func<DataRow, T> make)
    {
        foreach (var row in rows)
        {
            Log.Guarded(() =>
            {
                var key = name(row);
                var entry = make(row);
                row.Done();
                Keep(into, row, key, entry);
            });
        }
    }

    private static void AddEntries<T>(
        IEnumerable<DataRow> rows, string kind, Dictionary<string, T> into,
        Func<DataRow, T> make, Func<T, Action<DataRow>> reader) =>
        AddEntries(rows, kind, into, (head, body) =>
        {
            var entry = make(head);
            return Fill(entry, head, body, reader(entry));
        });

    /// <summary>Entries that begin with a line of their kind and name, and reach to the next such line.</summary>
    private static void AddEntries<T>(
        IEnumerable<DataRow> rows, string kind, Dictionary<string, T> into, Func<DataRow, List<DataRow>, T> make)
    {
        List<(DataRow Head, List<DataRow> Body)> entries = [];
        foreach (var row in rows)
        {
            if (row.Kind == kind) entries.Add((row, []));
            else if (entries.Count > 0) entries[^1].Body.Add(row);
            else Log.Exception(row.Error($"a '{kind}' has to come first"));
        }

        foreach (var (head, body) in entries)
            Log.Guarded(() => Keep(into, head, head.Word(), make(head, body)));
    }

    private void ReadOwnLine(DataRow row, Func<string, AssetFile> open)
    {
        switch (row.Kind)
        {
            case "hit":
                Flash = row.Light("flash");
                break;
            case "lamps":
                LampGlow = row.Find(Effects, "effect", row.Text("glow") ?? "");
                break;
            default:
                var listed = open(row.Word());
                if (!Add(row.Kind, listed.Path, listed.Text)) throw row.Error($"no file holds '{row.Kind}'");
                break;
        }

        row.Done();
    }

    private Place BuildPlace(DataRow head, List<DataRow> body)
    {
        PlaceBuilder builder = new(head, this);
        return Fill(builder, head, body, builder.Read).Finish();
    }
}
