namespace LanternDrift.Client;

/// <summary>A weapon with its new level.</summary>
public sealed class BoxResultItem2 : BoxResultRow
{
    [Bound] private Label _textNewLevel = null!;

    protected override void Describe(BoxRewardParam reward, CDatasetArsenalData arsenal) =>
        _textNewLevel.Text = $"{reward.ArsenalLv}";
}
