/*
 * Brings the battle library up and down and carries its log lines into the client's log. Initial
 * registers the log callback before the component callbacks, so that messages from the second step
 * already have a way out, and sets the loaded flag last.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace LanternDrift.Client;

/// <summary>Starts and ends the battle library.</summary>
public static unsafe class Native
{
    public const string PlatformDllName = "GameCenterPlugin";

    private static bool _loaded;

    public static bool IsLoaded() => _loaded;

    public static void Initial()
    {
        EntryPoints.RegisterDebugCallback((nint)(delegate* unmanaged<NString, int, void>)&OnLogLine);
        NativeComponent.NativeStart();
        _loaded = true;
    }

    public static void End()
    {
        // Cleared first, so that whoever asks IsLoaded during the shutdown already gets false.
        _loaded = false;
        EntryPoints.NativeEnd();
        UnmanagePtrManager.End();
    }

    /// <inheritdoc cref="NString.CreateNString"/>
    public static NString ToNString(string? text) => NString.CreateNString(text);

    /// <summary>
    /// Levels outside 0 to 2 are covered too: 5 becomes Error and -1 becomes Info.
    /// </summary>
    internal static void DebugCallback(string text, int level) =>
        Log.Write(level switch { >= 2 => LogLevel.Error, 1 => LogLevel.Warn, _ => LogLevel.Info }, $"[NativeDebug]{text}");

    /// <summary>A name as an entry point takes it, to be pinned for the call.</summary>
    internal static byte[] Utf8(string name) => Encoding.UTF8.GetBytes(name + '\0');

    [UnmanagedCallersOnly]
    private static void OnLogLine(NString text, int level) => DebugCallback(text, level);
}
