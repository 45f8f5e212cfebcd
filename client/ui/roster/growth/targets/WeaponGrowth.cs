/*
 * Answers the questions of IGrowthTarget for one weapon, known by its guid. Owned looks the weapon
 * up at each read; BaseId and State follow from it, and the tables are then asked by BaseId. The
 * rank check and the requests go by the guid instead. GetArsenalText stands apart: it takes a base
 * id, so it also serves for weapons that the player doesn't own.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>How one of the player's weapons grows.</summary>
public sealed class WeaponGrowth(ulong _guid) : IGrowthTarget
{
    /// <summary>0 for a weapon that the player doesn't own.</summary>
    public uint BaseId => Owned?.Baseid ?? 0;

    public GrowthState? State => Owned is { } weapon ? GrowthState.Of(weapon) : null;

    private WeaponObj? Owned => LogicWeapon.Instance.DataMgrGuid.Get(_guid);

    /// <summary>What a kind of weapon does as a battle begins; null when the tables don't say.</summary>
    public static string? GetArsenalText(uint baseId)
    {
        if (GameDataManager.GetData<CDatasetWeaponData>(baseId) is not { } row) return null;
        if (GameDataManager.GetData<CDatasetArsenalData>(row.Arsenal) is not { } arsenal) return null;

        return UITools.GetLocalizeText(arsenal.Description);
    }

    public uint GetMaxLv() => LogicWeapon.GetMaxLv(BaseId);

    public uint GetMaxLv(uint rank) => LogicWeapon.GetMaxLv(BaseId, rank);

    /// <summary>
    /// Takes two rows: that of the weapon and that of the level, which is keyed by the level alone.
    /// CalculateWeapon works out the need from both, and either one missing gives null.
    /// </summary>
    public uint? GetNeedExp(uint lv)
    {
        if (GameDataManager.GetData<CDatasetWeaponData>(BaseId) is not { } row) return null;
        if (GameDataManager.GetData<CDatasetWeapon_lvData>(lv) is not { } level) return null;

        return CalculateWeapon.GetNeedExp(row, level);
    }

    public RankStep? GetRankStep(uint rank) =>
        GameDataManager.GetData<CDatasetWeapon_rankData>(GlobalDefine.ToWeaponRankId(BaseId, rank)) is { } row
            ? RankStep.Of(row.LV, row.CostItem, row.CostCount)
            : null;

    public bool CanRankUp(uint nextRank) => LogicWeapon.CanRankUp(_guid, nextRank);

    /// <summary>
    /// The state's EvoLv plays no part in a weapon's attributes here.
    /// </summary>
    public AttrText GetAttr(eBattleAttr attr, GrowthState state) => AttrText.OfWeapon(attr, BaseId, state.Lv, state.Rank);

    /// <summary>
    /// The state after the step decides what is listed: an attribute that goes from 0 to 5 is in,
    /// one that ends at 0 is out.
    /// </summary>
    public IEnumerable<eBattleAttr> GetLevelAttrs(GrowthState after) =>
        AttrText.AllOfWeapon(BaseId, after.Lv, after.Rank).Select(value => value.Attr);

    public IEnumerable<eBattleAttr> GetRankAttrs(GrowthState after) => GetLevelAttrs(after);

    public void SendUpgrade(Dictionary<uint, uint> useItems) => LogicWeapon.Instance.SendUpgrade(_guid, useItems);

    public void SendRankUp() => LogicWeapon.Instance.SendRankUp(_guid);
}
