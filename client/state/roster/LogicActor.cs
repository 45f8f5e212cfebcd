using LanternDrift.Client.Sdk;
using static LanternDrift.Client.Requests;
using static LanternDrift.Client.UILevelUp;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The player's actors, what their growth allows, and the requests that make them grow.</summary>
public sealed class LogicActor : LogicBase<LogicActor>
{
    private const string CreateLock = nameof(Actor_Create_CS);

    private readonly Dictionary<uint, uint> _maxLevelDic = [];

    public LogicDataMgr<uint, ActorObj> DataMgrBaseId { get; } = new();

    /// <summary>The level at which this rank ends: the one that the next rank asks for.</summary>
    public static uint GetMaxLv(uint baseId, uint actorRank) =>
        RankRow(baseId, actorRank + 1) is { } next ? (uint)next.LV : GetMaxLv(baseId);

    /// <summary>The last level of the actor's growth curve.</summary>
    public static uint GetMaxLv(uint baseId)
    {
        var cache = Instance._maxLevelDic;
        if (!cache.TryGetValue(baseId, out var level))
        {
            level = CountLevels(baseId);
            cache[baseId] = level;
        }

        return level;
    }

    public static uint GetSkillLv(uint baseId, eSkillType _skillType) => GetSkillLv(Owned(baseId), _skillType);

    public static uint GetSkillLv(ActorObj? actorObj, eSkillType _skillType) => _skillType switch
    {
        eSkillType.Battle => actorObj?.BattleLv,
        eSkillType.Ultimate => actorObj?.UltimateLv,
        eSkillType.Passive => actorObj?.PassiveLv,
        _ => null,
    } ?? 1;

    public static bool CanEvoLvUp(uint baseId, uint targetEvoLv) =>
        Owned(baseId) is { } actor && targetEvoLv == actor.EvoLv() + 1;

    public static bool CanRankUp(uint baseId, uint nextActorRank)
    {
        if (Owned(baseId) is not { } actor) return false;
        if (RankRow(baseId, nextActorRank) is not { } next) return false;

        return nextActorRank == actor.Rank + 1 && actor.Lv >= next.LV;
    }

    public static bool CanSkillUp(uint baseId, eSkillType skillType)
    {
        if (Owned(baseId) is not { } actor) return false;

        var key = SkillKey(actor, skillType);
        if (GameDataManager.GetData<CDatasetActor_skillData>(key) is null) return false;
        if (GameDataManager.GetData<CDatasetActor_skillData>(key + 1) is not { } next) return false;

        return actor.Rank >= next.UnlockRank;
    }

    /// <summary>Whether all three skills can rise.</summary>
    public static bool CanSkillUp(uint baseId) => Enum.GetValues<eSkillType>().All(type => CanSkillUp(baseId, type));

    public override int InitPriority() => 999;

    public override void ResetData()
    {
        DataMgrBaseId.Clear();
        _maxLevelDic.Clear();
    }

    public override void RequestNetMsg() => SendGetInfo();

    public void SendGetInfo() => SendLocked(new Actor_GetInfo_CS());

    public void SendCreate(int baseId)
    {
        UIScreenBlock.TryLock(CreateLock);
        Send(new Actor_Create_CS { Baseid = baseId });
    }

    /// <param name="useItems">Counts by item id. What is no experience item is left out.</param>
    public void SendUpgrade(uint baseId, Dictionary<uint, uint> useItems)
    {
        if (Owned(baseId) is not { } actor) return;
        var slots = Growth.Slots(GlobalDefine.ActorExpItems, useItems);
        SendLocked(new Actor_Upgrade_CS
        {
            Guid = actor.Guid,
            UseItem1 = slots[0],
            UseItem2 = slots[1],
            UseItem3 = slots[2],
            UseItem4 = slots[3],
            UseItem5 = slots[4],
        });
    }

    public void SendRankUp(uint baseId)
    {
        if (Owned(baseId) is { } actor) SendLocked(new Actor_RankUp_CS { Guid = actor.Guid });
    }

    public void SendEvolution(uint baseId)
    {
        if (Owned(baseId) is { } actor) SendLocked(new Actor_Evolution_CS { Guid = actor.Guid });
    }

    public void SendSkillUp(uint baseId, eSkillType skillType)
    {
        if (Owned(baseId) is { } actor)
            SendLocked(new Actor_SkillUp_CS { Guid = actor.Guid, SkillId = SkillKey(actor, skillType) });
    }

    public void SendChangeWeapon(uint baseId, ulong weaponGuid)
    {
        if (Owned(baseId) is { } actor) SendLocked(new Actor_ChangeWeapon_CS { Guid = actor.Guid, ToWeaponGuid = weaponGuid });
    }

    private static ActorObj? Owned(uint baseId) => Instance.DataMgrBaseId.Get(baseId);

    private static CDatasetActor_rankData? RankRow(uint baseId, uint rank) =>
        GameDataManager.GetData<CDatasetActor_rankData>(GlobalDefine.ToActorRankId(baseId, rank));

    private static uint SkillKey(ActorObj actor, eSkillType type) =>
        GlobalDefine.ToActorSkillId(actor.Baseid, type, GetSkillLv(actor, type));

    private static uint CountLevels(uint baseId)
    {
        if (GameDataManager.GetData<CDatasetActorData>(baseId) is not { } row) return 0;
        if (GameDataManager.GetData<CDatasetAttributesData>(row.Attributes) is not { GrowingType: var curve }) return 0;
        return Growth.CountLevels(level =>
            GameDataManager.GetData<CDatasetActor_lvData>(GlobalDefine.ToActorLvId((uint)curve, level)) is not null);
    }

    private void Store(ActorObj actor) => DataMgrBaseId.Update(actor.Baseid, actor);

    [RegistProtoEvent(eMsgID.eMsg_Actor_GetInfo_SC)]
    private void ProcesseActorGetInfoSc(Actor_GetInfo_SC reply)
    {
        if (!Accepted(reply.ErrCode)) return;
        foreach (var actor in reply.ActorData)
            Store(actor);
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_Create_SC)]
    private void ProcesseActorCreateSc(Actor_Create_SC reply)
    {
        // What a draw gives comes ahead of the draw's reply, and leaves that one's lock alone.
        UIScreenBlock.TryUnlock(CreateLock);
        var actor = reply.ActorData;
        if (!Succeeded(reply.ErrCode) || !Carries(actor, "Actor")) return;
        if (Owned(actor.Baseid) is null) Analytics.HeroGet(actor.Baseid);
        Store(actor);
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_Upgrade_SC)]
    private void ProcesseActorUpgradeSc(Actor_Upgrade_SC reply)
    {
        var actor = reply.ActorData;
        if (!Accepted(reply.ErrCode) || !Carries(actor, "Actor")) return;
        var before = Owned(actor.Baseid)?.Lv ?? 0;
        Growth.ShowRise(eLevelUpType.ActorLevel, before, actor.Lv);
        if (before != actor.Lv) Analytics.HeroLevelUp(actor.Lv, actor.Baseid);
        Store(actor);
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_RankUp_SC)]
    private void ProcesseActorRankUpSc(Actor_RankUp_SC reply)
    {
        var actor = reply.ActorData;
        if (!Accepted(reply.ErrCode) || !Carries(actor, "Actor")) return;
        Growth.ShowRise(eLevelUpType.ActorRank, Owned(actor.Baseid)?.Rank, actor.Rank);
        Analytics.HeroRankUp(actor.Rank, actor.Baseid);
        Store(actor);
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_Evolution_SC)]
    private void ProcesseActorEvolution(Actor_Evolution_SC reply)
    {
        var actor = reply.ActorData;
        if (!AcceptedOrTold(reply.ErrCode) || !Carries(actor, "Actor")) return;
        Growth.ShowRise(eLevelUpType.ActorEvo, Owned(actor.Baseid)?.EvoLv(), actor.EvoLv());
        Analytics.HeroEvolution(actor.EvoLv(), actor.Baseid);
        Store(actor);
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_SkillUp_SC)]
    private void ProcesseActorSkillUp(Actor_SkillUp_SC reply)
    {
        var actor = reply.ActorData;
        if (!Accepted(reply.ErrCode) || !Carries(actor, "Actor")) return;
        foreach (var type in Enum.GetValues<eSkillType>())
        {
            var before = GetSkillLv(actor.Baseid, type);
            var after = GetSkillLv(actor, type);
            if (before == after) continue;
            Growth.ShowRise(eLevelUpType.ActorSkill, before, after, SkillKey(actor, type));
            Analytics.HeroSkillUp(after, actor.Baseid, (int)type);
        }

        Store(actor);
    }

    /// <summary>When another actor wore the weapon, the two exchange theirs.</summary>
    [RegistProtoEvent(eMsgID.eMsg_Actor_ChangeWeapon_SC)]
    private void ProcesseActorChangeWeapon(Actor_ChangeWeapon_SC reply)
    {
        if (!AcceptedOrTold(reply.ErrCode)) return;
        foreach (var actor in DataMgrBaseId.All)
        {
            if (actor.Guid == reply.Guid) actor.WeaponGuid = reply.ToWeaponGuid;
            if (reply.Guid2 != 0 && actor.Guid == reply.Guid2) actor.WeaponGuid = reply.ToWeaponGuid2;
        }
    }
}
