namespace LanternDrift.Workshop;

/// <summary>A line of a score or of the sound list, so that every complaint can say where.</summary>
public sealed record Line(string File, int Number, string Text)
{
    public string[] Words => Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The lines of a file that say something.</summary>
    public static IEnumerable<Line> Of(string file) =>
        System.IO.File.ReadAllLines(file)
            .Select((text, index) => new Line(file, index + 1, WithoutComment(text).TrimEnd()))
            .Where(line => line.Text.Length > 0);

    public ReadingException Wrong(string reason) => new($"{File}:{Number}: {reason}");

    /// <summary>The number that a word stands for.</summary>
    public double Value(string word, double least = double.MinValue)
    {
        if (!double.TryParse(word, out var value) || !double.IsFinite(value)) throw Wrong($"'{word}' should be a number");
        if (value < least) throw Wrong($"'{word}' should be {least} or more");

        return value;
    }

    /// <summary>A '#' inside a word is a sharp; only one that stands alone starts a comment.</summary>
    private static string WithoutComment(string text)
    {
        if (text.StartsWith('#')) return "";

        return text.Split(" # ")[0];
    }
}
