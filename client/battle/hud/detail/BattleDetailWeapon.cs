namespace LanternDrift.Client;

/// <summary>A carried weapon, with the damage that it has dealt in this run beside that of the best one.</summary>
public sealed class BattleDetailWeapon : BattleDetailRow
{
    [Bound] private Label _textDmg = null!;
    [Bound] private Slider _sliderDmg = null!;

    internal static void DrawDamage(float damage, Label? number, Slider? bar)
    {
        number?.Text = $"{(int)damage}";
        bar?.Value = UITools.GetFillAmount(damage, UIBattleDetail.GetMaxDamage());
    }

    protected override void DrawMore(int actorID, LogicWorld.ArsenalWeaponData entry) =>
        DrawDamage(UIBattleDetail.DamageOf(actorID, entry), _textDmg, _sliderDmg);
}
