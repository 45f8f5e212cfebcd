/*
 * Lets the player pick a count between a minimum and the owned amount, then sends it to LogicItem.
 * SetData must run first, since it stores the guid and reads the stack, the limits and the item's
 * yield. Buttons, long presses and typing all end in Choose, which clamps the count and redraws
 * the field and the preview. OnConfirm looks the stack up again before it sends.
 */
namespace LanternDrift.Client;

/// <summary>Asks how many of a stack to use, and shows what so many would give.</summary>
public sealed class UIItemUse : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIItem/UIItemUse" + Template.Extension;

    [Bound] private UIItemIcon _uiItemIcon = null!;
    [Bound] private Label _textItemName = null!;
    [Bound] private Label _textOwn = null!;
    [Bound] private TextField _inputFieldUseCount = null!;
    [Bound] private Button _btnClose = null!;
    [Bound] private Button _btnReturn = null!;
    [Bound] private Button _btnConfirm = null!;
    [Bound] private Button _btnMin = null!;
    [Bound] private Button _btnMax = null!;
    [Bound] private Button _btnDec = null!;
    [Bound] private Button _btnAdd = null!;
    [Bound] private LongPressEffect _longPressEffectDec = null!;
    [Bound] private LongPressEffect _longPressEffectAdd = null!;
    [Bound] private SceneObject _bgObtainItem = null!;

    /// <summary>The template gives the first one, and more are copied from it.</summary>
    [Bound] private List<UIItemIcon> _obtainItemList = [];

    private ulong _guid;
    private uint _ownAmount;
    private uint _useAmount;
    private uint _minAmount;

    /// <summary>What one unit gives.</summary>
    private List<ItemAmount> _obtainItems = [];

    /// <summary>
    /// Looked up by guid at each read, so the dialog never holds on to an old stack object. It may
    /// be null, and both SetData and OnConfirm stop then.
    /// </summary>
    private ItemObj? Stack => LogicItem.Instance.DataMgr.GetByGuid(_guid);

    public static void Open(ulong guid) => UIManager.OpenUIPanel<UIItemUse>(Address, dialog => dialog.SetData(guid));

    /// <summary>
    /// False for a null stack, for an item without a data record, and for one whose UseVar is 0.
    /// </summary>
    public static bool CanUse(ItemObj? stack) =>
        stack is not null && GameDataManager.GetData<CDatasetItemData>(stack.ItemId) is { UseVar: not 0 };

    public void SetData(ulong guid)
    {
        _guid = guid;
        _ownAmount = 0;
        if (Stack is not { } stack) return;

        _ownAmount = stack.Amount;
        // The lower limit must not pass the owned amount: owning 7 gives 1, owning 0 gives 0.
        _minAmount = Math.Min(1, _ownAmount);
        _useAmount = _minAmount;
        UpdateItemData(stack);
        UpdateUseCount();
        UpdateOwnCount();
    }

    protected override void OnCreate()
    {
        _uiItemIcon.ShowAmount(false);
        _btnClose.Clicked += Close;
        _btnReturn.Clicked += Close;
        _btnConfirm.Clicked += OnConfirm;
        _btnMin.Clicked += () => Choose(_minAmount);
        _btnMax.Clicked += () => Choose(_ownAmount);
        _btnDec.Clicked += ChooseOneLess;
        _btnAdd.Clicked += ChooseOneMore;
        _longPressEffectDec.OnHoldingTrigger += ChooseOneLess;
        _longPressEffectAdd.OnHoldingTrigger += ChooseOneMore;
        _inputFieldUseCount.Changed += OnTyped;
        // Puts the chosen number back when editing ends, as OnTyped may have left the field empty.
        _inputFieldUseCount.EditEnded += _ => UpdateUseCount();
    }

    /// <summary>
    /// Reads the same stack afresh after a new login, which also sets the chosen count back to the
    /// minimum.
    /// </summary>
    protected override void OnLoggedInAgain() => SetData(_guid);

    /// <summary>
    /// The long literal makes this signed arithmetic. From 0 it gives -1, which Choose can clamp,
    /// where uint would wrap round to 4294967295.
    /// </summary>
    private void ChooseOneLess() => Choose(_useAmount - 1L);

    private void ChooseOneMore() => Choose(_useAmount + 1L);

    private void Choose(long amount)
    {
        // Clamps while still in long, so the cast gets a value that fits. With a minimum of 1 and
        // 5 owned, 9 becomes 5 and -1 becomes 1.
        _useAmount = (uint)Math.Max(_minAmount, Math.Min(amount, _ownAmount));
        UpdateUseCount();
    }

    private void OnTyped(string text)
    {
        // Text that isn't a number, or is too long for a long, counts as 0 and so ends at the
        // minimum.
        Choose(long.TryParse(text, out var amount) ? amount : 0);

        // An emptied field stays empty for now. Otherwise a 1 would stand before whatever the player types next.
        if (text == "") _inputFieldUseCount.SetSilently("");
    }

    private void UpdateItemData(ItemObj stack)
    {
        if (GameDataManager.GetData<CDatasetItemData>(stack.ItemId) is not { } item) return;

        _uiItemIcon.SetData(new ItemAmount(stack.ItemId, stack.Amount));
        _textItemName.Text = UITools.GetLocalizeText(item.Name);
        _obtainItems = [.. ItemAmount.Pairs(item.TransformItem, item.TransformCount)];
    }

    private void UpdateUseCount()
    {
        // Set silently because this also runs inside OnTyped, which handles the field's Changed
        // event.
        _inputFieldUseCount.SetSilently($"{_useAmount}");
        UpdateObtain();
    }

    private void UpdateOwnCount() => _textOwn.Text = UITools.GetLocalizeText("ui_general_4", "", _ownAmount);

    private void UpdateObtain()
    {
        _bgObtainItem.Active = _obtainItems.Count > 0;
        // The list needs at least one cell, since the first is the pattern for the copies. Cells
        // are added but not removed, so a later, shorter yield reuses them.
        var first = _obtainItemList[0];
        while (_obtainItemList.Count < _obtainItems.Count)
            _obtainItemList.Add(first.Copy(first.SceneObject.Parent));

        _obtainItemList.ShowFirst(_obtainItems.Count);
        // Zip stops at the shorter list, so surplus cells get no data. A unit that gives 2 of
        // something shows 10 for a chosen count of 5.
        foreach (var (cell, each) in _obtainItemList.Zip(_obtainItems))
            cell.SetData(each with { Count = each.Count * _useAmount });
    }

    private void OnConfirm()
    {
        // A push may have taken from the stack since the dialog opened.
        if (Stack is not { Amount: > 0 } stack || stack.Amount < _useAmount || !CanUse(stack)) return;

        LogicItem.Instance.SendItemUse(_guid, _useAmount);
        Close();
    }
}
