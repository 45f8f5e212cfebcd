/*
 * Gives the SDK tests a client and a LocalServer that share one clock and one set of keys, with
 * the server's log lines written into the run's own log. The constructor starts the server and
 * points the address settings at it; a test then changes what it needs and calls Identify. The
 * server lives through Restart, so it still knows the devices it has met.
 */
using LanternDrift.Client.Sdk;
using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>A run with the publisher's SDKs and the local server, and no other part of the game.</summary>
public sealed class SdkRun : TestRun
{
    public const string Analytics = "analytics (log only): event ";
    public const string Attribution = "attribution (log only): event ";

    /// <summary>
    /// Loaded at the first request for them and then shared by the runs, which spares each test the
    /// reading.
    /// </summary>
    private static readonly Lazy<Tables> _tables =
        new(() => Tables.Load(Path.Combine(Folders.FindContent(), "AddressableBundle", "GameData")));

    public SdkRun() : base(typeof(SDKManager).Assembly)
    {
        Server = LocalServer.Start(new ServerOptions
        {
            LoadTables = () => _tables.Value,
            Keys = new ServerKeys
            {
                SessionKey = Settings.Get("login.session-key"),
                GameId = SDKConfig.GetGameId(),
                AppSecret = SDKConfig.TSLSDKSecretKey,
                GatewayName = SDKConfig.GatewayName,
                GatewayKey = SDKConfig.GatewayKey,
            },
            Clock = Clock,
            Log = (_, text) => Log.Info($"server: {text}"),
        });
        PointAtServer();
    }

    public LocalServer Server { get; }

    public TesselSDKProvider Account => SDKManager.Instance!.TesselSDKProvider;

    /// <summary>Starts the SDKs and waits for the guest id, or for the news that there is none.</summary>
    public SdkRun Identify()
    {
        NativeManager.Initial(typeof(SDKManager), typeof(TimerManager), typeof(GameDataManager));
        // The account's IsInit also becomes true after a failure, unlike SDKManager.IsInit, so the
        // wait ends either way.
        StepUntil(() => Account.IsInit);
        return this;
    }

    /// <summary>The log lines that begin so, without that beginning.</summary>
    public string[] Lines(string beginning) =>
    [
        .. from line in LogLines
           where line.Text.StartsWith(beginning, StringComparison.Ordinal)
           select line.Text[beginning.Length..],
    ];

    /// <summary>
    /// A failed account request leaves both of these lines in the log, so both must be expected.
    /// </summary>
    public void ExpectRefusedRequest()
    {
        ExpectError("ERROR Code:905");
        ExpectError("http request error.");
    }

    public override void Restart()
    {
        // The addresses are set again once the base has restarted, or the client might not find
        // this server.
        base.Restart();
        PointAtServer();
    }

    public override void Dispose()
    {
        // The server uses the run's clock and log and therefore stops before them.
        Server.Dispose();
        base.Dispose();
    }

    private void PointAtServer()
    {
        Settings.Set("account.address", Server.HttpAddress);
        Settings.Set("survey.address", Server.HttpAddress);
        Settings.Set("sdk.survey-key", "10ca1000000000000a");
    }
}
