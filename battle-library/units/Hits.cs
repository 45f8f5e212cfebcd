namespace GameCenterPlugin;

/// <summary>What happens when a bullet meets a unit: damage or healing, buffs, knockback, and energy for the shooter.</summary>
internal sealed class Hits(Battle battle)
{
    /// <summary>Nobody can steer a follower out of harm's way.</summary>
    private const float FollowersShare = 0.5f;

    /// <param name="from">Where the blow comes from, and what a pull draws towards.</param>
    /// <param name="way">Where the blow is heading.</param>
    public void Land(in Attacker attacker, BulletRule bullet, Unit target, Vector2 from, Vector2 way)
    {
        if (!battle.Referee.IsFighting) return;

        var isHostile = attacker.Side != target.Side;
        if (isHostile && target is Keeper { IsInvulnerable: true }) return;
        if (isHostile && attacker.Living is Keeper keeper) keeper.EarnEnergy(bullet.Energy * battle.Plan.EnergyFactor);

        if (bullet.Heals) Heal(target, DamageFormula.Healing(attacker, bullet, target), bullet);
        else if (bullet.Power > 0 && !Harm(attacker, bullet, target, way)) return;
        if (target.IsGone) return;

        foreach (var buff in bullet.Buffs)
            battle.Buffs.Give(target, buff, attacker);

        Push(target, bullet.Push, from, way);
    }

    /// <param name="shownAs">The bullet whose number and effect the view shows; null to heal in silence.</param>
    public void Heal(Unit target, float amount, BulletRule? shownAs = null)
    {
        var gain = Math.Min(amount, target.FullHealth - target.Health);
        if (gain <= 0 || target.IsGone) return;

        target.Health += gain;
        if (shownAs is null) return;

        battle.News.Cue(target, CueKind.Hit, hit: new HitReport(target.Heading, shownAs.Id, -gain, Actor.DamageStatus.eNormal));
    }

    /// <summary>Tells the views of the harm that has added up.</summary>
    public void Report()
    {
        foreach (var keeper in battle.Squad.Members)
            Report(keeper);

        foreach (var creature in battle.Creatures.All)
            Report(creature);
    }

    private void Report(Unit unit)
    {
        if (unit.UnreportedHits.Take(battle.Now, isLast: unit.IsGone) is { } sum) battle.News.Cue(unit, CueKind.Hit, hit: sum);
    }

    /// <summary>False when the blow was blocked.</summary>
    private bool Harm(in Attacker attacker, BulletRule bullet, Unit target, Vector2 way)
    {
        var (amount, status) = DamageFormula.Harm(attacker, bullet, target, battle.Plan.DamagePerLevel, battle.Dice);
        if (target is Keeper && target != battle.Squad.Leader) amount *= FollowersShare;

        // A swell ends itself as it goes off. The number would look like a terrible blow to the squad beside it.
        if (attacker.Side != target.Side) target.UnreportedHits.Add(new HitReport(way, bullet.Id, amount, status));

        var taken = Math.Min(amount, target.Health);
        if (attacker.Known is Keeper keeper) keeper.DamageDealt += taken;
        attacker.Weapon?.DamageDealt += taken;

        target.Health -= taken;
        if (target.Health == 0)
        {
            target.IsGone = true;
            battle.Buffs.RemoveAll(target);
        }

        return status != Actor.DamageStatus.eBlock;
    }

    private static void Push(Unit target, float push, Vector2 from, Vector2 way)
    {
        var distance = Math.Abs(push) - target.Values[UnitAttribute.Unbreak];
        if (push == 0 || distance <= 0) return;

        target.Push += push > 0 ? way * distance : Geometry.AtMost(from - target.Position, distance);
    }
}
