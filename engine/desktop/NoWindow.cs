namespace LanternDrift.Engine;

/// <summary>Ends the game where it can have no window, and tells the player why and what to do.</summary>
internal static class NoWindow
{
    private const int NoScreenStatus = 1;
    private const int NoDriverStatus = 3;

    /// <summary>The X server shows no OpenGL at all, whoever draws it.</summary>
    private const string NoOpenGlOnScreen = "GLX extension not found";

    /// <summary>What Raylib says when it finds no screen.</summary>
    private const string NoScreen = "GLFW: Failed to";

    private static readonly TimeSpan _logPatience = TimeSpan.FromSeconds(2);

    /// <summary>
    /// What Raylib and each system's side of OpenGL say when they can't open a window on the screen. None of them complains
    /// of anything less while a window opens.
    /// </summary>
    private static readonly string[] _noDriver =
        ["GLX: ", "WGL: ", "NSGL: ", "OpenGL version", "Failed to create window", "PLATFORM: Failed to", "GLAD: Cannot load"];

    /// <summary>
    /// Reads a complaint that came while the window opens, and ends the process if it means that there will be none. Raylib
    /// would go on and crash, and no exception can pass through it.
    /// </summary>
    /// <param name="reason">The complaint in short, or the one before it that tells more.</param>
    public static void EndIfTold(string complaint, string reason)
    {
        if (complaint.Contains(NoScreen)) EndWithoutScreen(reason);
        if (_noDriver.Any(complaint.Contains)) EndWithoutDriver(reason);
    }

    public static void EndWithoutDriver(string reason)
    {
        if (!reason.Contains(NoOpenGlOnScreen)) SecondStart.WithoutGraphicsCard();

        End(
            NoDriverStatus,
            $"The game can't open its window: it needs a graphics driver with OpenGL 3.3 ({reason}).",
            "If the driver has been updated, restart the computer. Otherwise install the newest driver for your graphics card, "
                + "and start the game at the computer itself, not over a remote connection.");
    }

    private static void EndWithoutScreen(string reason) => End(
        NoScreenStatus,
        $"The game can't open its window: it finds no screen ({reason}).",
        "Start it from the desktop, as the user who is logged in there. On a Wayland desktop, install Xwayland and log in anew.");

    private static void End(int status, string problem, string advice)
    {
        // The window opens while another thread begins the run, and with it the log's file.
        SpinWait.SpinUntil(static () => Log.FilePath is not null, _logPatience);

        Log.Error($"{problem} {advice}");
        Window.ShowReason($"{problem}\n\n{advice}");
        WindowSystem.Exit(status);
    }
}
