namespace LanternDrift.Tests;

public sealed class SocketEventDispatchTests : IDisposable
{
    private readonly NetRun _run = new();
    private readonly SocketEventDispatch _dispatch = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _run.Dispose();

    [Fact]
    public void An_event_is_dropped_while_its_twin_waits_or_is_being_delivered()
    {
        Listen(1, () =>
        {
            Push(1, "again");
            Push(2, "later");
        });
        Listen(2);
        Push(1, "first");
        Push(1, "twin");

        _dispatch.Dispatch();
        Assert.Equal(["first"], _heard);

        _dispatch.Dispatch();
        Assert.Equal(["first", "later"], _heard);
    }

    [Fact]
    public void A_failing_listener_does_not_take_the_other_events_with_it()
    {
        _run.ExpectError("SocketEventDispatch Dispatch Exception Info:");
        Listen(1, () => throw new InvalidOperationException());
        Listen(2);
        Push(1, "fails");
        Push(2, "lost");

        _dispatch.Dispatch();

        Assert.Equal(["fails", "lost"], _heard);
    }

    [Fact]
    public void The_listener_is_looked_up_at_the_moment_of_delivery()
    {
        Push(1, "one");
        Push(2, "two");
        Listen(1, () => Assert.Fail("This one was replaced."));
        Listen(1, () => _dispatch.ClearSocketEventLister(2));
        Listen(2);

        _dispatch.Dispatch();

        Assert.Equal(["one"], _heard);
        Assert.True(_run.Logged("No EventListener Msg Sockect ID:2 MsgType3"));
    }

    [Fact]
    public void A_worker_does_not_wait_for_a_listener()
    {
        Listen(1, () => Assert.True(Task.Run(() => Push(2, "worker")).Wait(TimeSpan.FromSeconds(30))));
        Listen(2);
        Push(1, "main");

        _dispatch.Dispatch();
        _dispatch.Dispatch();

        Assert.Equal(["main", "worker"], _heard);
    }

    private void Push(int socketId, string text) => _dispatch.PushSocketEvent(socketId, Protocal.OnDisconnect, text);

    private void Listen(int socketId, Action? then = null) =>
        _dispatch.AddSocketEventListener(socketId, Protocal.OnDisconnect, new NetRun.Listener(text =>
        {
            _heard.Add(text);
            then?.Invoke();
        }));
}
