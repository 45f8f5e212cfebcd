using LanternDrift.Client.Sdk;
using static LanternDrift.Client.Requests;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The lotteries on offer, the last draw and the history. What a draw gives is up to the server.</summary>
public sealed class LogicGacha : LogicBase<LogicGacha>
{
    /// <summary>The time stamp of the draw before the one whose reply is still to come. It outlasts a lost connection.</summary>
    private ulong? _drawBeforeUnanswered;

    /// <summary>A group is one banner: its single draw, and its multiple draw if it has one.</summary>
    public Dictionary<uint, Pair<Quel_Lottery, Quel_Lottery?>> GachaGroups { get; } = [];

    /// <summary>The visible groups, in the order in which they are shown.</summary>
    public List<uint> GachaGroupIds { get; } = [];

    /// <summary>Newest first; null when the reply had no log.</summary>
    public List<LotteryLogData>? LastPlayLog { get; private set; }

    /// <inheritdoc cref="LastPlayLog"/>
    public List<LotteryLogData>? Logs { get; private set; }

    /// <summary>The play count of the newest draw, by the <c>Group</c> of the lottery's table row.</summary>
    public Dictionary<int, int> GroupPlayCountMap { get; } = [];

    private ulong NewestDraw => Math.Max(Logs?[0].Timestamp ?? 0, LastPlayLog?[0].Timestamp ?? 0);

    private IEnumerable<uint> VisibleGroups =>
        from entry in GachaGroups
        let lottery = entry.Value.first
        where IsGachaVisible(lottery.LotteryId, (int)lottery.CostType1, (int)lottery.CostType2)
        select entry.Key;

    /// <summary>The draws in these entries, newest first; null when there are none.</summary>
    public static List<LotteryLogData>? GetLogDatas(IEnumerable<Quel_Lottery_Log>? logs)
    {
        List<LotteryLogData> draws = [];
        foreach (var entries in (logs ?? []).GroupBy(log => log.Timestamp).OrderByDescending(entries => entries.Key))
        {
            var draw = new LotteryLogData(entries.First()) { PlayCount = entries.Last().PlayCount };
            foreach (var entry in entries.Skip(1))
                draw.AddRewards(entry);

            draws.Add(draw);
        }

        return draws.Count > 0 ? draws : null;
    }

    /// <summary>A cost in jewels is paid from both kinds of diamonds.</summary>
    public static long AmountHeld(eAttrID currency)
    {
        var player = LogicPlayer.Instance;
        return currency == eAttrID.eAttrID_Jewel
            ? player.GetAttr(eAttrID.eAttrID_Diamond) + player.GetAttr(eAttrID.eAttrID_DiamondPaid)
            : player.GetAttr(currency);
    }

    public override void ResetAccountData()
    {
        GachaGroups.Clear();
        GachaGroupIds.Clear();
        GroupPlayCountMap.Clear();
        Logs = null;
        LastPlayLog = null;
        _drawBeforeUnanswered = null;
    }

    public override void RequestNetMsg()
    {
        SendLotteryGetInfoRequest();
        if (_drawBeforeUnanswered is not null) SendLotteryLogRequest();
    }

    public void SendLotteryGetInfoRequest() => Send(new Quel_Lottery_GetInfo_CS());

    public void SendLotteryPlayRequest(uint lotteryId)
    {
        Analytics.GachaPlay(lotteryId);
        _drawBeforeUnanswered = NewestDraw;
        SendLocked(new Quel_Lottery_Play_CS { LotteryId = lotteryId });
    }

    public void SendLotteryLogRequest() => SendLocked(new Quel_Lottery_Log_CS());

    /// <summary>Some show only while the player holds one of their currencies. A cost type of 0 means the row's.</summary>
    public bool IsGachaVisible(uint lotteryId, int cost_type1, int cost_type2)
    {
        if (Row(lotteryId) is not { } row) return false;
        return row.DisplayType == 0
            || Holds(cost_type1 != 0 ? cost_type1 : row.CostType1)
            || Holds(cost_type2 != 0 ? cost_type2 : row.CostType2);
    }

    public bool CheckNeedRefreshGachaVisible() => GachaGroupIds.Count == 0 || GachaGroupIds.Count != VisibleGroups.Count();

    public void RefreshGachaGroupIds()
    {
        // A lottery without a row is never visible.
        GachaGroupIds.Clear();
        GachaGroupIds.AddRange(VisibleGroups.OrderBy(id => Row(GachaGroups[id].first.LotteryId)?.Order));
    }

    public bool TryGetLotteryData(int lotteryIndex, out Pair<Quel_Lottery, Quel_Lottery?> pair)
    {
        pair = default;
        return (uint)lotteryIndex < GachaGroupIds.Count && GachaGroups.TryGetValue(GachaGroupIds[lotteryIndex], out pair);
    }

    private static CDatasetGacha_configData? Row(uint lotteryId) => GameDataManager.GetData<CDatasetGacha_configData>(lotteryId);

    private static bool Holds(int currency) => AmountHeld((eAttrID)currency) != 0;

    private static bool Failed(eErrCode code, string step)
    {
        if (code != eErrCode.eErrCode_Success) Log.Info($"[Z][Net][Gacha] {step} fail , Code: {code.DisplayName()}");
        return code != eErrCode.eErrCode_Success;
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_Lottery_GetInfo_SC)]
    private void ReceiveLotteryGetInfoSc(Quel_Lottery_GetInfo_SC reply)
    {
        if (Failed(reply.ErrCode, "RecvGachaInfo") || reply.LotteryList.Count == 0) return;

        GachaGroups.Clear();
        foreach (var group in reply.LotteryList.GroupBy(lottery => lottery.GroupId))
            GachaGroups[group.Key] = new(group.First(), group.Skip(1).LastOrDefault());
        RefreshGachaGroupIds();
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_Lottery_Play_SC)]
    private void ReceiveLotteryPlaySc(Quel_Lottery_Play_SC reply)
    {
        Release();
        _drawBeforeUnanswered = null;
        UIHint.Refused(reply.ErrCode);
        if (Failed(reply.ErrCode, nameof(ReceiveLotteryPlaySc))) return;

        LastPlayLog = GetLogDatas(reply.LogList);
        if (LastPlayLog is [var newest, ..] && Row(newest.LotteryId) is { } row)
            GroupPlayCountMap[row.Group] = (int)newest.PlayCount;
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_Lottery_Log_SC)]
    private void ReceiveLotteryLogSc(Quel_Lottery_Log_SC reply)
    {
        Release();
        if (Failed(reply.ErrCode, "RecvGachaLogs")) return;

        Logs = GetLogDatas(reply.LogList);
        ShowUnseenFinds();
        if (Logs is null) return;

        GroupPlayCountMap.Clear();
        foreach (var draw in Logs)
        {
            if (Row(draw.LotteryId) is { } row) GroupPlayCountMap.TryAdd(row.Group, (int)draw.PlayCount);
        }
    }

    /// <summary>A lost connection takes the reply to a draw with it, but not what was paid for.</summary>
    private void ShowUnseenFinds()
    {
        if (_drawBeforeUnanswered is not { } before) return;

        _drawBeforeUnanswered = null;
        if (Logs is [var newest, ..] && newest.Timestamp > before) UIReward.ShowReward(newest.Rewards, "label_draw_found");
    }
}
