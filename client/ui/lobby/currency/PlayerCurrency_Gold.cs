/*
 * Writes the player's gold into a label, read afresh from LogicPlayer at each AttrUpdate, which
 * the inherited Init also calls for the first drawing.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

public sealed class PlayerCurrency_Gold : PlayerCurrency_Base
{
    [Bound] private Label _textGold = null!;
    [Bound] private Button? _btnAddGold;

    public override bool IsWatching(eAttrID attrId) => attrId == eAttrID.eAttrID_Gold;

    public override void AttrUpdate() => UpdateGold();

    protected override void OnCreate() => _btnAddGold?.Clicked += static () => Log.Info(nameof(_btnAddGold));

    private void UpdateGold() => _textGold.Text = $"{LogicPlayer.Instance.GetAttr(eAttrID.eAttrID_Gold)}";
}
