namespace LanternDrift.Client;

/// <summary>The newest lines of the log, kept from the start of a developer's run. Any thread may write.</summary>
internal static class LogHistory
{
    public const int MostLines = 500;

    /// <summary>Characters. Enough for a deep stack; the log's file has the rest.</summary>
    private const int LongestLine = 8000;

    private static readonly Lock _lock = new();
    private static readonly Queue<Line> _lines = [];
    private static int _written;

    /// <param name="Number">Tells apart two lines that read the same.</param>
    public sealed record Line(int Number, DateTime Time, LogLevel Level, string Text);

    /// <summary>Grows with every line, so that a reader can tell whether there is news.</summary>
    public static int Written => Volatile.Read(ref _written);

    /// <summary>The oldest first.</summary>
    public static Line[] Lines()
    {
        lock (_lock) return [.. _lines];
    }

    [RunHook(RunMoment.BeforeFirstScene)]
    private static void Listen()
    {
        if (DevTools.AreOn) Log.Written += Keep;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        Log.Written -= Keep;
        lock (_lock) _lines.Clear();
    }

    private static void Keep(LogLevel level, string text)
    {
        if (text.Length > LongestLine) text = $"{text[..LongestLine]}…";
        text = Log.WithoutColors(text).Trim();
        lock (_lock)
        {
            if (_lines.Count == MostLines) _lines.Dequeue();
            _lines.Enqueue(new Line(_written, DateTime.Now, level, text));
            _written++;
        }
    }
}
