namespace LanternDrift.Workshop;

/// <summary>A line of a score or of the sound list, so that every complaint can say where.</summary>
public sealed record Line(string File, int Number, string Text)
{
    public static IEnumerable<Line> Of(string file)
    {
        int number = 0;
        foreach (string raw in System.IO.File.ReadAllLines(file))
        {
            number++;
            // A '#' inside a word is a sharp; only one that stands alone starts a comment.
            int comment = raw.StartsWith('#') ? 0 : raw.IndexOf(" # ", StringComparison.Ordinal);
            string text = (comment < 0 ? raw : raw[..comment]).TrimEnd();
            if (text.Length > 0)
                yield return new Line(file, number, text);
        }
    }

    public string[] Words => Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public ReadingException Wrong(string reason) => new($"{File}:{Number}: {reason}");

    public double Value(string word, double least = double.MinValue)
    {
        if (!double.TryParse(word, out double value) || !double.IsFinite(value))
            throw Wrong($"'{word}' should be a number");
        return value >= least ? value : throw Wrong($"'{word}' should be {least} or more");
    }
}

public sealed class ReadingException(string message) : Exception(message);
