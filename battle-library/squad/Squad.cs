using System.Runtime.InteropServices;

namespace GameCenterPlugin;

/// <summary>Who is in the fight, who leads, and how they walk: the leader by the stick, the others at its sides.</summary>
internal sealed class Squad(Battle battle)
{
    public const int MostMembers = 8;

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

    private readonly List<Keeper> _members = new(MostMembers);

    /// <summary>Where the leader last walked to.</summary>
    private Vector2 _way = Vector2.UnitY;

    private int _membersLookedOver;

    public ReadOnlySpan<Keeper> Members => CollectionsMarshal.AsSpan(_members);

    /// <summary>There is one from the first member on. It is dead only when all are.</summary>
    public Keeper Leader { get; private set; } = null!;

    /// <summary>The player's stick, no longer than 1; null while it is let go. It steers whoever leads.</summary>
    public Vector2? Stick { get; set; }

    /// <summary>The smallest share of health among the living.</summary>
    public float LowestHealth
    {
        get
        {
            var lowest = 1f;
            foreach (var keeper in Members)
            {
                if (!keeper.IsGone) lowest = Math.Min(lowest, keeper.HealthShare);
            }

            return lowest;
        }
    }

    /// <summary>All supports are for whoever joined first, and once that one has fallen for nobody.</summary>
    public bool CanTakeSupports => !_members[0].IsGone;

    public Keeper? Find(int actorId) => _members.Find(member => member.TableId == actorId);

    /// <summary>Null for one who is there already, or can't join.</summary>
    public Keeper? Join(int actorId)
    {
        if (_members.Count == MostMembers || Find(actorId) is not null) return null;
        if (battle.Rules.Row<CDatasetActorData>(actorId) is not { } row) return null;

        var isFirst = _members.Count == 0;
        var place = isFirst ? battle.Ground.Inside(battle.Plan.BornPoint(0) ?? Vector2.Zero) : FreePlaceOf(_members.Count - 1);
        var keeper = new Keeper(battle, SheetOf(row), row, place);
        _members.Add(keeper);
        if (isFirst) Leader = keeper;

        battle.Arms.RenewLastingBuffs();
        return keeper;
    }

    /// <summary>Calls the plan's own keepers if nobody has joined. False when there is still nobody to fight.</summary>
    public bool TryAssemble()
    {
        if (_members.Count > 0) return true;

        foreach (var id in battle.Plan.Starters)
            Join(id);

        return _members.Count > 0;
    }

    /// <summary>A member's weapon comes right after it has joined, or never.</summary>
    public void ArmTheUnarmed()
    {
        for (; _membersLookedOver < _members.Count; _membersLookedOver++)
        {
            var keeper = _members[_membersLookedOver];
            if (keeper.MainWeapon is null) battle.Arms.Give(keeper, new WeaponSheet(keeper.DefaultWeapon));
        }
    }

    public void MakeLeader(Keeper keeper)
    {
        if (!keeper.IsGone) Leader = keeper;
    }

    public void ReplaceFallenLeader()
    {
        if (!Leader.IsGone || _members.Find(static member => !member.IsGone) is not { } heir) return;

        Leader = heir;
        battle.News.Raise(World.EventType.eSwitchLeader);
    }

    public Keeper? Nearest(Vector2 point)
    {
        Keeper? nearest = null;
        var shortest = float.PositiveInfinity;
        foreach (var keeper in Members)
        {
            var distance = Vector2.DistanceSquared(keeper.Position, point);
            if (keeper.IsGone || distance >= shortest) continue;

            nearest = keeper;
            shortest = distance;
        }

        return nearest;
    }

    public void PutAt(Vector2 place)
    {
        Jump(Leader, battle.Ground.Inside(place));

        var follower = 0;
        foreach (var keeper in Members)
        {
            if (keeper != Leader && !keeper.IsGone) Jump(keeper, FreePlaceOf(follower++));
        }
    }

    public void Move()
    {
        foreach (var keeper in Members)
        {
            keeper.Before = keeper.Position;
            keeper.IsWalking = false;
        }

        if (Leader.IsGone) return;

        var steering = Stick ?? battle.Pilot.Steering;
        _way = Geometry.Towards(Vector2.Zero, steering, _way);
        Walk(Leader, steering * Leader.Stride);

        var follower = 0;
        foreach (var keeper in Members)
        {
            if (keeper != Leader && !keeper.IsGone) Follow(keeper, FreePlaceOf(follower++));
        }
    }

    private KeeperSheet SheetOf(CDatasetActorData row)
    {
        var novice = new KeeperSheet(row.ID) { WeaponId = row.DefaultWeapon };
        if (Array.Find(battle.Plan.Roster, sheet => sheet.ActorId == row.ID) is not { } sheet) return novice;
        if (Formulas.ActorValue(battle.Rules.Tables, GlobalEnum.eBattleAttr.HPMax, row, sheet.Level, 0, 0) > 0) return sheet;

        battle.Rules.Warn($"Keeper {row.ID} has no level {sheet.Level} and fights at level 1");
        return novice;
    }

    /// <summary>Where a follower belongs, counted from 0. Without room at the side it keeps to the leader's far side.</summary>
    private Vector2 FreePlaceOf(int follower)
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
