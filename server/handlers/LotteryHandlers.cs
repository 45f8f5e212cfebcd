namespace LanternDrift.Server;

internal static class LotteryHandlers
{
    private const int PullsKept = 100;

    public static void AddTo(Routes routes)
    {
        routes.Read<Quel_Lottery_GetInfo_CS>((turn, _) => List(turn));
        routes.On<Quel_Lottery_Play_CS>(Pull);
        routes.Read<Quel_Lottery_Log_CS>((turn, _) =>
            new Quel_Lottery_Log_SC { ErrCode = eErrCode_Success, LogList = { turn.Player.Pulls.Select(ToMessage) } });
    }

    /// <summary>The client takes a group's first lottery for its single draw.</summary>
    private static Quel_Lottery_GetInfo_SC List(Turn turn) => new()
    {
        ErrCode = eErrCode_Success,
        LotteryList = { turn.Tables.All<CDatasetGacha_configData>().OrderBy(row => (row.Group, row.Times)).Select(ToMessage) },
    };

    private static Quel_Lottery_Play_SC Pull(Turn turn, Quel_Lottery_Play_CS request)
    {
        var player = turn.Player;
        var row = turn.Tables.Find<CDatasetGacha_configData>(request.LotteryId)
            ?? throw new Refusal(eErrCode_Lottery_NoLotteryID);
        var canPayFirst = row.CostType1 != 0 && player.Amount(row.CostType1) >= row.CostCount1;
        if (canPayFirst || row.CostType2 == 0) turn.Pay(row.CostType1, row.CostCount1, eErrCode_Lottery_LakeCost);
        else turn.Pay(row.CostType2, row.CostCount2, eErrCode_Lottery_LakeCost);

        var rewards = Draw(turn, row).ConvertAll(drawn => turn.Grant(drawn.ItemId, drawn.Amount));
        turn.Count(Deed.Draw, count: rewards.Count);

        // The client joins log entries of the same second into one pull.
        var time = Math.Max(turn.Now, (player.Pulls.LastOrDefault()?.Time ?? 0) + 1);
        var pull = new SavedPull(time, row.ID, player.DrawsToGuarantee[row.Group], [.. rewards]);
        player.Pulls.Add(pull);
        ForgetOldPulls(turn);
        return new Quel_Lottery_Play_SC { ErrCode = eErrCode_Success, LogList = { ToMessage(pull) } };
    }

    /// <summary>Each group's newest pull stays, however old: the client reads the way to the guarantee from it.</summary>
    private static void ForgetOldPulls(Turn turn)
    {
        var pulls = turn.Player.Pulls;
        var newestOfGroups = pulls
            .GroupBy(pull => turn.Tables.Find<CDatasetGacha_configData>(pull.LotteryId)?.Group)
            .Select(group => group.Last());
        var kept = pulls.TakeLast(PullsKept).Concat(newestOfGroups).ToHashSet();
        pulls.RemoveAll(pull => !kept.Contains(pull));
    }

    /// <summary>Draws by the weights that the odds page shows, and keeps the lottery's two promises.</summary>
    private static List<Reward> Draw(Turn turn, CDatasetGacha_configData row)
    {
        var drop = turn.Tables.Get<CDatasetDropData>(turn.Tables.Get<CDatasetDrop_groupData>(row.Drop[0]).RandomDropID[0]);
        var entries = drop.Entries();
        var wholeWay = row.GuaranteeItemId == 0 ? 0 : row.GuaranteeCount1 + row.GuaranteeCount2;
        var left = turn.Player.DrawsToGuarantee.GetValueOrDefault(row.Group, wholeWay);
        bool IsRare(Reward entry) => entry.ItemId == row.GuaranteeItemId || row.GuaranteeItemId_small.Contains(entry.ItemId);

        List<Reward> drawn = [];
        for (var draw = 1; draw <= row.Times; draw++)
        {
            var isLastOfSeveral = draw == row.Times && row.Times > 1;
            var owesRare = isLastOfSeveral && !row.GuaranteeItemId_small.IsEmpty && !drawn.Exists(IsRare);
            var isWayDone = wholeWay > 0 && left <= 1;
            var entry = isWayDone
                ? new Reward(row.GuaranteeItemId, 1)
                : turn.Pick(entries, drop.Weights, owesRare ? IsRare : null);
            left = entry.ItemId == row.GuaranteeItemId ? wholeWay : Math.Max(0, left - 1);
            drawn.Add(entry);
        }

        turn.Player.DrawsToGuarantee[row.Group] = left;
        return drawn;
    }

    private static Quel_Lottery ToMessage(CDatasetGacha_configData row) => new()
    {
        LotteryId = (uint)row.ID,
        GroupId = (uint)row.Group,
        TypeId = (uint)row.Type,
        CostType1 = (uint)row.CostType1,
        CostCount1 = (uint)row.CostCount1,
        CostType2 = (uint)row.CostType2,
        CostCount2 = (uint)row.CostCount2,
        Times = (uint)row.Times,
        BeginTime = 0,
        EndTime = 0,
        UilastTime = 0,
        GuaranteeItemId = (uint)row.GuaranteeItemId,
        GuaranteeCount1 = (uint)row.GuaranteeCount1,
        GuaranteeCount2 = (uint)row.GuaranteeCount2,
    };

    private static Quel_Lottery_Log ToMessage(SavedPull pull) => new()
    {
        Timestamp = (ulong)pull.Time,
        LotteryId = (uint)pull.LotteryId,
        PlayCount = (uint)pull.DrawsToGuarantee,
        OneGet = { pull.Rewards.ToMessages().Select(reward => new Quel_Lottery_One_Get { Rewards = { reward } }) },
    };
}
