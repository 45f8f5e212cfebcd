using System.Text.RegularExpressions;

namespace LanternDrift.Engine;

public enum LogLevel
{
    Info,
    Warn,
    Error,
}

/// <summary>The game's log. Any thread may write; lines reach their readers at once and the outputs once a frame.</summary>
public static partial class Log
{
    private static readonly Lock _lock = new();
    private static readonly List<TextWriter> _outputs = [];

    /// <summary>Every line as it was written, on the thread that wrote it.</summary>
    public static event Action<LogLevel, string>? Written;

    public static void Info(string text, object? about = null) => Write(LogLevel.Info, text, about);

    public static void Warn(string text, object? about = null) => Write(LogLevel.Warn, text, about);

    public static void Error(string text, object? about = null) => Write(LogLevel.Error, text, about);

    /// <summary>An error line with the stack. Broken content has none: its message names file and line.</summary>
    public static void Exception(Exception exception, object? about = null) =>
        Error(exception is ContentException ? exception.Message : exception.ToString(), about);

    /// <summary>Runs somebody else's callback; what it throws is logged and goes no further.</summary>
    public static void Guarded(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception exception)
        {
            Exception(exception);
        }
    }

    public static void Write(LogLevel level, string text, object? about = null)
    {
        if (about is not null) text = $"{text} [{about}]";
        Written?.Invoke(level, text);
        if (_outputs.Count == 0) return;

        var word = level switch { LogLevel.Info => "info", LogLevel.Warn => "warn", _ => "error" };
        var line = $"{DateTime.Now:HH:mm:ss.fff} {word} {ColorTags().Replace(text, "")}";
        ToOutputs(line, static (output, line) => output.WriteLine(line));

        // An error may be the last thing the process says.
        if (level == LogLevel.Error) Flush();
    }

    public static void ToStandardOutput() => Add(new StreamWriter(Console.OpenStandardOutput()));

    /// <summary>Starts the file anew. The last run's stays beside it.</summary>
    public static void ToFile(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path)) File.Move(path, Path.ChangeExtension(path, ".previous.log"), overwrite: true);
            Add(new StreamWriter(path));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Warn($"No log file: {exception.Message}");
        }
    }

    public static void Flush() => ToOutputs("", static (output, _) => output.Flush());

    private static void ToOutputs(string line, Action<TextWriter, string> use)
    {
        lock (_lock)
        {
            for (var i = _outputs.Count - 1; i >= 0; i--)
            {
                try
                {
                    use(_outputs[i], line);
                }
                catch (IOException)
                {
                    // A full disk or a closed pipe is no reason to end the game, and there is nowhere to tell.
                    _outputs.RemoveAt(i);
                }
            }
        }
    }

    private static void Add(TextWriter output)
    {
        lock (_lock) _outputs.Add(output);
    }

    [GeneratedRegex("</?color(=[^>]*)?>")]
    private static partial Regex ColorTags();
}
