namespace GameCenterPlugin;

/// <summary>Status effects: gives buffs, lets them work and takes them away.</summary>
internal sealed class Buffs(Battle battle)
{
    private const int TicksBetweenRecoveries = 5 * Ticks.PerSecond;

    public void Give(Unit bearer, TimedBuff given, in Attacker giver)
    {
        if (bearer.Buffs.Add(given.Buff, giver, battle.Now, battle.Now + given.Duration)) Changed(bearer);
    }

    /// <summary>Sets the buffs that a keeper has from skills and weapons, in place of those that it had.</summary>
    public void SetLasting(Keeper keeper, IEnumerable<(BuffRule Buff, Weapon? From)> lasting)
    {
        keeper.Buffs.RemoveEnding(from: Ticks.Forever, to: Ticks.Forever);

        // They beat by the battle's clock, so that a new card doesn't put the next beat off.
        foreach (var (buff, weapon) in lasting)
            keeper.Buffs.Add(buff, new Attacker(keeper, weapon), since: 0, Ticks.Forever);

        Changed(keeper);
    }

    public void RemoveAll(Unit bearer)
    {
        bearer.Buffs.Clear();
        battle.News.Cue(bearer, CueKind.BuffEffects);
    }

    public void Work()
    {
        foreach (var keeper in battle.Squad.Members)
            WorkOn(keeper);

        foreach (var creature in battle.Creatures.All)
            WorkOn(creature);
    }

    private void WorkOn(Unit bearer)
    {
        if (bearer.IsGone) return;
        if (battle.Now % TicksBetweenRecoveries == 0) Recover(bearer);

        foreach (ref var buff in bearer.Buffs.All)
        {
            if (!buff.IsOutranked && battle.Referee.IsFighting) Beat(bearer, buff);
        }

        if (bearer.Buffs.RemoveEnding(from: 0, to: battle.Now)) Changed(bearer);
    }

    private void Beat(Unit bearer, in ActiveBuff buff)
    {
        var age = battle.Now - buff.Since;
        foreach (var beat in buff.Rule.Beats)
        {
            if (age > 0 && age % beat.Interval == 0) battle.Shots.Launch(beat.Bullet, buff.Giver, bearer.Position, bearer.Aim);
        }
    }

    private void Recover(Unit bearer) =>
        battle.Hits.Heal(bearer, bearer.FullHealth * bearer.Values[UnitAttribute.HPRecover] / 100);

    private void Changed(Unit bearer)
    {
        bearer.Recalculate();
        battle.News.Cue(bearer, CueKind.BuffEffects);
    }
}
