using System.Security.Cryptography;
using LanternDrift.Server;

namespace LanternDrift.Client;

/// <summary>Starts the game's own server inside this process and points the client's settings at it.</summary>
public static class LocalServices
{
    private const int KeyLength = 32;

    /// <summary>The free port that the server has taken. Null while none runs.</summary>
    public static int? Port { get; private set; }

    /// <summary>Null when the settings name another server.</summary>
    /// <param name="change">Gives other options, for tests and pictures.</param>
    public static LocalServer? Start(Func<ServerOptions, ServerOptions>? change = null)
    {
        if (Settings.Get("login.address") != "") return null;

        TakeKeysForThisRun();
        var tables = Path.Combine(Folders.Content, "AddressableBundle", "GameData");
        var options = new ServerOptions
        {
            LoadTables = () => Tables.Load(tables),
            SaveFolder = Path.Combine(Folders.Data, "players"),
            Clock = Time.Clock,
            DayBeginsAt = Settings.FindInt("server.day-begins-hour", 0, 23) is { } hour ? TimeSpan.FromHours(hour) : null,
            Log = WriteToLog,
            Keys = new ServerKeys
            {
                SessionKey = Settings.Get("login.session-key"),
                GameId = Settings.Get("sdk.game-id"),
                AppSecret = Settings.Get("sdk.app-secret"),
                GatewayName = Settings.Get("sdk.gateway-name"),
                GatewayKey = Settings.Get("sdk.gateway-key"),
            },
        };

        var server = LocalServer.Start(change?.Invoke(options) ?? options);
        Port = server.Port;
        Settings.Set("login.address", LocalServer.Host);
        Settings.Set("login.port", server.Port.ToString());
        foreach (var key in (string[])["account.address", "survey.address", "privacy.address"])
        {
            if (Settings.Get(key) == "") Settings.Set(key, server.HttpAddress);
        }

        Assets.Store.Downloaded += label => ShareNewTables(server, label);
        return server;
    }

    /// <summary>Other users of the machine can reach the ports, and all copies of the game come with the same settings.</summary>
    private static void TakeKeysForThisRun()
    {
        Settings.Set("login.session-key", RandomNumberGenerator.GetHexString(KeyLength));

        // An account or survey service elsewhere knows the key from the settings.
        if (Settings.Get("account.address") == "" && Settings.Get("survey.address") == "")
            Settings.Set("sdk.gateway-key", RandomNumberGenerator.GetHexString(KeyLength));
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Port = null;

    /// <summary>Otherwise the screens would show the prices of one version, and the server take those of another.</summary>
    private static void ShareNewTables(LocalServer server, string label)
    {
        if (label != DownloadManager.TableLabel) return;

        var files = Assets.Store.ReadGroup(label);
        server.UseTables(() => Tables.Read(files));
    }

    private static void WriteToLog(ServerLogLevel level, string text) => Log.Write(
        level switch { ServerLogLevel.Info => LogLevel.Info, ServerLogLevel.Warn => LogLevel.Warn, _ => LogLevel.Error },
        $"Server: {text}");
}
