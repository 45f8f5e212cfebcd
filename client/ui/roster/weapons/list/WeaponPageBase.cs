namespace LanternDrift.Client;

/// <summary>One mode of <see cref="UIWeaponList"/>: its rows, its filter, and what choosing a row does.</summary>
public abstract class WeaponPageBase(UIWeaponList parent)
{
    /// <summary>The weapon that is chosen in the list; 0 for none.</summary>
    public ulong SelectedGuid { get; set; }

    protected UIWeaponList _parent => parent;

    protected abstract WeaponSortBase _weaponSort { get; }

    /// <summary>Fills list and boxes from nothing.</summary>
    public abstract void Start();

    public abstract void ScrollViewCallBack(WeaponIconItem cell, int index);

    public virtual void RemakeWeaponSort() => _weaponSort.Remake();

    public void ResortWeaponSort(bool isReverse) => _weaponSort.Resort(isReverse);

    /// <summary>Names the sort choice on the filter button.</summary>
    public abstract void UpdateUIFilter();

    public void UpdateUIList() => _parent.ShowRows(_weaponSort.GetCount(), ScrollViewCallBack);

    /// <summary>Redraws the boxes beside the list.</summary>
    public abstract void UpdateUIPage();

    public abstract void ShowFilter();

    /// <summary>Moves the choice, and takes the ring from the cell that had it.</summary>
    protected void Select(ulong guid)
    {
        var oldRow = _weaponSort.GetIndex(SelectedGuid);
        SelectedGuid = guid;
        _parent.ScrollView.Refresh(oldRow);
    }
}
