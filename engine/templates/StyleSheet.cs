namespace LanternDrift.Engine;

/// <summary>The shared looks: the named colours and styles of all files in the styles folder.</summary>
public sealed class StyleSheet
{
    private const string Folder = "Styles/";

    private static StyleSheet? _current;

    private readonly Dictionary<string, Color> _colors = [];
    private readonly Dictionary<string, TemplateElement> _styles = [];

    private StyleSheet()
    {
        var entries = Assets.Store.Catalog.Entries;
        foreach (var entry in entries.Where(entry => entry.Address.StartsWith(Folder, StringComparison.Ordinal)))
        {
            // One broken style must not take the others with it.
            Log.Guarded(() =>
            {
                foreach (var element in Assets.Get<TemplateElement>(entry.Address).Children)
                    Log.Guarded(() => Add(element));
            });
        }
    }

    public static StyleSheet Current => _current ??= new StyleSheet();

    /// <summary>A colour by its name or as "#RRGGBB", with an opacity behind it if wanted: "night 0.8".</summary>
    public Color ParseColor(string text)
    {
        var words = TextLines.Words(text);
        if (words is not ([_] or [_, _])
            || !(_colors.TryGetValue(words[0], out var color) || Color.TryParse(words[0], out color)))
            throw new FormatException("it is neither a colour of the style sheet nor #RRGGBB");

        return words is [_, var opacity] ? color with { A = float.Parse(opacity) } : color;
    }

    internal TemplateElement? Find(string style) => _styles.GetValueOrDefault(style);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _current = null;

    private void Add(TemplateElement element)
    {
        var name = element.Required("name");
        var isNew = element.Name switch
        {
            "style" => _styles.TryAdd(name, element with { Values = [.. element.Values.Where(value => value.Name != "name")] }),
            "color" when Color.TryParse(element.Required("value"), out var color) => _colors.TryAdd(name, color),
            "color" => throw element.Origin.Error("a colour reads #RRGGBB or #RRGGBBAA"),
            _ => throw element.Origin.Error("a style sheet holds <color> and <style>"),
        };
        if (!isNew) throw element.Origin.Error($"there is a {element.Name} \"{name}\" already");
    }
}
