namespace LanternDrift.Server;

/// <summary>
/// Does all that touches a player, one thing after another, on a thread of its own. It may wait for the disk, and the
/// thread of the sockets must not: a ping that isn't answered looks like a lost connection.
/// </summary>
internal sealed class Desk : IDisposable
{
    private static readonly TimeSpan _tickInterval = TimeSpan.FromMilliseconds(200);

    private readonly object _player = new();
    private readonly Queue<Action> _waiting = [];
    private readonly Thread _thread;
    private bool _isWorking;
    private bool _isClosed;

    /// <param name="tick">Runs several times a second, and before all other work.</param>
    public Desk(Action tick)
    {
        _thread = new Thread(() => Work(tick)) { IsBackground = true, Name = "Local game" };
        _thread.Start();
    }

    private bool HasWork => _isWorking || _waiting.Count > 0;

    public void Add(Action work)
    {
        lock (_waiting)
        {
            _waiting.Enqueue(work);
            Monitor.PulseAll(_waiting);
        }
    }

    /// <summary>Does the work at once on the caller's thread, between two others.</summary>
    public T Exclusively<T>(Func<T> work)
    {
        lock (_player) return work();
    }

    /// <inheritdoc cref="Exclusively{T}"/>
    public void Exclusively(Action work)
    {
        lock (_player) work();
    }

    /// <summary>Blocks until nothing is left to do.</summary>
    /// <returns>False if there was nothing.</returns>
    public bool Finish()
    {
        lock (_waiting)
        {
            var hadWork = HasWork;
            while (HasWork)
                Monitor.Wait(_waiting);

            return hadWork;
        }
    }

    /// <summary>Returns when all that has arrived is done and saved.</summary>
    public void Dispose()
    {
        lock (_waiting)
        {
            _isClosed = true;
            Monitor.PulseAll(_waiting);
        }

        _thread.Join();
    }

    private void Work(Action tick)
    {
        while (TakeNext(out var next))
        {
            lock (_player)
            {
                tick();
                next?.Invoke();
            }

            lock (_waiting)
            {
                _isWorking = false;
                Monitor.PulseAll(_waiting);
            }
        }
    }

    /// <param name="next">Null when only the time has passed.</param>
    /// <returns>False at the end.</returns>
    private bool TakeNext(out Action? next)
    {
        lock (_waiting)
        {
            if (_waiting.Count == 0 && !_isClosed) Monitor.Wait(_waiting, _tickInterval);

            _isWorking = _waiting.TryDequeue(out next);
            return _isWorking || !_isClosed;
        }
    }
}
