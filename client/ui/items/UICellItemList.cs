/*
 * Shows a stack's icon and amount, and on a click hands itself to the callback, which can then
 * read the guid and mark the cell. SetData leaves the selected and new marks as they were.
 */
namespace LanternDrift.Client;

/// <summary>One stack in the bag's grid.</summary>
public sealed class UICellItemList : Component
{
    [Bound] private UIItemIcon _uiItemIcon = null!;
    [Bound] private Graphic _imgSelected = null!;
    [Bound] private Graphic _imgNew = null!;
    [Bound] private Button _btnClick = null!;

    private Action<UICellItemList>? _onClicked;

    public ulong _itemGuid { get; private set; }

    public uint _itemBaseId { get; private set; }

    public void SetData(ulong guid, uint baseId, uint amount, Action<UICellItemList>? onClicked)
    {
        _itemGuid = guid;
        _itemBaseId = baseId;
        _onClicked = onClicked;
        _uiItemIcon.SetData(new ItemAmount(baseId, amount));
    }

    public void SetSelected(bool selected) => _imgSelected.SetActive(selected);

    public void SetNew(bool isNew) => _imgNew.SetActive(isNew);

    /// <summary>
    /// Reads the callback at the click, so a cell that is filled again calls the latest one.
    /// </summary>
    protected override void OnCreate() => _btnClick.Clicked += () => _onClicked?.Invoke(this);
}
