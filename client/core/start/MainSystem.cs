using LanternDrift.Client.Sdk;
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>
/// The root object: it carries the configuration, the canvas and the server clock through all scenes. Every entry to
/// the login scene makes a new one, from what the downloads have brought.
/// </summary>
public sealed partial class MainSystem : Component
{
    public const string _LoginScenePath = "AddressableBundle/Scene/Login" + Scenes.Extension;
    public const string _LobbyScenePath = "AddressableBundle/Scene/LobbyWorld_Empty" + Scenes.Extension;
    public const string Address = "AddressableBundle/Default/MainSystem" + Template.Extension;

    private static Action? _onLoadFinish;

    [Bound] public Camera _UICamera = null!;
    [Bound] private GlobalConfig? _globalConfig;
    [Bound] private ServerConfig _serverConfig = new();
    [Bound] private AudioConfig? _audioConfig;

    /// <summary>Set from the creation step on, which is a moment before <see cref="IsInit"/>.</summary>
    public static MainSystem? Instance { get; private set; }

    public static bool IsInit { get; private set; }

    /// <summary>The template at which the start has stopped: root object, canvas or login screen. Null if none.</summary>
    public static string? FailedAddress { get; internal set; }

    public static GlobalConfig? _GlobalConfig => Instance?._globalConfig;

    public static ServerConfig? _ServerConfig => Instance?._serverConfig;

    /// <summary>Seconds by which this machine's clock is ahead of the server's.</summary>
    public long ServerTimeOffset { get; private set; }

    private static long LocalTime => Time.Clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Destroys the root object and asks for a new one, which arrives when the download gate is open.</summary>
    public static void Initial()
    {
        if (Instance is not null)
        {
            UIManager.RemoveCanvas();
            Instance.SceneObject.Destroy();
            Instance = null;
            IsInit = false;
        }

        FailedAddress = null;
        DelayAction.Add(3, static () => LoadFileManager.LoadAndInstantiate<MainSystem>(Address).Completed += static root =>
        {
            if (root is null) FailedAddress = Address;
        });
    }

    /// <summary>Runs the action at once if there is a root object, else when the next one has started.</summary>
    public static void AddOnLoadFinish(Action action)
    {
        if (Instance is not null) action();
        else _onLoadFinish += action;
    }

    public void SetServerTime(ulong serverTime) => ServerTimeOffset = LocalTime - (long)serverTime;

    /// <summary>Unix seconds. Until the first ping reply they are this machine's.</summary>
    public long GetServerTime() => LocalTime - ServerTimeOffset;

    protected override void OnCreate()
    {
        Instance = this;
        _globalConfig?.Setup();
        _serverConfig.Setup();
        AudioManager.Instance?.Setup(_audioConfig);
        Screen.Resized += FitCameraTarget;
    }

    protected override void OnStart()
    {
        IsInit = true;
        SceneObject.SurvivesScenes = true;
        ApplyOptions();
        UIManager.LoadCanvas(onFailed: static address => FailedAddress = address);
        UIManager.ResetSystemFont();
        ActionTool.DoOnce(ref _onLoadFinish);
    }

    protected override void OnPause(bool paused)
    {
        if (!paused || !IsInit) return;
        ClientOptions.Instance.Write();
        Analytics.GamePause();
    }

    protected override void OnDestroy()
    {
        Screen.Resized -= FitCameraTarget;
        _MainCameraRenderTarget?.Dispose();
        if (Instance == this) Instance = null;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _onLoadFinish = null;
        IsInit = false;
        FailedAddress = null;
        _levelSuggested = false;
    }
}
