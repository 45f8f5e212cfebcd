namespace LanternDrift.Engine;

/// <summary>The window's inside, in pixels. The player may change it at any moment.</summary>
public static class Screen
{
    public static event Action? Resized;

    public static int Width { get; private set; } = 1920;

    public static int Height { get; private set; } = 1080;

    public static Vector2 Size => new(Width, Height);

    /// <summary>The part that no notch or system bar covers: on a desktop, all of it.</summary>
    public static Rect SafeArea => new(Vector2.Zero, Size);

    /// <summary>For the window, and for tests in its place.</summary>
    public static void Resize(int width, int height)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        if (width == Width && height == Height) return;
        Width = width;
        Height = height;
        foreach (var listener in Delegate.EnumerateInvocationList(Resized))
            Log.Guarded(listener);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        Resized = null;
        Width = 1920;
        Height = 1080;
    }
}
