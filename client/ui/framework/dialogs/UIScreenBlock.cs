namespace LanternDrift.Client;

/// <summary>
/// Keeps the pointer from all screens while the client waits. Anonymous holds come in pairs; a named lock may say what
/// is to happen if it is never released. Too long after the last hold, everything is released by force.
/// </summary>
public sealed class UIScreenBlock : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIScreenBlock/UIScreenBlock" + Template.Extension;

    private const float DegreesPerSecond = -120;

    private static readonly Dictionary<string, Action?> _lockCounter = [];
    private static int _openCounter;
    private static UIScreenBlock? _instance;
    private static bool _opening;

    [Bound] private Image? _imageCircle;
    [Bound] private float _timeShowCircle = 3;
    [Bound] private float _blockTime = 30;

    /// <summary>What appears together with the spinner, without turning.</summary>
    [Bound] private SceneObject? _waiting;

    private float _timeActive;

    public override int _SortPriority => 3;

    public override bool _DontDestroy => true;

    public static bool IsLock() => _openCounter > 0 || _lockCounter.Count > 0;

    public static void SetBlock(bool block)
    {
        _openCounter = Math.Max(0, _openCounter + (block ? 1 : -1));
        if (block) ShowBlocker();
    }

    public static void Lock(string key, Action? onTimeOut = null)
    {
        if (!TryLock(key, onTimeOut)) Log.Error($"UIScreenBlock same Lock key:{key}");
    }

    /// <summary>False when that lock is held already.</summary>
    public static bool TryLock(string key, Action? onTimeOut = null)
    {
        if (!_lockCounter.TryAdd(key, onTimeOut)) return false;

        ShowBlocker();
        return true;
    }

    /// <summary>For a lock that a time-out or a lost connection may have released meanwhile.</summary>
    public static bool TryUnlock(string key) => _lockCounter.Remove(key);

    public static void Unlock(string key)
    {
        if (!TryUnlock(key)) Log.Error($"UIScreenBlock no Unlock key:{key}");
    }

    /// <summary>Drops every hold. No time-out action runs.</summary>
    public static void ClearLock()
    {
        _lockCounter.Clear();
        _openCounter = 0;
    }

    protected override void OnCreate()
    {
        // An early hold and the start of the game may both have asked for a blocker, and two would keep two clocks.
        _instance ??= this;
        if (_instance != this) SceneObject.Destroy();
        SceneObject.Active = _instance == this && IsLock();
    }

    protected override void OnEnable() => StartWaiting();

    protected override void OnUpdate()
    {
        _timeActive += Time.UnscaledDelta;
        if (_timeActive > _blockTime || !IsLock()) Release();
        else if (_timeActive >= _timeShowCircle) TurnSpinner();
    }

    protected override void OnDestroy()
    {
        if (_instance == this) _instance = null;
    }

    private static void ShowBlocker()
    {
        if (_instance is not null)
        {
            _instance.SetActive(true);
            _instance.StartWaiting();
        }
        else if (!_opening)
        {
            _opening = true;
            UIManager.OpenUIPanel<UIPanelBase>(Address, static _ => _opening = false, onDropped: static () => _opening = false);
        }
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetHolds()
    {
        ClearLock();
        _opening = false;
    }

    private void StartWaiting()
    {
        _timeActive = 0;
        _imageCircle?.SceneObject.LocalRotation = Quaternion.Identity;
        ShowSpinner(false);
    }

    private void TurnSpinner()
    {
        ShowSpinner(true);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(DegreesPerSecond * Time.Delta));
        _imageCircle?.SceneObject.LocalRotation *= turn;
    }

    private void ShowSpinner(bool shown)
    {
        _imageCircle.SetActive(shown);
        _waiting?.Active = shown;
    }

    private void Release()
    {
        if (IsLock()) Log.Warn($"No answer within {_blockTime} s; the screen is released. {string.Join(", ", _lockCounter.Keys)}");

        // The actions may take new locks.
        var timedOut = _lockCounter.Values.OfType<Action>().ToArray();
        SceneObject.Active = false;
        ClearLock();
        foreach (var action in timedOut)
            Log.Guarded(action);
    }
}
