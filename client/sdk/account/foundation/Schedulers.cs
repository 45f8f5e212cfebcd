using System.Collections;
using LanternDrift.Client;

// A namespace of its own, because the game has a Timer too.
namespace Tessel.SDK.Foundation.Scheduler;

/// <summary>Runs one task at a time on the SDK's pump. Once cancelled, it stays so.</summary>
public abstract class TaskSchedule
{
    private bool _isScheduling;

    protected bool IsCanceled { get; private set; }

    public void Cancel() => IsCanceled = true;

    /// <summary>Ignored while an earlier task waits.</summary>
    public void Schedule(Action task, int seconds)
    {
        if (_isScheduling) return;
        _isScheduling = true;
        Begin(task, seconds);
    }

    protected abstract void Begin(Action task, int seconds);

    protected void Finish(Action task)
    {
        if (!IsCanceled) Log.Guarded(task);
        _isScheduling = false;
    }
}

/// <summary>Runs its task once, after seconds of game time.</summary>
public sealed class Delayer(ITaskManager taskManager) : TaskSchedule
{
    protected override void Begin(Action task, int seconds)
    {
        taskManager.AddRunnable(() => taskManager.StartRoutine(Delay()));

        IEnumerator Delay()
        {
            yield return Wait.Seconds(seconds);
            Finish(task);
        }
    }
}

/// <summary>Runs its task once, after seconds of real time.</summary>
public sealed class AccurateDelayer(ITaskManager taskManager) : TaskSchedule
{
    protected override void Begin(Action task, int seconds) => taskManager.AddTimerTask(() => Finish(task), seconds);
}

/// <summary>Runs its task at once, and then every so many seconds of game time.</summary>
public sealed class Timer(ITaskManager taskManager) : TaskSchedule
{
    protected override void Begin(Action task, int seconds)
    {
        task();
        taskManager.AddRunnable(() => taskManager.StartRoutine(Repeat()));

        IEnumerator Repeat()
        {
            while (true)
            {
                yield return Wait.Seconds(seconds);
                if (IsCanceled) yield break;
                task();
            }
        }
    }
}
