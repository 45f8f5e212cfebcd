namespace LanternDrift.Client.Sdk;

public enum Priority
{
    Info,
    Warn,
    Error,
    Exception,
}

/// <summary>The log of the publisher's SDKs: every line goes to each writer in turn.</summary>
public static class UniformLogger
{
    private static readonly List<AbstractLogWriter> logWriters = [new DebugWriter()];

    public static void Append(AbstractLogWriter writer)
    {
        if (!logWriters.Contains(writer)) logWriters.Add(writer);
    }

    public static void Remove(AbstractLogWriter writer) => logWriters.Remove(writer);

    public static void Info(string tag, string message) => Write(Priority.Info, tag, message);

    public static void Warn(string tag, string message) => Write(Priority.Warn, tag, message);

    public static void Error(string tag, string message) => Write(Priority.Error, tag, message);

    public static void Exception(string tag, string message, Exception exception) =>
        Write(Priority.Exception, tag, message, exception);

    private static void Write(Priority priority, string tag, string message, Exception? exception = null)
    {
        foreach (var writer in logWriters)
            writer.PrepareWrite(priority, tag, message, exception);
    }
}

public abstract class AbstractLogWriter
{
    public abstract bool IsLoggable();

    public abstract void Write(Priority priority, string tag, string message, Exception? exception);

    public void Info(string tag, string message) => PrepareWrite(Priority.Info, tag, message, null);

    public void Warn(string tag, string message) => PrepareWrite(Priority.Warn, tag, message, null);

    public void Error(string tag, string message) => PrepareWrite(Priority.Error, tag, message, null);

    public void Exception(string tag, string message, Exception exception) =>
        PrepareWrite(Priority.Exception, tag, message, exception);

    public void PrepareWrite(Priority priority, string tag, string message, Exception? exception)
    {
        if (IsLoggable()) Write(priority, tag, message, exception);
    }
}

/// <summary>Writes into the game's log.</summary>
public sealed class DebugWriter : AbstractLogWriter
{
    public static string FormatMessage(string tag, string message) => $"##{tag}##{message}";

    public override bool IsLoggable() => true;

    public override void Write(Priority priority, string tag, string message, Exception? exception)
    {
        var level = priority switch { Priority.Info => LogLevel.Info, Priority.Warn => LogLevel.Warn, _ => LogLevel.Error };
        if (priority == Priority.Exception && exception is not null) Log.Exception(exception);
        else Log.Write(level, FormatMessage(tag, message));
    }
}

/// <summary>The writer for a log of the operating system, which no platform of the SDK uses.</summary>
public sealed class PlatformWriter : AbstractLogWriter
{
    public override bool IsLoggable() => true;

    public override void Write(Priority priority, string tag, string message, Exception? exception) { }
}

/// <summary>The SDK's reports by weight, all switched off.</summary>
public static class LogHelper
{
    public static void Basic(string module, string content) { }

    public static void Important(string module, string content) { }

    public static void Crucial(string module, string content) { }
}
