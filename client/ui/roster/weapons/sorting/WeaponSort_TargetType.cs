using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>An actor's own weapon, whatever its type, then all others of the type that the actor uses.</summary>
public sealed class WeaponSort_TargetType : WeaponSortBase
{
    public List<ulong> TopGuidList { get; } = [];

    public eWeaponType TargetType { get; set; }

    public eSortByWeapon SortBy { get; set; } = eSortByWeapon.Rare;

    public override void Remake()
    {
        RemakeTop(TopGuidList, SortBy);
        RemakeList(SortBy, IsListed);
    }

    private bool IsListed(in CDatasetWeaponData row, WeaponObj weapon) =>
        !TopGuidList.Contains(weapon.Guid) && (eWeaponType)row.WeaponType == TargetType;
}
