using System.Diagnostics;

namespace LanternDrift.Client;

/// <summary>What every channel offers. A further tag files the line under that one too.</summary>
public abstract class TagLog<T> : TagLog where T : TagLog<T>, new()
{
    private const int Depth = FieldLog.UsualMaxLayer;

    public static T Inst => field ??= new T();

    public static TagEnum Tag => Inst.tagEnum;

    public static bool CheckTagActive() => CheckTagActive(Tag);

    [Conditional("DEBUG")]
    public static void Log(object? log, EngineObject? context = null) => Log(Tag, log, context);

    [Conditional("DEBUG")]
    public static void Log(TagEnum tagEnum, object? log, EngineObject? context = null) =>
        DealLog(LogLevel.Info, Tag, Tag | tagEnum, log, null, context);

    [Conditional("DEBUG")]
    public static void LogWarning(object? log, EngineObject? context = null) => LogWarning(Tag, log, context);

    [Conditional("DEBUG")]
    public static void LogWarning(TagEnum tagEnum, object? log, EngineObject? context = null) =>
        DealLog(LogLevel.Warn, Tag, Tag | tagEnum, log, null, context);

    [Conditional("DEBUG")]
    public static void LogError(object? log, EngineObject? context = null) => LogError(Tag, log, context);

    [Conditional("DEBUG")]
    public static void LogError(TagEnum tagEnum, object? log, EngineObject? context = null) =>
        DealLog(LogLevel.Error, Tag, Tag | tagEnum, log, null, context);

    [Conditional("DEBUG")]
    public static void Logs(params object?[] logs) => Log(GetLogsString(logs));

    [Conditional("DEBUG")]
    public static void Logs(TagEnum tagEnum, params object?[] logs) => Log(tagEnum, GetLogsString(logs));

    [Conditional("DEBUG")]
    public static void LogsWarning(params object?[] logs) => LogWarning(GetLogsString(logs));

    [Conditional("DEBUG")]
    public static void LogsWarning(TagEnum tagEnum, params object?[] logs) => LogWarning(tagEnum, GetLogsString(logs));

    [Conditional("DEBUG")]
    public static void LogsError(params object?[] logs) => LogError(GetLogsString(logs));

    [Conditional("DEBUG")]
    public static void LogsError(TagEnum tagEnum, params object?[] logs) => LogError(tagEnum, GetLogsString(logs));

    public static void LogException(Exception e, object? log = null, EngineObject? context = null) =>
        DealLog(LogLevel.Error, Tag, Tag, log, e, context);

    public static void LogsException(Exception e, params object?[] logs) => LogException(e, GetLogsString(logs));

    [Conditional("DEBUG")]
    public static void LogObj(object? target, int maxLayer = Depth, EngineObject? context = null) =>
        DealLogObj(Tag, Tag, target, null, maxLayer, context);

    [Conditional("DEBUG")]
    public static void LogObj(object? target, string mes, int maxLayer = Depth, EngineObject? context = null) =>
        DealLogObj(Tag, Tag, target, mes, maxLayer, context);

    [Conditional("DEBUG")]
    public static void LogObj(TagEnum tagEnum, object? target, int maxLayer = Depth, EngineObject? context = null) =>
        DealLogObj(Tag, Tag | tagEnum, target, null, maxLayer, context);

    [Conditional("DEBUG")]
    public static void LogObj(TagEnum tagEnum, object? target, string mes, int maxLayer = Depth, EngineObject? context = null) =>
        DealLogObj(Tag, Tag | tagEnum, target, mes, maxLayer, context);

    [Conditional("DEBUG")]
    public static void LogsObj(object? target, params object?[] logs) => LogObj(target, string.Join(' ', logs));
}
