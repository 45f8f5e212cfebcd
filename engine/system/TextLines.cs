namespace LanternDrift.Engine;

/// <summary>Reads the line-based files of the content.</summary>
public static class TextLines
{
    /// <summary>The lines that say something, trimmed and with their numbers. One that begins with # is a comment.</summary>
    public static IEnumerable<(int Number, string Text)> Of(string text) =>
        text.Split('\n', StringSplitOptions.TrimEntries)
            .Select((line, index) => (Number: index + 1, Text: line))
            .Where(line => line.Text is not ("" or ['#', ..]));

    public static string[] Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
}
