namespace LanternDrift.Client.Sdk;

/// <summary>Owns the publisher's two SDKs: analytics, and the account service that gives the guest id.</summary>
[MonoSingleton(0)]
public sealed class SDKManager : Component
{
    /// <summary>The first opening of the settings panel has been reported.</summary>
    public const string _prefIsFirstUIOption = "IsFirstUIOption";

    /// <summary>The first graphics level has been reported.</summary>
    private const string _prefIsFirstURP = "IsFirstURP";

    /// <summary>Minutes between two reports of the time played.</summary>
    private const int _activeEventInterval = 5;

    private readonly Queue<(Func<bool>? Condition, Action? Event)> _delayEventQueue = [];
    private Timer? _activeEventTimer;
    private int _activeEventCounter;

    public static SDKManager? Instance { get; private set; }

    /// <summary>The guest id is there. Until then nothing may be downloaded.</summary>
    public static bool IsInit => Instance is { TesselSDKProvider.IsInit: true, OmbrelSDKProvider.IsInit: true };

    /// <summary>Why <see cref="IsInit"/> won't come true without <see cref="RetryAccount"/>; null while there is hope.</summary>
    public static TSLError? AccountFailure => Instance?.TesselSDKProvider.Failure;

    public TesselSDKProvider TesselSDKProvider { get; } = new();

    public OmbrelSDKProvider OmbrelSDKProvider { get; } = new();

    public static void RetryAccount() => Instance?.TesselSDKProvider.RetryUserId();

    /// <summary>Runs the action in a later frame in which the condition holds.</summary>
    public void AddDelayEvent(Func<bool>? condition, Action? sdkEvent) => _delayEventQueue.Enqueue((condition, sdkEvent));

    public void ExecuteDelayEvent()
    {
        if (!_delayEventQueue.TryDequeue(out var waiting) || waiting.Event is null) return;

        if (waiting.Condition?.Invoke() ?? true) waiting.Event();
        else _delayEventQueue.Enqueue(waiting);
    }

    /// <summary>Reports the time played, from 0 on, every five minutes of game time.</summary>
    public void InitActiveEventTimer()
    {
        DestroyActiveEventTimer();
        _activeEventCounter = 0;
        Analytics.ActiveTime(0);
        _activeEventTimer = new(_ => ReportActiveTime(), _activeEventInterval * 60, loop: -1);
        _activeEventTimer.Start();
    }

    public void DestroyActiveEventTimer()
    {
        _activeEventTimer?.Stop();
        _activeEventTimer = null;
    }

    protected override void OnCreate()
    {
        Instance = this;
        OmbrelSDKProvider.Init();
        TesselSDKProvider.Init(OnUserId);
    }

    protected override void OnUpdate() => ExecuteDelayEvent();

    protected override void OnDestroy()
    {
        DestroyActiveEventTimer();
        if (Instance == this) Instance = null;
    }

    private void ReportActiveTime()
    {
        _activeEventCounter++;
        Analytics.ActiveTime(_activeEventInterval * _activeEventCounter);
    }

    private void OnUserId(string userId)
    {
        OmbrelSDKProvider.SetUserId(userId, null);
        if (StoredFlag.IsSet(_prefIsFirstURP)) return;

        AddDelayEvent(static () => MainSystem.IsInit, static () =>
        {
            Analytics.SetupGraphicInit((int)MainSystem.Instance!._URP_LV);
            StoredFlag.Set(_prefIsFirstURP);
        });
    }
}
