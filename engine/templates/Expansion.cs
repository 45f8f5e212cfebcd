using System.Text.RegularExpressions;

namespace LanternDrift.Engine;

/// <summary>Resolves styles, includes and their parameters, so that the builder sees plain objects only.</summary>
internal static partial class Expansion
{
    /// <summary>
    /// A bind that was written on an include. It means the including file's components, not the included root's.
    /// </summary>
    public const string OuterBind = "bind from outside";

    private const int DeepestNesting = 64;

    /// <summary>A file on its own: the parameters that it takes have their defaults, or the given values.</summary>
    public static TemplateElement OfFile(TemplateElement root, params TemplateValue[] arguments) =>
        Expand(LayUnder(root with { Values = arguments, Children = [] }, root), 0);

    private static TemplateElement Expand(TemplateElement element, int depth)
    {
        if (!element.IsObject) return element;

        // The last style is laid under first, so later styles hold over earlier ones and the element over them all.
        for (var layers = 0; ; layers++)
        {
            if (depth + layers > DeepestNesting) throw element.Origin.Error("a style or an include leads back to itself");
            if (element.Values.LastOrDefault(value => value.Name == "style") is { } styles)
                element = WithLastStyle(element, styles);
            else if (element.Name == "include") element = WithInclude(element);
            else break;
        }

        return element with { Children = [.. element.Children.Select(child => Expand(child, depth + 1))] };
    }

    private static TemplateElement WithLastStyle(TemplateElement element, TemplateValue styles)
    {
        var values = element.Values.Where(value => !ReferenceEquals(value, styles));
        if (TextLines.Words(styles.Text) is not [.. var earlier, var last]) return element with { Values = [.. values] };

        // The earlier styles go in front of those that this one is based on, so they come after them in turn.
        var style = StyleSheet.Current.Find(last) ?? throw styles.Origin.Error($"there is no style \"{last}\"");
        var styled = LayUnder(element with { Values = [.. values] }, style);
        return styled with { Values = [styles with { Text = string.Join(' ', earlier) }, .. styled.Values] };
    }

    private static TemplateElement WithInclude(TemplateElement element)
    {
        var address = element.Required("src");
        if (!Assets.Exists(address)) throw element.Origin.Error($"{address} is not in the catalog");

        var included = Assets.Get<TemplateElement>(address);
        var values = element.Values.Where(value => value.Name != "src")
            .Select(value => value.Name == "bind" ? value with { Name = OuterBind } : value);
        return LayUnder(element with { Name = included.Name, Values = [.. values] }, included);
    }

    /// <summary>The element with the values and children of a style or an included root in front of its own.</summary>
    private static TemplateElement LayUnder(TemplateElement element, TemplateElement under)
    {
        var arguments = new Dictionary<string, string>();
        var parameters = under["takes"]?.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        foreach (var parameter in parameters ?? [])
        {
            var parts = parameter.Split('=', 2, StringSplitOptions.TrimEntries);
            arguments[parts[0]] = element[parts[0]] ?? parts.ElementAtOrDefault(1) ?? "";
        }

        under = Fill(under, arguments);
        var own = element.Values.Where(value => !arguments.ContainsKey(value.Name)).ToArray();
        var inherited =
            under.Values.Where(value => value.Name != "takes" && (AddsUp(value) || own.All(other => other.Name != value.Name)));
        return element with { Values = [.. inherited, .. own], Children = [.. under.Children, .. element.Children] };
    }

    private static bool AddsUp(TemplateValue value) => value.Name is "style" or "component" or "bind" or OuterBind;

    private static TemplateElement Fill(TemplateElement element, Dictionary<string, string> arguments)
    {
        if (arguments.Count == 0) return element;

        // An attribute that is nothing but an empty argument counts as not written.
        var values = from value in element.Values
                     where value.Name != "if"
                     let text = Filled(value.Text)
                     where text != "" || value.Text == ""
                     select value with { Text = text };
        var children =
            element.Children.Where(child => child["if"] is not { } condition || Filled(condition) is not ("" or "false"));
        return element with { Values = [.. values], Children = [.. children.Select(child => Fill(child, arguments))] };

        string Filled(string text) =>
            Parameter().Replace(text, match => arguments.GetValueOrDefault(match.Groups["name"].Value, match.Value));
    }

    [GeneratedRegex(@"\$(?<name>[\w-]+)|\$\{(?<name>[\w-]+)\}")]
    private static partial Regex Parameter();
}
