using System.Collections.Concurrent;
using Google.Protobuf;
using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>
/// The whole game without a window: the real client from its first scene on, against the real local server, both on the
/// test's clock. A frame waits until the server has answered all that was sent and the client has the bytes, so a reply
/// is delivered in the frame after its request has left, on any machine.
/// </summary>
public class TestGame : TestRun
{
    private static Tables? _tables;

    private readonly ConcurrentQueue<(eMsgID Id, byte[] Body)> _requests = [];
    private readonly FirstState _firstState;
    private readonly bool _tutorials;
    private readonly Action<SavedPlayer>? _prepare;

    /// <summary>Opens the first scene. No frame has run, so there is time to plan faults.</summary>
    /// <param name="prepare">Changes the new player before the first login.</param>
    /// <param name="change">Gives other options, such as settings.</param>
    /// <param name="beforeFirstScene">Sets what the game reads as it starts, such as preferences.</param>
    public TestGame(
        FirstState firstState = FirstState.Full, bool tutorials = false, Action<SavedPlayer>? prepare = null,
        Func<RunOptions, RunOptions>? change = null, Action? beforeFirstScene = null)
        : base(typeof(LocalServices).Assembly, change)
    {
        _firstState = firstState;
        _tutorials = tutorials;
        _prepare = prepare;
        beforeFirstScene?.Invoke();
        Server = Launch();
    }

    public LocalServer Server { get; private set; }

    public ServerFaults Faults => Server.Faults;

    /// <summary>The ids of all requests that have reached the server, the oldest first.</summary>
    public IReadOnlyList<eMsgID> Requests => [.. _requests.Select(request => request.Id)];

    public bool IsInLobby => LogicLogin.Instance.IsLoggedIn && Scenes.FindAll<LobbyMain>().Count > 0;

    /// <summary>The requests of this kind that have reached the server, the oldest first.</summary>
    public IReadOnlyList<T> Sent<T>() where T : IMessage<T>, new()
    {
        var id = MessageIds.IdOf(typeof(T));
        var parser = new MessageParser<T>(() => new T());
        return [.. _requests.Where(request => request.Id == id).Select(request => parser.ParseFrom(request.Body))];
    }

    /// <summary>Lets the game log in by itself, and steps until the lobby scene has started and has its answers.</summary>
    public TestGame LogIn()
    {
        StepUntil(() => IsInLobby);
        Settle();
        return this;
    }

    /// <summary>Steps until every request has its reply, also those that a reply set off.</summary>
    public void Settle()
    {
        // A request that is made late in a frame leaves in the next one, and its reply is delivered in the third.
        const int quietFrames = 3;
        var seen = _requests.Count;
        var since = Time.Frame;
        StepUntil(() =>
        {
            if (_requests.Count != seen)
            {
                seen = _requests.Count;
                since = Time.Frame;
            }

            return Time.Frame - since >= quietFrames;
        });
    }

    /// <summary>Client and server both start anew, from what they have saved.</summary>
    public override void Restart()
    {
        base.Restart();
        Server.Dispose();
        Server = Launch();
    }

    public override void Dispose()
    {
        GC.SuppressFinalize(this);

        // A connect that is still under way would report the server's end as an error.
        NetManager.Instance.DisConnect();
        Server.Dispose();
        base.Dispose();
    }

    protected override bool IsOutsideIdle()
    {
        if (!base.IsOutsideIdle()) return false;
        var client = NetManager.Instance.GetCurrentConnecter()?.Progress ?? default;
        if (client.IsConnecting) return false;

        Server.WaitUntilAnswered();
        return !client.IsConnected || (Server.TrafficOf(client.LocalPort) is { ClosedByServer: false } server
            && server.BytesReceived == client.BytesFlushed
            && server.BytesSent == client.BytesReceived);
    }

    private LocalServer Launch()
    {
        Settings.Set("login.address", "");
        var server = LocalServices.Start(options => options with
        {
            LoadTables = () => _tables ??= options.LoadTables(),
            FirstState = _firstState,
            PrepareNewPlayer = PrepareNewPlayer,
            Seed = 1,
        })!;
        Chance.Seed(1);
        server.Faults.RequestArrived += (id, body) => _requests.Enqueue((id, body));
        GameLoop.OpenFirstScene(SceneManager.FirstScene);
        return server;
    }

    private void PrepareNewPlayer(SavedPlayer player)
    {
        if (!_tutorials) player.SkipTutorials();
        _prepare?.Invoke(player);
    }
}
