namespace LanternDrift.Client;

/// <summary>The battle's feedback for the hands.</summary>
public static class Vibration
{
    public static bool _Enable = true;

    private const long WeakMilliseconds = 50;

    /// <summary>Shakes the device for so many milliseconds. A desktop has nothing to shake, and leaves it empty.</summary>
    public static Action<long>? Vibrator { get; set; }

    public static void VibrateWeak()
    {
        if (_Enable) Vibrator?.Invoke(WeakMilliseconds);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _Enable = true;
        Vibrator = null;
    }
}
