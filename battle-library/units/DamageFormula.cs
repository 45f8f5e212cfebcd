/*
 * Works out what one bullet does to a unit, as a product of factors that starts from Strength.
 * Harm adds dice, defence, level and critical hits, and returns a status with the amount; Healing
 * builds on the same Strength without dice. Neither changes the unit: Hits applies the result and
 * caps it at the health that is left or missing.
 */
using static LanternDrift.Records.UnitAttribute;

namespace GameCenterPlugin;

/// <summary>How much a bullet takes from a target, or gives to it.</summary>
internal static class DamageFormula
{
    /// <summary>In percent. Nothing is ever safe from everything.</summary>
    private const float MostProtection = 80;

    /// <summary>In percent. No weakness more than doubles a blow.</summary>
    private const float WorstWeakness = -100;

    private const float SmallestLevelFactor = 0.5f;
    private const float LargestLevelFactor = 2;
    private const float CriticalFactor = 1.5f;

    /// <param name="perLevel">Percent for each level that the attacker is above the target.</param>
    public static (float Amount, Actor.DamageStatus Status) Harm(
        in Attacker attacker, BulletRule bullet, Unit target, float perLevel, Dice dice)
    {
        // These two kinds return before any dice are thrown, so they can be neither blocked nor
        // critical, and the floor of 1 at the end doesn't reach them.
        if (bullet.DamageMath == DamageMath.Fixed) return (bullet.Power, Actor.DamageStatus.eNormal);
        if (bullet.DamageMath == DamageMath.PercentOfHealth)
            return (target.FullHealth * (bullet.Power / 100), Actor.DamageStatus.eNormal);

        if (dice.Chance(target.Values[UnitAttribute.Block])) return (0, Actor.DamageStatus.eBlock);

        var own = attacker.Values;
        // At least 1, so that attack + defence below can't be 0. With 300 against 100, that factor
        // is 0.75.
        var attack = Math.Max(1, attacker.Attack);
        var defence = Math.Max(0, target.Values[Defend]);

        var amount = Strength(attack, bullet, defence) * Percent.More(own[Damage]);
        amount *= ElementFactor(bullet.Element - 1, own, target.Values);
        amount *= ClassFactor(bullet.Class - 1, own, target.Values);
        amount *= attack / (attack + defence);
        // At 5 percent a level, 4 levels above give 1.2; 40 below would give -1 and are held at
        // 0.5.
        amount *= Math.Clamp(1 + (attacker.Level - target.Level) * perLevel / 100, SmallestLevelFactor, LargestLevelFactor);
        amount *= Protection(target.Values[DMReduced]);

        var isCritical = dice.Chance(own[Critical]);
        if (isCritical) amount *= CriticalFactor + own[CriticalDM] / 100;
        return (Math.Max(1, amount), isCritical ? Actor.DamageStatus.eCritical : Actor.DamageStatus.eNormal);
    }

    public static float Healing(in Attacker healer, BulletRule bullet, Unit target) =>
        Strength(healer.Attack, bullet, target.Values[Defend])
        * Percent.More(healer.Values[Heal])
        * Percent.More(target.Values[Healed]);

    private static float Strength(float attack, BulletRule bullet, float defence)
    {
        if (bullet.Formula is null) return attack * bullet.Power / 100;

        var strength = Arithmetic.Evaluate(bullet.Formula, attack, bullet.Power, defence);
        // A formula that divides by zero counts as 0, which Harm lifts to 1 and Hits.Heal ignores.
        return float.IsFinite(strength) ? strength : 0;
    }

    private static float ElementFactor(int index, Attributes attacker, Attributes target)
    {
        // Element 0 arrives as -1, which the cast makes huge, so one test catches both ends.
        if ((uint)index >= Attributes.Kinds) return 1;

        // The bonuses stand two keys apart, each with its rate after it.
        return Percent.More(attacker[MassDM + 2 * index])
            * Protection(target[RESMass + index] - attacker[Attributes.IgnoreRESMass + index]);
    }

    private static float ClassFactor(int index, Attributes attacker, Attributes target)
    {
        if ((uint)index >= Attributes.Kinds) return 1;

        return Percent.More(attacker[DMClassA + index])
            * Protection(target[RESClassA + index] - attacker[Attributes.IgnoreRESClassA + index]);
    }

    /// <summary>
    /// 30 gives 0.7, 95 is held at 80 and gives 0.2, and -150 is held at -100 and gives 2.
    /// </summary>
    private static float Protection(float percent) => 1 - Math.Clamp(percent, WorstWeakness, MostProtection) / 100;
}
