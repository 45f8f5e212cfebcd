using LanternDrift.Client.Sdk;
using static LanternDrift.Client.Requests;
using static LanternDrift.Client.UILevelUp;

namespace LanternDrift.Client;

/// <summary>The player's weapons, what their growth allows, and the requests that change them.</summary>
public sealed class LogicWeapon : LogicBase<LogicWeapon>
{
    private const string CreateLock = nameof(Weapon_Create_CS);

    private uint _maxLevel;

    /// <summary>By guid, since a player may own several of one kind.</summary>
    public LogicDataMgr<ulong, WeaponObj> DataMgrGuid { get; } = new();

    /// <summary>The level at which this rank ends: the one that the next rank asks for.</summary>
    public static uint GetMaxLv(uint baseId, uint weaponRank) =>
        RankRow(baseId, weaponRank + 1) is { } next ? (uint)next.LV : GetMaxLv(baseId);

    /// <summary>The same for all weapons: they share one level table.</summary>
    public static uint GetMaxLv(uint baseId)
    {
        if (Instance._maxLevel == 0)
            Instance._maxLevel = Growth.CountLevels(level => GameDataManager.GetData<CDatasetWeapon_lvData>(level) is not null);

        return Instance._maxLevel;
    }

    public static uint GetMaxEvoLv(uint baseId) => (uint)(Row(baseId)?.EvolutionSkill.Count ?? 0);

    /// <summary>The highest level in battle that can be reached from this one.</summary>
    public static int GetMaxArsenalLv(uint baseId, int nowLv)
    {
        if (Row(baseId) is not { } row) return 1;
        var level = nowLv;
        while (!LogicWorld.CheckArsenalMax(row.Arsenal, level))
            level++;

        return Math.Max(nowLv, level - 1);
    }

    public static bool CanEvoLvUp(ulong guid) =>
        Owned(guid) is { } weapon && Row(weapon.Baseid) is { } row && weapon.Skilllv != row.EvolutionSkill.Count;

    public static bool CanRankUp(ulong guid, uint nextWeaponRank)
    {
        if (Owned(guid) is not { } weapon) return false;
        if (RankRow(weapon.Baseid, nextWeaponRank) is not { } next) return false;

        return nextWeaponRank == weapon.Rank + 1 && weapon.Lv >= next.LV;
    }

    /// <summary>Whether more would be lost with it than a weapon as it is found.</summary>
    public static bool HasGrown(WeaponObj weapon) => weapon.Lv > GlobalDefine.DefaultWeaponLv || weapon.Skilllv > 0;

    public override void ResetData() => DataMgrGuid.Clear();

    public override void RequestNetMsg() => SendGetInfo();

    public void SendGetInfo() => SendLocked(new Weapon_GetInfo_CS());

    public void SendCreate(int baseId)
    {
        UIScreenBlock.TryLock(CreateLock);
        Send(new Weapon_Create_CS { Baseid = baseId });
    }

    /// <param name="useItems">Counts by item id. What is no experience item is left out.</param>
    public void SendUpgrade(ulong guid, Dictionary<uint, uint> useItems)
    {
        if (Owned(guid) is null) return;
        var slots = Growth.Slots(GlobalDefine.WeaponExpItems, useItems);
        SendLocked(new Weapon_Upgrade_CS
        {
            Guid = guid,
            UseItem1 = slots[0],
            UseItem2 = slots[1],
            UseItem3 = slots[2],
            UseItem4 = slots[3],
            UseItem5 = slots[4],
        });
    }

    public void SendRankUp(ulong guid)
    {
        if (Owned(guid) is not null) SendLocked(new Weapon_RankUp_CS { Guid = guid });
    }

    public void SendEvolution(ulong targetGuid, ulong materialGuid)
    {
        if (Owned(targetGuid) is not null) SendLocked(new Weapon_Evolution_CS { Guid = targetGuid, GuidDelete = materialGuid });
    }

    public void SendLock(ulong guid, bool locked)
    {
        if (Owned(guid) is not null) SendLocked(new Weapon_Lock_CS { Guid = guid, Locked = locked });
    }

    public void SendDisassemble(List<ulong> guidList)
    {
        if (guidList.Count > 0) SendLocked(new Weapon_Disassemble_CS { Guid = { guidList } });
    }

    private static WeaponObj? Owned(ulong guid) => Instance.DataMgrGuid.Get(guid);

    private static CDatasetWeaponData? Row(uint baseId) => GameDataManager.GetData<CDatasetWeaponData>(baseId);

    private static CDatasetWeapon_rankData? RankRow(uint baseId, uint rank) =>
        GameDataManager.GetData<CDatasetWeapon_rankData>(GlobalDefine.ToWeaponRankId(baseId, rank));

    private void Store(WeaponObj weapon) => DataMgrGuid.Update(weapon.Guid, weapon);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_GetInfo_SC)]
    private void ProcesseWeaponGetInfoSc(Weapon_GetInfo_SC reply)
    {
        if (!Accepted(reply.ErrCode)) return;
        foreach (var weapon in reply.WeaponData)
            Store(weapon);
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Create_SC)]
    private void ProcesseWeaponCreateSc(Weapon_Create_SC reply)
    {
        // What a draw gives comes ahead of the draw's reply, and leaves that one's lock alone.
        UIScreenBlock.TryUnlock(CreateLock);
        if (Succeeded(reply.ErrCode) && Carries(reply.WeaponData, "Weapon")) Store(reply.WeaponData);
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Upgrade_SC)]
    private void ProcesseWeaponUpgradeSc(Weapon_Upgrade_SC reply)
    {
        var weapon = reply.WeaponData;
        if (!Accepted(reply.ErrCode) || !Carries(weapon, "Weapon")) return;
        var before = Owned(weapon.Guid)?.Lv ?? 0;
        Growth.ShowRise(eLevelUpType.WeaponLevel, before, weapon.Lv);
        if (before != weapon.Lv) Analytics.WeaponLevelUp(weapon.Lv, weapon.Baseid, weapon.Guid);
        Store(weapon);
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_RankUp_SC)]
    private void ProcesseWeaponRankUpSc(Weapon_RankUp_SC reply)
    {
        var weapon = reply.WeaponData;
        if (!Accepted(reply.ErrCode) || !Carries(weapon, "Weapon")) return;
        Growth.ShowRise(eLevelUpType.WeaponRank, Owned(weapon.Guid)?.Rank, weapon.Rank);
        Analytics.WeaponRankUp(weapon.Rank, weapon.Baseid, weapon.Guid);
        Store(weapon);
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Evolution_SC)]
    private void ProcesseWeaponEvolution(Weapon_Evolution_SC reply)
    {
        var weapon = reply.WeaponData;
        if (!AcceptedOrTold(reply.ErrCode) || !Carries(weapon, "Weapon")) return;
        Growth.ShowRise(eLevelUpType.WeaponEvo, Owned(weapon.Guid)?.Skilllv, weapon.Skilllv);
        Analytics.WeaponEvolution(weapon.Skilllv, weapon.Baseid, weapon.Guid);
        DataMgrGuid.Update(reply.Guid, weapon);
        DataMgrGuid.Del(reply.GuidDelete);
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Lock_SC)]
    private void ProcesseWeaponLock(Weapon_Lock_SC reply)
    {
        if (AcceptedOrTold(reply.ErrCode)) Owned(reply.Guid)?.Locked = reply.Locked;
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Disassemble_SC)]
    private void ProcesseWeaponDisassemble(Weapon_Disassemble_SC reply)
    {
        if (!Accepted(reply.ErrCode)) return;
        foreach (var guid in reply.Guid)
            DataMgrGuid.Del(guid);
    }
}
