namespace LanternDrift.Engine;

/// <summary>The running program as the game sees it.</summary>
public static class Application
{
    public const int UsualFrameRate = 60;

    public static int TargetFrameRate { get; set; } = UsualFrameRate;

    /// <summary>How often the sides of a picture are halved before it is kept, to spare memory.</summary>
    public static int TextureLimit { get; set; }

    public static bool IsQuitting { get; private set; }

    public static bool IsPaused { get; private set; }

    /// <summary>True until a loss is reported: a screen without a window manager never reports anything.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Ends the game after this frame.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>For the window, and for tests in its place.</summary>
    public static void SetPaused(bool paused)
    {
        if (paused == IsPaused) return;
        IsPaused = paused;
        GameLoop.TellAll(static component => component.OnPause(IsPaused));
    }

    /// <summary>For the window, and for tests in its place.</summary>
    public static void SetFocus(bool focused)
    {
        if (focused == HasFocus) return;
        HasFocus = focused;
        if (!focused) Input.ReleaseAll();
        GameLoop.TellAll(static component => component.OnFocus(HasFocus));
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        TargetFrameRate = UsualFrameRate;
        TextureLimit = 0;
        IsQuitting = false;
        IsPaused = false;
        HasFocus = true;
    }
}
