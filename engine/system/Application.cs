namespace LanternDrift.Engine;

/// <summary>The running program as the game sees it.</summary>
public static class Application
{
    private const int DefaultFrameRate = 60;

    /// <summary>The cap leaves room for one frame more after this many of the monitor's.</summary>
    private const int FramesPerSpareOne = 10;

    /// <summary>The most frames a second that the game makes; 0 without a cap.</summary>
    public static int TargetFrameRate { get; set; } = DefaultFrameRate;

    /// <summary>The cap that suits the window's monitor.</summary>
    public static int UsualFrameRate { get; private set; } = DefaultFrameRate;

    /// <summary>How often the sides of a picture are halved before it is kept, to spare memory.</summary>
    public static int TextureLimit { get; set; }

    public static bool IsQuitting { get; private set; }

    public static bool IsPaused { get; private set; }

    /// <summary>True until a loss is reported: a screen without a window manager never reports anything.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Ends the game after this frame.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>For the window. A cap that the game has chosen by itself stays.</summary>
    /// <param name="refreshRate">How many pictures a second the monitor shows; 0 if it doesn't tell.</param>
    public static void FollowMonitor(int refreshRate)
    {
        // The monitor sets the pace. A cap of the very same rate would compete with it and make pictures late.
        var usual = Device.DrawsOnProcessor
            ? DefaultFrameRate
            : Math.Max(refreshRate + refreshRate / FramesPerSpareOne, DefaultFrameRate);
        if (TargetFrameRate == UsualFrameRate) TargetFrameRate = usual;
        UsualFrameRate = usual;
    }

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
        TargetFrameRate = DefaultFrameRate;
        UsualFrameRate = DefaultFrameRate;
        TextureLimit = 0;
        IsQuitting = false;
        IsPaused = false;
        HasFocus = true;
    }
}
