/*
 * Shows an item's icon, name and amount, where SetData fixes the item once and the panel then sets
 * Amount whenever the choice changes.
 */
namespace LanternDrift.Client;

/// <summary>One kind of item that taking apart brings, and how many of it.</summary>
public sealed class RecycleToItem : Component
{
    [Bound] private Image _imgIcon = null!;
    [Bound] private Label _textName = null!;
    [Bound] private Label _textAmount = null!;

    private uint _itemBaseId;
    private uint _amount;

    public uint ItemBaseId => _itemBaseId;

    public uint Amount
    {
        get => _amount;
        set
        {
            _amount = value;
            DrawAmount();
        }
    }

    public void SetData(uint itemBaseId)
    {
        _itemBaseId = itemBaseId;
        // The id is stored even when the item has no row, so the panel can still look up an amount
        // by it.
        if (GameDataManager.GetData<CDatasetItemData>(itemBaseId) is not { } row) return;

        UITools.SetRawImage(_imgIcon, row.Icon, hideWhenFailed: true);
        _textName.Text = UITools.GetLocalizeText(row.Name);
        _textName.Color = UITools.GetRarityColor(row.Rarity);
        // Shows 0 until an amount has been set.
        DrawAmount();
    }

    private void DrawAmount() => _textAmount.Text = $"{_amount}";
}
