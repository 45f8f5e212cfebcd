namespace GameCenterPlugin;

/// <summary>A bullet under way: a projectile, an area, a warning or a fuse.</summary>
internal sealed class Shot : Body
{
    public BulletRule Rule = null!;

    public Attacker Owner;

    public int TicksToWait;

    public int TicksLeft;

    /// <summary>Before it has had its fill.</summary>
    public int HitsLeft;

    public int JumpsLeft;

    public int WallBouncesLeft;

    /// <summary>
    /// For one that follows, its turn from the owner's aim. For one that orbits, its direction from the owner. For one that
    /// sweeps, where the first of its two beams points: its heading stays, since its model turns the beams by itself.
    /// </summary>
    public Vector2 Bearing;

    /// <summary>What it steers or jumps to.</summary>
    public Handle<Unit> Quarry;

    public bool EndedOnHit;

    public override int TableId => Rule.Id;

    /// <summary>Something that the squad had better stay out of: a creature's shot, or the warning of one.</summary>
    public bool IsThreat => Owner.Side == Side.Creatures && Rule is { Radius: > 0, HitsOwnSide: false };

    /// <summary>Whether its blow has reached a unit within its radius that lies in its sector or in one of its beams.</summary>
    public bool Covers(Unit unit)
    {
        var offset = unit.Position - Position;
        var age = Rule.Motion.Life - TicksLeft;
        if (Rule.Motion.Front?.HasReached(offset, unit.Radius, Rule.Radius, age) == false) return false;
        if (Rule.HalfFan is not { } fan) return true;

        if (Rule.Motion.Kind != MotionKind.Sweep) return Geometry.IsInFan(offset, unit.Radius, Heading, fan);

        return Geometry.IsInFan(offset, unit.Radius, Bearing, fan) || Geometry.IsInFan(offset, unit.Radius, -Bearing, fan);
    }

    public void Leave(ulong uid, BulletRule rule, in Attacker owner, Vector2 position, Vector2 heading)
    {
        Appear(uid, position, rule.Motion.Step < 0 ? -heading : heading);
        Rule = rule;
        Owner = owner;
        TicksToWait = rule.Motion.Delay;
        TicksLeft = rule.Motion.Life;
        HitsLeft = rule.MostTargets > 0 ? rule.MostTargets + (int)owner.Values[UnitAttribute.AddBulletPierce] : int.MaxValue;
        JumpsLeft = rule.Jumps > 0 ? rule.Jumps + (int)owner.Values[UnitAttribute.AddBulletBounce] : 0;
        WallBouncesLeft = rule.WallBounces;
        Bearing = heading;
        Quarry = default;
        EndedOnHit = false;
    }
}
