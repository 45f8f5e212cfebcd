/*
 * Fills the two pull buttons from the lotteries in _curLottery and sends a draw when one is
 * pressed. UpdateCostInfos renews hint, buttons and banner together, while UpdateCostButtons can
 * be called alone after amounts have changed. A press looks the pair up by LotteryIndex, keeps the
 * lottery for PullAgain and goes through DoPull. Display and press both rely on CheckCostEnough,
 * so the colour of a cost agrees with what a press allows.
 */
using static LanternDrift.Records.GlobalEnum;
using Lotteries = LanternDrift.Client.Pair<Msg.Quel_Lottery, Msg.Quel_Lottery?>;

namespace LanternDrift.Client;

// The two pull buttons: what they cost, and what a press does. A lottery takes its first currency, or else its second.
public sealed partial class UIGacha
{
    [Bound] private Button _btnOnePull = null!;
    [Bound] private Label _textOnePull = null!;
    [Bound] private Label _textOnePullCost = null!;
    [Bound] private Image _rawImgOnePull = null!;

    [Bound] private Button _btnTenPulls = null!;
    [Bound] private Label _textTenPulls = null!;
    [Bound] private Label _textTenPullCost = null!;
    [Bound] private Image _rawImgTenPull = null!;

    [Bound] private Label _textPullHint = null!;
    [Bound] private Color _colorCostTextDefault = new(1, 1, 1, 1);
    [Bound] private Color _colorCostTextNotEngough = new(1, 0.1960784f, 0.1960784f, 1);

    private bool _isExpired;

    /// <summary>
    /// Set by each press that finds a lottery, even if DoPull then only reports a shortage.
    /// PullAgain and the play-again button of the rewards go by it.
    /// </summary>
    public Quel_Lottery? LastPlayLottery { get; private set; }

    /// <summary>An item without a row is never enough.</summary>
    public static bool CheckCostEnough(uint costType, uint costCount, out long held)
    {
        held = 0;
        if (GameDataManager.GetData<CDatasetItemData>(costType) is null) return false;

        // The item's number serves as the attribute's ID here. A cost of 0 is enough even with
        // nothing held.
        held = LogicGacha.AmountHeld((eAttrID)costType);
        return held >= costCount;
    }

    public static bool CheckAllCostEnough(Quel_Lottery? lottery, out long held)
    {
        held = 0;
        if (lottery is null) return false;

        // The second currency is checked only if the first falls short, and held then belongs to
        // the second. If 4 of 10 and 120 of 300 are held, the result is false and held is 120.
        return CheckCostEnough(lottery.CostType1, lottery.CostCount1, out held)
            || CheckCostEnough(lottery.CostType2, lottery.CostCount2, out held);
    }

    public static void DoPull(Quel_Lottery lottery)
    {
        if (CheckAllCostEnough(lottery, out _))
        {
            // The request names only the lottery, not the currency that was found to be enough.
            Gacha.SendLotteryPlayRequest(lottery.LotteryId);
            return;
        }

        // Names the second currency, the last one tried. The fallback is a text key, like the
        // name, since both are localized below.
        var shortage = GameDataManager.GetData<CDatasetItemData>(lottery.CostType2)?.Name.Text ?? "item_1028";
        var message = UITools.GetLocalizeText("ui_gacha_16", UITools.GetLocalizeText(shortage));
        UIConfirm.Open(null, null, message, UITools.GetLocalizeText("ui_gacha_17"), "", "");
    }

    public void PullAgain()
    {
        if (LastPlayLottery is { } lottery) DoPull(lottery);
    }

    /// <summary>A pool with one lottery has only the right button.</summary>
    public void UpdateCostButtons()
    {
        // In a pair, the first lottery belongs to the left button and the second to the right. A
        // lone lottery is the first, yet goes to the right.
        var first = _curLottery.first;
        var second = _curLottery.second;
        _btnOnePull.SetActive(second is not null);
        _btnTenPulls.SetActive(first is not null);
        if (second is not null) UpdateCostButton(first, _textOnePull, _textOnePullCost, _rawImgOnePull);
        UpdateCostButton(second ?? first, _textTenPulls, _textTenPullCost, _rawImgTenPull);

        if (!_isExpired) return;

        // Has to come last, as UpdateCostButton has just written its own text into these labels.
        _textOnePull.Text = "Expired";
        _textTenPulls.Text = "Expired";
    }

    private void UpdateCostInfos(Lotteries pair, bool expired)
    {
        // Stored before UpdateCostButtons runs, which reads it to choose the labels.
        _isExpired = expired;
        _btnOnePull.Interactable = !expired;
        _btnTenPulls.Interactable = !expired;
        UpdatePullHint();
        UpdateCostButtons();
        if (pair.first.Row() is { } row) UpdateBannerInfo(row, (long)pair.first.EndTime);
    }

    private void UpdateCostButton(Quel_Lottery? lottery, Label label, Label costText, Image costPicture)
    {
        if (lottery is null) return;

        label.Text = ShowCost(lottery, costText, costPicture)
            ? UITools.GetLocalizeText("ui_gacha_4", lottery.Times)
            : $"No Item: {(lottery.CostType2 != 0 ? lottery.CostType2 : lottery.CostType1)}";
    }

    /// <summary>Shows what the lottery would take now. False when that has no row.</summary>
    private bool ShowCost(Quel_Lottery lottery, Label costText, Image costPicture)
    {
        // If the first currency isn't enough, the second is shown whether or not it is, so a
        // shortage appears as the second's amount in the warning colour.
        var takesFirst = CheckCostEnough(lottery.CostType1, lottery.CostCount1, out _);
        var (type, count) = takesFirst ? (lottery.CostType1, lottery.CostCount1) : (lottery.CostType2, lottery.CostCount2);
        if (GameDataManager.GetData<CDatasetItemData>(type) is not { } currency)
        {
            // Only the second currency can get here, since a first that is enough has a row. The
            // first's amount is shown instead, in the warning colour because it is short, and the
            // picture stays as it was.
            ShowAmount(costText, lottery.CostType1, lottery.CostCount1);
            return false;
        }

        ShowAmount(costText, type, count);
        UITools.SetRawImage(costPicture, currency.Icon);
        return true;
    }

    private void ShowAmount(Label costText, uint type, uint count)
    {
        costText.Text = $"x {count}";
        costText.Color = CheckCostEnough(type, count, out _) ? _colorCostTextDefault : _colorCostTextNotEngough;
    }

    private void UpdatePullHint()
    {
        // A group is chosen, but no lottery in it can be played.
        var isClosed = _chosenGroup is not null && LotteryIndex < 0;
        // The first lottery's hint wins; the second's is used only when the first has none.
        _textPullHint.Text = isClosed
            ? UITools.GetLocalizeText("label_draw_closed")
            : PullHint(_curLottery.first) ?? PullHint(_curLottery.second) ?? "";
    }

    /// <summary>How many draws are left until the pool keeps its promise. Null for a lottery without such a text.</summary>
    private static string? PullHint(Quel_Lottery? lottery)
    {
        if (lottery.Row() is not { } row || string.IsNullOrEmpty(row.Bouns)) return null;
        // A key without an entry gives null, not a bare key on screen, and lets the other
        // lottery's hint have its turn.
        if (GameDataManager.GetData<CDatasetText_chinesetraditionalData>(row.Bouns.Text) is null) return null;

        // A group without an entry in the map gets the full count, the sum of both guarantees.
        var drawsLeft = Gacha.GroupPlayCountMap.GetValueOrDefault(row.Group, row.GuaranteeCount1 + row.GuaranteeCount2);
        return UITools.GetLocalizeText(row.Bouns, drawsLeft);
    }

    private void PlayOnePull()
    {
        if (Gacha.TryGetLotteryData(LotteryIndex, out var pair)) Play(pair.first);
    }

    private void PlayTenPulls()
    {
        // The same choice as in UpdateCostButtons, so a press plays the lottery whose cost the
        // button shows.
        if (Gacha.TryGetLotteryData(LotteryIndex, out var pair)) Play(pair.second ?? pair.first);
    }

    private void Play(Quel_Lottery lottery)
    {
        LastPlayLottery = lottery;
        DoPull(lottery);
    }
}
