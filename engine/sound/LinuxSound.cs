using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>What sound needs under Linux before and after Raylib's part. Elsewhere nothing here does anything.</summary>
internal static unsafe class LinuxSound
{
    /// <summary>SIGURG, which means nothing to any part of the game.</summary>
    private const int HarmlessSignal = 23;

    /// <summary>
    /// How much sound the sound server holds ready. By itself Raylib gets 12 ms, and busy cores keep it waiting for longer
    /// several times a minute.
    /// </summary>
    private const string LatencyMilliseconds = "60";

    /// <summary>Asking a machine that has no sound would only slow down the start.</summary>
    public static bool IsMissing =>
        OperatingSystem.IsLinux()
        && !Directory.Exists("/dev/snd")
        && Environment.GetEnvironmentVariable("PULSE_SERVER") is null
        && !(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } run && Directory.Exists(Path.Combine(run, "pulse")));

    public static void Prepare()
    {
        if (!OperatingSystem.IsLinux()) return;

        HushAlsa();
        NativeEnvironment.SetIfMissing("PULSE_LATENCY_MSEC", LatencyMilliseconds);
    }

    /// <summary>
    /// Interrupts what the process's threads wait for. Raylib's sound thread would otherwise wait for ever for a sound
    /// server that has gone, and its device could never be closed.
    /// </summary>
    public static void WakeThreads()
    {
        var send = (delegate* unmanaged<int, int, int, int>)(OperatingSystem.IsLinux() ? Glibc.Find("tgkill") : 0);
        if (send is null) return;

        using var heard = PosixSignalRegistration.Create((PosixSignal)HarmlessSignal, static _ => { });
        foreach (var thread in Directory.GetDirectories("/proc/self/task"))
            _ = send(Environment.ProcessId, int.Parse(Path.GetFileName(thread)), HarmlessSignal);
    }

    // For each device that it fails to open, ALSA would print a page of complaints past the log.
    private static void HushAlsa()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var alsa)) return;
        if (NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);

        [UnmanagedCallersOnly]
        static void Ignore() { }
    }
}
