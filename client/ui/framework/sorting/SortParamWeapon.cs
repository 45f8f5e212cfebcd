/*
 * Fills the inherited sort key of one weapon for the chosen criterion. The overload that takes a
 * weapon reads EvoLv and GetTime from it, and passes its level and rank on for all else. The other
 * overload also serves callers that have only a record and numbers.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

public sealed class SortParamWeapon : SortParam
{
    public ulong Guid { get; set; }

    public void SetAttrUsingSortBy(eSortByWeapon sortBy, in CDatasetWeaponData record, WeaponObj? weapon)
    {
        if (weapon is null) return;
        switch (sortBy)
        {
            // Sorting by EvoLv compares the weapon's Skilllv.
            case eSortByWeapon.EvoLv: SetValueUlong(weapon.Skilllv); break;
            case eSortByWeapon.GetTime: SetValueUlong(weapon.Time); break;
            default: SetAttrUsingSortBy(sortBy, record, weapon.Lv, weapon.Rank); break;
        }
    }

    /// <summary>The key stays as it is when that level has no row.</summary>
    public void SetAttrUsingSortBy(eSortByWeapon sortBy, CDatasetWeaponData record, uint level, uint rank)
    {
        // The row is looked up by level alone and only has to exist.
        if (GameDataManager.GetData<CDatasetWeapon_lvData>(level) is null) return;

        switch (sortBy)
        {
            case eSortByWeapon.Lv: SetValueUlong(level); break;
            case eSortByWeapon.Rare: SetValueUlong((ulong)record.Rarity); break;
            case eSortByWeapon.WeaponType: SetValueUlong((ulong)record.WeaponType); break;
            case eSortByWeapon.Hp: SetAttribute(eBattleAttr.HPMax); break;
            case eSortByWeapon.Defend: SetAttribute(eBattleAttr.Defend); break;
            case eSortByWeapon.Atk: SetAttribute(eBattleAttr.Attack); break;
            default: SetValueUlong(0); break;
        }

        // Rank has a say in the attribute criteria only; the others ignore it.
        void SetAttribute(eBattleAttr attr) => SetValueFloat(CalculateWeapon.GetAttr(attr, record, level, rank).AttrValue);
    }
}
