namespace LanternDrift.Engine;

/// <summary>Waiting for disks and networks, away from the main thread.</summary>
public static class Background
{
    private static CancellationTokenSource _run = new();
    private static int _running;

    /// <summary>A test that steps frames by hand waits for this, so that it doesn't depend on the machine's speed.</summary>
    public static bool IsIdle => Volatile.Read(ref _running) == 0;

    /// <summary>
    /// Runs the work on a worker thread and ends the operation with its result, or with its exception's message.
    /// </summary>
    internal static void Run<T>(Operation<T> operation, Func<CancellationToken, Task<T>> work)
    {
        var quitting = _run.Token;
        Interlocked.Increment(ref _running);
        Task.Run(() => work(quitting), quitting).ContinueWith(Deliver, TaskScheduler.Default);

        void Deliver(Task<T> task)
        {
            GameLoop.Post(() =>
            {
                if (quitting.IsCancellationRequested) return;
                if (task.IsCompletedSuccessfully) operation.Result = task.Result;
                operation.Finish(task.IsCanceled ? "timed out or cancelled" : task.Exception?.InnerException?.Message);
            });
            Interlocked.Decrement(ref _running);
        }
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void CancelAll()
    {
        _run.Cancel();
        _run = new CancellationTokenSource();
    }
}
