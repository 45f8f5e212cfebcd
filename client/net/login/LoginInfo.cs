namespace LanternDrift.Client;

/// <summary>What a login is made with. A reconnect uses the same again.</summary>
public static class LoginInfo
{
    /// <summary>Between the close of the login server's connection and the connect to the gate server.</summary>
    public const int sleepSec = 1;

    private static string? _loginIP;
    private static string? _loginPort;

    /// <summary>The account id. It is the player's whole secret: the log gets its last four digits only.</summary>
    public static ulong korrid { get; set; }

    public static string loginIP
    {
        get => _loginIP ?? Settings.Get("login.address");
        set => _loginIP = value;
    }

    public static string loginPort
    {
        get => _loginPort ?? Settings.Get("login.port");
        set => _loginPort = value;
    }

    /// <summary>From the last account check's reply, and sent back with the next check.</summary>
    public static ulong serverVersion { get; set; }

    public static string sessionKey => Settings.Get("login.session-key");

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        korrid = 0;
        _loginIP = null;
        _loginPort = null;
        serverVersion = 0;
    }
}
