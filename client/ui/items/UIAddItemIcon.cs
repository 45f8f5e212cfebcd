namespace LanternDrift.Client;

/// <summary>An item cell from whose stack the player picks units, by tap or hold, and gives them back.</summary>
public sealed class UIAddItemIcon : Component
{
    public delegate bool CheckSelectValid(uint baseId, uint selectAmount);

    public delegate void OnSelectChange(uint baseId, uint selectAmount);

    [Bound] private UIItemIcon _itemIcon = null!;
    [Bound] private Label _textSelectAmount = null!;
    [Bound] private SceneObject _bgSelected = null!;
    [Bound] private SceneObject _bgDec = null!;
    [Bound] private Button _buttonDec = null!;
    [Bound] private LongPressEffect _longPressEffectAdd = null!;
    [Bound] private LongPressEffect _longPressEffectDec = null!;

    private uint _selectAmount;

    /// <summary>Is asked with the count that one more unit would make, and may refuse it.</summary>
    public CheckSelectValid? DoCheckSelectValid { get; set; }

    public OnSelectChange? DoOnSelectChange { get; set; }

    public uint BaseId => _itemIcon.BaseId;

    /// <summary>What is left to pick.</summary>
    public uint Amount
    {
        get => _itemIcon.Amount;
        set => _itemIcon.Amount = value;
    }

    /// <summary>What is picked. A change is told to <see cref="DoOnSelectChange"/>.</summary>
    public uint SelectAmount
    {
        get => _selectAmount;
        set
        {
            if (_selectAmount == value) return;

            _selectAmount = value;
            UpdateSelectAmount(notify: true);
        }
    }

    public void SetData(uint baseId) => _itemIcon.SetData(baseId);

    public void SetGray(bool setting) => _itemIcon.SetGray(setting, "");

    /// <summary>Nothing left and nothing picked. Nobody is told.</summary>
    public void ResetAmount()
    {
        _itemIcon.ResetAmount();
        _selectAmount = 0;
        UpdateSelectAmount(notify: false);
    }

    protected override void OnCreate()
    {
        _itemIcon.CustomOnClickFunc = (_, _) => AddOne();
        _buttonDec.Clicked += DecreaseOne;
        _longPressEffectAdd.OnHoldingTrigger += AddOne;
        _longPressEffectDec.OnHoldingTrigger += DecreaseOne;
        UpdateSelectAmount(notify: false);
    }

    private void AddOne()
    {
        if (Amount == 0) return;
        if (DoCheckSelectValid is { } isValid && !isValid(BaseId, SelectAmount + 1)) return;

        Amount--;
        SelectAmount++;
    }

    private void DecreaseOne()
    {
        if (SelectAmount == 0) return;

        SelectAmount--;
        Amount++;
    }

    private void UpdateSelectAmount(bool notify)
    {
        _textSelectAmount.Text = $"{_selectAmount}";
        _bgSelected.Active = _selectAmount != 0;
        _bgDec.Active = _selectAmount != 0;
        if (notify) DoOnSelectChange?.Invoke(BaseId, _selectAmount);
    }
}
