/*
 * Lists the owned weapons and shows the chosen one in the basic and status boxes. Start builds and
 * sorts the keys, settles the choice, draws, and scrolls to the chosen row. Later presses go
 * through OnWeaponSelectedChange, which moves the choice and redraws the boxes.
 */
namespace LanternDrift.Client;

/// <summary>All weapons, the worn ones first. One of them is always chosen.</summary>
public sealed class WeaponPage_Normal(UIWeaponList parent) : WeaponPageBase(parent)
{
    private readonly WeaponSort_Normal _weaponSort_Normal = new();

    protected override WeaponSortBase _weaponSort => _weaponSort_Normal;

    public override void Start()
    {
        RemakeWeaponSort();
        ResortWeaponSort(_parent.IsReverse);
        // Comes after sorting so that row 0 is the one the player sees on top. A preselected guid
        // is kept, and an empty list leaves 0.
        if (SelectedGuid == 0) SelectedGuid = _weaponSort.GetSortParam(0)?.Guid ?? 0;

        UpdateUIList();
        UpdateUIPage();
        ScrollToSelected();
    }

    public void ScrollToSelected() => _parent.ScrollView.ScrollTo(_weaponSort.GetIndex(SelectedGuid));

    public override void RemakeWeaponSort()
    {
        // Emptied first, or each remake would list the worn weapons once more. The sort puts these
        // guids in its top block and leaves them out of the main one, so a worn weapon appears
        // once.
        _weaponSort_Normal.TopGuidList.Clear();
        _weaponSort_Normal.TopGuidList.AddRange(_parent.EquipActorDic.Keys);
        base.RemakeWeaponSort();
    }

    public override void ScrollViewCallBack(WeaponIconItem cell, int index)
    {
        if (_weaponSort.GetSortParam(index) is not { } key) return;

        var wearer = _parent.EquipActorDic.GetValueOrDefault(key.Guid);
        cell.SetData(key.Guid, key.BaseId, wearer, OnWeaponSelectedChange, canCancelSelected: false);
        cell.SetInUse(wearer != 0);
        cell.SetSelected(key.Guid == SelectedGuid);
    }

    public override void UpdateUIFilter() => _parent.ShowSortChoice(UIWeaponFilter.SortBy);

    public override void UpdateUIPage()
    {
        // With no choice the boxes are hidden and the lookup below ends the method. A nonzero guid
        // that isn't in the store also ends it, but leaves the boxes as they are.
        if (SelectedGuid == 0) _parent.ShowDetails(false);
        if (LogicWeapon.Instance.DataMgrGuid.Get(SelectedGuid) is not { } weapon) return;

        _parent.ShowDetails(true);
        _parent.Content_Basic.SetData(weapon.Guid, weapon.Baseid);
        _parent.Content_Status.SetData(weapon.Guid, weapon.Baseid);
    }

    public override void ShowFilter() => UIWeaponFilter.Open();

    private void OnWeaponSelectedChange(ulong guid, bool isSelected)
    {
        // Deselection is ignored, so a press can replace the choice but not clear it.
        if (!isSelected || guid == SelectedGuid) return;

        Select(guid);
        UpdateUIPage();
    }
}
