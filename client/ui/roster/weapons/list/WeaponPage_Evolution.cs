/*
 * Offers copies of one weapon as material for its evolution. UIWeaponList sets TargetGuid when it
 * enters this mode; RemakeWeaponSort hands it to the sort, which collects the twins. A press on a
 * cell moves or clears SelectedGuid, and Content_Evolution is then told which material is chosen.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The twins of the weapon that is to evolve. The chosen one will be used up, so it is never worn or locked.</summary>
public sealed class WeaponPage_Evolution(UIWeaponList parent) : WeaponPageBase(parent)
{
    private readonly WeaponSort_Evolution _weaponSort_Evolution = new();

    public ulong TargetGuid { get; set; }

    protected override WeaponSortBase _weaponSort => _weaponSort_Evolution;

    public override void Start()
    {
        RemakeWeaponSort();
        ResortWeaponSort(_parent.IsReverse);
        UpdateUIList();
        UpdateUIPage();
    }

    public override void RemakeWeaponSort()
    {
        // Must come before the base call, because the sort reads its own TargetGuid while it
        // remakes; otherwise the rows would belong to the previous target.
        _weaponSort_Evolution.TargetGuid = TargetGuid;
        base.RemakeWeaponSort();
    }

    public override void ScrollViewCallBack(WeaponIconItem cell, int index)
    {
        if (_weaponSort.GetSortParam(index) is not { } key) return;
        if (LogicWeapon.Instance.DataMgrGuid.Get(key.Guid) is not { } weapon) return;

        // 0 when nobody wears the weapon.
        var wearer = _parent.EquipActorDic.GetValueOrDefault(key.Guid);
        cell.SetData(key.Guid, key.BaseId, wearer, OnWeaponSelectedChange, canCancelSelected: true);

        // The other page has used the same cell.
        cell.SetTextLabel(null);
        cell.SetGray(wearer != 0 || weapon.Locked);
        cell.SetSelected(key.Guid == SelectedGuid);
    }

    public override void UpdateUIFilter() => _parent.ShowSortChoice((eSortByWeapon)UIWeaponFilterEvolution.SortBy);

    public override void UpdateUIPage()
    {
        // When the target isn't in the store, the boxes keep what they last showed.
        if (LogicWeapon.Instance.DataMgrGuid.Get(TargetGuid) is not { } target) return;

        _parent.Content_Basic.SetData(target.Guid, target.Baseid);
        _parent.Content_Evolution.SetData(target.Guid, target.Baseid, _weaponSort.GetCount());
        _parent.Content_Evolution.SetMaterial(SelectedGuid);
    }

    public override void ShowFilter() => UIWeaponFilterEvolution.Open();

    private void OnWeaponSelectedChange(ulong guid, bool isSelected)
    {
        // A press on the chosen twin clears the choice to 0, and a press on another moves it
        // there. A deselection reported for a twin that isn't chosen changes nothing, so it can't
        // wipe the current choice.
        var wasSelected = guid == SelectedGuid;
        if (isSelected && wasSelected) return;

        if (isSelected) Select(guid);
        else if (wasSelected) Select(0);
        _parent.Content_Evolution.SetMaterial(SelectedGuid);
    }
}
