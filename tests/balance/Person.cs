namespace LanternDrift.Tests;

/// <summary>
/// Somebody at the keyboard, who knows only what is drawn. Three times a second they take in the picture, and their hands follow
/// 0.3 s later, when it has changed. They watch where they are walking, and notice all else only when it is at their feet.
/// They leave red ground, walk round what they have noticed of it and of creatures, and go for what lies about, or else up to the
/// enemy. They dodge no single shots. They press the ultimate's button when it glows, and click a portrait that does, so that its
/// keeper leads and can cast next.
/// </summary>
internal sealed class Person(Battle battle)
{
    private const int ReactionTicks = 9;

    /// <summary>How far the camera shows the field around the leader.</summary>
    private const float View = 7.5f;

    private const float AtTheirFeet = 2;

    /// <summary>How far ahead they want their way free.</summary>
    private const float WayLength = 2.5f;

    /// <summary>With an enemy so near and nothing to gather, they just keep walking.</summary>
    private const float InReach = 3;

    private const float WantsHeartBelow = 0.6f;

    /// <summary>Two keys at a time make eight.</summary>
    private static readonly Vector2[] _ways = [.. Enumerable.Range(0, 8).Select(i => Geometry.Direction(45 * i))];

    /// <summary>How far to either side of their way they see.</summary>
    private static readonly Vector2 _edgeOfSight = Geometry.Direction(60);

    private Vector2 _walking = Vector2.UnitY;
    private Vector2 _wanted = Vector2.UnitY;

    /// <summary>Whose button or portrait they are about to click, since it glows.</summary>
    private Keeper? _glowing;

    private Keeper Leader => battle.Squad.Leader;

    public void Play()
    {
        if (battle.Now % ReactionTicks != 0) return;

        _walking = _wanted;
        battle.Squad.Stick = _walking;
        if (_glowing == Leader) battle.Arms.CastUltimate(Leader);
        else if (_glowing is not null) battle.Squad.MakeLeader(_glowing);

        _wanted = FreestWay(WayOffRedGround() ?? WayToGoal());
        _glowing = Glows(Leader) ? Leader : Array.Find(battle.Squad.Members.ToArray(), Glows);
    }

    private static bool Glows(Keeper keeper) => !keeper.IsGone && keeper.Energy >= keeper.FullEnergy;

    private bool Notices(Body body)
    {
        var offset = body.Position - Leader.Position;
        var distance = offset.Length();
        return distance <= AtTheirFeet || (distance <= View && Geometry.IsInFan(offset, 0, _walking, _edgeOfSight));
    }

    private Vector2 WayTo(Vector2 place) => Geometry.Towards(Leader.Position, place, _walking);

    private static bool IsRedGround(Shot shot) => shot is { IsThreat: true, Rule: { HasModel: true, Motion.Flies: false } };

    /// <summary>Straight out of the warning, or aside from the arrow, in which they stand.</summary>
    private Vector2? WayOffRedGround()
    {
        foreach (var area in battle.Shots.All)
        {
            if (IsRedGround(area) && Leader.GapTo(area.Position) <= area.Rule.Radius) return -WayTo(area.Position);
        }

        foreach (var charger in battle.Creatures.All)
        {
            if (!charger.IsCharging || !Notices(charger)) continue;

            var offLane = Geometry.DistanceToSegment(Leader.Position, charger.Position, charger.Aim, charger.ChargeLength);
            if (offLane > charger.Radius + Leader.Radius) continue;

            var aside = new Vector2(-charger.Aim.Y, charger.Aim.X);
            return Vector2.Dot(aside, Leader.Position - charger.Position) >= 0 ? aside : -aside;
        }

        return null;
    }

    /// <summary>
    /// To the nearest thing on the screen that is worth having, chests and hearts before light; else to the enemy.
    /// </summary>
    private Vector2 WayToGoal()
    {
        var isHurt = battle.Squad.LowestHealth < WantsHeartBelow;
        Pickup? goal = null;
        var shortest = float.PositiveInfinity;
        foreach (var pickup in battle.Pickups.All)
        {
            var distance = Vector2.Distance(pickup.Position, Leader.Position);
            if (distance > View || (pickup.Rule is { Light: 0, OpensChoice: false } && !isHurt)) continue;
            if (pickup.Rule.Light > 0) distance += View;
            if (distance >= shortest) continue;

            goal = pickup;
            shortest = distance;
        }

        if (goal is not null) return WayTo(goal.Position);

        var enemy = battle.Targets.Nearest(Side.Creatures, Leader.Position);
        return enemy is null || enemy.GapTo(Leader.Position) <= InReach ? _walking : WayTo(enemy.Position);
    }

    /// <summary>
    /// Of the ways with the least on them, the one that leads best where they want to go. They don't like to turn round.
    /// </summary>
    private Vector2 FreestWay(Vector2 wanted) =>
        _ways.Where(IsOpen).DefaultIfEmpty(wanted).MinBy(way => (Obstacles(way), -Vector2.Dot(way, wanted + _walking)));

    private bool IsOpen(Vector2 way) => battle.Ground.IsFree(Leader.Position + way);

    private int Obstacles(Vector2 way)
    {
        var count = battle.Ground.IsFree(Leader.Position + way * WayLength) ? 0 : 1;
        foreach (var creature in battle.Creatures.All)
        {
            if (IsIn(way, creature, creature.Radius)) count++;
        }

        foreach (var shot in battle.Shots.All)
        {
            if (IsRedGround(shot) && IsIn(way, shot, shot.Rule.Radius)) count++;
        }

        return count;
    }

    private bool IsIn(Vector2 way, Body body, float radius) =>
        Geometry.DistanceToSegment(body.Position, Leader.Position, way, WayLength) <= radius + Leader.Radius && Notices(body);
}
