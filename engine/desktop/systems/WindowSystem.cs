using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>A change of the left mouse button, in pixels from the window's upper left corner.</summary>
internal readonly record struct ButtonChange(bool IsDown, Vector2 At);

/// <summary>What Raylib doesn't offer, and each system has in its own way. A system that lacks it costs this one thing.</summary>
internal static partial class WindowSystem
{
    private static bool _keepsAwake = true;

    /// <summary>
    /// Every press and release from now on. Raylib keeps only the button's last state, so it loses a click that is over
    /// within one frame, as a touchpad's is. Call it once the window is open.
    /// </summary>
    /// <returns>Null where the system doesn't let them be seen as they arrive.</returns>
    public static Queue<ButtonChange>? ListenToButtons()
    {
        Queue<ButtonChange> changes = [];
        var hears = false;
        Try(() => hears = OperatingSystem.IsWindows() ? WindowsWindow.ListenToButtons(changes)
            : OperatingSystem.IsMacOS() ? MacWindow.ListenToButtons(changes)
            : X11Buttons.Listen(changes));
        return hears ? changes : null;
    }

    /// <summary>Starts the screen saver's wait anew, as a key or the mouse would.</summary>
    public static void KeepScreenAwake() => _keepsAwake = _keepsAwake && Try(static () =>
    {
        if (OperatingSystem.IsWindows()) WindowsWindow.KeepScreenAwake();
        else if (OperatingSystem.IsMacOS()) MacWindow.KeepScreenAwake();
        else X11.KeepScreenAwake();
    });

    /// <summary>From now on the run also ends in order when the desktop goes away, even while the window is opening.</summary>
    public static void EndInOrderWithDesktop()
    {
        // Windows says so in a message, which is heard with those of the buttons. macOS asks the window to close first.
        if (OperatingSystem.IsLinux()) Try(X11.EndInOrderWithServer);
    }

    /// <summary>Saves and ends the process, for a system that would end it in the next moment.</summary>
    public static void EndAtOnce()
    {
        // Before the first frame there is nothing to save, and another thread may still be beginning the run.
        if (Time.Frame > 0) GameLoop.End();

        // Whoever waits for a picture, or for the end of a test, hasn't got it.
        Exit(1);
    }

    /// <summary>
    /// Ends the process in the middle of its work. The usual way out would first take down the libraries that other threads
    /// are drawing with, and crash. Only Windows stops those threads before.
    /// </summary>
    public static void Exit(int status)
    {
        if (OperatingSystem.IsWindows()) Environment.Exit(status);
        ExitWithoutCleanup(status);
    }

    /// <summary>False, with a line in the log, if the system has no such library or function.</summary>
    private static bool Try(Action use)
    {
        try
        {
            use();
            return true;
        }
        catch (TypeLoadException lack)
        {
            Log.Warn($"This system lacks something that the window would use: {lack.Message}");
            return false;
        }
    }

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void ExitWithoutCleanup(int status);
}
