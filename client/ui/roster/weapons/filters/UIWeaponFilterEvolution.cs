/*
 * Offers only a sort choice for the list of twins, kept in a static field so that it outlasts the
 * dialog. BuildGroups starts from the stored value, StoreChoice replaces it, and Forget returns it
 * to level after quitting.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>How the twins of a weapon are sorted. They are all of one kind, so there is nothing to filter.</summary>
public sealed class UIWeaponFilterEvolution : UIFilterDialog
{
    public const string Address = "AddressableBundle/UI/UIWeapon/UIWeaponFilterEvolution" + Template.Extension;

    private static eSortByWeaponEvolution _sortBySelected = eSortByWeaponEvolution.Lv;

    private UIUniqueFilter<eSortByWeaponEvolution> _sortByFilter = null!;

    public static eSortByWeaponEvolution SortBy => _sortBySelected;

    /// <summary>
    /// The same message as in UIWeaponFilterBase, so a listener hears of both dialogs alike.
    /// </summary>
    protected override UIMsgId AppliedMessage => UIMsgId.ApplyWeaponFilter;

    public static void Open() => UIManager.OpenUIPanel<UIWeaponFilterEvolution>(Address);

    /// <summary>
    /// Has the same shape as the test in UIWeaponFilterBase, but lets each weapon through.
    /// </summary>
    public static bool IsPassFilter(in CDatasetWeaponData row, WeaponObj? weapon) => true;

    /// <summary>
    /// The labels come from the general weapon sort by a cast, so both enums must give the same
    /// number to the same sort.
    /// </summary>
    protected override void BuildGroups() => _sortByFilter = AddUniqueGroup(
        _bgSortby, _templateSortby, _sortBySelected, sortBy => UITools.GetFilterName_SortByWeapon((eSortByWeapon)sortBy));

    protected override void StoreChoice() => _sortBySelected = _sortByFilter.GetSelected();

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _sortBySelected = eSortByWeaponEvolution.Lv;
}
