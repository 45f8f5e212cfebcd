/*
 * Leads one chest from the spin to its result. OnStart fills the wheel from the shared
 * _rewardList, and OnControl moves _boxState from None through Play, Finish and Result to Exit.
 * During Play, OnLateUpdate lights the sectors under the arrows and calls OnFinish once wheel and
 * arrows rest, which credits the levels. The world is paused from OnEnable to OnDisable, and
 * OnDestroy passes the turn to the next waiting chest.
 */
namespace LanternDrift.Client;

/// <summary>
/// The roulette of a chest found in battle: each arrow raises the weapon that it stops on by a level. The battle stands
/// still meanwhile, and the server hears of the levels with the battle's report.
/// </summary>
public sealed partial class UIBox : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIBox/UIBox" + Template.Extension;

    public const float OneCircle = 360;

    /// <summary>
    /// Refilled for each frame of a spin. It is a set because several arrows may point at one
    /// sector.
    /// </summary>
    private readonly HashSet<int> _litSectors = [];

    [Bound] private Button _btnControl = null!;
    [Bound] private Label _textHint = null!;
    [Bound] private BoxArrow _boxArrow = null!;
    [Bound] private BoxReward _boxReward = null!;
    [Bound] private BoxResult2 _boxResult = null!;
    [Bound] private SceneObject _mask = null!;
    [Bound] private BoxPlayParam _playParam = null!;
    [Bound] private int _defaultArrowCount = 3;
    [Bound] private SoundClip? _stopSound;

    private eBoxState _boxState;

    /// <summary>The big button leads from each to the next; a spin also ends by itself.</summary>
    public enum eBoxState { None, Play, Finish, Result, Exit }

    public static UIBox? Instance { get; private set; }

    /// <summary>The same direction from 0 up to 360, or from 0 down to -360.</summary>
    public static float AngleNormalize(float angle, bool negative) => negative ? 0 - Angles.Wrap(-angle) : Angles.Wrap(angle);

    /// <summary>Draws how many arrows this kind of chest has.</summary>
    public void SetData(int boxId)
    {
        var count = DrawArrowCount(boxId);
        // A count of 0 means that the box has no row, that no weight could be drawn, or that the
        // drawn count is itself 0; the default then applies.
        SetArrowCount(count > 0 ? count : _defaultArrowCount);
    }

    public void OnControl()
    {
        switch (_boxState)
        {
            case eBoxState.None:
                OnPlay();
                break;
            case eBoxState.Play:
                OnSkip();
                break;
            case eBoxState.Finish:
                OnResult();
                break;
            case eBoxState.Result:
                OnExit();
                break;
            case eBoxState.Exit:
                Close();
                break;
        }
    }

    public void OnPlay()
    {
        // Only a test control can spin a second time.
        if (_boxState != eBoxState.None) _isCheat = true;

        ChangeState(eBoxState.Play);
        // The inner call runs first: the wheel draws the prizes and its own final angle, and the
        // arrows receive the stops worked out from both.
        _boxArrow.Play(_boxReward.Play(_boxArrow.BoxArrowCount));
    }

    /// <summary>
    /// The wheel's clock jumps to its end, so it reaches the planned angle in its next update. The
    /// prizes stay as drawn, and OnFinish still follows from OnLateUpdate.
    /// </summary>
    public void OnSkip()
    {
        _boxReward.Skip();
        _boxArrow.Skip();
    }

    protected override void OnCreate()
    {
        Instance = this;
        _btnControl.Clicked += OnControl;
        _boxResult._onExit += Close;
        _boxArrow.PlayParam = _playParam;
        // UpdateReward hands this on to the sectors, whose gap is 0 without it, and the wheel's
        // Play returns null without it.
        _boxReward.PlayParam = _playParam;
        BindTestControls();
    }

    protected override void OnEnable() => World.SetPause(true, true);

    protected override void OnStart()
    {
        _isCheat = false;
        UITip.HideAll();
        ChangeState(eBoxState.None);
        _boxReward.Standby(0);
        _rewardList.ForEach(_boxReward.AddReward);
        // Has to follow the adding of rewards, since the sectors' number and width come from the
        // reward count.
        UpdateWheel();
    }

    // Late, so that the light lies under the arrows as they are drawn.
    protected override void OnLateUpdate()
    {
        if (_boxState != eBoxState.Play) return;

        // Comes before the check for the end, so the last frame is lit at the final angles too.
        LightSectors();
        // Both must rest, because the sector that is hit depends on the angle of the arrow and
        // that of the wheel.
        if (!_boxReward.IsPlaying && !_boxArrow.IsPlaying) OnFinish();
    }

    protected override void OnDisable() => World.SetPause(false, true);

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
        // Only a panel that took its turn removes the head. ClearQueue resets the flag, so a panel
        // destroyed after it can't drop a chest queued since.
        if (_isHeadOfQueue) DropHead();
    }

    private static int DrawArrowCount(int boxId)
    {
        if (GameDataManager.GetData<CDatasetBoxData>(boxId) is not { } box) return 0;

        // Weights beyond the list of counts are cut off, so the drawn index fits box.Count: with 3
        // counts and 5 weights, only the first 3 take part.
        float[] weights = [.. box.Weights.Take(box.Count.Count).Select(static weight => (float)weight)];
        return BoxDice.ByWeight(weights) is { } index ? box.Count[index] : 0;
    }

    private void SetArrowCount(int count)
    {
        _boxArrow.BoxArrowCount = count;
        _textArrowCount.Text = $"{count}";
    }

    private void UpdateWheel()
    {
        _boxReward.UpdateReward();
        _textRewardCount.Text = $"{_boxReward.RewardCount}";
    }

    private void ChangeState(eBoxState state)
    {
        // Exit still counts as showing, or the result window would vanish before its closing
        // motion.
        var showsResult = state is eBoxState.Result or eBoxState.Exit;
        _boxState = state;
        _boxResult.SetActive(showsResult);
        _mask.Active = showsResult;
        UpdateHint();
    }

    private void UpdateHint() => _textHint.Text = UITools.GetLocalizeText(_boxState switch
    {
        eBoxState.None => "button_chest_spin",
        eBoxState.Play => "button_all_skip",
        eBoxState.Finish => "button_all_next",
        _ => "button_all_close",
    });

    private void LightSectors()
    {
        _litSectors.Clear();
        foreach (var angle in _boxArrow.GetHitAngle())
            _litSectors.Add(_boxReward.GetHitIndex(angle));

        _boxReward.ShowHit(_litSectors);
    }

    private void OnFinish()
    {
        ChangeState(eBoxState.Finish);
        if (_stopSound is not null) Mixer.PlayOnce(_stopSound);

        foreach (var (arrow, angle) in _boxArrow.GetHitAngle().Index())
        {
            var sector = _boxReward.GetHitIndex(angle);
            Log.Info($"OnFinish:arrow[{arrow}], hit[{sector}], angle[{angle}]");
            // Each arrow credits one level for the sector under it, so two arrows on one sector
            // give two. An empty wheel yields a default reward of type None, which credits
            // nothing.
            if (!_isCheat && _boxReward.GetRewardParamAt(sector) is { Type: BoxRewardParam.eType.Weapon } prize)
                LogicWorld.Instance.AddActorArsenalLV((int)prize.ActorBaseId, prize.WeaponGuid, (int)prize.WeaponBaseId, 1);
        }

        UIBattle.Instance?._UIBattleSelection.DealAgain();
    }

    private void OnResult()
    {
        ChangeState(eBoxState.Result);
        _boxResult.ClearReward();
        // Repeated sectors are kept, in the order of the arrows, since ApplyReward counts earlier
        // hits: two arrows on a weapon of level 2 show 3 and then 4.
        foreach (var sector in _boxArrow.GetHitAngle().Select(_boxReward.GetHitIndex))
            _boxResult.AddReward(_boxReward.GetRewardParamAt(sector));
        _boxResult.ApplyReward();
    }

    private void OnExit()
    {
        // Set before the list starts to leave, so another press during the closing motion goes
        // straight to Close.
        ChangeState(eBoxState.Exit);
        _boxResult.OnExit();
    }
}
