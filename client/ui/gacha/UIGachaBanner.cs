/*
 * Fills a banner's labels and key item widgets from a configuration row and an end time. The
 * SetData that takes an id looks up the row and hands it to the other, which does the work and
 * calls SetTime for the time label. Each key item is resolved to a weapon or an actor, whose name
 * and rarity its widget shows.
 */
namespace LanternDrift.Client;

/// <summary>The root of a banner that has a template of its own. It names the finds that the pool favours.</summary>
public sealed class UIGachaBanner : Component
{
    [Bound] private Label _textType = null!;
    [Bound] private Label _textTitle = null!;
    [Bound] private Label _textSubTitle = null!;
    [Bound] private Label _testDescription = null!;
    [Bound] private Label _textTime = null!;

    /// <summary>One for each of the row's key items.</summary>
    [Bound] private List<UIRarity> _uiRarities = [];

    public void SetData(int gachaConfigId, long endTime) =>
        SetData(GameDataManager.GetData<CDatasetGacha_configData>(gachaConfigId), endTime);

    public void SetData(CDatasetGacha_configData? config, long endTime)
    {
        // Without a row the banner keeps what it showed before, its time included.
        if (config is not { } row) return;

        _textType.Text = UITools.GetLocalizeText((ePoolType)row.Type switch
        {
            ePoolType.Event => "ui_gacha_33",
            ePoolType.Daily => "ui_gacha_35",
            _ => "ui_gacha_34",
        });
        _textTitle.Text = UITools.GetLocalizeText(row.Name);
        _textSubTitle.Text = UITools.GetLocalizeText(row.Subtitle);
        _testDescription.Text = UITools.GetLocalizeText(row.Description);
        SetTime(endTime);

        // Zip stops at the shorter side: with three widgets and two key items, the third widget is
        // left as it is.
        foreach (var (widget, itemID) in _uiRarities.Zip(row.KeyItem))
            ShowKeyItem(widget, itemID);
    }

    /// <param name="endTime">In seconds since the epoch; 0 for a pool without an end.</param>
    public void SetTime(long endTime)
    {
        // An end of 0 hides the label, a past end shows only the text of TimeLeftText, and an end
        // still to come adds a second line with the local time.
        var isStillToEnd = endTime != 0 && !LotteryExtension.IsOver(endTime);
        _textTime.SetActive(endTime != 0);
        _textTime.Text = LotteryExtension.TimeLeftText(endTime);
        if (isStillToEnd) _textTime.Text += $"\n EndTime: {LotteryExtension.LocalTimeText(endTime)}";
    }

    private static void ShowKeyItem(UIRarity widget, int itemID)
    {
        if (GameDataManager.GetData<CDatasetItemData>(itemID) is not { } item) return;

        if (item.Weapon() is { } weapon) Show(weapon.Name, weapon.Rarity);
        else if (item.Actor() is { } actor) Show(actor.Name, actor.Rarity);

        void Show(string nameKey, int rarity)
        {
            widget.SetName(UITools.GetLocalizeText(nameKey));
            widget.SetRarity(rarity);
        }
    }
}
