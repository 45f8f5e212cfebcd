namespace LanternDrift.Engine;

/// <summary>Counts the log's lines, so that one which comes with each frame or message can't fill the disk.</summary>
internal sealed class RepeatedLines
{
    private const int MostPerMinute = 30;
    private const int MinuteMilliseconds = 60_000;

    private readonly Dictionary<string, int> _times = [];
    private long _minuteBegan = Environment.TickCount64;
    private int _leftOut;

    /// <summary>Whether the line is still news.</summary>
    public bool Admits(string text)
    {
        var times = _times.GetValueOrDefault(text) + 1;
        _times[text] = times;
        if (times <= MostPerMinute) return true;

        _leftOut++;
        return false;
    }

    /// <summary>After each minute all lines are news again. Tells how many the last one has left out.</summary>
    public bool TakeLeftOut(out int count)
    {
        count = 0;
        if (Environment.TickCount64 - _minuteBegan < MinuteMilliseconds) return false;

        count = _leftOut;
        _leftOut = 0;
        _times.Clear();
        _minuteBegan = Environment.TickCount64;
        return count > 0;
    }
}
