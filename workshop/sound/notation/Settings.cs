namespace LanternDrift.Workshop;

/// <summary>The "name value name value" tail of a line. Who knows a setting takes it; any left over is a mistake.</summary>
public sealed class Settings
{
    private readonly Line _line;
    private readonly Dictionary<string, string> _values = [];

    public Settings(Line line, IReadOnlyList<string> words)
    {
        _line = line;
        if (words.Count % 2 != 0)
            throw line.Wrong($"settings come in pairs of name and value, but '{words[^1]}' stands alone");
        for (int i = 0; i < words.Count; i += 2)
            if (!_values.TryAdd(words[i], words[i + 1]))
                throw line.Wrong($"'{words[i]}' is set twice");
    }

    public double Take(string name, double usual, double least = double.MinValue) =>
        _values.Remove(name, out string? text) ? _line.Value(text, least) : usual;

    /// <summary>The same for a setting written in percent, as a share of 1.</summary>
    public double TakePercent(string name, double usual) => Take(name, usual) / 100;

    public int TakeKey(string name, string usual)
    {
        string text = _values.Remove(name, out string? given) ? given : usual;
        return Pitch.TryRead(text, out int key) ? key : throw _line.Wrong($"'{text}' is no note such as F#4");
    }

    public void RefuseRest()
    {
        if (_values.Count > 0)
            throw _line.Wrong($"nobody here knows the setting '{_values.Keys.First()}'");
    }
}
