/*
 * Draws the player's value of one attribute, chosen by the template, and the icon of the item
 * record with the same number. Both are redrawn at each AttrUpdate, which the inherited Init also
 * calls.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Any one attribute, with the small icon of the item that has its id.</summary>
public sealed class PlayerCurrency_Common : PlayerCurrency_Base
{
    [Bound] private eAttrID _currencyType = eAttrID.eAttrID_Jewel;
    [Bound] private Label _textAmount = null!;
    [Bound] private Image _rawImageIcon = null!;
    [Bound] private Button? _btnAdd;

    public eAttrID CurrencyType => _currencyType;

    public override bool IsWatching(eAttrID attrId) => attrId == _currencyType;

    public override void AttrUpdate() => UpdateCurrency();

    protected override void OnCreate() => _btnAdd?.Clicked += OnAddCurrency;

    private void OnAddCurrency()
    {
        if (_currencyType == eAttrID.eAttrID_FriendlyNum) Log.Info("[UI][Btn] Add Friendly Points !");
        else if (_currencyType == eAttrID.eAttrID_GachaTicket) Log.Info("[UI][Btn] Add Wafer Points !");
    }

    private void UpdateCurrency()
    {
        _textAmount.Text = $"{LogicPlayer.Instance.GetAttr(_currencyType)}";
        // Without a record or an icon path the amount is still updated, and the image stays as it
        // was.
        if (GameDataManager.GetData<CDatasetItemData>((int)_currencyType)?.Icon.Text is not { } icon) return;

        // Only the file name is changed, not its folders: "A/IC_B" becomes "A/ICS_B". Without a
        // slash, LastIndexOf gives -1, so the name starts at 0.
        var name = icon.LastIndexOf('/') + 1;
        UITools.SetRawImage(_rawImageIcon, icon[..name] + icon[name..].Replace("IC_", "ICS_", StringComparison.Ordinal));
    }
}
