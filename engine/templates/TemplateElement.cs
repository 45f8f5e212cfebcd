using System.Xml;
using System.Xml.Linq;

namespace LanternDrift.Engine;

/// <summary>The file and line that something was written in. It stays with it through styles and includes.</summary>
public readonly record struct Origin(string File, int Line)
{
    public ContentException Error(string reason) => new(File, Line, reason);
}

/// <summary>One attribute of an element.</summary>
public sealed record TemplateValue(string Name, string Text, Origin Origin);

/// <summary>An element of a template, scene or style sheet.</summary>
public sealed record TemplateElement(
    string Name, IReadOnlyList<TemplateValue> Values, IReadOnlyList<TemplateElement> Children, Origin Origin)
    : IAsset<TemplateElement>
{
    /// <summary>Objects are written in lower case, components with their class name.</summary>
    public bool IsObject => char.IsLower(Name[0]);

    public string? this[string name] => Values.LastOrDefault(value => value.Name == name)?.Text;

    public string Required(string name) => this[name] ?? throw Origin.Error($"<{Name}> needs \"{name}\"");

    public static TemplateElement Read(AssetFile file) => Parse(file.Text, file.Path);

    public static TemplateElement Parse(string xml, string file)
    {
        try
        {
            return From(ContentXml.Read(xml, LoadOptions.SetLineInfo), file);
        }
        catch (XmlException exception)
        {
            throw new ContentException(file, exception.LineNumber, exception.Message);
        }
    }

    private static TemplateElement From(XElement element, string file)
    {
        if (element.Nodes().OfType<XText>().FirstOrDefault(text => !string.IsNullOrWhiteSpace(text.Value)) is { } stray)
            throw At(element).Error($"\"{stray.Value.Trim()}\" stands between elements; values are written as attributes");

        return new TemplateElement(
            element.Name.LocalName,
            [.. element.Attributes().Select(each => new TemplateValue(each.Name.LocalName, each.Value, At(each)))],
            [.. element.Elements().Select(child => From(child, file))],
            At(element));

        Origin At(IXmlLineInfo place) => new(file, place.LineNumber);
    }
}
