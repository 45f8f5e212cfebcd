using System.Xml;
using System.Xml.Linq;

namespace LanternDrift.Engine;

/// <summary>Reads the XML files of the content, which may have been downloaded.</summary>
internal static class ContentXml
{
    // Whoever walks the elements goes one call deeper with each level, and nothing can catch an overflowing stack.
    private const int DeepestNesting = 200;

    private static readonly XmlReaderSettings _settings = new()
    {
        DtdProcessing = DtdProcessing.Prohibit,
        IgnoreWhitespace = true,
    };

    /// <exception cref="XmlException">The text is broken, declares entities or is nested too deeply.</exception>
    public static XElement Read(string text, LoadOptions options = LoadOptions.None)
    {
        using var reader = XmlReader.Create(new StringReader(text), _settings);
        var root = XElement.Load(reader, options);
        RefuseDeepNesting(root);
        return root;
    }

    private static void RefuseDeepNesting(XElement root)
    {
        List<XElement> level = [root];
        for (var depth = 1; level.Count > 0; depth++)
        {
            if (depth > DeepestNesting) throw new XmlException("elements are nested too deeply");
            level = [.. level.Elements()];
        }
    }
}
