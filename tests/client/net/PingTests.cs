using System.Net.Sockets;

namespace LanternDrift.Tests;

public sealed class PingTests : IDisposable
{
    private readonly NetRun _run = new();
    private readonly Socket _peer;
    private int _failures;

    public PingTests()
    {
        _peer = _run.Connect();
        NetManager.Instance.RegisterPingFail(() => _failures++);
        NetManager.Instance.PingStart();
        _run.Step();
    }

    private static long PingsSent => NetManager.Instance.GetCurrentConnecter()!.Progress.BytesFlushed / 4;

    public void Dispose()
    {
        _peer.Dispose();
        _run.Dispose();
    }

    [Theory]
    [InlineData(null, 12)]
    [InlineData(84L, 84)]
    public void The_next_ping_leaves_after_the_interval_of_silence(long? interval, int silence)
    {
        if (interval is { } seconds) NetManager.Instance.RegisterGetPingInterval(() => seconds);
        Assert.Equal([0x2C, 1, 0, 0], NetRun.Receive(_peer, 4));
        _run.Deliver(new ClientPing_SC());
        _run.StepSeconds(8);
        _run.Deliver(new ClientReady_SC());

        _run.StepSeconds(silence - 1);
        Assert.Equal(1, PingsSent);

        _run.StepUntil(() => PingsSent == 2, withinSeconds: 5);
        Assert.Equal(0, _failures);
    }

    [Fact]
    public void A_clock_that_is_set_back_does_not_stop_the_pings()
    {
        _run.Deliver(new ClientPing_SC());
        _run.Clock.Advance(TimeSpan.FromHours(-1));

        _run.StepUntil(() => PingsSent == 2, withinSeconds: 5);
    }

    [Fact]
    public void A_missing_reply_fails_once_and_its_late_arrival_does_not_hide_the_next()
    {
        _run.StepSeconds(3.9f);
        Assert.Equal(0, _failures);
        _run.StepSeconds(4.3f);
        Assert.Equal(1, _failures);

        _run.Deliver(new ClientPing_SC());
        _run.StepUntil(() => PingsSent == 2, withinSeconds: 17);
        _run.StepSeconds(4.1f);

        Assert.Equal(2, _failures);
    }

    [Fact]
    public void Disconnecting_stops_the_ping_even_after_two_starts()
    {
        NetManager.Instance.PingStart();
        NetManager.Instance.DisConnect();

        _run.StepSeconds(20);

        Assert.Equal(0, _failures);
    }
}
