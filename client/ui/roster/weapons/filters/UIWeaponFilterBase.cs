/*
 * Keeps a sort choice and two filter sets in static fields, so they outlast the dialog that edits
 * them. BuildGroups fills the dialog from the stored choice and StoreChoice writes the player's
 * selection back. Other code reads the choice through the static properties or tests a weapon with
 * IsPassFilter, without an open dialog.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>
/// A filter by weapon type and rarity, with a sort choice. Each class that derives from it has a choice of its own,
/// which lasts for the run.
/// </summary>
public abstract class UIWeaponFilterBase<TSelf> : UIFilterDialog where TSelf : UIWeaponFilterBase<TSelf>
{
    /// <summary>
    /// Static fields of a generic class exist once per type argument, which is what keeps the
    /// choices of two deriving filters apart.
    /// </summary>
    private static eSortByWeapon _sortBySelected = eSortByWeapon.Lv;
    private static HashSet<eWeaponFilter> _weaponTypeSelected = [];
    private static HashSet<eRarityFilterWeapon> _raritySelected = [];

    [Bound] private SceneObject _bgWeaponType = null!;
    [Bound] private Toggle _templateWeaponType = null!;
    [Bound] private SceneObject _bgRarity = null!;
    [Bound] private Toggle _templateRarity = null!;

    private UIUniqueFilter<eSortByWeapon> _sortByFilter = null!;
    private UIMultiFilter<eWeaponFilter> _weaponTypeFilter = null!;
    private UIMultiFilter<eRarityFilterWeapon> _rarityFilter = null!;

    public static eSortByWeapon SortBy => _sortBySelected;

    /// <summary>Empty for all types.</summary>
    public static IReadOnlySet<eWeaponFilter> WeaponTypeFilters => _weaponTypeSelected;

    /// <summary>Empty for all rarities.</summary>
    public static IReadOnlySet<eRarityFilterWeapon> RarityFilters => _raritySelected;

    protected override UIMsgId AppliedMessage => UIMsgId.ApplyWeaponFilter;

    /// <summary>
    /// A weapon must pass both sets. With one type chosen and no rarity, the type alone decides.
    /// Only the table row counts; the weapon object isn't read.
    /// </summary>
    public static bool IsPassFilter(in CDatasetWeaponData row, WeaponObj? weapon) =>
        Allows(_weaponTypeSelected, (eWeaponFilter)row.WeaponType) && Allows(_raritySelected, (eRarityFilterWeapon)row.Rarity);

    /// <summary>
    /// Puts new sets in place instead of clearing the old ones, so a set that a caller got earlier
    /// from the properties isn't emptied under it.
    /// </summary>
    protected static void ForgetChoice()
    {
        _sortBySelected = eSortByWeapon.Lv;
        _weaponTypeSelected = [];
        _raritySelected = [];
    }

    protected override void BuildGroups()
    {
        _sortByFilter = AddUniqueGroup(_bgSortby, _templateSortby, _sortBySelected, UITools.GetFilterName_SortByWeapon);
        // The casts take the filter values over as numbers, so eWeaponFilter has to keep the same
        // numbering as eWeaponType.
        _weaponTypeFilter = AddMultiGroup(
            _bgWeaponType, _templateWeaponType, _weaponTypeSelected, type => UITools.GetFilterName_WeaponType((eWeaponType)type));
        _rarityFilter = AddMultiGroup(
            _bgRarity, _templateRarity, _raritySelected, rarity => UITools.GetFilterName_Rarity((int)rarity));
    }

    protected override void StoreChoice()
    {
        _sortBySelected = _sortByFilter.GetSelected();
        _weaponTypeSelected = _weaponTypeFilter.GetSelected();
        _raritySelected = _rarityFilter.GetSelected();
    }
}
