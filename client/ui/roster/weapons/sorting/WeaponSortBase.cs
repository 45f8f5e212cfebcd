using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The rows of a weapon list. A weapon without a table row is in none of them.</summary>
public abstract class WeaponSortBase : SortedRows<SortParamWeapon>
{
    protected delegate bool WeaponTest(in CDatasetWeaponData row, WeaponObj weapon);

    protected List<SortParamWeapon> _topParamList => FirstBlock;

    protected List<SortParamWeapon> _weaponList => MainBlock;

    /// <summary>-1 for a weapon that isn't listed.</summary>
    public int GetIndex(ulong guid) => FindIndex(key => key.Guid == guid);

    /// <summary>Fills the first block with those of the weapons that are still owned.</summary>
    protected void RemakeTop(List<ulong> guids, eSortByWeapon sortBy)
    {
        _topParamList.Clear();
        foreach (var guid in guids)
        {
            if (LogicWeapon.Instance.DataMgrGuid.Get(guid) is not { } weapon) continue;
            if (GameDataManager.GetData<CDatasetWeaponData>(weapon.Baseid) is not { } row) continue;

            _topParamList.Add(KeyOf(row, weapon, sortBy));
        }
    }

    /// <summary>Fills the main block with the owned weapons that pass the test.</summary>
    protected void RemakeList(eSortByWeapon sortBy, WeaponTest isListed)
    {
        _weaponList.Clear();
        foreach (var weapon in LogicWeapon.Instance.DataMgrGuid.All)
        {
            if (GameDataManager.GetData<CDatasetWeaponData>(weapon.Baseid) is not { } row) continue;
            if (isListed(row, weapon)) _weaponList.Add(KeyOf(row, weapon, sortBy));
        }
    }

    private static SortParamWeapon KeyOf(in CDatasetWeaponData row, WeaponObj weapon, eSortByWeapon sortBy)
    {
        var key = new SortParamWeapon { Guid = weapon.Guid, BaseId = weapon.Baseid, Time = weapon.Time };
        key.SetAttrUsingSortBy(sortBy, row, weapon);
        return key;
    }
}
