using System.Net;

namespace LanternDrift.Server;

/// <summary>The game's other side: login, gate, account and survey service, on loopback. Safe on any thread.</summary>
public sealed class LocalServer : IDisposable
{
    private readonly Listener _listener;
    private readonly AccountService _accounts;
    private readonly Gate _gate;

    private LocalServer(ServerOptions options)
    {
        var log = new ServerLog(options.Log, options.Clock);
        _listener = new Listener(options.Port, log, options.Clock);
        Faults = new ServerFaults(_listener);
        try
        {
            _accounts = new AccountService(options, log, () => Faults.AccountServiceDown);
        }
        catch
        {
            _listener.Dispose();
            throw;
        }

        _gate = new Gate(options, Port, log, Faults.Send);
        _listener.Start(Receive, _gate.Forget, _gate.CatchUp);
    }

    /// <summary>The address of the login server, which is the gate server too.</summary>
    public static string Host => IPAddress.Loopback.ToString();

    public int Port => _listener.Port;

    /// <summary>The address of the account service and of the survey service, without a slash at the end.</summary>
    public string HttpAddress => _accounts.Address;

    public ServerFaults Faults { get; }

    /// <summary>A copy of the player who logged in last, as saved after the last answer.</summary>
    public SavedPlayer Player => _listener.Exclusively(() => _gate.CopyOfPlayer(_gate.LastAccountId));

    /// <summary>Returns as soon as both ports listen. The tables load in the background.</summary>
    public static LocalServer Start(ServerOptions options) => new(options);

    /// <summary>Changes the player who logged in last. The client hears of amounts, new belongings, tasks and mail.</summary>
    public void ChangePlayer(Action<SavedPlayer> change) =>
        _listener.Exclusively(() => _gate.Change(_gate.LastAccountId, change));

    /// <summary>Plays by other tables from the next request on, which is also when they are loaded.</summary>
    public void UseTables(Func<Tables> load) => _listener.Exclusively(() => _gate.UseTables(load));

    /// <summary>Blocks until all that has arrived is answered, and all that the clock has made due is pushed.</summary>
    public void WaitUntilAnswered() => _listener.WaitUntilIdle();

    /// <summary>The counts of the connection that comes from this local port of the client; null once it is gone.</summary>
    public Traffic? TrafficOf(int clientPort) =>
        _listener.Exclusively(() => _listener.Connections.FirstOrDefault(c => c.ClientPort == clientPort)?.Traffic);

    public void Dispose()
    {
        _listener.Dispose();
        _accounts.Dispose();
    }

    private void Receive(Connection connection, Frame frame)
    {
        if (!Faults.Intercept(connection, frame)) _gate.Receive(connection, frame);
    }
}
