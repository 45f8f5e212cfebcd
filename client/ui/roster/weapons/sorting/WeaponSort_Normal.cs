namespace LanternDrift.Client;

/// <summary>The worn weapons, whatever the filter says, then all others that pass it.</summary>
public sealed class WeaponSort_Normal : WeaponSortBase
{
    public List<ulong> TopGuidList { get; } = [];

    protected override bool SortsFirstBlock => true;

    public override void Remake()
    {
        RemakeTop(TopGuidList, UIWeaponFilter.SortBy);
        RemakeList(UIWeaponFilter.SortBy, IsListed);
    }

    private bool IsListed(in CDatasetWeaponData row, WeaponObj weapon) =>
        !TopGuidList.Contains(weapon.Guid) && UIWeaponFilter.IsPassFilter(row, weapon);
}
