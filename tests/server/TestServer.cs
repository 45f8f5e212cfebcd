/*
 * Starts a LocalServer on a still clock and hands out socket clients, bare or logged in. Ticket
 * passes the login step on a short connection of its own; LogIn spends that ticket on a second
 * connection and completes the login there. The server logs through Write, which sets error lines
 * aside until a test takes them. Dispose closes clients and server, then fails if an error is
 * left.
 */
using System.Collections.Concurrent;
using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>A server on the game's tables and a clock that stands still. An error line that nobody took fails the test.</summary>
internal sealed class TestServer : IDisposable
{
    public const ulong AccountId = 555_000_771_234;

    private readonly List<WireClient> _clients = [];
    private readonly ConcurrentQueue<string> _errors = [];

    public TestServer(FirstState firstState = FirstState.Full, Func<ServerOptions, ServerOptions>? change = null)
    {
        var options = new ServerOptions
        {
            LoadTables = () => Tables,
            Keys = Keys,
            FirstState = firstState,
            Clock = Clock,
            Seed = 1,
            Log = Write,
        };
        // A change that returns null leaves the options above in force.
        Server = LocalServer.Start(change?.Invoke(options) ?? options);
    }

    public static ServerKeys Keys { get; } = new()
    {
        SessionKey = "wicket",
        GameId = "1234567890",
        AppSecret = "app-secret",
        GatewayName = "gateway-name",
        GatewayKey = "gateway-key",
    };

    /// <summary>
    /// Loaded once and shared by servers that keep the default LoadTables, so use With to alter
    /// tables for one test.
    /// </summary>
    public static Tables Tables { get; } = Tables.Load(Path.Combine(Folders.FindContent(), "AddressableBundle", "GameData"));

    public LocalServer Server { get; }
    public TestClock Clock { get; } = new();
    public ConcurrentQueue<string> Lines { get; } = [];
    public ServerFaults Faults => Server.Faults;
    public SavedPlayer Player => Server.Player;
    /// <summary>
    /// Stays at 1893585600 until Clock is advanced, so times in replies can be compared exactly.
    /// </summary>
    public long Now => Clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>A server on the game's tables with some of them replaced.</summary>
    public static TestServer With(Action<Tables> replace)
    {
        var tables = TablesWith(replace);
        return new TestServer(change: options => options with { LoadTables = () => tables });
    }

    public static Tables TablesWith(Action<Tables> replace)
    {
        // A fresh container keeps replacements out of the shared Tables. It is filled from the
        // same table objects, so replace should set new tables, not edit loaded ones.
        var tables = new Tables();
        foreach (var table in Tables.Loaded)
            tables.Set(table);

        replace(tables);
        return tables;
    }

    public static AccountCheck_CS AccountCheck(ulong accountId = AccountId) =>
        new() { KorrId = accountId, SessionKey = Keys.SessionKey, GameId = Keys.GameId };

    public WireClient Connect()
    {
        _clients.Add(new WireClient(Server));
        return _clients[^1];
    }

    /// <summary>Passes the login server, and gives the request for the gate.</summary>
    public PlayerLogin_CS Ticket(ulong accountId = AccountId)
    {
        // Closed on return and again in Dispose, which a stream allows.
        using var login = Connect();
        var check = login.Ask<AccountCheck_SC>(AccountCheck(accountId));
        return new PlayerLogin_CS { KorrId = accountId, CheckOutCode = check.CheckCode, GameId = Keys.GameId };
    }

    public WireClient LogIn(ulong accountId = AccountId)
    {
        var gate = Connect();
        // Each Ask demands success, so a refused step fails here. Afterwards Pushes holds only
        // what came with the last step.
        gate.Ask<PlayerLogin_SC>(Ticket(accountId));
        gate.Ask<LoginFinish_SC>(new LoginFinish_CS());
        gate.Ask<LoginFinish_MainUI_SC>(new LoginFinish_MainUI_CS());
        return gate;
    }

    /// <summary>
    /// Takes the oldest error only; any further one still fails Dispose.
    /// </summary>
    public string TakeError() =>
        _errors.TryDequeue(out var line) ? line : throw new InvalidOperationException("No error was logged.");

    /// <summary>For a trouble that is logged again and again while it lasts.</summary>
    public void TakeErrors()
    {
        Assert.False(_errors.IsEmpty);
        _errors.Clear();
    }

    public void Dispose()
    {
        _clients.ForEach(client => client.Dispose());
        Server.Dispose();
        // Checked after the server has stopped, so errors logged during shutdown count too.
        Assert.True(_errors.IsEmpty, string.Join('\n', _errors));
    }

    private void Write(ServerLogLevel level, string text)
    {
        Lines.Enqueue(text);
        if (level == ServerLogLevel.Error) _errors.Enqueue(text);
    }
}
