namespace LanternDrift.Client;

// The battle level. The library knows the true one; the HUD follows it one step at a time, with a choice for each step.
public sealed partial class UIBattle
{
    [Bound] private Slider _battleEXPSlider = null!;
    [Bound] private Label _battleEXPText = null!;
    [Bound] private Label _battleLevelText = null!;
    [Bound] private Animator FillFullFXAnimator = null!;

    /// <summary>Experience within the present level.</summary>
    private float _battleEXP;

    private float? _expTune;

    /// <summary>The level up to which the player has had a choice.</summary>
    public int _BattleLevel { get; private set; } = 1;

    /// <summary>Not between the last keeper's fall and the defeat, since nobody could use what is chosen.</summary>
    internal bool CanOpenChoice => !IsChoosing && !IsOver && !Actor.IsWholeSquadDown;

    /// <summary>The factor of this section on all experience.</summary>
    public float GetExpTune()
    {
        _expTune ??= BattleRows.StartedSection?.ExpTune * 0.01f;
        return _expTune ?? 1;
    }

    /// <summary>Shows the library's level, and takes one step towards it.</summary>
    /// <param name="initial">The level is taken as it is, without a choice: the squad has brought it along.</param>
    public void UpdateBattleLevel(bool initial)
    {
        if (World.Instance is not { } world) return;

        var native = World.GetBattleLevelC.DoOut(world);
        _battleEXP = native.v1;
        ShowLevel(native.v0, need: native.v2);

        if (initial) _BattleLevel = native.v0;
        else if (_BattleLevel < native.v0 && CanOpenChoice) RaiseLevel();
    }

    /// <summary>Credits an orb that has reached the leader.</summary>
    public void AddBulletEXP(int bulletID, float waveExpRateTune)
    {
        if (GameDataManager.GetData<CDatasetBulletData>(bulletID) is not { BattleEXP: not 0 } orb) return;
        if (NeedOf(_BattleLevel) is not { } need) return;

        _battleEXP += GetExpTune() * orb.BattleEXP * waveExpRateTune;

        // A level that can't have its choice now is left to the look at the library that follows every pick.
        if (_battleEXP >= need && CanOpenChoice && NeedOf(_BattleLevel + 1) is { } nextNeed)
        {
            _battleEXP -= need;
            need = nextNeed;
            RaiseLevel();
        }

        ShowLevel(_BattleLevel, need);
    }

    /// <summary>Opens the choice that is due next, if one is: a support that had to wait, or the next level.</summary>
    internal void ContinueAfterPick()
    {
        _UIBattleSelection.OpenWaitingSupport();

        // The last orb that lands asks by itself.
        if (FXFlyToPlayer._FlyingCounter == 0) UpdateBattleLevel(initial: false);
    }

    private static int? NeedOf(int level) => GameDataManager.GetData<CDatasetLevel_battleData>(level)?.EXP;

    private void RaiseLevel()
    {
        _BattleLevel++;
        FillFullFXAnimator.SetTrigger(_FireHash);
        _UIBattleSelection.SetupWeapons();
    }

    private void ShowLevel(int level, int need)
    {
        var share = need > 0 ? UITools.GetFillAmount(_battleEXP, need) : 1;
        _battleLevelText.Text = $"LV.{level}";
        _battleEXPText.Text = $"{(int)(share * 100)}%";
        _battleEXPSlider.Value = share;
        _battleEXPSlider.FillBox.SetActive(share > 0);
    }
}
