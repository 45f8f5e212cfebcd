/*
 * Adds up two attributes in one label. IsWatching must accept both, or a change to one of them
 * would leave the sum stale. Each redraw reads both again, so it doesn't matter which one changed.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The earned and the paid diamonds as one amount.</summary>
public sealed class PlayerCurrency_Diamond : PlayerCurrency_Base
{
    [Bound] private Label _textDiamond = null!;
    [Bound] private Button? _btnAddDiamond;

    public override bool IsWatching(eAttrID attrId) => attrId is eAttrID.eAttrID_Diamond or eAttrID.eAttrID_DiamondPaid;

    public override void AttrUpdate() => UpdateDiamond();

    protected override void OnCreate() => _btnAddDiamond?.Clicked += static () => Log.Info(nameof(_btnAddDiamond));

    private void UpdateDiamond()
    {
        var player = LogicPlayer.Instance;
        _textDiamond.Text = $"{player.GetAttr(eAttrID.eAttrID_Diamond) + player.GetAttr(eAttrID.eAttrID_DiamondPaid)}";
    }
}
