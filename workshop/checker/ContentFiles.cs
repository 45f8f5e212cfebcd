using LanternDrift.Engine.Drawing;

namespace LanternDrift.Workshop;

/// <summary>The catalog, and the templates as they are written. Nothing is instantiated, so no game has to run.</summary>
internal sealed class ContentFiles
{
    private readonly List<string> _problems = [];
    private readonly Dictionary<string, TemplateElement> _markup = [];
    private readonly ILookup<string?, TemplateElement> _styles;

    public ContentFiles(string folder)
    {
        Log.Written += Keep;
        try
        {
            Catalog = Catalog.FromFolder(folder);
            foreach (var path in Catalog.Entries.Select(entry => entry.File.Path).Distinct().Where(IsMarkup))
                Log.Guarded(() => _markup[path] = TemplateElement.Parse(File.ReadAllText(Path.Combine(folder, path)), path));
            foreach (var drawing in Catalog.Entries.GroupBy(entry => entry.File.Path).Where(file => IsDrawing(file.Key)))
                ReadPictures(drawing, File.ReadAllBytes(Path.Combine(folder, drawing.Key)));
            Log.Guarded(() => Models = ModelLibrary.Read(Open(ModelLibrary.Address), Open));
        }
        finally
        {
            Log.Written -= Keep;
        }

        _styles = _markup.Where(file => IsStyleSheet(file.Key)).SelectMany(file => file.Value.Children)
            .ToLookup(style => style["name"]);

        void Keep(LogLevel level, string line) => _problems.Add(line);

        AssetFile Open(string address)
        {
            var (_, file, fragment) = Catalog.Find(address) ?? throw new ContentException(address, "add this file");
            return new AssetFile(address, file.Path, fragment, File.ReadAllBytes(Path.Combine(folder, file.Path)));
        }
    }

    public Catalog Catalog { get; }

    /// <summary>The figures, effects and places of the 3D world.</summary>
    public ModelLibrary Models { get; private set; } = new();

    /// <summary>What could not be read, each beginning with its file and line.</summary>
    public IReadOnlyList<string> Problems => _problems;

    /// <summary>Every attribute of every template, scene and style sheet.</summary>
    public IEnumerable<TemplateValue> Attributes => _markup.Values.SelectMany(Tree).SelectMany(element => element.Values);

    public bool Exists(string address) => Catalog.Find(address) is not null;

    /// <summary>
    /// A template's elements with those of its styles and includes; null when the address is no readable template.
    /// </summary>
    public IReadOnlyCollection<TemplateElement>? ElementsOf(string address)
    {
        if (RootOf(address) is not { } root) return null;

        var elements = new HashSet<TemplateElement>(ReferenceEqualityComparer.Instance);
        Gather(root);
        return elements;

        void Gather(TemplateElement element)
        {
            if (!elements.Add(element)) return;
            foreach (var next in element.Children.Concat(LayersUnder(element)))
                Gather(next);
        }
    }

    /// <summary>Whether this very object has the component: by itself, through a style or through what it includes.</summary>
    public bool Carries(TemplateElement element, string component)
    {
        var seen = new HashSet<TemplateElement>(ReferenceEqualityComparer.Instance);
        return Has(element);

        bool Has(TemplateElement layer) => seen.Add(layer)
            && (TextLines.Words(layer["component"] ?? "").Contains(component)
                || layer.Children.Any(child => child.Name == component)
                || LayersUnder(layer).Any(Has));
    }

    /// <summary>All names that elements use: their own, and those of components, children, parameters and states.</summary>
    public static HashSet<string> WordsOf(IEnumerable<TemplateElement> elements) =>
    [
        .. elements.SelectMany(element => element.Values
            .SelectMany(value => value.Text.Split([' ', ',', ';', '=', ':']).Append(value.Name))
            .Append(element.Name)),
    ];

    // Only the first fault of a file is told: a torn one would fail at each of its addresses.
    private static void ReadPictures(IEnumerable<CatalogEntry> entries, byte[] bytes) => Log.Guarded(() =>
    {
        foreach (var entry in entries)
            Picture.Read(new AssetFile(entry.Address, entry.File.Path, entry.Fragment, bytes));
    });

    private IEnumerable<TemplateElement> LayersUnder(TemplateElement element)
    {
        var styles = TextLines.Words(element["style"] ?? "").SelectMany(name => _styles[name]);
        return element.Name == "include" && RootOf(element["src"] ?? "") is { } included ? styles.Append(included) : styles;
    }

    private TemplateElement? RootOf(string address) =>
        Catalog.Find(address) is { } entry ? _markup.GetValueOrDefault(entry.File.Path) : null;

    private static IEnumerable<TemplateElement> Tree(TemplateElement element) =>
        element.Children.SelectMany(Tree).Prepend(element);

    private static bool IsMarkup(string path) =>
        Path.GetExtension(path) is ".prefab" or ".scene" or ".include" || IsStyleSheet(path);

    private static bool IsDrawing(string path) => Path.GetExtension(path) == ".svg";

    private static bool IsStyleSheet(string path) => path.StartsWith("Styles/", StringComparison.Ordinal);
}
