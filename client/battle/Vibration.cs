namespace LanternDrift.Client;

/// <summary>The battle's feedback for the hands.</summary>
public static class Vibration
{
    public static bool _Enable = true;

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _Enable = true;
}
