namespace LanternDrift.Client;

/// <summary>What a section costs, on a button that sets out for it.</summary>
public static class SectionPrice
{
    private static readonly Color _tooDear = new(1, 0, 0, 1);

    public static void Draw(CDatasetStage_sectionData section, Image icon, Label amount)
    {
        if (GameDataManager.GetData<CDatasetItemData>(section.CostItem) is not { } item) return;

        UITools.SetRawImage(icon, item.Icon, hideWhenFailed: true);
        amount.Text = $"{section.CostCount}";
    }

    /// <summary>
    /// Red while the player can't pay. Energy comes back with time, and no message tells of it: ask in each frame.
    /// </summary>
    public static Color ColourOf(CDatasetStage_sectionData section, Color usual) =>
        LogicWorld.CanPay(section) ? usual : _tooDear;
}
