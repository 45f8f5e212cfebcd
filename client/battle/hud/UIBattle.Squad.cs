namespace LanternDrift.Client;

// The cards of the squad, and the button of the leader's ultimate.
public sealed partial class UIBattle
{
    /// <summary>Any id but 0 shows the button. Which skill it casts is up to the leader.</summary>
    private const int BurstSkillId = 999;

    /// <summary>The very first battle has enough to explain without a second keeper.</summary>
    private const int FirstSectionID = 10101;

    private const int SecondKeeperGuide = 23;
    private const int FollowersUltimateGuide = 26;

    /// <summary>
    /// With somebody below this share of health, any ultimate shows what it can do, whether it strikes or heals.
    /// </summary>
    private const float HurtShare = 0.8f;

    private readonly List<SkillBattle> _ListBattleSkill = [];

    [Bound] private SkillUltimate _UltimateSkill = null!;
    [Bound] private SkillBattle _skillBattleItem = null!;
    [Bound] private SceneObject _skillBattleRoot = null!;

    /// <summary>Seconds between two refreshes of the cards.</summary>
    [Bound] private float _skillUpdateInterval = 0.1f;

    /// <summary>Unscaled seconds in which none of the HUD's panels was open.</summary>
    private float _GameTime;

    private float _lastSkillUpdateTime;
    private bool _isSecondKeeperGuideDue;

    /// <summary>A tutorial about the HUD must wait while cards, a dialogue or another tutorial hide what it points at.</summary>
    internal bool IsFreeForGuide => !World.IsPause() && !IsOver && !IsHidden && !Actor.IsWholeSquadDown;

    /// <summary>Gives a member its card. One who comes back under the same uid gets the old card again.</summary>
    public void AddActor(Actor actor)
    {
        if (actor == Actor.MyActor) _UltimateSkill.Setup();
        if (_ListBattleSkill.Find(card => card._UID == actor._UID) is { } known)
        {
            known._Actor = actor;
            return;
        }

        var newCard = _skillBattleRoot.AddCloneChild(_skillBattleItem);
        newCard._Actor = actor;
        _ListBattleSkill.Add(newCard);
        _UIBattleSelection.AddActor(actor);

        var isFirstSection = LogicWorld.Instance._SectionDataNow?.SectionID == FirstSectionID;
        if (!isFirstSection && _ListBattleSkill.Count > 1) _isSecondKeeperGuideDue = true;
    }

    /// <summary>Plays a tutorial that the player hasn't finished, and stops the battle for as long as it lasts.</summary>
    internal void OpenGuideInPause(int group)
    {
        if (UIGuide.OpenGuide(this, group, static () => World.SetPause(false, false))) World.SetPause(true, false);
    }

    private void OpenDueGuide()
    {
        if (!IsFreeForGuide) return;

        if (_isSecondKeeperGuideDue) ExplainSecondKeeper();
        else if (IsFollowersUltimateGuideDue()) OpenGuideInPause(FollowersUltimateGuide);
    }

    /// <summary>
    /// The tutorial has the player click the second card, which does nothing for somebody who leads already.
    /// </summary>
    private void ExplainSecondKeeper()
    {
        _isSecondKeeperGuideDue = false;
        if (Actor.MyActor != _ListBattleSkill[1]._Actor) OpenGuideInPause(SecondKeeperGuide);
    }

    /// <summary>It builds on two others. Automatic play casts all ultimates by itself.</summary>
    private bool IsFollowersUltimateGuideDue() =>
        !_toggleAuto.IsOn
        && _ListBattleSkill.Exists(static card => card.Glows)
        && !LogicPlayer.Instance.CheckGuide(FollowersUltimateGuide)
        && LogicPlayer.Instance.CheckGuide(SecondKeeperGuide)
        && LogicPlayer.Instance.CheckGuide(SkillUltimate.UltimateGuide)
        && Actor._Actors.Values.Any(static actor => actor.HealthShare() < HurtShare);

    private void UpdateSkills()
    {
        if (!IsPauseBattle()) _GameTime += Time.UnscaledDelta;
        if (_GameTime <= _lastSkillUpdateTime + _skillUpdateInterval) return;

        var passed = _GameTime - _lastSkillUpdateTime;
        _lastSkillUpdateTime = _GameTime;
        _UltimateSkill.DeltaTimeUpdate(passed);
        foreach (var card in _ListBattleSkill)
            card.DeltaTimeUpdate(passed);
    }
}
