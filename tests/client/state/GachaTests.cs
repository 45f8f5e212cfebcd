using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class GachaTests : IDisposable
{
    private readonly StateRun _run = new(("gacha_config", """
        {ID: 1, Group: 7, Order: 3}, {ID: 2, Group: 7, Order: 3}, {ID: 4, Group: 8, Order: 2},
        {ID: 5, Group: 9, Order: 1, DisplayType: 1, CostType1: 1027, CostType2: 1028}
        """));

    private static LogicGacha Gacha => LogicGacha.Instance;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Banners_pair_their_first_and_last_lottery_and_stand_in_the_order_of_the_table()
    {
        _run.Deliver(Offer((1, 10), (2, 10), (3, 10), (4, 20), (5, 30), (6, 40)), Offer());

        Assert.Equal([20u, 10], Gacha.GachaGroupIds);
        Assert.True(Gacha.TryGetLotteryData(0, out var single));
        Assert.True(Gacha.TryGetLotteryData(1, out var pair));
        Assert.Equal((null, 1u, 3u), (single.second, pair.first.LotteryId, pair.second!.LotteryId));
        Assert.False(Gacha.TryGetLotteryData(-1, out _) || Gacha.TryGetLotteryData(2, out _));
    }

    [Theory]
    [InlineData(eAttrID.eAttrID_DiamondPaid, true)]
    [InlineData(eAttrID.eAttrID_GachaTicket, true)]
    [InlineData(eAttrID.eAttrID_Gold, false)]
    public void A_banner_for_one_currency_appears_with_it(eAttrID currency, bool appears)
    {
        _run.Deliver(Offer((4, 20), (5, 30)));
        LogicPlayer.Instance.UpdateAttr(currency, 5);
        Assert.Equal(appears, Gacha.CheckNeedRefreshGachaVisible());

        Gacha.RefreshGachaGroupIds();
        Assert.Equal(appears ? [30u, 20] : [20], Gacha.GachaGroupIds);
    }

    [Fact]
    public void Entries_of_one_moment_are_one_draw_and_the_newest_draw_gives_the_count()
    {
        Quel_Lottery_Log[] entries = [Entry(5, 1, 50), Entry(9, 4, 30), Entry(5, 1, 49), Entry(2, 2, 60)];
        _run.Deliver(new Quel_Lottery_Log_SC { LogList = { entries } });
        Assert.Equal(
            [(9ul, 30u, 1), (5, 49, 2), (2, 60, 1)],
            Gacha.Logs!.Select(draw => (draw.Timestamp, draw.PlayCount, draw.Rewards.Count)));
        Assert.Equal(new() { [7] = 49, [8] = 30 }, Gacha.GroupPlayCountMap);

        _run.Deliver(new Quel_Lottery_Play_SC { LogList = { Entry(11, 2, 39) } });
        Assert.Equal(new() { [7] = 39, [8] = 30 }, Gacha.GroupPlayCountMap);
        Assert.Equal((3, 1), (Gacha.Logs!.Count, Gacha.LastPlayLog!.Count));
    }

    [Fact]
    public void What_a_draw_gives_comes_ahead_of_its_reply_and_leaves_the_screen_locked()
    {
        Gacha.SendLotteryPlayRequest(1);
        _run.Deliver(
            new Weapon_Create_SC { WeaponData = new WeaponObj { Guid = 5, Baseid = 1 } },
            new Actor_Create_SC { ActorData = new ActorObj { Guid = 6, Baseid = 2 } });
        Assert.True(UIScreenBlock.IsLock());

        _run.Deliver(new Quel_Lottery_Play_SC { LogList = { Entry(11, 1, 39) } });
        Assert.False(UIScreenBlock.IsLock());
    }

    private static Quel_Lottery_GetInfo_SC Offer(params (uint Id, uint Group)[] lotteries) =>
        new() { LotteryList = { lotteries.Select(each => new Quel_Lottery { LotteryId = each.Id, GroupId = each.Group }) } };

    private static Quel_Lottery_Log Entry(ulong time, uint lottery, uint count) => new()
    {
        Timestamp = time, LotteryId = lottery, PlayCount = count,
        OneGet = { new Quel_Lottery_One_Get { Rewards = { new ItemEx() } } },
    };
}
