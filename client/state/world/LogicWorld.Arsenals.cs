namespace LanternDrift.Client;

// The weapons that the squad holds in battle. They go to the server with a won section and come back with the next start.
public sealed partial class LogicWorld
{
    /// <summary>A merge in this battle: the actor's weapon, and the one that was merged into it.</summary>
    public record struct WeaponCombineData(int ActorID, int WeaponID, int CombineWeaponID);

    private readonly List<World.GetDamageSumData> _preDamageDatas = [];

    /// <summary>By actor id, in the order of the squad. An actor who is no key here can't hold a weapon.</summary>
    public Dictionary<int, List<ClassStruct<ArsenalWeaponData>>> _ActorArsenals { get; } = [];

    /// <summary>At most one for an actor's weapon. Both weapons of a merge stay in their arsenals.</summary>
    public List<ClassStruct<WeaponCombineData>> _WeaponCombineData { get; } = [];

    /// <summary>An owned weapon as it sails with this battle's squad.</summary>
    public static WeaponObj? GetWeaponObj(ulong guid) =>
        Instance._StageStartSC?.WeaponFixData.FirstOrDefault(weapon => weapon.Guid == guid);

    /// <summary>Whether this level lies beyond the arsenal's last.</summary>
    public static bool CheckArsenalMax(int id, int lv) => ArsenalRow(id + lv - 1) is null;

    public ClassStruct<ArsenalWeaponData>? GetArsenalWeaponData(int actorID, ulong guid, int id) =>
        _ActorArsenals.GetValueOrDefault(actorID)?.Find(entry => entry.Value.weaponGUID == guid && entry.Value.baseid == id);

    /// <summary>The arsenal of the actor's weapon, or of what a merge made of it; 0 when there is none.</summary>
    public int GetArsenalID(int actorID, int weaponID)
    {
        if (HeldBy(actorID, weaponID) is not { Value.arsenalID: var arsenalID }) return 0;
        if (MergeOf(actorID, weaponID) is not { } merge) return arsenalID;
        if (ArsenalRow(arsenalID) is not { } row) return 0;
        return row.CombineArsenal.ElementAtOrDefault(row.CombineWeapon.IndexOf(merge.Value.CombineWeaponID));
    }

    /// <summary>What a weapon dealt in the earlier sections of this run. An owned one is found by its guid alone.</summary>
    public float GetPreDamage(int actorID, int weaponID, ulong weaponGUID) => _preDamageDatas
        .Find(sum => sum.weaponGUID == weaponGUID && (weaponGUID != 0 || (sum.actorID == actorID && sum.weaponID == weaponID)))
        .damage;

    /// <summary>Restores what the squad held after the last section. In the first, only the leader has a weapon.</summary>
    public void SetupAllActorArsenals()
    {
        if (_StageStartSC is not { } start) return;
        if (start is { ArsenalActorId: [], ActorFixData: [var first, ..] })
            AddActorArsenalLV((int)first.Baseid, first.WeaponGuid, 0, 1);

        foreach (var (actor, guid, level) in start.ArsenalActorId.Zip(start.ArsenalGuid, start.ArsenalLv))
            AddActorArsenalLV((int)actor, guid, 0, (int)level);
        foreach (var (actor, id, level) in start.DefaultActorId.Zip(start.DefaultId, start.DefaultLv))
            AddActorArsenalLV((int)actor, 0, (int)id, (int)level);

        _WeaponCombineData.Clear();
        foreach (var merge in start.ArsenalMerge.Chunk(3))
        {
            if (merge is [var actor, var source, var partner]) SetWeaponCombine(actor, source, partner);
        }
    }

    public void SetupBattleLevel()
    {
        if (_StageStartSC is { } start && World.Instance is { } world)
            World.SetBattleLevelC.Do(world, (int)Math.Max(start.BattleLv, 1), start.BattleExp);
    }

    /// <summary>Arms the squad of a story battle. Its weapons count as taken already.</summary>
    public void SetupStageActorArsenals(int id)
    {
        if (GameDataManager.GetData<CDatasetStage_actorData>(id) is not { } story) return;
        SVecI[] columns = [story.Weapon, story.WeaponLV, story.WeaponRank, story.WeaponEVO];
        if (story.ActorReplace.IsEmpty || columns.Any(column => column.Count != story.ActorReplace.Count))
        {
            Log.Info($"資料錯誤 stage_actor ID:{id}");
            return;
        }

        _ActorArsenals.Clear();
        _WeaponCombineData.Clear();
        foreach (var (i, actorID) in story.ActorReplace.Index())
        {
            var weaponID = story.Weapon[i];
            var lv = story.WeaponLV[i];
            var rank = story.WeaponRank[i];
            var evo = story.WeaponEVO[i];
            var weapon = new ArsenalWeaponData { lv = (uint)lv, rank = (uint)rank, skilllv = (uint)evo };
            weapon.SetKind(weaponID);
            _ActorArsenals[actorID] = [new() { Value = weapon }];
            HandOver(actorID, weapon);
            Offer(new() { WeaponID = weaponID, LV = lv, Rank = rank, EvoLV = evo, Static = true, ToActor = actorID });
        }
    }

    /// <summary>Gives the weapon or raises it, as far as its levels go. An actor who waited joins the battle.</summary>
    /// <param name="weaponGUID">An owned weapon; 0 for the table weapon <paramref name="weaponID"/>.</param>
    public void AddActorArsenalLV(int actorID, ulong weaponGUID, int weaponID, int addLV)
    {
        if ((weaponGUID == 0 && weaponID == 0) || !_ActorArsenals.TryGetValue(actorID, out var arsenal)) return;
        if (Actor.FindByID(actorID) is null && World.Instance is { } world) World.AddTeamMemberC.Do(world, actorID);

        var owned = weaponGUID != 0;
        var entry = arsenal.Find(held => held.Value.weaponGUID == weaponGUID && (owned || held.Value.baseid == weaponID));
        if (entry is null)
        {
            arsenal.Add(entry = new() { Value = NewWeapon(weaponGUID, weaponID) });
            addLV--;
            CandidateTaken(actorID, weaponGUID, weaponID)?.ToActor = actorID;
        }

        ref var weapon = ref entry.Value;
        for (; addLV > 0 && !CheckArsenalMax(weapon.arsenalID, (int)weapon.arsenalLV + 1); addLV--)
            weapon.arsenalLV++;

        HandOver(actorID, weapon);
    }

    /// <summary>Merges a weapon of any squad member into one of this actor's, if the table allows that pair.</summary>
    public void SetWeaponCombine(int actorID, int sourceWeaponID, int combineWeaponID)
    {
        var partners = WeaponRow(sourceWeaponID) is { } source ? ArsenalRow(source.Arsenal)?.CombineWeapon : null;
        if (combineWeaponID == 0 || partners?.Contains(combineWeaponID) != true) return;
        if (HeldBy(actorID, sourceWeaponID) is null || MergeOf(actorID, sourceWeaponID) is not null) return;
        if (_ActorArsenals.Keys.All(member => HeldBy(member, combineWeaponID) is null)) return;

        _WeaponCombineData.Add(new() { Value = new WeaponCombineData(actorID, sourceWeaponID, combineWeaponID) });
        if (Actor.FindByID(actorID) is { } view) Actor.SetCombineWeaponC.Do(view, sourceWeaponID, combineWeaponID);
    }

    private static CDatasetArsenalData? ArsenalRow(int id) => GameDataManager.GetData<CDatasetArsenalData>(id);

    private static ArsenalWeaponData NewWeapon(ulong weaponGUID, int weaponID)
    {
        // One that can't be found is kept all the same, with what is known of it.
        var weapon = new ArsenalWeaponData();
        _ = weaponGUID != 0 ? weapon.SetupByGUID(weaponGUID) : weapon.Setup(weaponID);
        return weapon with { arsenalLV = GlobalDefine.DefaultArsenalLv };
    }

    private static void HandOver(int actorID, ArsenalWeaponData weapon)
    {
        if (Actor.FindByID(actorID) is { } view) Actor.SetWeaponC.Do(view, weapon);
    }

    // Two members may bring the same table weapon. It is the taker's own candidate that is taken, where there is one.
    private BattleSelectItemData? CandidateTaken(int actorID, ulong weaponGUID, int weaponID)
    {
        if (weaponGUID != 0) return _BattleSelectList.Find(card => card.WeaponGUID == weaponGUID);

        var free = _BattleSelectList.FindAll(card => card.ToActor == 0 && card.WeaponID == weaponID);
        return free.Find(card => card.FromActor == actorID) ?? free.FirstOrDefault();
    }

    private ClassStruct<ArsenalWeaponData>? HeldBy(int actorID, int weaponID) =>
        _ActorArsenals.GetValueOrDefault(actorID)?.Find(entry => entry.Value.baseid == weaponID);

    private ClassStruct<WeaponCombineData>? MergeOf(int actorID, int weaponID) =>
        _WeaponCombineData.Find(merge => merge.Value.ActorID == actorID && merge.Value.WeaponID == weaponID);

    private void CarryDamage(Stage_Start_SC start)
    {
        _preDamageDatas.Clear();
        foreach (var (actor, guid, damage) in start.ArsenalActorId.Zip(start.ArsenalGuid, start.ArsenalDamage))
            _preDamageDatas.Add(new() { actorID = (int)actor, weaponGUID = guid, damage = damage });
        foreach (var (actor, id, damage) in start.DefaultActorId.Zip(start.DefaultId, start.DefaultDamage))
            _preDamageDatas.Add(new() { actorID = (int)actor, weaponID = (int)id, damage = damage });
    }
}
