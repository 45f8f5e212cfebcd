namespace LanternDrift.Client;

/// <summary>All weapons that pass the filter for taking apart, worn and locked ones too.</summary>
public sealed class WeaponSort_Recycle : WeaponSortBase
{
    public override void Remake() => RemakeList(UIWeaponFilterRecycle.SortBy, UIWeaponFilterRecycle.IsPassFilter);
}
