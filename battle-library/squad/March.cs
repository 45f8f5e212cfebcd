namespace GameCenterPlugin;

/// <summary>How the squad walks: the leader by the stick, the others at its sides.</summary>
internal sealed class March(Battle battle)
{
    /// <summary>
    /// Followers walk in pairs, each pair this much farther out. They flank the leader as the camera sees it, along x:
    /// one who stood on the camera's side, at +y, would hide it.
    /// </summary>
    private const float PairDistance = 1.45f;

    /// <summary>How far they lag behind a leader who walks up or down the picture.</summary>
    private const float Lag = 0.5f;

    /// <summary>On the way to its place a follower goes round the leader, whom the player must see.</summary>
    private const float ElbowRoom = 1.1f;

    /// <summary>How far it turns aside for that in one tick.</summary>
    private const float Sidestep = 0.1f;

    /// <summary>Followers are faster than the leader, to be back in their places after a turn.</summary>
    private const float FollowersHaste = 1.3f;

    /// <summary>A follower who is farther from its place jumps there.</summary>
    private const float LeashLength = 12;

    /// <summary>A shorter step is no walking.</summary>
    private const float SmallestStep = 0.005f;

    /// <summary>Where the leader last walked to.</summary>
    private Vector2 _way = Vector2.UnitY;

    private Keeper Leader => battle.Squad.Leader;

    public void Move()
    {
        foreach (var keeper in battle.Squad.Members)
        {
            keeper.Before = keeper.Position;
            keeper.IsWalking = false;
        }

        if (Leader.IsGone) return;

        var steering = battle.Squad.Stick ?? battle.Pilot.Steering;
        _way = Geometry.Towards(Vector2.Zero, steering, _way);
        Walk(Leader, steering * Leader.Stride);

        var follower = 0;
        foreach (var keeper in battle.Squad.Members)
        {
            if (keeper != Leader && !keeper.IsGone) Follow(keeper, FreePlaceOf(follower++));
        }
    }

    public void PutAt(Vector2 place)
    {
        Jump(Leader, battle.Ground.Inside(place));

        var follower = 0;
        foreach (var keeper in battle.Squad.Members)
        {
            if (keeper != Leader && !keeper.IsGone) Jump(keeper, FreePlaceOf(follower++));
        }
    }

    /// <summary>Where a follower belongs, counted from 0. Without room at the side it keeps to the leader's far side.</summary>
    public Vector2 FreePlaceOf(int follower)
    {
        var (pair, side) = Math.DivRem(follower, 2);
        var distance = PairDistance * (pair + 1);

        var flank = Leader.Position + new Vector2(side == 0 ? -distance : distance, -_way.Y * Lag);
        if (HasRoomAt(battle.Ground.Inside(flank))) return battle.Ground.Inside(flank);

        var beyond = battle.Ground.Inside(Leader.Position - Vector2.UnitY * distance);
        return HasRoomAt(beyond) ? beyond : Leader.Position;
    }

    private bool HasRoomAt(Vector2 place) =>
        battle.Paths.IsReachable(place) && Vector2.Distance(place, Leader.Position) >= ElbowRoom;

    private void Follow(Keeper keeper, Vector2 place)
    {
        var distance = Vector2.Distance(keeper.Position, place);
        if (distance > LeashLength)
        {
            Jump(keeper, place);
            return;
        }

        var pace = Math.Max(keeper.Stride, Leader.Stride) * FollowersHaste;
        var straight = Geometry.Towards(keeper.Position, place, _way);
        var way = battle.Paths.Way(keeper.Position, straight, distance);

        // The ways round obstacles lead to the leader. Who went on right up to them would go to and fro.
        var left = distance;
        if (way != straight) left = Math.Min(left, Vector2.Distance(keeper.Position, Leader.Position) - PairDistance);

        var next = keeper.Position + way * Math.Clamp(left, 0, pace);
        if (Vector2.Distance(next, Leader.Position) < ElbowRoom) next = PassLeader(next);

        Walk(keeper, Geometry.AtMost(next - keeper.Position, pace));
    }

    /// <summary>Beyond the leader, where it hides nobody, or else in front. Who just kept away would never get past.</summary>
    private Vector2 PassLeader(Vector2 next)
    {
        var hasRoomBeyond = battle.Ground.IsFree(Leader.Position - Vector2.UnitY * ElbowRoom);
        var aside = hasRoomBeyond ? -Vector2.UnitY : Vector2.UnitY;
        return Leader.Position + Geometry.Towards(Leader.Position, next + aside * Sidestep, aside) * ElbowRoom;
    }

    private void Walk(Keeper keeper, Vector2 step)
    {
        var from = keeper.Position;
        keeper.Position = battle.Ground.Slide(from, step + keeper.TakePush());
        if (!IsAStep(step)) return;

        // Against a rock it turns, but its feet stand still.
        keeper.IsWalking = IsAStep(keeper.Position - from);
        keeper.Heading = Vector2.Normalize(step);
    }

    private static bool IsAStep(Vector2 way) => way.LengthSquared() > SmallestStep * SmallestStep;

    private static void Jump(Keeper keeper, Vector2 place)
    {
        keeper.Position = place;
        keeper.Before = place;
    }
}
