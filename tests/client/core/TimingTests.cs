using System.Collections;

namespace LanternDrift.Tests;

public sealed class TimingTests : IDisposable
{
    private readonly CoreRun _run = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(0.25f, 1, "3")]
    [InlineData(0.25f, 2, "3 6")]
    [InlineData(0.25f, -1, "3 6 9")]
    [InlineData(0.01f, 3, "1 2 3")]
    [InlineData(0.25f, 0, "")]
    [InlineData(0.25f, -2, "")]
    public void A_timer_fires_when_its_time_has_fallen_below_zero_and_at_most_once_a_frame(float period, int loop, string frames)
    {
        var start = Time.Frame;
        new Timer(_ => _calls.Add($"{Time.Frame - start}"), period, loop).Start();
        _run.Step(10, seconds: 0.125f);
        Assert.Equal(frames, string.Join(' ', _calls));
    }

    [Fact]
    public void Only_frames_count_while_time_stands_still()
    {
        Time.Scale = 0;
        new Timer(_ => _calls.Add("timer"), 0).Start();
        DelayAction.Add(0.01f, () => _calls.Add("seconds"));
        new FrameTimer(_ => _calls.Add("frame timer"), 2, loop: 2).Start();
        DelayAction.Add(2, () => _calls.Add("frames"));
        _run.Step(10);
        Assert.Equal(["frame timer", "frames", "frame timer"], _calls);
    }

    [Fact]
    public void A_timer_that_ends_or_throws_costs_the_next_one_no_frame()
    {
        _run.ExpectError("broken");
        var broken = new Timer(_ => throw new InvalidOperationException("broken"), 0);
        new Timer(_ => new Timer(_ => _calls.Add("started in the walk"), 0).Start(), 0).Start();
        new Timer(_ => _calls.Add("after the ended"), 0).Start();
        broken.Start();
        new Timer(_ => _calls.Add("after the broken"), 0).Start();
        _run.Step();
        Assert.Equal(["after the ended", "after the broken", "started in the walk"], _calls);
        Assert.False(TimerManager.Instance!.RemoveTimer(broken));
    }

    [Fact]
    public void A_reset_changes_the_present_period_only()
    {
        var start = Time.Frame;
        var timer = new Timer(_ => { }, 0.3f);
        timer.Reset(0, -1, para => _calls.Add($"{para}{Time.Frame - start}"), "at ");
        timer.Start();
        _run.Step(5, seconds: 0.125f);
        timer.Stop();
        _run.Step(5, seconds: 0.125f);
        Assert.Equal(["at 1", "at 4"], _calls);
    }

    [Fact]
    public void A_delay_finishes_in_the_pass_after_its_wait()
    {
        DelayAction.Add(0.6f, () => _calls.Add("seconds"), delta => _calls.Add($"{delta}"));
        DelayAction.Add(1, () => _calls.Add("frame"));
        _run.Step(6, seconds: 0.25f);
        Assert.Equal(["0.25", "0.25", "frame", "0.25", "seconds"], _calls);
    }

    [Fact]
    public void A_delayed_callback_may_add_remove_and_throw()
    {
        _run.ExpectError("broken");
        var owner = new SceneObject();
        DelayAction.Add(owner, 0, () => DelayAction.Add(owner, 0, () => DelayAction.RemoveAllAction(owner)));
        DelayAction.Add(owner, 0, () => throw new InvalidOperationException("broken"));
        DelayAction.Add(owner, 0, () => _calls.Add("same pass"));
        DelayAction.Add(owner, 2, () => _calls.Add("removed"));
        _run.Step();
        Assert.Equal(["same pass"], _calls);

        _run.Step(5);
        Assert.Equal(["same pass"], _calls);
        Assert.False(owner.Get<DelayAction>()!.Enabled);
    }

    [Fact]
    public void A_delay_on_an_object_waits_while_it_is_hidden_and_ends_with_it()
    {
        var hidden = new SceneObject { Active = false };
        var gone = new SceneObject();
        DelayAction.Add(hidden, 1, () => _calls.Add("hidden"));
        DelayAction.Add(gone, 1, () => _calls.Add("gone"));
        gone.Destroy();
        _run.Step(5);
        Assert.Empty(_calls);

        hidden.Active = true;
        DelayAction.Add(3, () => _calls.Add("global"));
        _run.Step(5);
        Assert.Equal(["hidden", "global"], _calls);
    }

    [Fact]
    public void A_hosted_routine_runs_until_its_stop_is_carried_out()
    {
        var routine = RoutineManager.DoRoutine(Count());
        _run.Step(2);
        RoutineManager.StopRoutine(routine);
        RoutineManager.StopRoutine(routine);
        Assert.False(routine.IsDone);
        _run.Step(3);
        Assert.Equal(3, _calls.Count);

        IEnumerator Count()
        {
            for (; ; )
            {
                _calls.Add("");
                yield return Wait.NextFrame;
            }
        }
    }

    [Fact]
    public void A_one_shot_callback_may_store_its_successor()
    {
        Action? action = null;
        action = () => action = () => _calls.Add("second");
        for (var i = 0; i < 3; i++)
            ActionTool.DoOnce(ref action);

        Assert.Equal(["second"], _calls);
    }
}
