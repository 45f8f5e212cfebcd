/*
 * Checks how a CommonEventSet calls its handlers, both directly and from other threads. FireMsg
 * runs them at once, whereas FireMsgThread only queues the message until EventMsgCenter.Update
 * drains it.
 */
namespace LanternDrift.Tests;

public sealed class EventMsgCenterTests
{
    private readonly List<string> _calls = [];

    [Fact]
    public void Handlers_run_last_to_first_and_once_whatever_they_remove_or_throw()
    {
        var set = new CommonEventSet();
        var removed = new Handler(() => _calls.Add("removed"));
        set.RegisterMsg("m", removed);
        set.RegisterMsg("m", new Handler(() => _calls.Add("second")));
        set.RegisterMsg("m", new Handler(() => throw new InvalidOperationException()));
        // Registered last, so it runs first and removes a handler still waiting its turn. The
        // exception thrown next must not keep "second" from running.
        set.RegisterMsg("m", new Handler(() =>
        {
            _calls.Add("last");
            set.RemoveMsg("m", removed);
        }));
        set.FireMsg("m", null);
        Assert.Equal(["last", "second"], _calls);
    }

    [Fact]
    public void Fires_from_other_threads_wait_for_the_drain()
    {
        var set = new CommonEventSet();
        set.RegisterMsg("m", new Handler(() => _calls.Add("")));
        // The list of calls is not made for parallel use, so the handlers must run in the drain.
        Parallel.For(0, 200, _ => set.FireMsgThread("m", null));
        Assert.Empty(_calls);
        EventMsgCenter.Instance.Update();
        Assert.Equal(200, _calls.Count);
    }

    private sealed class Handler(Action action) : BaseCommonCallFun
    {
        public override void Invoke(object? value) => action();
    }
}
