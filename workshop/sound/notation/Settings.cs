namespace LanternDrift.Workshop;

/// <summary>The "name value name value" tail of a line. Who knows a setting takes it; any left over is a mistake.</summary>
public sealed class Settings
{
    private readonly Line _line;
    private readonly Dictionary<string, string> _values = [];

    public Settings(Line line, string[] words)
    {
        _line = line;
        if (words.Length % 2 != 0)
            throw line.Wrong($"settings come in pairs of name and value, but '{words[^1]}' stands alone");

        foreach (var pair in words.Chunk(2))
        {
            if (!_values.TryAdd(pair[0], pair[1])) throw line.Wrong($"'{pair[0]}' is set twice");
        }
    }

    /// <param name="usual">The value where the line says nothing.</param>
    public double Take(string name, double usual, double least = double.MinValue) =>
        _values.Remove(name, out var text) ? _line.Value(text, least) : usual;

    /// <summary>The same for a setting written in percent, as a share of 1.</summary>
    public double TakePercent(string name, double usual) => Take(name, usual) / 100;

    /// <summary>The key of a setting that is a note.</summary>
    public int TakeKey(string name, string usual)
    {
        if (!_values.Remove(name, out var text)) text = usual;

        return Pitch.TryRead(text, out var key) ? key : throw _line.Wrong($"'{text}' is no note such as F#4");
    }

    public void RefuseRest()
    {
        if (_values.Count > 0) throw _line.Wrong($"nobody here knows the setting '{_values.Keys.First()}'");
    }
}
