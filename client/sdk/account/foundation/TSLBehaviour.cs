using System.Collections;

namespace LanternDrift.Client.Sdk;

public delegate void Runnable();

public interface ITaskManager
{
    void AddRunnable(Runnable runnable);

    /// <param name="delay">Seconds of real time.</param>
    void AddTimerTask(Runnable runnable, float delay);

    void RemoveRunnable(Runnable runnable);

    void RemoveTimerTask(Runnable runnable);

    Routine StartRoutine(IEnumerator steps);
}

/// <summary>
/// The account SDK's task pump: one runnable a frame, and a look at one timer task every fixed step. Any thread may add work.
/// </summary>
public class TSLBehaviour : Component, ITaskManager
{
    private readonly List<Runnable> runnables = [];
    private readonly List<TimerTask> timerTasks = [];

    public void AddRunnable(Runnable runnable)
    {
        Say("AddRunnable");
        lock (runnables) runnables.Add(runnable);
    }

    public void AddTimerTask(Runnable runnable, float delay)
    {
        Say("addTimerTask");
        lock (timerTasks) timerTasks.Add(new TimerTask(runnable, Time.UnscaledNow + delay));
    }

    public void RemoveRunnable(Runnable runnable)
    {
        Say("RemoveRunnable");
        lock (runnables) runnables.Remove(runnable);
    }

    public void RemoveTimerTask(Runnable runnable)
    {
        lock (timerTasks)
        {
            if (timerTasks.FindIndex(task => task.Runnable == runnable) is >= 0 and var index) timerTasks.RemoveAt(index);
        }
    }

    protected override void OnStart() => Say("TesselBehaviour Start");

    protected override void OnUpdate()
    {
        if (TakeOldest(runnables) is not { } runnable) return;

        Say("null != action");
        runnable();
    }

    protected override void OnFixedUpdate()
    {
        if (TakeOldest(timerTasks) is not { } task) return;

        Say("null != timerTask");
        if (task.nextExecutionTime < Time.UnscaledNow)
        {
            Say("timerTask.Runnable?.Invoke()");
            task.Runnable();
        }
        else
        {
            lock (timerTasks) timerTasks.Add(task);
        }
    }

    private static T? TakeOldest<T>(List<T> queue) where T : class
    {
        lock (queue)
        {
            if (queue is not [var oldest, ..]) return null;

            queue.RemoveAt(0);
            return oldest;
        }
    }

    private static void Say(string text) => UniformLogger.Info("TesselBehaviour", text);

    private sealed record TimerTask(Runnable Runnable, double nextExecutionTime);
}
