namespace GameCenterPlugin;

/// <summary>
/// How good a place will be for the leader in a moment, when creatures and shots have moved on. Everything is a cost; the
/// weights mean something only beside each other.
/// </summary>
internal sealed class Outlook(Battle battle, bool dodges)
{
    /// <summary>How far it looks ahead.</summary>
    public const float Seconds = 0.35f;

    // A creature costs the square of how far it is within this gap.
    private const float SafeGap = 2;
    private const float BossWeight = 4;

    // Warnings, shots and the lanes of chargers cost their weight for each unit that the place lies within them and their margin.
    private const float AreaMargin = 1.5f;
    private const float AreaWeight = 3;
    private const float ShotMargin = 1.5f;
    private const float ShotWeight = 2;
    private const float LaneMargin = 1.2f;
    private const float LaneWeight = 1.5f;

    // The nearest creature should be within this share of the main weapon's range, and never far.
    private const float ShareOfRange = 0.75f;
    private const float FarthestStance = 3;
    private const float OutOfRangeWeight = 0.5f;

    // What pickups are worth, and how the worth of the best one becomes a cost for each unit of distance from it.
    private const float LightWorth = 1;
    private const float BigLightWorth = 2;
    private const float ChoiceWorth = 4;
    private const float HeartWorth = 6;
    private const float WeakestPull = 0.3f;
    private const float PullOfWorth = 2.5f;
    private const float StrongestPull = 1.2f;
    private const float WantsHeartBelow = 0.75f;

    // Near the edge there is nowhere to run to.
    private const float RimWidth = 3;
    private const float RimWeight = 0.4f;

    private Unit? _nearestEnemy;
    private Pickup? _prize;
    private float _pull;

    /// <summary>Picks the enemy to keep in range and the pickup to go for. Scores hold until the next tick.</summary>
    public void Survey()
    {
        var leader = battle.Squad.Leader.Position;
        _nearestEnemy = battle.Targets.Nearest(Side.Creatures, leader);
        _prize = null;

        var isHurt = battle.Squad.LowestHealth < WantsHeartBelow;
        var best = 0f;
        foreach (var pickup in battle.Pickups.All)
        {
            var value = Worth(pickup.Rule, isHurt) / (1 + Vector2.Distance(pickup.Position, leader));
            if (value <= best) continue;

            _prize = pickup;
            best = value;
        }

        _pull = Math.Min(StrongestPull, WeakestPull + PullOfWorth * best);
    }

    public float Score(Vector2 place) => -(Creatures(place) + Shots(place) + OutOfRange(place) + Prize(place) + Rim(place));

    private float Worth(BulletRule pickup, bool isHurt)
    {
        if (pickup.OpensChoice) return ChoiceWorth;
        if (pickup.Light == 0) return isHurt ? HeartWorth : 0;
        return pickup == battle.Experience.LightOf(mobType: 0) ? LightWorth : BigLightWorth;
    }

    private float Creatures(Vector2 place)
    {
        var cost = 0f;
        foreach (var creature in battle.Creatures.All)
        {
            var weight = creature.Rule.IsBoss ? BossWeight : 1;
            var depth = Depth(SafeGap + creature.Radius, Vector2.Distance(Ahead(creature), place));
            cost += weight * depth * depth;
            if (!dodges || !creature.IsCharging) continue;

            var offLane = Geometry.DistanceToSegment(place, creature.Position, creature.Aim, creature.ChargeLength);
            cost += Math.Max(LaneWeight, weight) * Depth(creature.Radius + LaneMargin, offLane);
        }

        return cost;
    }

    private float Shots(Vector2 place)
    {
        var cost = 0f;
        foreach (var shot in battle.Shots.All)
        {
            if (!shot.IsThreat) continue;

            var distance = Vector2.Distance(Ahead(shot), place);
            if (!shot.Rule.Motion.Flies) cost += AreaWeight * Depth(shot.Rule.Radius + AreaMargin, distance);
            else if (dodges) cost += ShotWeight * Depth(ShotMargin, distance);
        }

        return cost;
    }

    private float OutOfRange(Vector2 place)
    {
        if (_nearestEnemy is null) return 0;

        var range = battle.Squad.Leader.MainWeapon?.Behavior?.Range ?? 0;
        var stance = Math.Min(ShareOfRange * range, FarthestStance);
        var gap = Vector2.Distance(Ahead(_nearestEnemy), place) - _nearestEnemy.Radius;
        return OutOfRangeWeight * Math.Max(0, gap - stance);
    }

    private float Prize(Vector2 place) => _prize is null ? 0 : _pull * Vector2.Distance(_prize.Position, place);

    private float Rim(Vector2 place)
    {
        var excess = Vector2.Abs(place) - battle.Ground.HalfSize + new Vector2(RimWidth);
        return RimWeight * Vector2.Max(excess, Vector2.Zero).LengthSquared();
    }

    private static Vector2 Ahead(Body body) => body.Position + body.Velocity * Seconds;

    private static float Depth(float radius, float distance) => Math.Max(0, radius - distance);
}
