using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The twins of a weapon that can still evolve, worn and locked ones too.</summary>
public sealed class WeaponSort_Evolution : WeaponSortBase
{
    public ulong TargetGuid { get; set; }

    /// <summary>Without its target the list stays as it is.</summary>
    public override void Remake()
    {
        if (LogicWeapon.Instance.DataMgrGuid.Get(TargetGuid) is not { } target) return;
        if (GameDataManager.GetData<CDatasetWeaponData>(target.Baseid) is null) return;

        if (target.Skilllv >= LogicWeapon.GetMaxEvoLv(target.Baseid)) _weaponList.Clear();
        else RemakeList((eSortByWeapon)UIWeaponFilterEvolution.SortBy, IsTwin);

        bool IsTwin(in CDatasetWeaponData row, WeaponObj weapon) => weapon.Baseid == target.Baseid && weapon.Guid != target.Guid;
    }
}
