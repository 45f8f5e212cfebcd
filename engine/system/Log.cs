using System.Text.RegularExpressions;

namespace LanternDrift.Engine;

public enum LogLevel
{
    Info,
    Warn,
    Error,
}

/// <summary>The game's log. Any thread may write; lines reach their readers and the outputs at once.</summary>
public static partial class Log
{
    private static readonly Lock _lock = new();
    private static readonly List<(TextWriter Writer, LogLevel From)> _outputs = [];
    private static readonly RepeatedLines _repeated = new(TimeProvider.System);

    /// <summary>Every line as it was written, on the thread that wrote it.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>Null while no file is written.</summary>
    public static string? FilePath { get; private set; }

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

        text = WithoutColors(text);
        lock (_lock)
        {
            foreach (var (leftOutLevel, count) in _repeated.TakeLeftOut())
                ToOutputs(leftOutLevel, $"left out, since they had come again and again: {count}");

            if (_repeated.Admits(level, text)) ToOutputs(level, text);
        }
    }

    /// <summary>A line without the colour tags that some writers put into it.</summary>
    public static string WithoutColors(string text) => ColorTags().Replace(text, "");

    /// <param name="from">The lowest level that is printed.</param>
    public static void ToStandardOutput(LogLevel from) => Add(new StreamWriter(Console.OpenStandardOutput()), from);

    /// <summary>Starts the file anew. The last run's stays beside it.</summary>
    public static void ToFile(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path)) File.Move(path, Path.ChangeExtension(path, ".previous.log"), overwrite: true);

            // A second copy of the game moves this file too, which Windows lets it do only if asked.
            var file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read | FileShare.Delete);
            Add(new StreamWriter(file), LogLevel.Info);
            FilePath = path;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Warn($"No log file: {exception.Message}");
        }
    }

    private static void ToOutputs(LogLevel level, string text)
    {
        var word = level switch { LogLevel.Info => "info", LogLevel.Warn => "warn", _ => "error" };
        var line = $"{DateTime.Now:HH:mm:ss.fff} {word} {text}";
        foreach (var (writer, from) in _outputs)
        {
            try
            {
                if (level >= from) writer.WriteLine(line);
            }
            catch (IOException)
            {
                // A full disk or a closed pipe is no reason to end the game. The next line may find room again.
            }
        }
    }

    private static void Add(StreamWriter writer, LogLevel from)
    {
        // Any line may be the last thing that the process says.
        writer.AutoFlush = true;
        lock (_lock) _outputs.Add((writer, from));
    }

    [GeneratedRegex("</?color(=[^>]*)?>")]
    private static partial Regex ColorTags();
}
