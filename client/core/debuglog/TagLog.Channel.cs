/*
 * Gives every channel type its static writing methods. They take the channel's own tag from Tag,
 * join a further tag to it with a bitwise or, and pass both to the methods inherited from TagLog,
 * which filter, format and write. Reading Tag goes through Inst, which builds the one T on first
 * use; the base constructor registers it, so a channel is known before its first line is
 * formatted.
 */
using System.Diagnostics;

namespace LanternDrift.Client;

/// <summary>What every channel offers. A further tag files the line under that one too.</summary>
public abstract class TagLog<T> : TagLog where T : TagLog<T>, new()
{
    private const int Depth = FieldLog.UsualMaxLayer;

    public static T Inst => field ??= new T();

    public static TagEnum Tag => Inst.tagEnum;

    /// <summary>
    /// Looks at the filter alone: with EnableLog off it can be true although nothing is written.
    /// </summary>
    public static bool CheckTagActive() => CheckTagActive(Tag);

    [Conditional("DEBUG")]
    public static void Log(object? log, EngineObject? context = null) => Log(Tag, log, context);

    /// <summary>
    /// In a channel with the tag api (4), a call with kx (16) files the line under 20. The
    /// channel's own tag changes nothing, since 4 | 4 is 4.
    /// </summary>
    [Conditional("DEBUG")]
    public static void Log(TagEnum tagEnum, object? log, EngineObject? context = null) =>
        Log(Tag, Tag | tagEnum, log, context);

    [Conditional("DEBUG")]
    public static void LogWarning(object? log, EngineObject? context = null) => LogWarning(Tag, log, context);

    [Conditional("DEBUG")]
    public static void LogWarning(TagEnum tagEnum, object? log, EngineObject? context = null) =>
        LogWarning(Tag, Tag | tagEnum, log, context);

    [Conditional("DEBUG")]
    public static void LogError(object? log, EngineObject? context = null) => LogError(Tag, log, context);

    [Conditional("DEBUG")]
    public static void LogError(TagEnum tagEnum, object? log, EngineObject? context = null) =>
        LogError(Tag, Tag | tagEnum, log, context);

    [Conditional("DEBUG")]
    public static void Logs(params object?[] logs) => Logs(Tag, logs);

    /// <summary>
    /// A TagEnum as the first value selects this method, so it becomes a tag and is missing from
    /// the joined text.
    /// </summary>
    [Conditional("DEBUG")]
    public static void Logs(TagEnum tagEnum, params object?[] logs) =>
        DealLogs(LogLevel.Info, checkTag: true, Tag, Tag | tagEnum, logs);

    [Conditional("DEBUG")]
    public static void LogsWarning(params object?[] logs) => LogsWarning(Tag, logs);

    [Conditional("DEBUG")]
    public static void LogsWarning(TagEnum tagEnum, params object?[] logs) =>
        DealLogs(LogLevel.Warn, checkTag: true, Tag, Tag | tagEnum, logs);

    [Conditional("DEBUG")]
    public static void LogsError(params object?[] logs) => LogsError(Tag, logs);

    [Conditional("DEBUG")]
    public static void LogsError(TagEnum tagEnum, params object?[] logs) =>
        DealLogs(LogLevel.Error, checkTag: true, Tag, Tag | tagEnum, logs);

    /// <summary>No filter hides it.</summary>
    public static void LogException(Exception e, object? log = null, EngineObject? context = null) =>
        DealLog(LogLevel.Error, checkTag: false, Tag, Tag, log, e, context);

    public static void LogsException(Exception e, params object?[] logs) => LogException(e, GetLogsString(logs));

    [Conditional("DEBUG")]
    public static void LogObj(object? target, int maxLayer = Depth, EngineObject? context = null) =>
        LogObj(Tag, Tag, target, maxLayer, context);

    /// <summary>
    /// A string in second place is the message: it goes on the numbered line, and the dump of the
    /// target below it.
    /// </summary>
    [Conditional("DEBUG")]
    public static void LogObj(object? target, string mes, int maxLayer = Depth, EngineObject? context = null) =>
        LogObj(Tag, Tag, target, mes, maxLayer, context);

    [Conditional("DEBUG")]
    public static void LogObj(TagEnum tagEnum, object? target, int maxLayer = Depth, EngineObject? context = null) =>
        LogObj(Tag, Tag | tagEnum, target, maxLayer, context);

    [Conditional("DEBUG")]
    public static void LogObj(TagEnum tagEnum, object? target, string mes, int maxLayer = Depth, EngineObject? context = null) =>
        LogObj(Tag, Tag | tagEnum, target, mes, maxLayer, context);

    /// <summary>
    /// Uses the usual depth and no context; LogObj takes both. The values are joined with spaces,
    /// not commas.
    /// </summary>
    [Conditional("DEBUG")]
    public static void LogsObj(object? target, params object?[] logs) => DealLogsObj(Tag, Tag, target, logs);
}
