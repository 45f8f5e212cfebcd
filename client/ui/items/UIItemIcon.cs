using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The item cell: picture, frame and amount. A tap opens the item's tip.</summary>
public class UIItemIcon : Component
{
    public delegate void CustomOnClick(uint baseId, ulong guid);

    [Bound] private Button _buttonIcon = null!;
    [Bound] private Label _textAmount = null!;
    [Bound] private Image _imgIcon = null!;
    [Bound] private Image _imgRarity = null!;
    [Bound] private SceneObject _bgGray = null!;
    [Bound] private SceneObject _bgTextGray = null!;
    [Bound] private Label _textGray = null!;

    private string _currentIconPath = "";
    private string _currentRarityPath = "";
    private uint _amount;
    private bool _showRedirection;

    public uint BaseId { get; set; }

    /// <summary>One stack that the player holds, or 0 when the cell stands for the kind.</summary>
    public ulong Guid { get; set; }

    /// <summary>Takes the place of the tip.</summary>
    public CustomOnClick? CustomOnClickFunc { get; set; }

    /// <summary>All that is seen of the cell. While only this is hidden, the cell keeps its place in a row.</summary>
    public SceneObject Face => _buttonIcon.SceneObject;

    public uint Amount
    {
        get => _amount;
        set
        {
            if (_amount == value) return;

            _amount = value;
            UpdateAmount();
        }
    }

    /// <summary>Leaves the amount alone. An item without a row changes nothing.</summary>
    public void SetData(uint baseId, ulong guid = 0)
    {
        if (GameDataManager.GetData<CDatasetItemData>((int)baseId) is not { } item) return;

        SetGray(false, "");
        BaseId = baseId;
        Guid = guid;
        UITools.ChangeRawImage(_imgIcon, ref _currentIconPath, item.Icon);
        SetRarity((eRarity)item.Rarity);
    }

    public void SetData(ItemAmount item)
    {
        SetData(item.Id);
        Amount = item.Count;
    }

    public void SetRarity(eRarity rarity)
    {
        var color = rarity switch
        {
            eRarity.Star2 => "green",
            eRarity.Star3 => "blue",
            eRarity.Star4 => "purple",
            eRarity.Star5 => "orange",
            _ => "white",
        };
        UITools.ChangeRawImage(_imgRarity, ref _currentRarityPath, $"AddressableBundle/Icon/UI/item_base_{color}.png");
    }

    public void ShowAmount(bool setting) => _textAmount.SetActive(setting);

    public void SetGray(bool setting, string? textGray)
    {
        _bgGray.Active = setting;
        _bgTextGray.Active = setting && !string.IsNullOrEmpty(textGray);
        _textGray.Text = textGray ?? "";
    }

    /// <summary>Whether the tip offers the way to where the item is found.</summary>
    public virtual void SetRedirection(bool showRedirection) => _showRedirection = showRedirection;

    public virtual void ResetAmount() => Amount = 0;

    public void OnClickButtonIcon()
    {
        if (CustomOnClickFunc is { } custom) custom(BaseId, Guid);
        else UIItemTip.Open(Guid, BaseId, _showRedirection);
    }

    // The template has the cover off. Doing that here would undo a SetGray that came while the cell was still hidden.
    protected override void OnCreate()
    {
        _buttonIcon.Clicked += OnClickButtonIcon;
        UpdateAmount();
    }

    private void UpdateAmount() => _textAmount.Text = $"{_amount}";
}
