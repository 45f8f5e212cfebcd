namespace LanternDrift.Client;

/// <summary>A carried support. One that the stage gave belongs to nobody in particular.</summary>
public sealed class BattleDetailSupport : BattleDetailRow
{
    protected override int BadgeOf(LogicWorld.BattleSelectItemData item) => item.StageDefault ? 0 : item.ToActor;
}
