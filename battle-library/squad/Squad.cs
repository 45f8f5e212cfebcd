using System.Runtime.InteropServices;

namespace GameCenterPlugin;

/// <summary>Who is in the fight, and who leads.</summary>
internal sealed class Squad(Battle battle)
{
    public const int MostMembers = 8;

    private readonly List<Keeper> _members = new(MostMembers);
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
        var place = isFirst
            ? battle.Ground.Inside(battle.Plan.BornPoint(0) ?? Vector2.Zero)
            : battle.March.FreePlaceOf(_members.Count - 1);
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

    private KeeperSheet SheetOf(CDatasetActorData row)
    {
        var novice = new KeeperSheet(row.ID) { WeaponId = row.DefaultWeapon };
        if (Array.Find(battle.Plan.Roster, sheet => sheet.ActorId == row.ID) is not { } sheet) return novice;
        if (Formulas.ActorValue(battle.Rules.Tables, GlobalEnum.eBattleAttr.HPMax, row, sheet.Level, 0, 0) > 0) return sheet;

        battle.Rules.Warn($"Keeper {row.ID} has no level {sheet.Level} and fights at level 1");
        return novice;
    }
}
