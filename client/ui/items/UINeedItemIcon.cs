/*
 * Pairs the need, which is kept in the item cell, with an own count kept here. Setting either one
 * redraws the label and its colour through UpdateOwnAmount, so callers may set them in any order.
 * SetData only passes the item's id to the cell and doesn't redraw that label.
 */
namespace LanternDrift.Client;

/// <summary>A cost: an item cell with "own / need" below it, the own count red when it falls short.</summary>
public class UINeedItemIcon : Component
{
    [Bound] private UIItemIcon _itemIcon = null!;
    [Bound] private Label _textOwnAmount = null!;

    private uint _ownAmount;

    public bool IsEnough => OwnAmount >= NeedAmount;

    public uint NeedAmount
    {
        get => _itemIcon.Amount;
        set
        {
            _itemIcon.Amount = value;
            UpdateOwnAmount();
        }
    }

    public uint OwnAmount
    {
        get => _ownAmount;
        set
        {
            _ownAmount = value;
            UpdateOwnAmount();
        }
    }

    public void SetData(uint baseId) => _itemIcon.SetData(baseId);

    public void ResetAmount()
    {
        _itemIcon.ResetAmount();
        // Comes after the cell's reset, because this setter redraws the label and reads the need
        // back from the cell.
        OwnAmount = 0;
    }

    public virtual void SetRedirection(bool showRedirection) => _itemIcon.SetRedirection(showRedirection);

    protected override void OnCreate() => UpdateOwnAmount();

    private void UpdateOwnAmount()
    {
        var own = UITools.GetColorText($"{OwnAmount}", IsEnough ? GlobalDefine.ColorWhite : GlobalDefine.ColorRed);
        _textOwnAmount.Text = UITools.GetLocalizeText("ui_general_4", own, NeedAmount);
    }
}
