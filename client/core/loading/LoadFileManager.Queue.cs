namespace LanternDrift.Client;

public static partial class LoadFileManager
{
    private const int _loadingMaxCountHigh = 10;
    private const int _loadingMaxCountLow = 3;
    private const int _memoryLimit = 1850;

    /// <summary>The waiting requests by priority, highest first. A group stays when it is empty.</summary>
    private static readonly SortedList<int, Queue<Action>> _loadQueue =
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
        }
    }

    public static bool IsLoading => _loadingCounter > 0;

    private static bool MustWait(int priority, bool passesCap) =>
        priority != int.MaxValue
        && (!_isDownloadFinish || priority == int.MinValue || (_loadingCounter >= _loadingMaxCount && !passesCap));

    private static void AddQueue(Action start, int priority)
    {
        if (!_loadQueue.TryGetValue(priority, out var queue)) _loadQueue[priority] = queue = [];
        queue.Enqueue(start);
    }

    private static void DoNextQueue()
    {
        var running = _loadingCounter;
        var tookTurn = StartOldest(int.MinValue);

        // A request whose owner has gone starts no load, whose end would call the next. The lowest priority must wait for such
        // an end.
        while (tookTurn && _loadingCounter == running)
            tookTurn = StartOldest(int.MinValue + 1);
    }

    /// <summary>Gives the request that has waited longest at the highest priority its turn.</summary>
    /// <returns>False when none of at least that priority waits.</returns>
    private static bool StartOldest(int leastPriority)
    {
        if (!_isDownloadFinish) return false;

        for (var i = 0; i < _loadQueue.Count; i++)
        {
            if (_loadQueue.Keys[i] < leastPriority) return false;
            if (!_loadQueue.Values[i].TryDequeue(out var start)) continue;

            start();
            return true;
        }

        return false;
    }

    /// <summary>Counts the load while it runs, and gives its place to the next request once its result is delivered.</summary>
    private static void Follow(Operation load, bool counted, Action deliver)
    {
        if (!_initial) Initial();
        if (counted) _loadingCounter++;
        load.WhenDone(() =>
        {
            if (counted) _loadingCounter--;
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
        _loadingMaxCount = _loadingMaxCountLow;
        _loadingCounter = 0;
        _isDownloadFinish = false;
        _initial = false;
    }
}
