/*
 * Lets the player gather weapons in _selectedWeaponGuidList, adds up what they would bring, and
 * sends the list to be taken apart. The rows come from WeaponSort_Recycle, and the cells report
 * presses and removals back to the panel. Each change of the choice goes through UpdateUIChoice,
 * which recounts the yield from scratch. The choice is emptied when the server confirms, not when
 * the request is sent.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Takes spare weapons apart for experience items, and shows beforehand what they will bring.</summary>
[UITypeArribute(eUIType.UIRecycle)]
public sealed class UIRecycle : UIListPanel
{
    public const string Address = "AddressableBundle/UI/UIRecycle/UIRecycle" + Template.Extension;

    /// <summary>From this rarity on, the player is asked first.</summary>
    private const int PreciousRarity = 4;

    /// <summary>In the order of choosing. A weapon stays chosen when a new filter hides it.</summary>
    private readonly List<ulong> _selectedWeaponGuidList = [];

    private readonly uint[] _recycleToItemId = GlobalDefine.WeaponExpItems;
    private readonly WeaponSort_Recycle _weaponSort_Recycle = new();

    [Bound] private List<RecycleToItem> _recycleToItemList = [];
    [Bound] private Button _btnConfirm = null!;

    /// <summary>
    /// Wearer's base id by weapon guid, collected once in OnCreate ahead of the first RebuildList,
    /// since filling a cell reads it.
    /// </summary>
    private Dictionary<ulong, uint> _equipActorDic = [];

    public static void Open() => UIManager.OpenUIPanel<UIRecycle>(Address);

    /// <summary>Opens the weapon screen beneath it too, so that going back leads there.</summary>
    public static void OpenOverWeapons() => UIManager.OpenUIPanel<UIWeaponList>(UIWeaponList.Address, static _ => Open());

    public override void ShowFilter() => UIWeaponFilterRecycle.Open();

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnConfirm.Clicked += OnBtnConfirm;
        _scrollView.SetFill<CellRecycle>(ScrollViewCallBack);
        // Zip stops at the shorter side, so a widget beyond the last item id gets no item.
        foreach (var (widget, itemId) in _recycleToItemList.Zip(_recycleToItemId))
            widget.SetData(itemId);

        _equipActorDic = WornWeapons.Collect();
        RebuildList();
        UpdateUIChoice();
    }

    protected override void OnDirectionChanged()
    {
        _weaponSort_Recycle.Resort(IsReverse);
        ShowRows(_weaponSort_Recycle.GetCount());
    }

    /// <summary>Weapons that are gone have no cell left by which to give them back.</summary>
    protected override void OnLoggedInAgain()
    {
        // The pattern fails for a missing weapon as well as for a locked one, so both leave the
        // choice; an unlocked weapon that is still owned stays.
        _selectedWeaponGuidList.RemoveAll(static guid => LogicWeapon.Instance.DataMgrGuid.Get(guid) is not { Locked: false });
        RebuildList();
        UpdateUIChoice();
    }

    private void RebuildList()
    {
        _weaponSort_Recycle.Remake();
        _weaponSort_Recycle.Resort(IsReverse);
        _textFilter?.Text = UITools.GetFilterName_SortByWeapon(UIWeaponFilterRecycle.SortBy);
        ShowRows(_weaponSort_Recycle.GetCount());
    }

    private void ScrollViewCallBack(CellRecycle cell, int index)
    {
        if (_weaponSort_Recycle.GetSortParam(index) is not { } key) return;
        if (LogicWeapon.Instance.DataMgrGuid.Get(key.Guid) is not { } weapon) return;

        var wearer = _equipActorDic.GetValueOrDefault(key.Guid);
        var lockSelected = wearer != 0 || weapon.Locked;
        cell.SetData(key.Guid, key.BaseId, wearer, lockSelected, OnWeaponSelected, OnWeaponRemove);
        // Cells are re-used while scrolling, so the mark is restored from the list each time a row
        // is filled.
        cell.SetSelected(_selectedWeaponGuidList.Contains(key.Guid));
    }

    private void OnWeaponSelected(CellRecycle cell)
    {
        // A second press on a chosen weapon does nothing, which keeps each guid in the list once
        // and its yield counted once.
        if (_selectedWeaponGuidList.Contains(cell.WeaponGuid)) return;

        _selectedWeaponGuidList.Add(cell.WeaponGuid);
        cell.SetSelected(true);
        UpdateUIChoice();
    }

    private void OnWeaponRemove(CellRecycle cell)
    {
        if (!_selectedWeaponGuidList.Remove(cell.WeaponGuid)) return;

        cell.SetSelected(false);
        UpdateUIChoice();
    }

    private void UpdateUIChoice()
    {
        // Items that no chosen weapon brings are missing from the dictionary and are drawn as 0.
        var amounts = CountYield();
        foreach (var widget in _recycleToItemList)
            widget.Amount = amounts.GetValueOrDefault(widget.ItemBaseId);

        _btnConfirm.Interactable = _selectedWeaponGuidList.Count > 0;
    }

    /// <summary>Amounts by item id.</summary>
    private Dictionary<uint, uint> CountYield()
    {
        Dictionary<uint, uint> amounts = [];
        foreach (var row in SelectedRows())
        {
            // Items and counts are paired by position, and an entry without a partner is dropped.
            // Two weapons that each bring 3 of item 7 give 0 + 3 = 3, then 3 + 3 = 6.
            foreach (var (itemId, count) in row.TransformItem.Zip(row.TransformCount))
                amounts[(uint)itemId] = amounts.GetValueOrDefault((uint)itemId) + (uint)count;
        }

        return amounts;
    }

    /// <summary>
    /// Guids that the store no longer knows come back as null, and OfType drops them. The query is
    /// lazy and reads the store anew on each pass.
    /// </summary>
    private IEnumerable<WeaponObj> SelectedWeapons() =>
        _selectedWeaponGuidList.Select(LogicWeapon.Instance.DataMgrGuid.Get).OfType<WeaponObj>();

    private IEnumerable<CDatasetWeaponData> SelectedRows() =>
        SelectedWeapons()
            .Select(static weapon => GameDataManager.GetData<CDatasetWeaponData>(weapon.Baseid))
            .OfType<CDatasetWeaponData>();

    private void OnBtnConfirm()
    {
        // One weapon is enough to bring up the question: a rarity of 4 does, while a choice of
        // rarity 3 and below is sent at once unless one of the weapons has grown.
        var holdsPrecious = SelectedRows().Any(static row => row.Rarity >= PreciousRarity);
        var holdsGrown = SelectedWeapons().Any(LogicWeapon.HasGrown);
        if (holdsPrecious || holdsGrown)
            UIConfirm.Open(Send, null, UITools.GetLocalizeText("ui_recycle_4"), UITools.GetLocalizeText("ui_recycle_3"));
        else
            Send();
    }

    private void Send() => LogicWeapon.Instance.SendDisassemble(_selectedWeaponGuidList);

    [RegistUIMsg(UIMsgId.ApplyWeaponFilter)]
    private void OnApplyWeaponFilter(EventParamBase param) => RebuildList();

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Disassemble_SC)]
    private void ProcesseWeaponDisassemble(Weapon_Disassemble_SC reply)
    {
        // After a refusal the choice stays, so the player can change it or try again.
        if (UIHint.Refused(reply.ErrCode)) return;

        // Emptied before the rebuild, because the cells and the amounts are both drawn from this
        // list.
        _selectedWeaponGuidList.Clear();
        RebuildList();
        UpdateUIChoice();
        UIReward.ShowReward(reply.ToItems, "ui_recycle_5");
    }
}
