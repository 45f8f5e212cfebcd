using System.Collections;

namespace LanternDrift.Engine;

/// <summary>
/// Work that is spread over frames, written as an iterator. It ends when it is stopped, when it throws, or when its
/// component's object is hidden or destroyed.
/// </summary>
public sealed class Routine : IWait
{
    private static readonly List<Routine> _all = [];

    private readonly Component _owner;
    private readonly Stack<IEnumerator> _steps = [];
    private object? _awaited;
    private int _frameOfWait;

    private Routine(Component owner) => _owner = owner;

    public bool IsDone { get; private set; }

    /// <summary>Harmless for a routine that has ended.</summary>
    public void Stop()
    {
        IsDone = true;
        _owner.Routines?.Remove(this);
    }

    internal static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner);
        if (!owner.IsInPlay)
        {
            Log.Warn("A routine can't start on a hidden or destroyed object.", owner);
            routine.Stop();
            return routine;
        }

        (owner.Routines ??= []).Add(routine);
        _all.Add(routine);
        routine._steps.Push(steps);
        routine.Resume();
        return routine;
    }

    internal static void ResumeAll(bool atEndOfFrame)
    {
        // Routines that start during the walk have had their turn.
        for (int i = 0, count = _all.Count; i < count; i++)
        {
            var routine = _all[i];
            var due = routine._awaited == Wait.EndOfFrame ? atEndOfFrame : !atEndOfFrame && routine._frameOfWait < Time.Frame;
            if (due) routine.Resume();
        }

        if (atEndOfFrame) _all.RemoveAll(static routine => routine.IsDone);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetAll() => _all.Clear();

    private void Resume()
    {
        try
        {
            if (!IsDone && _awaited is not IWait { IsDone: false }) RunToNextWait();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, _owner);
            Stop();
        }
    }

    private void RunToNextWait()
    {
        while (!IsDone && _steps.TryPeek(out var steps))
        {
            if (!steps.MoveNext())
            {
                _steps.Pop();
            }
            else if (steps.Current is IEnumerator inner)
            {
                _steps.Push(inner);
            }
            else
            {
                _awaited = steps.Current;
                _frameOfWait = Time.Frame;
                if (_awaited is null or IWait || _awaited == Wait.EndOfFrame) return;
                throw new InvalidOperationException($"A routine can't wait for a {_awaited.GetType().Name}.");
            }
        }

        Stop();
    }
}
