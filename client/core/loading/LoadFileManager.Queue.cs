namespace LanternDrift.Client;

public static partial class LoadFileManager
{
    private const int _loadingMaxCountHigh = 10;
    private const int _loadingMaxCountLow = 3;

    /// <summary>In megabytes. A machine with no more than this loads less at a time, and smaller pictures.</summary>
    private const int _memoryLimit = 1850;

    /// <summary>
    /// The waiting requests by priority, highest first. Each returns false when it turns out to have nothing to load. A group
    /// stays when it is empty.
    /// </summary>
    private static readonly SortedList<int, Queue<Func<bool>>> _loadQueue =
        new(Comparer<int>.Create(static (a, b) => b.CompareTo(a)));

    private static int _loadingMaxCount = _loadingMaxCountLow;
    private static int _loadingCounter;
    private static bool _isDownloadFinish;
    private static bool _initial;

    /// <summary>The download gate. While it is closed, requests wait.</summary>
    public static bool _IsDownloadFinish
    {
        get => _isDownloadFinish;
        set
        {
            if (value == _isDownloadFinish) return;
            _isDownloadFinish = value;
            if (!value) return;

            // One start for each group, not for each request: so the patch is applied before the root object loads.
            var starts = Math.Min(_loadQueue.Count, _loadingMaxCount) - _loadingCounter;
            for (var i = 0; i < starts; i++)
                DoNextQueue();

            // The end of a scene's load calls nobody, so after scenes alone the others would wait for ever.
            while (!IsLoading && DoNextQueue())
            {
            }
        }
    }

    public static bool IsLoading => _loadingCounter > 0;

    private static bool MustWait(int priority, bool passesCap) =>
        priority != int.MaxValue
        && (!_isDownloadFinish || priority == int.MinValue || (_loadingCounter >= _loadingMaxCount && !passesCap));

    private static void AddQueue(Func<bool> start, int priority) => GetQueueByPriority(priority).Enqueue(start);

    private static Queue<Func<bool>> GetQueueByPriority(int priority)
    {
        if (_loadQueue.TryGetValue(priority, out var queue)) return queue;

        return _loadQueue[priority] = [];
    }

    /// <summary>Starts the load that has waited longest at the highest priority.</summary>
    /// <returns>False when none waits, or the gate is closed.</returns>
    private static bool DoNextQueue()
    {
        while (_isDownloadFinish && TakeOldest() is { } start)
        {
            if (start()) return true;
        }

        return false;
    }

    private static Func<bool>? TakeOldest()
    {
        foreach (var queue in _loadQueue.Values)
        {
            if (queue.TryDequeue(out var start)) return start;
        }

        return null;
    }

    /// <summary>Counts the load while it runs, and gives its place to the next request once its result is delivered.</summary>
    /// <param name="owner">The owner or parent, which expects the result.</param>
    private static void Follow(Operation load, SceneObject? owner, bool counted, Action deliver)
    {
        if (!_initial) Initial();
        if (counted) _loadingCounter++;
        load.WhenDone(() =>
        {
            if (counted) _loadingCounter--;
            if (owner is not null) _expecting.Remove(owner);
            Log.Guarded(deliver);
            if (counted) DoNextQueue();
        });
    }

    private static void Initial()
    {
        _initial = true;
        Log.Info($"Device memory {Device.MemoryMegabytes} MB");
        var high = Preferences.GetInt("ForceLowTexture") <= 0 && Device.MemoryMegabytes > _memoryLimit;
        _loadingMaxCount = high ? _loadingMaxCountHigh : _loadingMaxCountLow;
        Log.Info($"_loadingMaxCount {_loadingMaxCount}");
        Application.TextureLimit = high ? 0 : 1;
        Log.Info($"Texture limit {Application.TextureLimit}");
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _loadQueue.Clear();
        _asyncLoadScene.Clear();
        _expecting.Clear();
        _loadingMaxCount = _loadingMaxCountLow;
        _loadingCounter = 0;
        _isDownloadFinish = false;
        _initial = false;
    }
}
