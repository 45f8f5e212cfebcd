using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace LanternDrift.Engine;

/// <summary>
/// A symbol, view, group or crop of a vector file as a small document of its own. The kit has some two hundred
/// symbols; drawing one must not mean interpreting them all.
/// </summary>
internal sealed partial class VectorPart
{
    private readonly XElement _root;
    private readonly XElement? _element;
    private readonly Vector4 _view;

    /// <param name="part">What follows the "#" of an address's target, or null for the whole file.</param>
    public VectorPart(XElement root, string? part)
    {
        _root = root;
        if (string.IsNullOrEmpty(part))
        {
            _view = ViewOf(root);
        }
        else if (part.Contains(','))
        {
            _view = FourNumbers(part);
        }
        else
        {
            var element = Find(part) ?? throw new InvalidDataException($"no symbol, view or group is called \"{part}\"");
            _view = ViewOf(element.Name.LocalName is "symbol" or "view" ? element : root);
            _element = element.Name.LocalName == "view" ? null : element;
        }

        if (_view.Z <= 0 || _view.W <= 0) throw new InvalidDataException("the picture has no width or no height");
        if ((_element ?? root).Attribute("data-stretch") is { } stretch) Margins = FourNumbers(stretch.Value);
    }

    public Vector2 Size => new(_view.Z, _view.W);

    /// <summary>Left, top, right and bottom margins that keep their size when the picture is stretched.</summary>
    public Vector4 Margins { get; }

    public string ToDocument()
    {
        var document = _element is null ? new XElement(_root) : Extract(_element);
        document.SetAttributeValue("viewBox", $"{_view.X} {_view.Y} {_view.Z} {_view.W}");
        document.SetAttributeValue("width", _view.Z);
        document.SetAttributeValue("height", _view.W);
        return document.ToString(SaveOptions.DisableFormatting);
    }

    private XElement Extract(XElement element)
    {
        var svg = _root.Name.Namespace;
        var drawn = new XElement(element);
        if (element.Name.LocalName == "symbol")
        {
            drawn.Name = svg + "g";
            drawn.SetAttributeValue("viewBox", null);
        }
        else
        {
            // A group keeps the place and the colours that its ancestors give it, and shows even if the file hides it.
            drawn.SetAttributeValue("display", null);
            foreach (var ancestor in element.Ancestors().Where(ancestor => ancestor.Name.LocalName == "g"))
                drawn = new XElement(ancestor.Name, ancestor.Attributes().Where(a => a.Name != "id"), drawn);
        }

        var needed = new HashSet<XElement> { element };
        AddReferences(drawn, needed);
        var definitions = needed.Where(other => other != element && !other.Ancestors().Any(needed.Contains));
        return new XElement(_root.Name, _root.Attributes(), _root.Elements(svg + "style"),
            new XElement(svg + "defs", definitions), drawn);
    }

    private void AddReferences(XElement element, HashSet<XElement> needed)
    {
        foreach (var attribute in element.DescendantsAndSelf().Attributes())
        {
            var id = attribute.Name.LocalName == "href"
                ? attribute.Value.TrimStart('#')
                : Url().Match(attribute.Value).Groups[1].Value;
            if (id.Length > 0 && Find(id) is { } target && needed.Add(target)) AddReferences(target, needed);
        }
    }

    private XElement? Find(string id) => _root.Descendants().FirstOrDefault(element => element.Attribute("id")?.Value == id);

    private static Vector4 ViewOf(XElement element) =>
        FourNumbers(element.Attribute("viewBox")?.Value
            ?? $"0 0 {element.Attribute("width")?.Value} {element.Attribute("height")?.Value}");

    private static Vector4 FourNumbers(string text)
    {
        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = Vector4.Zero;
        var valid = words.Length == 4;
        for (var i = 0; valid && i < 4; i++)
        {
            valid = float.TryParse(words[i], out var number) && float.IsFinite(number);
            numbers[i] = number;
        }

        return valid ? numbers : throw new InvalidDataException($"\"{text}\" is not four numbers");
    }

    [GeneratedRegex(@"url\(#([^)]+)\)")]
    private static partial Regex Url();
}
