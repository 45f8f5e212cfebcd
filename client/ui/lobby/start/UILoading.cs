namespace LanternDrift.Client;

/// <summary>Covers every scene change, and stays until whoever began it says that the new scene is ready.</summary>
public sealed class UILoading : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UILoading/UILoading" + Template.Extension;

    private const float FadeSeconds = 0.3f;

    private static readonly List<EndCheck> _endCheckList = [];
    private static UILoading? _instance;

    [Bound] private float _stateUpdateInterval = 1;
    [Bound] private float _endCheckTimeOut = 30;
    [Bound] private Label _progressText = null!;
    [Bound] private Slider _progressSlider = null!;
    [Bound] private WidgetGroup _cover = null!;

    /// <summary>They take turns, one for each load.</summary>
    [Bound] private SceneObject[] _pictures = [];

    private Timer? _timerStateUpdate;
    private double _endCheckTime;
    private int _loads;
    private bool _isLeaving;

    public enum eState { None, Loading, WaitClose }

    public static eState _state { get; private set; }

    public override int _SortPriority => 2;

    public override bool _DontDestroy => true;

    public static void ShowLoading()
    {
        _state = eState.Loading;
        _endCheckList.Clear();
        if (_instance is not null) _instance.Reset();
        else UIManager.OpenUIPanel<UILoading>(Address, static panel => panel.Appear());
    }

    public static void EndLoading()
    {
        _state = eState.WaitClose;

        // The last report of progress comes a frame before the end.
        SetLoading(1);
    }

    public static void SetLoading(float rate) => _instance?.SetProgress(rate);

    /// <summary>Keeps the screen up until the check has passed once. Add it after the load has begun: that drops all.</summary>
    public static void AddEndCheck(Func<bool>? loadingEndCheckFunc) => _endCheckList.Add(new EndCheck(loadingEndCheckFunc));

    public void Reset()
    {
        _endCheckList.Clear();
        Appear();
    }

    public void SetProgress(float rate)
    {
        _progressText.Text = $"{rate * 100:0.00}%";
        _progressSlider.Value = rate;
    }

    public void StateUpdate()
    {
        if (_state == eState.WaitClose) OnWaitClose();
    }

    public void OnWaitClose()
    {
        if (Time.Now - _endCheckTime <= _endCheckTimeOut && !_endCheckList.TrueForAll(static check => check.Execute())) return;
        Leave();
    }

    protected override void OnCreate()
    {
        _instance = this;
        SceneObject.Active = false;
        SceneManager.Instance?.AddLoadSceneBeginListener(ShowLoading);
        SceneManager.Instance?.AddLoadSceneCompleteListener(EndLoading);
        SceneManager.Instance?.AddSceneProgressListener(SetLoading);
    }

    protected override void OnEnable()
    {
        _timerStateUpdate = new Timer(_ => StateUpdate(), _stateUpdateInterval, loop: -1);
        _timerStateUpdate.Start();
    }

    protected override void OnUpdate()
    {
        // A question such as "reconnect?" lies below this screen, and no check may pass before it is answered.
        if (_state == eState.WaitClose && UIManager.GetTopPanel() is UIDialogBase) Leave();
        if (!_isLeaving) return;

        _cover.Alpha = Math.Max(0, _cover.Alpha - Time.UnscaledDelta / FadeSeconds);
        if (_cover.Alpha == 0) SceneObject.Active = false;
    }

    protected override void OnDisable()
    {
        _timerStateUpdate?.Stop();
        _timerStateUpdate = null;
    }

    protected override void OnDestroy()
    {
        SceneManager.Instance?.RemoveLoadSceneBeginListener(ShowLoading);
        SceneManager.Instance?.RemoveLoadSceneCompleteListener(EndLoading);
        SceneManager.Instance?.RemoveSceneProgressListener(SetLoading);
        if (_instance != this) return;

        // The title scene makes a new one, which is hidden and would never end this load.
        _instance = null;
        _state = eState.None;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _state = eState.None;
        _endCheckList.Clear();
    }

    /// <summary>The new scene takes clicks at once, while the picture still fades.</summary>
    private void Leave()
    {
        _state = eState.None;
        _endCheckTime = 0;
        _isLeaving = true;
        _cover.BlocksPointer = false;
    }

    private void Appear()
    {
        for (var i = 0; i < _pictures.Length; i++)
            _pictures[i].Active = i == _loads % _pictures.Length;

        _loads++;
        _endCheckTime = Time.Now;
        _isLeaving = false;
        _cover.Alpha = 1;
        _cover.BlocksPointer = true;

        // Before it shows, or the bar would glide back from the last load's end.
        SetProgress(0);
        SceneObject.Active = true;
    }

    public sealed class EndCheck(Func<bool>? _CheckFunc)
    {
        private bool _isPassCheck;

        public bool Execute() => _isPassCheck = _isPassCheck || (_CheckFunc?.Invoke() ?? true);
    }
}
