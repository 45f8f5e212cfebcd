namespace LanternDrift.Client;

/// <summary>Switches scenes, one at a time: closes the screens, tells the listeners, loads.</summary>
[MonoSingleton]
public class SceneManager : Component
{
    /// <summary>The login scene is built in, so that it can open while the download gate is closed.</summary>
    public const string FirstScene = "Scenes/Login" + Scenes.Extension;

    private string loadScenePath = "";
    private bool _returnToLoginWaits;

    public delegate void LoadSceneComplete();

    public delegate void LoadSceneProgressChanged(float progress);

    private event LoadSceneComplete? LoadSceneBeginEvent;
    private event LoadSceneComplete? LoadSceneCompleteEvent;

    private event LoadSceneProgressChanged? SceneProgressChangedEvent;

    public static SceneManager? Instance { get; private set; }

    public bool IsLoading { get; private set; }

    /// <summary>The last progress that was reported. A new switch begins by reporting it once more.</summary>
    public float GetProgress { get; private set; }

    /// <summary>
    /// Dropped while another switch runs, except the return to the login scene, which waits for its end. Without
    /// <paramref name="forceEnter"/> the scene of the last switch is not loaded again.
    /// </summary>
    /// <param name="onFinish">Runs only if the scene has opened.</param>
    public void LoadScene(string path, bool forceEnter = false, Action? onFinish = null)
    {
        var toLogin = path == MainSystem._LoginScenePath;
        if (IsLoading)
        {
            if (toLogin && path != loadScenePath) _returnToLoginWaits = true;
            return;
        }

        if (path == loadScenePath && !forceEnter) return;

        var from = loadScenePath;
        loadScenePath = path;
        IsLoading = true;
        OnLoadBegin();

        if (toLogin)
        {
            var load = Scenes.Load(FirstScene);
            load.WhenDone(() => Complete(load.Succeeded, from, onFinish));
        }
        else
        {
            LoadFileManager.LoadScene(path).Completed += scene => Complete(scene is not null, from, onFinish);
        }
    }

    public void AddLoadSceneBeginListener(LoadSceneComplete func) => LoadSceneBeginEvent += func;

    public void RemoveLoadSceneBeginListener(LoadSceneComplete func) => LoadSceneBeginEvent -= func;

    public void AddLoadSceneCompleteListener(LoadSceneComplete func) => LoadSceneCompleteEvent += func;

    public void RemoveLoadSceneCompleteListener(LoadSceneComplete func) => LoadSceneCompleteEvent -= func;

    public void AddSceneProgressListener(LoadSceneProgressChanged func) => SceneProgressChangedEvent += func;

    public void RemoveSceneProgressListener(LoadSceneProgressChanged func) => SceneProgressChangedEvent -= func;

    protected override void OnCreate() => Instance = this;

    protected override void OnUpdate()
    {
        if (!IsLoading) return;
        GetProgress = LoadFileManager.GetLoadScenePercentComplete(loadScenePath);
        OnProgressChanged();
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    // Each step is guarded: whatever a listener throws, the switch must go on to its end.
    protected void OnLoadBegin()
    {
        Log.Guarded(ResetSceneProgress);
        Log.Guarded(static () => UIManager.CloseUIPanelAll());
        Log.Guarded(BroadcastLoadSceneBegin);
    }

    protected void OnLoadCompleted() => Log.Guarded(BroadcastLoadSceneComplete);

    protected void OnProgressChanged() => BroadcastSceneProgressChanged(GetProgress);

    protected void ResetSceneProgress() => BroadcastSceneProgressChanged(GetProgress);

    protected void BroadcastLoadSceneBegin() => LoadSceneBeginEvent?.Invoke();

    protected void BroadcastLoadSceneComplete() => LoadSceneCompleteEvent?.Invoke();

    protected void BroadcastSceneProgressChanged(float progress) => SceneProgressChangedEvent?.Invoke(progress);

    private void Complete(bool opened, string from, Action? onFinish)
    {
        var path = loadScenePath;
        IsLoading = false;
        if (!opened)
        {
            Log.Error($"Load scene failed {path}");
            loadScenePath = "";
        }

        OnLoadCompleted();
        if (opened) Log.Guarded(onFinish);

        if (_returnToLoginWaits)
        {
            // The scene in between opens the download gate with its start, after the return had closed it.
            _returnToLoginWaits = false;
            LoadScene(MainSystem._LoginScenePath, onFinish: static () => LoadFileManager._IsDownloadFinish = false);
        }
        else if (!opened && path == MainSystem._LobbyScenePath)
        {
            LobbyMain.ReportDamage();
        }
        else if (!opened && from == MainSystem._LobbyScenePath)
        {
            // The lobby is still there, but all its screens are closed.
            LoadScene(from, onFinish: LobbyMain.ReportDamagedBattle);
        }
    }
}
