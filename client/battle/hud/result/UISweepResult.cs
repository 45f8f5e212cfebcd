namespace LanternDrift.Client;

/// <summary>The rewards of a section that was cleared without a battle.</summary>
public sealed class UISweepResult : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UISection/UISweepResult" + Template.Extension;

    [Bound] private UIBattleResult _UIBattleResult = null!;

    /// <summary>Opens the panel with what <see cref="LogicWorld._StageCompleteSC"/> holds.</summary>
    public static void Open() => UIManager.OpenUIPanelHeld<UISweepResult>(
        Address, static panel => panel.ShowResult(UIBattleResult.State.eSuccess, World.eFailType.eOther));

    /// <summary>Only a success shows anything.</summary>
    public void ShowResult(UIBattleResult.State state, World.eFailType failType)
    {
        if (state == UIBattleResult.State.eSuccess) _UIBattleResult.SetState(state, failType);
    }

    protected override void OnCreate() => _UIBattleResult.SetActive(false);
}
