/*
 * Lets a tester change the arrows and sectors of the open wheel and spin it again.
 * BindTestControls wires the buttons when the panel is created. A change to the wheel first goes
 * through BeginTest, which sets _isCheat so that OnFinish credits no level, and cuts a running
 * spin short. Only then are the arrows or rewards altered and the wheel or its labels refreshed.
 */
using System.Globalization;

namespace LanternDrift.Client;

// For developers, who switch "ButtonCheatOpen" on in the hierarchy. Whoever changes the wheel forfeits the chest.
public sealed partial class UIBox
{
    private static readonly BoxRewardParam _sampleReward = new(
        BoxRewardParam.eType.Weapon, HitWeight: 0, ActorBaseId: 101, WeaponGuid: 0, WeaponBaseId: 3001, ArsenalLv: 1);

    [Bound] private SceneObject _bgCheat = null!;
    [Bound] private Button _btnCheatOpen = null!;
    [Bound] private Button _btnCheatClose = null!;
    [Bound] private Button _btnArrowAdd = null!;
    [Bound] private Button _btnArrowDel = null!;
    [Bound] private Label _textArrowCount = null!;
    [Bound] private Button _btnRewardAdd = null!;
    [Bound] private Button _btnRewardDel = null!;
    [Bound] private Label _textRewardCount = null!;
    [Bound] private TextField _textHitWeights = null!;
    [Bound] private Button _btnPlay = null!;
    [Bound] private Button _btnSkip = null!;

    /// <summary>In test mode nothing is credited.</summary>
    private bool _isCheat;

    /// <summary>
    /// Text that can't be read or isn't finite gives 0, and a negative number is raised to 0: "abc"
    /// and "-2" both yield 0, while "2.5" stays 2.5 whatever the system's language.
    /// </summary>
    private float TypedWeight =>
        float.TryParse(_textHitWeights.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var weight)
        && float.IsFinite(weight) ? Math.Max(0, weight) : 0;

    public void OnArrowAdd() => TestWithArrows(_boxArrow.BoxArrowCount + 1);

    public void OnArrowDel() => TestWithArrows(Math.Max(1, _boxArrow.BoxArrowCount - 1));

    public void OnRewardAdd()
    {
        // Leaves before BeginTest, so a press on a full wheel changes nothing and doesn't forfeit
        // the chest.
        if (_boxReward.RewardCount >= _maxRewardCount) return;

        BeginTest();
        _boxReward.AddReward(AnyReward() with { HitWeight = TypedWeight });
        UpdateWheel();
    }

    public void OnRewardDel()
    {
        BeginTest();
        // On an empty wheel the index is -1, which DelReward ignores; the chest is forfeited all
        // the same.
        _boxReward.DelReward(_boxReward.RewardCount - 1);
        UpdateWheel();
    }

    /// <summary>A weapon of this battle, else one that the player owns, else the sample.</summary>
    private static BoxRewardParam AnyReward()
    {
        // Once the battle has an arsenal, owned weapons are not considered: when none in it can
        // rise, the sample is used.
        if (LogicWorld.Instance._ActorArsenals.Count > 0)
            return WeaponsThatCanRise().ToList() is [_, ..] candidates ? BoxDice.OneOf(candidates) : _sampleReward;

        var reward = _sampleReward;
        if (LogicActor.Instance.DataMgrBaseId.All.ToList() is [_, ..] actors)
            reward = reward with { ActorBaseId = BoxDice.OneOf(actors).Baseid };
        if (LogicWeapon.Instance.DataMgrGuid.All.ToList() is not [_, ..] weapons) return reward;

        var weapon = BoxDice.OneOf(weapons);
        return reward with { WeaponGuid = weapon.Guid, WeaponBaseId = weapon.Baseid };
    }

    private void BindTestControls()
    {
        _btnCheatOpen.Clicked += () => _bgCheat.Active = true;
        _btnCheatClose.Clicked += () => _bgCheat.Active = false;
        _btnArrowAdd.Clicked += OnArrowAdd;
        _btnArrowDel.Clicked += OnArrowDel;
        _btnRewardAdd.Clicked += OnRewardAdd;
        _btnRewardDel.Clicked += OnRewardDel;
        _btnPlay.Clicked += OnPlay;
        _btnSkip.Clicked += OnSkip;
        _btnCheatOpen.SetActive(false);
        _bgCheat.Active = false;
    }

    private void BeginTest()
    {
        _isCheat = true;
        OnSkip();
    }

    private void TestWithArrows(int count)
    {
        BeginTest();
        SetArrowCount(count);
        // Puts the wheel back to rest at 0, which also ends a spin that BeginTest has only
        // skipped.
        _boxReward.Standby(0);
    }
}
