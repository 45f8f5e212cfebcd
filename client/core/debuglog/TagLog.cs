/*
 * Turns log calls into numbered, coloured lines and hands them to Engine.Log.Write. The short
 * methods only choose a level and tags; DealLog applies the switch and the filter, BeginLine
 * starts the text in a shared builder, GetTagStr supplies the tags, and the channel's mesRichText
 * frames the message. Global lines go through DealGlobalLog, which asks no filter. A channel
 * registers itself by being constructed, and DealLog needs that to have happened for the main tag.
 */
using System.Diagnostics;
using System.Text;

namespace LanternDrift.Client;

/// <summary>
/// One bit for each tag, so that tags can be combined and filtered. A new tag needs a free bit
/// within all (255), such as 32; with 256 the default filter would hide it, since 256 &amp; ~255 is
/// not 0.
/// </summary>
[Flags]
public enum TagEnum { sample = 1, native = 2, api = 4, quorv = 8, kx = 16, all = 255 }

/// <summary>
/// The developers' log: numbered lines in channels that a filter shows or hides. A release build leaves out every call
/// that writes, with its arguments. For the main thread only.
/// </summary>
public abstract class TagLog
{
    private const string Grey = "<color=grey>{0}</color>";

    /// <summary>
    /// The master switch: when off, it also stops global lines and exceptions, which the filter
    /// lets through.
    /// </summary>
    public static bool EnableLog = true;

    private static readonly Dictionary<TagEnum, string> _TagMap_Enum_Name = [];
    /// <summary>
    /// Forget leaves this map alone. Inst builds a channel only once, so after a clearing the
    /// constructor would not register it again and the lookup in DealLog would throw.
    /// </summary>
    private static readonly Dictionary<TagEnum, TagLog> _TagMap_Enum_Obj = [];
    private static readonly TagEnum[] _TagEnumVals = Enum.GetValues<TagEnum>();
    /// <summary>
    /// Shared by all lines: BeginLine empties it, so a line must be made a string before the next
    /// one begins.
    /// </summary>
    private static readonly StringBuilder _LogBuilder = new();
    private static string? _GlobalLogTagName_Tail;
    private static int _LogIdx;

    /// <summary>
    /// Reads tagEnum before the body of a derived constructor has run, so an override must not
    /// depend on anything set there.
    /// </summary>
    protected TagLog() => _TagMap_Enum_Obj.TryAdd(tagEnum, this);

    public static event Action<TagEnum>? OnChangeTagEvent;

    public static TagEnum TagLogFilter { get; private set; } = TagEnum.all;

    public abstract TagEnum tagEnum { get; }

    /// <summary>
    /// A composite format, like mesRichText: {0} receives the tag in brackets, there the message.
    /// An override without {0} would drop it.
    /// </summary>
    public virtual string tagRichText => Grey;

    public virtual string mesRichText => "{0}";

    /// <summary>
    /// The new filter is stored before the event is raised, so handlers can read it from
    /// TagLogFilter. Setting the same value again raises nothing.
    /// </summary>
    public static void SetTagLogFilter(TagEnum tagEnum)
    {
        if (tagEnum == TagLogFilter) return;
        TagLogFilter = tagEnum;
        OnChangeTagEvent?.Invoke(tagEnum);
    }

    /// <summary>A line under several tags shows only when all of them do.</summary>
    public static bool CheckTagActive(TagEnum tagEnum) => (tagEnum & ~TagLogFilter) == 0;

    public static string GetStackLog() => Environment.StackTrace;

    [Conditional("DEBUG")]
    public static void LogGlobal(object? log, EngineObject? context = null) => DealGlobalLog(LogLevel.Info, log, context);

    [Conditional("DEBUG")]
    public static void LogWarningGlobal(object? log, EngineObject? context = null) => DealGlobalLog(LogLevel.Warn, log, context);

    [Conditional("DEBUG")]
    public static void LogErrorGlobal(object? log, EngineObject? context = null) => DealGlobalLog(LogLevel.Error, log, context);

    /// <summary>
    /// A null leaves an empty place: "a", null and 3 give "a, , 3".
    /// </summary>
    protected static string GetLogsString(object?[] logs) => string.Join(", ", logs);

    [Conditional("DEBUG")]
    protected static void Log(TagEnum mainTag, TagEnum fullTag, object? log, EngineObject? context = null) =>
        DealLog(LogLevel.Info, checkTag: true, mainTag, fullTag, log, null, context);

    [Conditional("DEBUG")]
    protected static void LogWarning(TagEnum mainTag, TagEnum fullTag, object? log, EngineObject? context = null) =>
        DealLog(LogLevel.Warn, checkTag: true, mainTag, fullTag, log, null, context);

    [Conditional("DEBUG")]
    protected static void LogError(TagEnum mainTag, TagEnum fullTag, object? log, EngineObject? context = null) =>
        DealLog(LogLevel.Error, checkTag: true, mainTag, fullTag, log, null, context);

    [Conditional("DEBUG")]
    protected static void LogObj(
        TagEnum mainTag, TagEnum fullTag, object? target, int maxLayer = FieldLog.UsualMaxLayer, EngineObject? context = null) =>
        DealLogObj(mainTag, fullTag, target, null, maxLayer, context);

    [Conditional("DEBUG")]
    protected static void LogObj(
        TagEnum mainTag, TagEnum fullTag, object? target, string mes, int maxLayer = FieldLog.UsualMaxLayer,
        EngineObject? context = null) =>
        DealLogObj(mainTag, fullTag, target, mes, maxLayer, context);

    [Conditional("DEBUG")]
    protected static void DealLogs(LogLevel logType, bool checkTag, TagEnum mainTag, TagEnum fullTag, object?[] logs) =>
        DealLog(logType, checkTag, mainTag, fullTag, GetLogsString(logs), null);

    [Conditional("DEBUG")]
    protected static void DealLogsObj(TagEnum mainTag, TagEnum fullTag, object? target, object?[] logs) =>
        DealLogObj(mainTag, fullTag, target, string.Join(' ', logs), FieldLog.UsualMaxLayer);

    /// <param name="checkTag">False lets the line pass the filter.</param>
    /// <param name="mainTag">The channel that writes.</param>
    /// <param name="fullTag">All tags under which the line is filed.</param>
    /// <param name="withoutRichTextLog">Goes below the line, outside the channel's colour.</param>
    [Conditional("DEBUG")]
    protected static void DealLog(
        LogLevel logType, bool checkTag, TagEnum mainTag, TagEnum fullTag, object? withRichTextLog, object? withoutRichTextLog,
        EngineObject? context = null)
    {
        // With the filter at api (4), a line under api and kx (20) is hidden, because 20 & ~4
        // leaves 16.
        if (!EnableLog || (checkTag && !CheckTagActive(fullTag))) return;
        var line = BeginLine(GetTagStr(fullTag, isMultiTag: mainTag != fullTag));
        // The lookup throws for a main tag without a channel; TagLog<T> prevents that by reading
        // Tag first. The message is an argument and not the format, so braces in it are harmless,
        // and null becomes empty text.
        line.AppendFormat(_TagMap_Enum_Obj[mainTag].mesRichText, withRichTextLog);
        if (withoutRichTextLog is not null) line.Append('\n').Append(withoutRichTextLog).Append('\n');
        Engine.Log.Write(logType, line.ToString(), context);
    }

    /// <summary>The dump, which is costly, is made only for a line that shows.</summary>
    [Conditional("DEBUG")]
    protected static void DealLogObj(
        TagEnum mainTag, TagEnum fullTag, object? target, string? mes, int maxLayer, EngineObject? context = null)
    {
        // The filter has been asked here already, hence checkTag: false.
        if (EnableLog && CheckTagActive(fullTag))
            DealLog(LogLevel.Info, checkTag: false, mainTag, fullTag, mes, FieldLog.GetFieldLoopLog(target, maxLayer), context);
    }

    /// <summary>The first channel of a tag stays.</summary>
    protected virtual void init() => _TagMap_Enum_Obj.TryAdd(tagEnum, this);

    // The tail names every tag, so that a search for any of them finds the global lines too.
    private static void DealGlobalLog(LogLevel logType, object? log, EngineObject? context)
    {
        if (!EnableLog) return;

        _GlobalLogTagName_Tail ??= TailForSearch();
        var line = BeginLine($"[{TagEnum.all}]");
        line.Append(log).Append("\n\n").Append(_GlobalLogTagName_Tail).Append('\n');
        Engine.Log.Write(logType, line.ToString(), context);
    }

    private static string TailForSearch()
    {
        // The combined value all is left out, as the head of a global line names it already.
        var tags = _TagEnumVals.Where(tag => tag != TagEnum.all).Select(tag => GetTagStr(tag, isMultiTag: false));
        return Utils.StringHelper.Format(Grey, $"AllTagForSearch: {string.Concat(tags)}");
    }

    /// <summary>
    /// Both callers check their conditions first, so a hidden line uses up no number.
    /// </summary>
    private static StringBuilder BeginLine(string tags) =>
        _LogBuilder.Clear().Append("<color=grey>").Append(_LogIdx++).Append("</color>\t").Append(tags).Append(' ');

    /// <summary>
    /// For api | kx (20) with isMultiTag, the flags are split and give [api][kx], each in its
    /// channel's format, with grey around the whole. The text is kept for the next line with the
    /// same tags.
    /// </summary>
    private static string GetTagStr(TagEnum target, bool isMultiTag)
    {
        if (target == 0) return "";
        if (_TagMap_Enum_Name.TryGetValue(target, out var text)) return text;

        TagEnum[] tags = isMultiTag ? [.. _TagEnumVals.Where(tag => target.HasFlag(tag))] : [target];
        text = Utils.StringHelper.Format(Grey, string.Concat(tags.Select(Colored)));

        // A tag without a channel may still get one, and with it a colour.
        if (tags.All(_TagMap_Enum_Obj.ContainsKey)) _TagMap_Enum_Name[target] = text;
        return text;
    }

    private static string Colored(TagEnum tag)
    {
        // A tag without a channel keeps its plain text and so takes the grey that GetTagStr puts
        // around it.
        var format = _TagMap_Enum_Obj.GetValueOrDefault(tag)?.tagRichText ?? "{0}";
        return string.Format(format, $"[{tag}]");
    }

    /// <summary>
    /// Puts the static state back for a further run. The filter is set directly, so no handler is
    /// told.
    /// </summary>
    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        EnableLog = true;
        TagLogFilter = TagEnum.all;
        OnChangeTagEvent = null;
        _LogIdx = 0;
    }
}
