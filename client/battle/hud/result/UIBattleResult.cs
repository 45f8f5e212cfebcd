using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>The end of a battle or of a sweep: shows the panel of a victory or of a defeat, and reports which it was.</summary>
public sealed class UIBattleResult : Component
{
    private const int DefeatGuide = 11;

    [Bound] private BattleResultComplete _battleResultComplete = null!;

    /// <summary>A sweep can't be lost.</summary>
    [Bound] private BattleResultFailed? _battleResultFailed;

    private State _state;

    public enum State { eFailed, eSuccess }

    public void SetState(State state, World.eFailType failType)
    {
        _state = state;
        if (_state == State.eSuccess) ShowNewActors();

        _battleResultComplete.SetActive(_state == State.eSuccess);
        _battleResultFailed.SetActive(_state == State.eFailed);
        if (_state == State.eFailed) ExplainDefeat(failType);

        Report();
        SceneObject.Active = true;
    }

    protected override void OnEnable() => World.SetPause(true, true);

    protected override void OnDisable() => World.SetPause(false, true);

    private static void ShowNewActors()
    {
        if (LogicWorld.Instance._StageCompleteSC is not { } reply) return;

        ItemEx[] rewards = [.. reply.RewardsPassed, .. reply.RewardsSection, .. reply.RewardsDrop];
        UIItemShow.Show(rewards, onlyNew: true, GlobalEnum.eItemTransformType.Actor);
    }

    private void ExplainDefeat(World.eFailType failType)
    {
        _battleResultFailed?.SetFailType(failType);
        if (UIBattle.Instance is { } hud) UIGuide.OpenGuide(hud, DefeatGuide);
    }

    // A sweep has an event of its own.
    private void Report()
    {
        if (ShootGameMain.Instance is null) return;

        if (_state == State.eSuccess) Analytics.BattleWin(UIBattle.BattleSeconds);
        else if (_state == State.eFailed) Analytics.BattleLose(UIBattle.BattleSeconds);
    }
}
