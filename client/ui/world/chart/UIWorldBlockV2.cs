namespace LanternDrift.Client;

/// <summary>An island of the sea chart. A tap lights it up for a moment, and then opens its block's stage map.</summary>
public sealed class UIWorldBlockV2 : Component
{
    private const string OpenLock = "UIWorldOpenBlock";

    /// <summary>Seconds between the tap and the stage map.</summary>
    private const float _delayEventTimeMax = 0.4f;

    private static readonly int _Hash_Normal = Animator.Id("Normal");
    private static readonly int _Hash_Pressed = Animator.Id("Pressed");
    private static readonly int _Hash_Selected = Animator.Id("Selected");

    [Bound] private int _worldBlockID;
    [Bound] private Toggle _toggle = null!;
    [Bound] private Animator _animator = null!;
    [Bound] private Label _name = null!;
    [Bound] private SceneObject _lock = null!;

    /// <summary>Shows that the block still has stages to clear.</summary>
    [Bound] private SceneObject _doing = null!;

    /// <summary>What has changed on the island once all its stages are cleared.</summary>
    [Bound] private SceneObject? _passed;

    private AnimatorState _state;
    private bool _on;
    private bool _press;

    /// <summary>What follows the tap. While there is one, this island holds the screen lock.</summary>
    private Action? _delayEvent;
    private float _delayEventTime;

    public enum AnimatorState { Normal, Pressed, Selected }

    public int _WorldBlockID => _worldBlockID;

    public Toggle _Toggle => _toggle;

    protected override void OnCreate()
    {
        _toggle.Changed += OnToggle;
        var relay = _toggle.SceneObject.GetOrAdd<PointerRelay>();
        relay.Add(PointerEvent.Press, _ => OnPress(true));
        relay.Add(PointerEvent.Release, _ => OnPress(false));

        var unlocked = LogicWorld.Instance.GetBlockUnlockData(_worldBlockID);
        _toggle.Interactable = unlocked is not null;
        _lock.Active = unlocked is null;
        _doing.Active = unlocked is { IsPassed: false };
        _passed?.Active = unlocked is { IsPassed: true };
        if (GameDataManager.GetData<CDatasetWorld_blockData>(_worldBlockID) is { } block)
            _name.Text = UITools.GetLocalizeText(block.Name);
    }

    protected override void OnUpdate()
    {
        if (_delayEvent is not null) AwaitDelayEvent();
        else GoOutIfNoMapComes();
    }

    protected override void OnDestroy()
    {
        if (_delayEvent is not null) UIScreenBlock.TryUnlock(OpenLock);
    }

    private void AwaitDelayEvent()
    {
        _delayEventTime += Time.Delta;
        if (_delayEventTime < _delayEventTimeMax) return;

        _delayEventTime = 0;
        ActionTool.DoOnce(ref _delayEvent);
    }

    /// <summary>The screen is locked as long as the map is on its way. After any failure the next tap is a new try.</summary>
    private void GoOutIfNoMapComes()
    {
        if (_on && !UIScreenBlock.IsLock()) _toggle.IsOn = false;
    }

    private void OnPress(bool press)
    {
        if (!_toggle.Interactable) return;

        _press = press;
        UpdateState();
    }

    private void OnToggle(bool on)
    {
        _on = on;
        UpdateState();
        if (!on || !UIScreenBlock.TryLock(OpenLock)) return;

        UIWorld.Instance?.TakeTeamTo(_worldBlockID);
        _delayEvent = OpenBlock;
    }

    private void OpenBlock()
    {
        UIScreenBlock.TryUnlock(OpenLock);
        var wantedStage = UIWorld.TakePreselectedStage(_worldBlockID);
        UISection.OpenBlock(_worldBlockID, stageMap =>
        {
            if (stageMap is null) return;

            stageMap._IsExitToUIWorld = true;

            // A go button names the stage in which its task or score is made, and the player may be past it.
            if (wantedStage != 0) stageMap.SetupStage(wantedStage);
        });
    }

    private void UpdateState()
    {
        if (_on)
        {
            SetState(AnimatorState.Selected);
            SceneObject.SiblingIndex = SceneObject.Parent!.Children.Count - 1;
        }
        else
        {
            SetState(_press ? AnimatorState.Pressed : AnimatorState.Normal);
        }
    }

    private void SetState(AnimatorState state)
    {
        if (state == _state) return;

        _state = state;
        _animator.SetBool(_Hash_Normal, state == AnimatorState.Normal);
        _animator.SetBool(_Hash_Pressed, state == AnimatorState.Pressed);
        _animator.SetBool(_Hash_Selected, state == AnimatorState.Selected);
    }
}
