using System.Net;
using System.Net.Sockets;

namespace LanternDrift.Tests;

public sealed class SocketClientTests : IDisposable
{
    private readonly NetRun _run = new();
    private readonly SocketEventDispatch _dispatch = new();
    private readonly TaskCompletionSource<IPAddress[]> _addresses = new();

    private static NetManager Net => NetManager.Instance;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void What_is_sent_during_the_connect_leaves_once_it_stands()
    {
        var connecter = _run.Listen(Net.GenerateNetConnecter());
        Net.SendMsg(eMsgID.eMsg_LoginFinish_CS, new LoginFinish_CS());
        connecter.SendMsg([1, 2, 1, 0, 9, 99], 5);
        _run.Step();
        connecter.ConnectServer("127.0.0.1", _run.Port);
        using var peer = _run.Accept();
        _run.Pump(() => _run.Events.Count > 0);
        _run.Step();

        Assert.Equal([(Protocal.OnConnect, "Socket ID：1 connectd")], _run.Events);
        Assert.Equal([0xCC, 0, 0, 0, 1, 2, 1, 0, 9], NetRun.Receive(peer, 9));
    }

    [Theory]
    [InlineData(4092, 4092, 0)]
    [InlineData(4092, 4093, 4096)]
    [InlineData(8189, 0, 8193)]
    public void A_frame_that_overfills_the_batch_sends_those_before_it_at_once(int first, int second, int flushed)
    {
        using var peer = _run.Connect();

        Net.SendMessage(1, new ByteBuffer(new byte[first]));
        Net.SendMessage(2, new ByteBuffer(new byte[second]));

        Assert.Equal(flushed, Net.GetCurrentConnecter()!.Progress.BytesFlushed);
    }

    [Fact]
    public void Writes_keep_their_order_while_the_server_is_not_reading()
    {
        using var peer = _run.Connect();
        var bodies = Enumerable.Range(0, 250).Select(number => Enumerable.Repeat((byte)number, 65_535).ToArray()).ToList();

        foreach (var body in bodies)
            Net.SendMessage(7, new ByteBuffer(body));

        _run.Step();

        foreach (var body in bodies)
            Assert.True(NetRun.Frame(7, body).AsSpan().SequenceEqual(NetRun.Receive(peer, 65_539)));
    }

    [Fact]
    public void A_body_too_long_for_a_frame_is_refused_and_the_stream_stays_sound()
    {
        using var peer = _run.Connect();
        _run.ExpectError("message 7 is not sent");

        Net.SendMessage(7, new ByteBuffer(new byte[65_536]));
        Net.SendMessage(8, new ByteBuffer([5]));
        _run.Step();

        Assert.Equal([8, 0, 1, 0, 5], NetRun.Receive(peer, 5));
    }

    [Theory]
    [InlineData(null, "MSG_CONNECTFAILED0")]
    [InlineData("seven", "MSG_CONNECTFAILED2")]
    [InlineData("70000", "MSG_CONNECTFAILED2")]
    public void A_failed_connect_is_reported_once_with_its_reason(string? port, string reason)
    {
        if (port is null) _run.ExpectError("connect Server Failed");
        port ??= _run.Port;
        _run.StopListening();

        _run.Listen(Net.GenerateNetConnecter()).ConnectServer("127.0.0.1", port);
        _run.Pump(() => _run.Events.Count > 0);
        _run.StepSeconds(6);

        Assert.Equal([(Protocal.OnConnectFailed, reason)], _run.Events);
    }

    [Fact]
    public void A_name_without_an_address_fails_the_connect()
    {
        ConnectByName();
        _addresses.SetResult([]);

        Assert.Equal((Protocal.OnConnectFailed, "MSG_CONNECT_FAILED_HOST"), NextEvent());
    }

    [Fact]
    public void Frames_go_on_during_a_slow_lookup_which_times_out_and_may_still_connect()
    {
        ConnectByName();
        _run.StepSeconds(4.9f);
        _dispatch.Dispatch();
        Assert.Empty(_run.Events);

        _run.StepSeconds(0.2f);
        Assert.Equal((Protocal.OnConnectFailed, "MSG_CONNECTFAILED1"), NextEvent());

        _addresses.SetResult([IPAddress.Loopback, IPAddress.None]);
        Assert.Equal(Protocal.OnConnect, NextEvent().Code);
    }

    [Fact]
    public void Closing_gives_up_a_connect_without_a_word()
    {
        var lookUp = CancellationToken.None;
        var connecter = new SocketClient(1, _dispatch)
        {
            LookUp = (_, cancel) =>
            {
                lookUp = cancel;
                return _addresses.Task;
            },
        };
        _run.Listen(connecter).ConnectServer("gate.example", _run.Port);
        NetRun.WaitForWorkers(() => lookUp.CanBeCanceled);
        var lines = _run.LogLines.Count;

        Net.DisConnect();
        _addresses.SetResult([IPAddress.Loopback]);
        _run.StepSeconds(6);
        _dispatch.Dispatch();

        Assert.True(lookUp.IsCancellationRequested);
        Assert.False(connecter.IsConnect());
        Assert.Equal(lines, _run.LogLines.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lost_connection_is_reported_once_whether_it_was_closed_or_reset(bool reset)
    {
        using var peer = _run.Connect();
        if (reset) peer.LingerState = new LingerOption(true, 0);

        peer.Close();
        Net.SendMessage(7, new ByteBuffer([]));
        NetRun.WaitForWorkers(() => !Net.GetCurrentConnecter()!.IsConnect());
        _run.Pump(() => _run.Events.Count > 1);
        _run.StepSeconds(6);

        Assert.Equal([Protocal.OnConnect, Protocal.OnDisconnect], _run.Events.Select(heard => heard.Code));
    }

    [Fact]
    public void The_loss_never_overtakes_the_last_reply()
    {
        using var peer = _run.Connect();
        var eventsAtLastReply = 0;
        Net.RegisterProtoRecv(2, (_, _) => eventsAtLastReply = _run.Events.Count);
        Net.RegisterProtoRecv(1, (_, _) =>
        {
            peer.Send(NetRun.Frame(2, []));
            peer.Shutdown(SocketShutdown.Both);
            NetRun.WaitForWorkers(() => !Net.GetCurrentConnecter()!.IsConnect());
        });

        peer.Send(NetRun.Frame(1, []));
        _run.Pump(() => _run.Events.Count > 1);

        Assert.Equal(1, eventsAtLastReply);
    }

    [Fact]
    public void A_handler_may_close_the_connection_while_the_reader_is_busy()
    {
        using var peer = _run.Connect();
        var connecter = Net.GetCurrentConnecter()!;
        var fromCurrent = new List<bool>();
        Net.RegisterProtoRecv(2, (_, _) => fromCurrent.Add(Net.IsFromCurrentConnection));
        Net.RegisterProtoRecv(1, (_, _) =>
        {
            peer.Send(NetRun.Frame(2, []));
            NetRun.WaitForWorkers(() => connecter.Progress.BytesReceived == 8);
            Net.SetCurrentConnect(Net.GenerateNetConnecter());
        });

        peer.Send(NetRun.Frame(1, []));
        _run.Pump(() => fromCurrent.Count > 0);

        Assert.Equal([false], fromCurrent);
        Assert.Equal(0, peer.Receive(new byte[1]));
        Assert.Single(_run.Events);
    }

    private void ConnectByName() =>
        _run.Listen(new SocketClient(1, _dispatch) { LookUp = (_, _) => _addresses.Task })
            .ConnectServer("gate.example", _run.Port);

    private (Protocal Code, string Text) NextEvent()
    {
        var before = _run.Events.Count;
        NetRun.WaitForWorkers(() =>
        {
            _dispatch.Dispatch();
            return _run.Events.Count > before;
        });
        return _run.Events[before];
    }
}
