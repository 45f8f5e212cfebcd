namespace LanternDrift.Tests;

/// <summary>A weapon or a support that a keeper can get on this voyage.</summary>
internal sealed class Card(int keeper, CDatasetWeaponData row, Tables tables) : ICard
{
    public int Keeper => keeper;

    public int Id => row.ID;

    /// <summary>0 while it isn't held.</summary>
    public uint Level { get; set; }

    /// <summary>The weapon that was merged into it; 0 for none.</summary>
    public int MergedWith { get; set; }

    public SVecI Partners { get; } = tables.Get<CDatasetArsenalData>(row.Arsenal).CombineWeapon;

    public bool IsSupport => row.WeaponType == (int)GlobalEnum.eWeaponType.CommonSupport;

    public bool IsFound => row.WeaponType == (int)GlobalEnum.eWeaponType.CommonWeapon;

    public bool IsWorn => !IsSupport && !IsFound;

    public bool IsHeld => Level > 0;

    public bool IsAtHand { get; set; }

    public bool CanMerge { get; set; }

    public bool CanGrow => tables.Find<CDatasetArsenalData>(row.Arsenal + (int)Level) is not null;
}
