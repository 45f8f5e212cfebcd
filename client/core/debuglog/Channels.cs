/*
 * Defines log channels, each a class that derives from TagLog with itself as the type argument and
 * supplies a tag and its colour format, where {0} marks the place of the text. The
 * BeforeFirstScene hooks call init on the channel's Inst. Calls to methods marked Conditional are
 * dropped from callers built without DEBUG, arguments included, so an argument must not do work
 * the program relies on.
 */
using System.Diagnostics;

namespace LanternDrift.Client;

public sealed class SampleLog : TagLog<SampleLog>
{
    public override TagEnum tagEnum => TagEnum.sample;

    public override string tagRichText => "<color=green>{0}</color>";

    /// <summary>
    /// Colours the message as well as the tag; the other channels here do not override this.
    /// </summary>
    public override string mesRichText => "<color=yellow>{0}</color>";

    [RunHook(RunMoment.BeforeFirstScene)]
    public static void Initial() => Inst.init();

    [Conditional("DEBUG")]
    public static void LogLine() => Log(new string('-', 60));
}

public sealed class NativeLog : TagLog<NativeLog>
{
    public override TagEnum tagEnum => TagEnum.native;

    public override string tagRichText => "<color=#aa0000>{0}</color>";

    [RunHook(RunMoment.BeforeFirstScene)]
    public static void Initial() => Inst.init();
}

public sealed class ApiLog : TagLog<ApiLog>
{
    public override TagEnum tagEnum => TagEnum.api;

    public override string tagRichText => "<color=blue>{0}</color>";

    [RunHook(RunMoment.BeforeFirstScene)]
    public static void Initial() => Inst.init();
}

public sealed class qvLog : TagLog<qvLog>
{
    public override TagEnum tagEnum => TagEnum.quorv;

    public override string tagRichText => "<color=yellow>{0}</color>";

    [RunHook(RunMoment.BeforeFirstScene)]
    public static void Initial() => Inst.init();

    [Conditional("DEBUG")]
    public static void LogBug(object? log, EngineObject? context = null) => LogWarning($"Bug: {log}", context);

    [Conditional("DEBUG")]
    public static void LogBugObj(
        object? target, string mes, int maxLayer = FieldLog.UsualMaxLayer, EngineObject? context = null) =>
        LogObj(target, $"Bug: {mes}", maxLayer, context);

    /// <summary>Stops in the debugger, if one is attached.</summary>
    [Conditional("DEBUG")]
    public static void BreakPoint(object? param = null)
    {
        // Logged first, so param is on record even when no debugger is attached.
        Log($"BreakPoint {param}");
        if (Debugger.IsAttached) Debugger.Break();
    }
}
