/*
 * Lists the bag's stacks through ItemSort_Normal, which holds the rows, while the scroll view asks
 * FillCell for the cells. A tab rebuilds the rows and selects the first; another sort key rebuilds
 * them and keeps the selection; another direction just sorts them again. The selection is a guid,
 * not an index, so it survives rows that move. Item messages from the server end in OnItemDirty,
 * which brings the selection, rows and use button up to date.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The bag: the player's items by category, and beside them the one that is chosen.</summary>
public sealed class UIItemList : UIListPanel
{
    public const string Address = "AddressableBundle/UI/UIItem/UIItemList" + Template.Extension;

    private readonly ItemSort_Normal _itemSort_Normal = new();

    [Bound] private Button _btnUse = null!;
    [Bound] private Label _textItemCategory = null!;
    [Bound] private UIItemInfo _uiItemInfo = null!;

    /// <summary>In the order of <see cref="eItemCategory"/>.</summary>
    [Bound] private List<Toggle> _toggleFilterList = [];

    /// <summary>0 for none.</summary>
    private ulong _selectedItemGuid;

    private ItemObj? SelectedStack => LogicItem.Instance.DataMgr.GetByGuid(_selectedItemGuid);

    public static void Open() => UIManager.OpenUIPanel<UIItemList>(Address);

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnUse.Clicked += () => UIItemUse.Open(_selectedItemGuid);
        _scrollView.SetFill<UICellItemList>(FillCell);
        _uiItemInfo.SetActive(false);

        // Pairs by position and stops at the shorter list, so a tab without a category gets no
        // handler.
        foreach (var (tab, category) in _toggleFilterList.Zip(Enum.GetValues<eItemCategory>()))
        {
            tab.Changed += isOn =>
            {
                // A toggle that goes off reports a change as well, and must not list its category.
                if (isOn) ShowCategory(category);
            };
        }

        _dropdownFilter!.SetEntries(Enum.GetValues<eSortByItem>().Select(UITools.GetFilterName_SortByItem));
        // Set silently and before the handler is attached, as OnStart makes the first list.
        _dropdownFilter.SetSilently(0);
        _dropdownFilter.Changed += _ => RemakeUIList();
    }

    protected override void OnStart() => ShowCategory(eItemCategory.None);

    protected override void OnDirectionChanged()
    {
        ResortItemSort();
        UpdateUIList();
    }

    private void ShowCategory(eItemCategory category)
    {
        // The order matters: Remake reads the category, Preselect takes row 0 of the sorted rows,
        // and the cells are filled after that, so that FillCell marks the new selection.
        _itemSort_Normal.TargetCategory = category;
        RemakeItemSort();
        ResortItemSort();
        Preselect();
        UpdateUIList();
        UpdateCategoryName();
        UpdateButtonState();
        AdjustScrollbar();
    }

    private void RemakeUIList()
    {
        RemakeItemSort();
        ResortItemSort();
        UpdateUIList();
    }

    private void RemakeItemSort()
    {
        // The entries follow the enum's values in rising order, so the cast holds as long as those
        // run from 0 without gaps.
        _itemSort_Normal.SortBy = (eSortByItem)_dropdownFilter!.Index;
        _itemSort_Normal.Remake();
    }

    private void ResortItemSort() => _itemSort_Normal.Resort(IsReverse);

    /// <summary>
    /// An empty category selects 0, which hides the item's description.
    /// </summary>
    private void Preselect() => Select(_itemSort_Normal.GetSortParam(0)?.Guid ?? 0);

    private void UpdateUIList() => ShowRows(_itemSort_Normal.GetCount());

    private void AdjustScrollbar() => _scrollView.ScrollTo(_itemSort_Normal.GetIndex(_selectedItemGuid));

    private void UpdateCategoryName() => _textItemCategory.Text = UITools.GetLocalizeText(_itemSort_Normal.TargetCategory switch
    {
        eItemCategory.None => "ui_filter_21",
        eItemCategory.Resource => "ui_item_1",
        eItemCategory.PowerUp => "ui_item_2",
        _ => null,
    });

    private void UpdateButtonState() => _btnUse.SetActive(UIItemUse.CanUse(SelectedStack));

    private void FillCell(UICellItemList cell, int index)
    {
        if (_itemSort_Normal.GetSortParam(index) is not { } key) return;

        cell.SetData(key.Guid, key.BaseId, key.Amount, OnItemSelected);
        cell.SetSelected(key.Guid == _selectedItemGuid);
    }

    private void OnItemSelected(UICellItemList cell)
    {
        if (cell._itemGuid == _selectedItemGuid) return;

        // Found before Select overwrites the guid. The refresh comes after it, so that FillCell no
        // longer sees the old cell as selected.
        var oldIndex = _itemSort_Normal.GetIndex(_selectedItemGuid);
        Select(cell._itemGuid);
        _scrollView.Refresh(oldIndex);
        cell.SetSelected(true);
        UpdateButtonState();
    }

    private void Select(ulong guid)
    {
        _selectedItemGuid = guid;
        _uiItemInfo.SetActive(SelectedStack is not null);
        // Without a stack the panel has just been hidden, and its old contents can stay.
        if (SelectedStack is not { } stack) return;

        _uiItemInfo.SetData(guid, stack.ItemId);
        _uiItemInfo.SetRedirection(true);
    }

    private void OnItemDirty()
    {
        // When the selected stack is used up, nothing takes its place until the player chooses
        // again. Otherwise the amount alone is redrawn, as the item is still the same.
        if (SelectedStack is null) Select(0);
        else _uiItemInfo.UpdateAmount();

        // Rebuilt in full, because the keys hold copies of the amounts and stacks may have come or
        // gone.
        RemakeUIList();
        UpdateButtonState();
    }

    [RegistProtoEvent(eMsgID.eMsg_GetItems_SC)]
    private void ProcessGetItemsSc(GetItems_SC reply) => OnItemDirty();

    [RegistProtoEvent(eMsgID.eMsg_ItemAdd_PC)]
    private void ProcessItemAddPc(ItemAdd_PC push) => OnItemDirty();

    [RegistProtoEvent(eMsgID.eMsg_ItemUpdate_PC)]
    private void ProcessItemUpdatePc(ItemUpdate_PC push) => OnItemDirty();

    [RegistProtoEvent(eMsgID.eMsg_ItemDel_PC)]
    private void ProcessItemDelPc(ItemDel_PC push) => OnItemDirty();

    /// <summary>
    /// Reports a refusal and leaves the list alone; the messages handled above redraw it.
    /// </summary>
    [RegistProtoEvent(eMsgID.eMsg_ItemUse_SC)]
    private void ProcessItemUseSc(ItemUse_SC reply) => UIHint.Refused(reply.ErrCode);
}
