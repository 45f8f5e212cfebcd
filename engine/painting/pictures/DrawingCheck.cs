using System.Text.RegularExpressions;
using System.Xml.Linq;
using Svg;

namespace LanternDrift.Engine;

/// <summary>
/// Refuses a vector file that would fetch something from outside, or that refers to itself so often that drawing it would
/// never end. Such a file may have been downloaded.
/// </summary>
internal sealed partial class DrawingCheck
{
    private const int DeepestReference = 200;
    private const int MostDrawnElements = 100_000;
    private const int LongestQuote = 80;

    private readonly Dictionary<string, XElement> _named = [];
    private readonly Dictionary<XElement, Extent> _known = [];

    // References in styles pass by the check below, and the library would follow them.
    static DrawingCheck()
    {
        SvgDocument.ResolveExternalElements = ExternalType.None;
        SvgDocument.ResolveExternalImages = ExternalType.None;
    }

    private DrawingCheck(XElement root)
    {
        foreach (var element in root.DescendantsAndSelf())
        {
            if (element.Attribute("id") is { } id) _named.TryAdd(id.Value, element);
        }
    }

    /// <exception cref="InvalidDataException">The drawing is refused.</exception>
    public static void Run(XElement root) => new DrawingCheck(root).Measure(root, 0);

    /// <summary>How much is drawn for an element, with all that it refers to in place of each reference.</summary>
    private Extent Measure(XElement element, int depth)
    {
        if (!_known.TryGetValue(element, out var extent))
        {
            if (depth > DeepestReference) throw new InvalidDataException("references lead too deep, or back to themselves");

            RefuseOutside(element);
            extent = new Extent(1, 1);
            foreach (var part in element.Elements().Concat(References(element)))
            {
                var (levels, count) = Measure(part, depth + 1);
                extent = new Extent(Math.Max(extent.Levels, levels + 1), extent.Count + count);
            }

            _known[element] = extent;
        }

        if (depth + extent.Levels > DeepestReference) throw new InvalidDataException("references lead too deep");
        if (extent.Count > MostDrawnElements) throw new InvalidDataException("references repeat too much");
        return extent;
    }

    private static void RefuseOutside(XElement element)
    {
        var href = element.Attributes().FirstOrDefault(attribute => attribute.Name.LocalName == "href");
        if (href is not null && !href.Value.StartsWith('#'))
        {
            // An embedded picture stands here as a whole.
            var beginning = href.Value[..Math.Min(href.Value.Length, LongestQuote)];
            throw new InvalidDataException($"\"{beginning}\" is no part of the drawing");
        }

        // @font-face fetches its file, whatever the library is told.
        if (element.Name.LocalName == "style" && element.Value.AsSpan().ContainsAny('@', '('))
            throw new InvalidDataException("a style sheet holds more than plain values");
    }

    private IEnumerable<XElement> References(XElement element)
    {
        foreach (var attribute in element.Attributes())
        {
            var isLink = attribute.Name.LocalName == "href";
            if (isLink && _named.TryGetValue(attribute.Value[1..], out var target)) yield return target;
            if (!attribute.Value.Contains("url(", StringComparison.Ordinal)) continue;

            foreach (Match match in Url().Matches(attribute.Value))
            {
                if (_named.TryGetValue(match.Groups[1].Value, out target)) yield return target;
            }
        }
    }

    [GeneratedRegex("""url\(\s*['"]?#([^)'"\s]+)""")]
    private static partial Regex Url();

    private readonly record struct Extent(int Levels, long Count);
}
