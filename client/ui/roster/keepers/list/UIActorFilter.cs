/*
 * Holds the sort order and filters of the actor lists in static properties, and lets the player
 * change them in a dialog. BuildGroups makes the toggles from the stored choice, and StoreChoice
 * writes the selection back. The lists read SortBy when they make their keys and call IsPassFilter
 * for each candidate, so a new choice shows only once they are remade. ForgetChoice restores the
 * defaults after quitting.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>How actor lists are sorted and whom they show, for the whole run. An empty set limits nothing.</summary>
public sealed class UIActorFilter : UIFilterDialog
{
    public const string Address = "AddressableBundle/UI/UIActorList/UIActorFilter" + Template.Extension;

    [Bound] private SceneObject _bgWeaponType = null!;
    [Bound] private Toggle _templateWeaponType = null!;
    [Bound] private SceneObject _bgRarity = null!;
    [Bound] private Toggle _templateRarity = null!;
    [Bound] private SceneObject _bgDmgType = null!;
    [Bound] private Toggle _templateDmgType = null!;
    [Bound] private SceneObject _bgOther = null!;
    [Bound] private Toggle _templateOther = null!;

    private UIUniqueFilter<eSortByActor> _sortByFilter = null!;
    private UIMultiFilter<eWeaponFilterActor> _weaponFilter = null!;
    private UIMultiFilter<eRarityFilter> _rarityFilter = null!;
    private UIMultiFilter<eDamageTypeFilterActor> _damageTypeFilter = null!;
    private UIUniqueFilter<eOtherFilter> _otherFilter = null!;

    public static eSortByActor SortBy { get; set; } = eSortByActor.Lv;

    public static HashSet<eWeaponFilterActor> WeaponSelected { get; set; } = [];

    public static HashSet<eRarityFilter> RaritySelected { get; set; } = [];

    public static HashSet<eDamageTypeFilterActor> DmgTypeSelected { get; set; } = [];

    public static eOtherFilter OtherSelected { get; set; } = eOtherFilter.All;

    protected override UIMsgId AppliedMessage => UIMsgId.ApplyActorFilter;

    public static void Open() => UIManager.OpenUIPanel<UIActorFilter>(Address);

    /// <param name="actor">Null for one that isn't owned.</param>
    public static bool IsPassFilter(in CDatasetActorData row, ActorObj? actor)
    {
        // The casts carry the numbers of the table over, so the filter enums must use the same
        // numbers as the columns. An actor has to pass all three sets: with two weapon types and
        // one rarity chosen, it needs either of the types and that rarity.
        if (!Allows(WeaponSelected, (eWeaponFilterActor)row.WeaponType)) return false;
        if (!Allows(RaritySelected, (eRarityFilter)row.Rarity)) return false;
        if (!Allows(DmgTypeSelected, (eDamageTypeFilterActor)row.DMType)) return false;
        // This comes before the test for null, so actors that aren't owned can pass under All.
        // Under any other choice they drop out, since the checks below need an owned actor.
        if (OtherSelected == eOtherFilter.All) return true;
        if (actor is null) return false;

        return OtherSelected switch
        {
            eOtherFilter.Evolution => CanEvolve(row, actor),
            eOtherFilter.RankUp => LogicActor.CanRankUp(actor.Baseid, actor.Rank + 1),
            eOtherFilter.SkillUp => LogicActor.CanSkillUp(actor.Baseid),
            _ => true,
        };
    }

    /// <summary>
    /// Must run before StoreChoice, which reads the groups made here. Each group gets the stored
    /// choice to start from, and a function that names its toggles.
    /// </summary>
    protected override void BuildGroups()
    {
        _sortByFilter = AddUniqueGroup(_bgSortby, _templateSortby, SortBy, UITools.GetFilterName_SortByActor);
        // Here the filter enums are cast back to the game's own to find their names, so the
        // numbers of both must agree.
        _weaponFilter = AddMultiGroup(
            _bgWeaponType, _templateWeaponType, WeaponSelected, type => UITools.GetFilterName_WeaponType((eWeaponType)type));
        _rarityFilter = AddMultiGroup(
            _bgRarity, _templateRarity, RaritySelected, rarity => UITools.GetFilterName_Rarity((int)rarity));
        _damageTypeFilter = AddMultiGroup(
            _bgDmgType, _templateDmgType, DmgTypeSelected, type => UITools.GetFilterName_DmgType((eDamageType)type));
        _otherFilter = AddUniqueGroup(_bgOther, _templateOther, OtherSelected, UITools.GetFilterName_Other);
    }

    protected override void StoreChoice()
    {
        SortBy = _sortByFilter.GetSelected();
        WeaponSelected = _weaponFilter.GetSelected();
        RaritySelected = _rarityFilter.GetSelected();
        DmgTypeSelected = _damageTypeFilter.GetSelected();
        OtherSelected = _otherFilter.GetSelected();
    }

    /// <summary>As with ranks and skills, it counts whether there is a next step, not whether it can be paid for.</summary>
    private static bool CanEvolve(in CDatasetActorData row, ActorObj actor) =>
        actor.EvoLv() < row.EvolutionSkill.Count && LogicActor.CanEvoLvUp(actor.Baseid, actor.EvoLv() + 1);

    /// <summary>
    /// Static values outlive the dialog, so they are reset by hand. The defaults here repeat those
    /// of the properties above; change them together.
    /// </summary>
    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetChoice()
    {
        SortBy = eSortByActor.Lv;
        WeaponSelected = [];
        RaritySelected = [];
        DmgTypeSelected = [];
        OtherSelected = eOtherFilter.All;
    }
}
