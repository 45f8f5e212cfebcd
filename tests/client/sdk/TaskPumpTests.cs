/*
 * Checks the frame-driven scheduler: the pump that runs queued work, and the two delayers and the
 * timer built on it. Nothing runs until the test steps frames, and each task appends its text to
 * one shared string, so that string shows both what ran and in which order.
 */
using LanternDrift.Client.Sdk;
using Tessel.SDK.Foundation.Scheduler;

namespace LanternDrift.Tests;

public sealed class TaskPumpTests : IDisposable
{
    private readonly BridgeRun _run = new();
    private readonly TSLBehaviour _pump;
    private string _done = "";

    public TaskPumpTests() => _pump = _run.Add<TSLBehaviour>();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Runnables_run_one_a_frame_in_order_unless_removed()
    {
        // Held in a variable because removal needs the same delegate that was added.
        Runnable removed = () => _done += "x";
        foreach (var runnable in new[] { () => _done += "a", removed, () => _done += "b" })
            _pump.AddRunnable(runnable);

        _pump.RemoveRunnable(removed);

        _run.Step();
        Assert.Equal("a", _done);
        _run.Step(5);
        Assert.Equal("ab", _done);
    }

    [Fact]
    public void A_timer_task_that_is_not_due_holds_up_no_other()
    {
        // The later task is added first, so a pump that waited for the head of its queue would run
        // neither in 0.9 seconds.
        _pump.AddTimerTask(() => _done += "late", 1);
        _pump.AddTimerTask(() => _done += "due ", 0);
        _run.StepSeconds(0.9f);
        Assert.Equal("due ", _done);
        _run.StepSeconds(1);
        Assert.Equal("due late", _done);
    }

    [Fact]
    public void At_half_speed_only_the_accurate_delayer_keeps_time_and_a_busy_one_takes_no_second_task()
    {
        // At half speed 3 real seconds are 1.5 game seconds, too few for a delay of 2. After 5
        // real seconds the game has counted 2.5 and the plain delayer has run.
        Time.Scale = 0.5f;
        var delayer = new Delayer(_pump);
        delayer.Schedule(new Note(this, " game"), 2);
        delayer.Schedule(new Note(this, " ignored"), 0);
        new AccurateDelayer(_pump).Schedule(new Note(this, "real"), 2);

        _run.StepSeconds(3);
        Assert.Equal("real", _done);
        _run.StepSeconds(2);
        delayer.Schedule(new Note(this, " again"), 0);
        _run.Step(3);
        Assert.Equal("real game again", _done);
    }

    [Fact]
    public void A_timer_runs_at_once_and_then_every_period_until_it_is_cancelled_for_good()
    {
        var timer = new Tessel.SDK.Foundation.Scheduler.Timer(_pump);
        timer.Schedule(new Note(this, "t"), 1);
        // Runs at 0, 1 and 2 seconds, hence three letters.
        _run.StepSeconds(2.5f);
        timer.Cancel();
        _run.StepSeconds(2);
        // A cancelled timer takes no new task, so no "x" appears.
        timer.Schedule(new Note(this, "x"), 1);
        Assert.Equal("ttt", _done);
    }

    private sealed class Note(TaskPumpTests test, string text)
        : Delayer.IDelayerTask, AccurateDelayer.IDelayerTask, Tessel.SDK.Foundation.Scheduler.Timer.ITimerTask
    {
        public void Run() => test._done += text;
    }
}
