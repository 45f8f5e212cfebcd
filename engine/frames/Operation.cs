namespace LanternDrift.Engine;

/// <summary>Work that ends in a later frame, never inside the call that asked for it, and always on the main thread.</summary>
public class Operation : IWait
{
    private Action? _callbacks;

    public bool IsDone { get; private set; }

    /// <summary>Why it failed, in words for the log; null while it runs and after a success.</summary>
    public string? Error { get; private set; }

    public bool Succeeded => IsDone && Error is null;

    /// <summary>The share that is done, 0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>Calls back when the operation has ended, well or badly; at once if it has already.</summary>
    public void WhenDone(Action callback)
    {
        if (IsDone) Log.Guarded(callback);
        else _callbacks += callback;
    }

    internal void Finish(string? error = null)
    {
        if (IsDone) return;
        IsDone = true;
        Error = error;
        if (error is null) Progress = 1;
        foreach (var callback in Delegate.EnumerateInvocationList(_callbacks))
            Log.Guarded(callback);

        _callbacks = null;
    }
}

public class Operation<T> : Operation
{
    /// <summary>What a success gave.</summary>
    public T? Result { get; internal set; }
}
