using System.Net;

namespace LanternDrift.Server;

/// <summary>The game's other side: login, gate, account and survey service, on loopback. Safe on any thread.</summary>
public sealed class LocalServer : IDisposable
{
    private readonly Listener _listener;
    private readonly AccountService _accounts;
    private readonly Gate _gate;
    private readonly Desk _desk;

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

        _gate = new Gate(options, Port, log, Send, HangUp);
        _desk = new Desk(_gate.CatchUp);
        _listener.Start(Receive, connection => _desk.Add(() => _gate.Forget(connection)));
    }

    /// <summary>The address of the login server, which is the gate server too.</summary>
    public static string Host => IPAddress.Loopback.ToString();

    public int Port => _listener.Port;

    /// <summary>The address of the account service and of the survey service, without a slash at the end.</summary>
    public string HttpAddress => _accounts.Address;

    public ServerFaults Faults { get; }

    /// <summary>A copy of the player who logged in last, as saved after the last answer.</summary>
    public SavedPlayer Player => _desk.Exclusively(() => _gate.CopyOfPlayer(_gate.LastAccountId));

    /// <summary>Returns as soon as both ports listen. The tables load in the background.</summary>
    public static LocalServer Start(ServerOptions options) => new(options);

    /// <summary>Changes the player who logged in last. The client hears of amounts, new belongings, tasks and mail.</summary>
    public void ChangePlayer(Action<SavedPlayer> change) =>
        _desk.Exclusively(() => _gate.Change(_gate.LastAccountId, change));

    /// <summary>Plays by other tables from the next request on, which is also when they are loaded.</summary>
    public void UseTables(Func<Tables> load) => _desk.Add(() => _gate.UseTables(load));

    /// <summary>Blocks until all that has arrived is answered, and all that the clock has made due is pushed.</summary>
    public void WaitUntilAnswered()
    {
        _desk.Exclusively(_gate.CatchUp);
        do _listener.WaitUntilIdle();
        while (_desk.Finish());
    }

    /// <summary>The counts of the connection that comes from this local port of the client; null once it is gone.</summary>
    public Traffic? TrafficOf(int clientPort) =>
        _listener.Exclusively(() => _listener.Connections.FirstOrDefault(c => c.ClientPort == clientPort)?.Traffic);

    public void Dispose()
    {
        _listener.Dispose();
        _desk.Dispose();
        _accounts.Dispose();
    }

    /// <summary>On the thread of the sockets, which answers a ping by itself.</summary>
    private void Receive(Connection connection, Frame request)
    {
        if (request.Id == eMsgID.eMsg_ClientPing_CS && connection.IsLoggedIn)
        {
            if (!Faults.Intercept(connection, request)) Faults.Send(connection, _gate.PingReply);
            return;
        }

        connection.BeginAnswer();
        _desk.Add(() => Answer(connection, request));
    }

    private void Answer(Connection connection, Frame request)
    {
        // What comes behind a request with which the connection was closed is no longer heard.
        var isTaken = _listener.Exclusively(() => connection.IsClosing || Faults.Intercept(connection, request));
        if (!isTaken) _gate.Receive(connection, request);
        _listener.Exclusively(connection.EndAnswer);
    }

    private void Send(Connection connection, IEnumerable<Frame> frames) => _listener.Exclusively(() =>
    {
        foreach (var frame in frames)
            Faults.Send(connection, frame);
    });

    private void HangUp(Connection connection) => _listener.Exclusively(connection.Close);
}
