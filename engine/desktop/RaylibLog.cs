using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>Takes over Raylib's log: its warnings become ours, and its report at the start names the graphics device.</summary>
internal static unsafe class RaylibLog
{
    /// <summary>The start script knows this exit status, and tries again with drawing on the processor.</summary>
    private const int NoWindowStatus = 3;

    private const string DevicePrefix = "> Renderer:";

    // What the systems say when they lack the version of OpenGL that was asked for.
    private static readonly string[] _noContext =
        ["Failed to create context", "does not support OpenGL", "does not appear to support"];

    private static bool _opening;
    private static string _lastReason = "";

    /// <summary>
    /// Opens the window or the sound card. Complaints are held back meanwhile, so that a failure costs one line.
    /// </summary>
    public static void WhileOpening(Action open)
    {
        Raylib.SetTraceLogCallback(&Write);
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        _opening = true;
        open();
        _opening = false;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Write(int level, sbyte* format, sbyte* arguments)
    {
        var text = Logging.GetLogMessage((nint)format, (nint)arguments).Trim();
        if (text.StartsWith(DevicePrefix, StringComparison.Ordinal)) Device.GraphicsName = text[DevicePrefix.Length..].Trim();
        if (level < (int)TraceLogLevel.Warning) return;

        if (!_opening) Log.Write(level == (int)TraceLogLevel.Warning ? LogLevel.Warn : LogLevel.Error, text);
        else if (_noContext.Any(text.Contains)) GiveUp(Reason(text));
        else if (text.StartsWith("GLFW: Failed to initialize", StringComparison.Ordinal)) GiveUp(_lastReason);
        else _lastReason = Reason(text);
    }

    private static string Reason(string text) => text.Split("Description: ")[^1];

    // Raylib would go on without a context and crash, and no exception can pass through it.
    private static void GiveUp(string reason)
    {
        var text = $"The game needs a screen and a graphics driver with OpenGL 3.3, and could open no window ({reason}).";
        Log.Error(text);
        Window.ShowReason(text);
        Environment.Exit(NoWindowStatus);
    }
}
