namespace LanternDrift.Client;

/// <summary>A weapon with what its new level does, its element, and its levels before and after.</summary>
public sealed class BoxResultItem : BoxResultRow
{
    [Bound] private Label _textName = null!;
    [Bound] private Label _textDescription = null!;
    [Bound] private Label _textOldLevel = null!;
    [Bound] private Label _textNewLevel = null!;

    /// <summary>One for each element, from element 1 on.</summary>
    [Bound] private List<Image> _imgDmgTypeList = [];

    protected override void Describe(BoxRewardParam reward, CDatasetArsenalData arsenal)
    {
        _textName.Text = UITools.GetLocalizeText(arsenal.Name);
        _textDescription.Text = UITools.GetLocalizeText(arsenal.Description);
        foreach (var (index, image) in _imgDmgTypeList.Index())
            image.SetActive(index == arsenal.DMType - 1);

        var topLevel = LogicWeapon.GetMaxArsenalLv(reward.WeaponBaseId, (int)reward.ArsenalLv);
        _textOldLevel.Text = UITools.GetLocalizeText("ui_general_4", reward.ArsenalLv - 1, topLevel);
        _textNewLevel.Text = UITools.GetLocalizeText("ui_general_4", reward.ArsenalLv, topLevel);
    }
}
