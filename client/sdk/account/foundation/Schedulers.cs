using System.Collections;
using LanternDrift.Client.Sdk;

// A namespace of its own, because the game has a Timer too.
namespace Tessel.SDK.Foundation.Scheduler;

/// <summary>Runs one task at a time on the SDK's pump, and ignores another meanwhile. Once cancelled, it stays so.</summary>
public abstract class TaskSchedule
{
    private bool isScheduling;

    protected bool isCanceled { get; private set; }

    public void Cancel() => isCanceled = true;

    protected bool TryBegin()
    {
        if (isScheduling) return false;

        isScheduling = true;
        return true;
    }

    protected void Finish(Action task)
    {
        if (!isCanceled) Log.Guarded(task);
        isScheduling = false;
    }
}

/// <summary>Runs its task once, after seconds of game time.</summary>
public sealed class Delayer(ITaskManager taskManager) : TaskSchedule
{
    public interface IDelayerTask
    {
        void Run();
    }

    public void Schedule(IDelayerTask task, int delay)
    {
        if (TryBegin()) taskManager.AddRunnable(() => taskManager.StartRoutine(Delay(task, delay)));
    }

    private IEnumerator Delay(IDelayerTask task, int delay)
    {
        yield return Wait.Seconds(delay);
        Finish(task.Run);
    }
}

/// <summary>Runs its task once, after seconds of real time.</summary>
public sealed class AccurateDelayer(ITaskManager taskManager) : TaskSchedule
{
    public interface IDelayerTask
    {
        void Run();
    }

    public void Schedule(IDelayerTask task, int delay)
    {
        if (TryBegin()) taskManager.AddTimerTask(() => Finish(task.Run), delay);
    }
}

/// <summary>Runs its task at once, and then every so many seconds of game time.</summary>
public sealed class Timer(ITaskManager taskManager) : TaskSchedule
{
    public interface ITimerTask
    {
        void Run();
    }

    public void Schedule(ITimerTask scheduleTask, int period)
    {
        if (!TryBegin()) return;

        scheduleTask.Run();
        taskManager.AddRunnable(() => taskManager.StartRoutine(Repeat(scheduleTask, period)));
    }

    private IEnumerator Repeat(ITimerTask scheduleTask, int period)
    {
        while (true)
        {
            yield return Wait.Seconds(period);
            if (isCanceled) yield break;

            scheduleTask.Run();
        }
    }
}
