using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>
/// Takes over Raylib's log: its warnings become ours, and its reports name the graphics device and the sound system.
/// </summary>
internal static unsafe class RaylibLog
{
    private const string DevicePrefix = "> Renderer:";
    private const string SoundPrefix = "> Backend:";
    private const string ExplanationPrefix = "GLFW: Error: ";

    /// <summary>Of this thread: a sound card may still be opening while the game plays.</summary>
    [ThreadStatic]
    private static bool _opening;

    private static string _lastReason = "";

    /// <summary>Who takes the sound of the card that was opened last.</summary>
    public static string SoundSystem { get; private set; } = "";

    /// <summary>
    /// Opens the window or the sound card. Complaints are held back meanwhile, so that a failure costs one line.
    /// </summary>
    public static void WhileOpening(Action open)
    {
        Raylib.SetTraceLogCallback(&Write);
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        _opening = true;
        _lastReason = "";
        open();
        _opening = false;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Write(int level, sbyte* format, sbyte* arguments)
    {
        var text = Logging.GetLogMessage((nint)format, (nint)arguments).Trim();
        if (text.StartsWith(DevicePrefix, StringComparison.Ordinal)) Device.GraphicsName = text[DevicePrefix.Length..].Trim();
        if (text.StartsWith(SoundPrefix, StringComparison.Ordinal)) SoundSystem = text[SoundPrefix.Length..].Trim();
        if (level < (int)TraceLogLevel.Warning) return;

        if (!_opening)
        {
            Log.Write(level == (int)TraceLogLevel.Warning ? LogLevel.Warn : LogLevel.Error, text);
            return;
        }

        // Raylib sums up what GLFW has explained just before.
        var explains = text.StartsWith(ExplanationPrefix, StringComparison.Ordinal);
        if (explains || _lastReason == "") _lastReason = text.Split("Description: ")[^1];
        NoWindow.EndIfTold(text, _lastReason);
    }
}
