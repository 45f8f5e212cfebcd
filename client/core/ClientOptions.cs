namespace LanternDrift.Client;

/// <summary>The player's settings.</summary>
public sealed class ClientOptions
{
    /// <summary>A system-language code; 10 is English.</summary>
    public int _Language = 10;

    private bool _read;

    public static ClientOptions Instance { get; private set; } = new();

    /// <summary>Takes the stored settings, once in a run.</summary>
    public void Read()
    {
        if (_read) return;
        _read = true;
        _Language = Preferences.GetInt("ClientOption_Language", _Language);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetRun() => Instance = new();
}
