namespace GameCenterPlugin;

/// <summary>The life of the shots, with the hit detection: each tick one moves, hits what it touches, and ages.</summary>
internal sealed class Shots(Battle battle)
{
    /// <summary>How far a shot looks for the next enemy to jump to.</summary>
    private const float JumpReach = 5;

    private readonly Pool<Shot> _pool = new(battle.Plan.MostShots);
    private readonly Flight _flight = new(battle);
    private readonly List<Unit> _touched = new(battle.Plan.MostCreatures + Squad.MostMembers);

    public ReadOnlySpan<Shot> All => _pool.All;

    /// <summary>Any bullet comes into the battle here. It is lost when there are too many.</summary>
    public void Launch(BulletRule rule, in Attacker owner, Vector2 place, Vector2 heading)
    {
        if (rule.IsPickup)
        {
            battle.Pickups.Drop(rule, place);
            return;
        }

        if (rule.Motion.StaysWithOwner && owner.Living is null) return;
        if (_pool.Take() is not { } shot) return;

        shot.Leave(battle.NewUid(), rule, owner, place, heading);
        Flight.Begin(shot);
        battle.Volleys.Fire(rule.AtBirth, new Muzzle(owner, shot.Position, shot.Heading) { Carrier = new(shot) });
    }

    public void FlyAndHit()
    {
        // What a shot fires joins the end of the pool, and so acts in this same tick.
        for (var i = 0; i < _pool.Count; i++)
        {
            if (!_pool[i].IsGone) Advance(_pool[i]);
        }

        _pool.Sweep();
    }

    public void EndThoseOf(Side side)
    {
        foreach (var shot in All)
            shot.IsGone |= shot.Owner.Side == side;
    }

    private void Advance(Shot shot)
    {
        if (shot.TicksToWait > 0)
        {
            shot.TicksToWait--;
            return;
        }

        switch (_flight.Move(shot))
        {
            case Passage.OwnerGone:
                shot.IsGone = true;
                return;
            case Passage.HitScenery:
                battle.News.Cue(shot, CueKind.HitScenery);
                End(shot);
                return;
        }

        if (shot.HitsLeft > 0) Hit(shot);

        // An area that has had its fill stays to be seen.
        var isSpent = shot.EndedOnHit && shot.Rule.Motion.Flies;
        if (isSpent || --shot.TicksLeft <= 0) End(shot);
    }

    private void Hit(Shot shot)
    {
        FindUntouched(shot, shot.Rule.Radius);
        if (_touched.Count == 0) return;

        if (_touched.Count <= shot.HitsLeft)
        {
            foreach (var target in _touched)
                Strike(shot, target);
        }
        else
        {
            while (shot.HitsLeft > 0)
                Strike(shot, Targets.TakeNearest(_touched, shot.Position));
        }

        // One without a limit never has its fill, and jumps on from its first blow.
        if (shot.HitsLeft == 0 || shot.Rule.MostTargets == 0) JumpOn(shot);
        shot.EndedOnHit = shot.HitsLeft == 0;
    }

    /// <summary>Fills <see cref="_touched"/> with those in reach and in its sector whom the shot may hit now.</summary>
    private void FindUntouched(Shot shot, float reach)
    {
        _touched.Clear();
        if (shot.Rule.HitsEnemies) battle.Targets.Collect(shot.Owner.EnemySide, shot.Position, reach, _touched);
        if (shot.Rule.HitsOwnSide) battle.Targets.Collect(shot.Owner.Side, shot.Position, reach, _touched);

        var kept = 0;
        for (var i = 0; i < _touched.Count; i++)
        {
            if (MayHit(shot, _touched[i])) _touched[kept++] = _touched[i];
        }

        _touched.RemoveRange(kept, _touched.Count - kept);
    }

    private bool MayHit(Shot shot, Unit target) => shot.Covers(target) && !target.HitBy.Holds(shot, battle.Now);

    private void Strike(Shot shot, Unit target)
    {
        var rule = shot.Rule;
        var restOfLife = (int)Math.Min(shot.TicksLeft + (long)shot.JumpsLeft * rule.Motion.Life, Ticks.Forever);
        target.HitBy.Add(shot, battle.Now, rule.Pulse > 0 ? rule.Pulse : restOfLife + 1);
        shot.HitsLeft--;

        var way = rule.Motion.Flies ? shot.Heading : Geometry.Towards(shot.Position, target.Position, shot.Heading);
        battle.Hits.Land(shot.Owner, rule, target, shot.Position, way);
    }

    /// <summary>Sends a shot with a jump left to the nearest that it hasn't hit, for one hit more.</summary>
    private void JumpOn(Shot shot)
    {
        if (shot.JumpsLeft <= 0) return;

        FindUntouched(shot, JumpReach);
        if (_touched.Count == 0) return;

        shot.Quarry = new(Targets.TakeNearest(_touched, shot.Position));
        shot.JumpsLeft--;
        shot.HitsLeft = 1;
        shot.TicksLeft = shot.Rule.Motion.Life;
    }

    private void End(Shot shot)
    {
        shot.IsGone = true;
        battle.Volleys.Fire(shot.Rule.AtEnd, new Muzzle(shot.Owner, shot.Position, shot.Heading));
    }
}
