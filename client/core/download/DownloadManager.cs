using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>
/// Brings the content up to date before the login: the tables first, then, if the player agrees, the rest. At its end
/// it opens the loader's download gate. A step that fails stops the run and leaves a <see cref="Failure"/>.
/// </summary>
public sealed class DownloadManager
{
    public const string TableLabel = "table";

    private static readonly string[] _checkNewDownloadLabel = [TableLabel, "pk", "ncpk"];

    private readonly LabelData[] _labelDatas =
        [new(_checkNewDownloadLabel[1], compress: true), new(_checkNewDownloadLabel[2], compress: false)];

    private Action? _onTableFinish;
    private Action? _onSizeFinish;
    private Action? _onAllFinish;
    private Operation? _downloadHandle;
    private int _labelDatasIndex;
    private bool _firstInitial = true;
    private bool _begun;

    /// <summary>Counts the resets, so that what an abandoned run still waits for comes to nothing.</summary>
    private int _run;

    public enum Status { Awake, DownloadTable, GetDownloadSize, DownloadAll, Finish }

    // Each of the three forgets its subscribers when it fires.
    public event Action _OnDownloadTableFinish { add => _onTableFinish += value; remove => _onTableFinish -= value; }

    public event Action _OnGetDownloadSizeFinsih { add => _onSizeFinish += value; remove => _onSizeFinish -= value; }

    public event Action _OnAllFinish { add => _onAllFinish += value; remove => _onAllFinish -= value; }

    public static DownloadManager _Instance { get; private set; } = new();

    /// <summary>This version's folder on the content server; empty when none is set.</summary>
    public static string DownloadURL => Settings.Get("content.server") is { Length: > 0 } server
        ? $"https://{server}/orig-quel/PatchServer/{VersionManager.VersionTextWithoutSVN}/Android"
        : "";

    /// <summary>After a failure, the step that failed.</summary>
    public Status _Status { get; private set; }

    /// <summary>Why the run has stopped, in the words of the log. <see cref="ResetStatus"/> clears the way for another.</summary>
    public string? Failure { get; private set; }

    public bool _IsAwake => _Status == Status.Awake;

    public bool _IsDownloading => _Status == Status.DownloadAll;

    /// <summary>Whether the source has a newer catalog. The frame stands still until it has answered.</summary>
    public static bool CheckNewDownload()
    {
        try
        {
            var count = Assets.Store.CheckCatalogsNow().Count;
            Log.Info($"CheckNewDownload: {count} new catalogs");
            return count > 0;
        }
        catch (Exception exception)
        {
            Log.Warn($"CheckNewDownload failed: {exception.Message}");
            return false;
        }
    }

    public void Initial()
    {
        if (_begun) return;
        _begun = true;
        if (_firstInitial) DownloadTable();
        else After(Assets.UnloadUnused(), _ => UpdateCatalogs());
        _firstInitial = false;
    }

    /// <summary>Downloads the labels that were measured, one after the other.</summary>
    public void DownloadAll()
    {
        if (_Status != Status.GetDownloadSize) return;
        Analytics.PatchStart();
        Enter(Status.DownloadAll);
        DownloadNextLabel();
    }

    public long GetDownloadTotalSize() => _labelDatas.Sum(data => data.size);

    public long GetDownloadNowSize()
    {
        if (_labelDatasIndex >= _labelDatas.Length) return GetDownloadTotalSize();
        if (!_IsDownloading) return 0;
        var running = (double)_labelDatas[_labelDatasIndex].size * (_downloadHandle?.Progress ?? 0);
        return _labelDatas.Take(_labelDatasIndex).Sum(data => data.size) + (long)running;
    }

    /// <summary>Abandons the run and closes the gate. The next one looks for a newer catalog first.</summary>
    public void ResetStatus()
    {
        _Status = Status.Awake;
        Failure = null;
        _labelDatasIndex = 0;
        _begun = false;
        _run++;
        LoadFileManager._IsDownloadFinish = false;
        GameDataManager.ResetLoaded();
    }

    [RunHook(RunMoment.BeforeFirstScene)]
    private static void UseContentServer()
    {
        if (Settings.Get("content.source") == "") Settings.Set("content.source", DownloadURL);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _Instance = new();

    // A source that is out of reach is no failure yet: what is needed may all be here.
    private void UpdateCatalogs() => After(Assets.Store.CheckCatalogs(), check =>
    {
        if (check.Result is not [_, ..] catalogs)
        {
            DownloadTable();
            return;
        }

        foreach (var catalog in catalogs)
            Log.Info($"Catalog Result:{catalog}");

        After(Assets.Store.UpdateCatalogs(), _ => DelayAction.Add(1, InThisRun(DownloadTable)));
    });

    private void DownloadTable()
    {
        Enter(Status.DownloadTable);
        AfterSuccess(Assets.Store.Download(TableLabel), _ =>
        {
            ActionTool.DoOnce(ref _onTableFinish);
            GameDataManager.AddLoadFinishEvent(InThisRun(MeasureLabels));
        });
    }

    private void MeasureLabels()
    {
        if (GameDataManager.MissingFiles is [var first, ..])
        {
            Fail($"the table {first} is missing or broken");
            return;
        }

        Enter(Status.GetDownloadSize);
        var outstanding = _labelDatas.Length;
        foreach (var data in _labelDatas)
        {
            AfterSuccess(Assets.Store.GetDownloadSize(data.label), size =>
            {
                data.size = size;
                if (--outstanding > 0) return;
                ActionTool.DoOnce(ref _onSizeFinish);
                if (GetDownloadTotalSize() == 0) DownloadAll();
            });
        }
    }

    private void DownloadNextLabel()
    {
        while (_labelDatasIndex < _labelDatas.Length && _labelDatas[_labelDatasIndex].size == 0)
            _labelDatasIndex++;

        if (_labelDatasIndex == _labelDatas.Length)
        {
            Finish();
            return;
        }

        var data = _labelDatas[_labelDatasIndex];
        Assets.Store.CompressCache = data.compress;
        var download = Assets.Store.Download(data.label);
        _downloadHandle = download;
        AfterSuccess(download, _ =>
        {
            _labelDatasIndex++;
            DownloadNextLabel();
        });
    }

    private void Finish()
    {
        Analytics.PatchOk();
        Enter(Status.Finish);
        Assets.Store.CompressCache = true;
        ActionTool.DoOnce(ref _onAllFinish);
        LoadFileManager._IsDownloadFinish = true;
    }

    private void Enter(Status status)
    {
        _Status = status;
        Log.Info($"Status.{status}");
    }

    private void Fail(string reason)
    {
        Failure = reason;
        Assets.Store.CompressCache = true;
        Log.Warn($"Status.{_Status} failed: {reason}");
    }

    private Action InThisRun(Action step)
    {
        var run = _run;
        return () =>
        {
            if (run == _run && Failure is null) step();
        };
    }

    private void After<T>(T operation, Action<T> next) where T : Operation =>
        operation.WhenDone(InThisRun(() => next(operation)));

    private void AfterSuccess(Operation<long> operation, Action<long> next) => After(operation, _ =>
    {
        if (operation.Error is { } error) Fail(error);
        else next(operation.Result);
    });

    /// <param name="compress">Whether the cache keeps its files compressed.</param>
    private sealed class LabelData(string label, bool compress)
    {
        public readonly string label = label;
        public readonly bool compress = compress;

        /// <summary>The bytes that were missing when it was last measured.</summary>
        public long size;
    }
}
