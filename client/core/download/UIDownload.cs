/*
 * Runs DownloadManager from the first screen and shows its state. OnUpdate starts a run once the
 * account is there, looks for a failure while no box is open, and refreshes the progress. The
 * manager's events lead on from step to step: the tables are handed to GameDataManager, then the
 * measured size leads to a question or straight to the download. Questions and failures share one
 * message box, whose OK button runs the action kept in _onOK; for a failed download or start that
 * is StartOver, which prepares a new run.
 */
using LanternDrift.Client.Sdk;
using static LanternDrift.Client.DownloadTexts;

namespace LanternDrift.Client;

/// <summary>
/// The first screen: it starts the downloads once there is an account, and says what the game is waiting for. Tables,
/// texts and dialogs come later than it does, so it brings its own message box and words. The login screen replaces it.
/// </summary>
public sealed class UIDownload : UIPanelBase
{
    [Bound] public SceneObject? _destroyRoot;
    [Bound] private Label _statusText = null!;
    [Bound] private Label _progressText = null!;
    [Bound] private Label _versionText = null!;
    [Bound] private Slider _progressSlider = null!;
    [Bound] private SceneObject[] _loadingObj = [];
    [Bound] private SceneObject _waitingSign = null!;
    [Bound] private SceneObject _checkDownloadRoot = null!;
    [Bound] private Label _checkDownloadTitle = null!;
    [Bound] private Label _checkDownloadText = null!;
    [Bound] private Label _checkDownloadDetail = null!;
    [Bound] private Button _checkDownloadOK = null!;
    [Bound] private Button _checkDownloadCancel = null!;
    [Bound] private Button? _btnLog;
    [Bound] private WidgetGroup? _eventSystem;

    /// <summary>
    /// Set once a start is scheduled. The manager stays Awake during the delay, so without this
    /// flag each frame would schedule another.
    /// </summary>
    private bool _downLoadInitial;
    /// <summary>
    /// The size last agreed to; 0 until the first yes, so that any download is asked about once.
    /// </summary>
    private long _agreedSize;
    private Action? _onOK;

    /// <summary>
    /// Read anew each time, because the manager's Forget puts another instance in its place.
    /// </summary>
    private static DownloadManager Downloads => DownloadManager._Instance;

    /// <summary>
    /// 1,572,864 bytes give 1.500MB. A single byte gives 0.001MB, so that a tiny rest does not look
    /// like nothing.
    /// </summary>
    public static string Megabytes(long bytes) => bytes == 0 ? "0MB" : $"{Math.Max(bytes / 1_048_576f, 0.001f):0.000}MB";

    protected override void OnCreate()
    {
        SetupPanelBase(true);
        // Must come before the first text is shown, since the texts choose their language from
        // these options.
        ClientOptions.Instance.Read();

        // The volumes are applied by the root object, which comes after this screen's buttons.
        if (ClientOptions.Instance._SoundVolume <= 0) Mixer.SetLevel("VolumeSFX", Mixer.SilentLevel);

        _checkDownloadOK.Clicked += Answer;
        _checkDownloadCancel.Clicked += Application.Quit;
        _btnLog.SetActive(false);
        Subscribe();
        ShowBox(false);
        ShowProgress();
    }

    protected override void OnStart() => _versionText.Text = $"Version:{VersionManager.VersionText}";

    protected override void OnUpdate()
    {
        if (!_downLoadInitial && Downloads._IsAwake && SDKManager.IsInit)
        {
            _downLoadInitial = true;
            DelayAction.Add(3, Downloads.Initial);
        }

        // An open box is left alone; otherwise a failure would fill it again each frame and could
        // replace the question about the download.
        if (!_checkDownloadRoot.Active) LookForFailure();
        ShowProgress();
    }

    protected override void OnDestroy()
    {
        // The manager outlives this screen and would go on calling it.
        Unsubscribe();
        SetupPanelBase(false);
    }

    private void Subscribe()
    {
        Downloads._OnDownloadTableFinish += GameDataManager.Initial;
        Downloads._OnGetDownloadSizeFinsih += AskToDownload;
        Downloads._OnAllFinish += StopInput;
    }

    private void Unsubscribe()
    {
        Downloads._OnDownloadTableFinish -= GameDataManager.Initial;
        Downloads._OnGetDownloadSizeFinsih -= AskToDownload;
        Downloads._OnAllFinish -= StopInput;
    }

    private void StopInput() => _eventSystem?.BlocksPointer = false;

    private void ShowProgress()
    {
        _statusText.Text = (Downloads._Status switch
        {
            _ when !SDKManager.IsInit => WaitingForAccount,
            DownloadManager.Status.DownloadTable => LoadingTables,
            DownloadManager.Status.DownloadAll => Downloading,
            DownloadManager.Status.Finish => Starting,
            _ => CheckingUpdates,
        }).ToString();

        // With labels of 100 and 300 bytes, the first done and the second half done, now is 250 of
        // 400, shown as 62.50%. A total of 0 never reaches the division, because shown is then
        // false.
        var now = Downloads.GetDownloadNowSize();
        var total = Downloads.GetDownloadTotalSize();
        var shown = Downloads._IsDownloading && total > 0;
        _waitingSign.Active = !shown;
        _progressText.SetActive(shown);
        _progressSlider.SetActive(shown);
        if (!shown) return;
        _progressSlider.Value = (float)now / total;
        _progressText.Text = $"{_progressSlider.Value * 100:0.00}% ({Megabytes(now)}/{Megabytes(total)})";
    }

    private void AskToDownload()
    {
        var size = Downloads.GetDownloadTotalSize();
        // With nothing to fetch, the manager calls DownloadAll itself right after this event.
        if (size == 0) return;

        // The rest of a download that broke off needs no second yes.
        if (size <= _agreedSize) Agree();
        else Ask(UpdateTitle, $"Download {Megabytes(size)}", $"{UpdateAdvice}", Download, Agree);

        void Agree()
        {
            // After a yes to 300 bytes, a retry with 120 left goes ahead unasked and lowers this
            // to 120. Should a later run need 200, the player is asked again.
            _agreedSize = size;
            Downloads.DownloadAll();
        }
    }

    /// <summary>
    /// The first match wins: the account comes before the downloads, and these before the start of
    /// the game.
    /// </summary>
    private void LookForFailure()
    {
        if (SDKManager.AccountFailure is { IsOfThisMachine: true })
        {
            Ask(SaveFailed, $"{SaveAdvice}", Folders.Data, Retry, SDKManager.RetryAccount);
        }
        else if (SDKManager.AccountFailure is { } error)
        {
            Ask(AccountFailed, $"{ConnectionAdvice}", error.GetReadableUniqueCode(), Retry, SDKManager.RetryAccount);
        }
        else if (Downloads.Failure is { } reason)
        {
            // The status still names the step that failed. The manager checks for missing files
            // before it leaves DownloadTable, so tables that are loaded at this point mean a
            // damaged file, not a broken connection.
            var (title, advice) = Downloads._Status switch
            {
                DownloadManager.Status.DownloadTable when GameDataManager.IsLoaded() => (TablesFailed, DamageAdvice),
                DownloadManager.Status.DownloadTable => (TablesFailed, ConnectionAdvice),
                DownloadManager.Status.GetDownloadSize => (SizeFailed, ConnectionAdvice),
                _ => (DownloadFailed, ResumeAdvice),
            };
            Ask(title, $"{advice}", reason, Retry, StartOver);
        }
        else if (MainSystem.FailedAddress is { } address)
        {
            Ask(StartFailed, $"{DamageAdvice}", address, Retry, StartOver);
        }
    }

    // From the catalog on: the source may have changed since, and what has arrived is not fetched again.
    private void StartOver()
    {
        // Clears the failure, which would otherwise bring the box back in the next frame, and cuts
        // off whatever the old run still waits for.
        Downloads.ResetStatus();
        if (MainSystem.FailedAddress is not null) GameStart.Instance?.AskForRoot();
        // Events that have fired are empty, the others still hold their handlers. Removing all
        // first keeps AskToDownload, for one, from being called twice.
        Unsubscribe();
        Subscribe();
        _downLoadInitial = false;
    }

    private void Ask(BuiltInText title, string text, string detail, BuiltInText okCaption, Action onOK)
    {
        _checkDownloadTitle.Text = $"{title}";
        _checkDownloadText.Text = text;
        _checkDownloadDetail.Text = detail;
        _checkDownloadOK.SceneObject.GetInChildren<Label>()!.Text = $"{okCaption}";
        _checkDownloadCancel.SceneObject.GetInChildren<Label>()!.Text = $"{Quit}";
        _eventSystem?.BlocksPointer = true;
        _onOK = onOK;
        ShowBox(true);
    }

    private void Answer()
    {
        // Closed before the action runs, so that a box opened by the action would stay open.
        ShowBox(false);
        ActionTool.DoOnce(ref _onOK);
    }

    private void ShowBox(bool shown)
    {
        _checkDownloadRoot.Active = shown;
        foreach (var waiting in _loadingObj)
            waiting.Active = !shown;
    }
}
