namespace LanternDrift.Engine;

/// <summary>Counts the log's lines, so that one which comes with each frame or message can't fill the disk.</summary>
internal sealed class RepeatedLines(TimeProvider clock)
{
    private const int MostPerMinute = 30;

    private static readonly TimeSpan _minute = TimeSpan.FromMinutes(1);

    private readonly Dictionary<string, int> _times = [];
    private readonly Dictionary<LogLevel, int> _leftOut = [];
    private long _minuteBegan = clock.GetTimestamp();

    /// <summary>Whether the line is still news.</summary>
    public bool Admits(LogLevel level, string text)
    {
        var times = _times.GetValueOrDefault(text) + 1;
        _times[text] = times;
        if (times <= MostPerMinute) return true;

        _leftOut[level] = _leftOut.GetValueOrDefault(level) + 1;
        return false;
    }

    /// <summary>
    /// After each minute all lines are news again. Tells how many of each level the last one has left out. Who sees only
    /// warnings has missed no others.
    /// </summary>
    public KeyValuePair<LogLevel, int>[] TakeLeftOut()
    {
        if (clock.GetElapsedTime(_minuteBegan) < _minute) return [];

        var leftOut = _leftOut.ToArray();
        _leftOut.Clear();
        _times.Clear();
        _minuteBegan = clock.GetTimestamp();
        return leftOut;
    }
}
