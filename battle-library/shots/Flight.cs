namespace GameCenterPlugin;

internal enum Passage { Free, HitScenery, OwnerGone }

/// <summary>Moves a projectile, or any other shot, as its script says.</summary>
internal sealed class Flight(Battle battle)
{
    /// <summary>A homing shot looks for a nearer target only every so many ticks.</summary>
    private const int TicksBetweenSearches = 8;

    /// <summary>Puts a new shot that stays with its owner into its place.</summary>
    public static void Begin(Shot shot)
    {
        var motion = shot.Rule.Motion;
        if (!motion.StaysWithOwner || shot.Owner.Living is not { } owner) return;

        if (motion.Kind == MotionKind.Follow) shot.Bearing = Geometry.TurnBack(shot.Heading, owner.Aim);

        // Beams start a step back, so that the turn below brings them to the aim.
        if (motion.Kind == MotionKind.Sweep) shot.Bearing = Geometry.TurnBack(shot.Heading, motion.Turn);
        StayWith(shot, owner);
    }

    public Passage Move(Shot shot)
    {
        var motion = shot.Rule.Motion;
        if (motion.StaysWithOwner)
        {
            if (shot.Owner.Living is not { } owner) return Passage.OwnerGone;

            StayWith(shot, owner);
            return Passage.Free;
        }

        shot.Before = shot.Position;
        if (motion.Kind == MotionKind.Home) Steer(shot);
        else if (shot.Quarry.Living is { } quarry) Jump(shot, quarry);
        return motion.Flies ? Fly(shot) : Passage.Free;
    }

    private static void StayWith(Shot shot, Unit owner)
    {
        shot.Before = owner.Before;
        shot.Position = owner.Position;
        switch (shot.Rule.Motion.Kind)
        {
            case MotionKind.Follow: shot.Heading = Geometry.Turn(owner.Aim, shot.Bearing); break;
            case MotionKind.Orbit: Orbit(shot); break;
            case MotionKind.Sweep: TurnBearing(shot); break;
        }
    }

    /// <summary>Moves a shot from its owner's place out onto its round.</summary>
    private static void Orbit(Shot shot)
    {
        var motion = shot.Rule.Motion;
        shot.Before += shot.Bearing * motion.OrbitRadius;
        TurnBearing(shot);
        shot.Position += shot.Bearing * motion.OrbitRadius;

        var quarterTurn = motion.Turn.Y < 0 ? -Vector2.UnitY : Vector2.UnitY;
        shot.Heading = Geometry.Turn(shot.Bearing, quarterTurn);
    }

    private static void TurnBearing(Shot shot) =>
        shot.Bearing = Vector2.Normalize(Geometry.Turn(shot.Bearing, shot.Rule.Motion.Turn));

    private void Steer(Shot shot)
    {
        var quarry = shot.Quarry.Living;
        if (quarry is null || shot.TicksLeft % TicksBetweenSearches == 0)
        {
            quarry = battle.Targets.Nearest(shot.Owner.EnemySide, shot.Position);
            shot.Quarry = new(quarry);
        }

        if (quarry is null) return;

        var wanted = Geometry.Towards(shot.Position, quarry.Position, shot.Heading);
        shot.Heading = Geometry.TurnTowards(shot.Heading, wanted, shot.Rule.Motion.Turn);
    }

    /// <summary>A spark that jumps doesn't miss. One that can't fly is there at once.</summary>
    private static void Jump(Shot shot, Unit quarry)
    {
        shot.Heading = Geometry.Towards(shot.Position, quarry.Position, shot.Heading);
        if (shot.Rule.Motion.Flies) return;

        shot.Position = quarry.Position;
        shot.Before = quarry.Position;
        shot.Quarry = default;
    }

    private Passage Fly(Shot shot)
    {
        var next = shot.Position + shot.Heading * Math.Abs(shot.Rule.Motion.Step);
        if (!battle.Ground.StopsShots(next))
        {
            shot.Position = next;
            return Passage.Free;
        }

        if (shot.WallBouncesLeft-- <= 0) return Passage.HitScenery;

        var isWallAcrossX = battle.Ground.StopsShots(shot.Position with { X = next.X });
        shot.Heading *= isWallAcrossX ? new Vector2(-1, 1) : new Vector2(1, -1);
        return Passage.Free;
    }
}
