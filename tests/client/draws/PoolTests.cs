using static LanternDrift.Tests.Draws;

namespace LanternDrift.Tests;

public sealed class PoolTests
{
    [Theory]
    [InlineData(10, 0, 0, "x 10", true)]
    [InlineData(9, 1000, 500, "x 1500", true)]
    [InlineData(9, 1000, 499, "x 1500", false)]
    public void A_draw_costs_tickets_or_else_both_kinds_of_diamonds(int tickets, int diamonds, int paid, string cost, bool draws)
    {
        using var game = AtThePools(tickets, diamonds, paid);
        var costText = Hand.Find<Label>("UIGacha/ButtonDraw/Cost");
        Assert.Equal((cost, !draws), (costText.Text, costText.Color.R == 1));

        game.Choose("UIGacha/ButtonDraw");

        Assert.Equal(draws ? [4u] : [], game.Sent<Quel_Lottery_Play_CS>().Select(request => request.LotteryId));
        Assert.Equal(draws, game.Logged("event gacha_play"));
        Assert.Equal(!draws, Hand.Texts().Contains("Not enough yet"));
    }

    [Fact]
    public void A_pool_with_one_lottery_has_one_button_and_a_pool_for_tickets_leaves_with_the_last_ticket()
    {
        using var game = AtThePools(tickets: 5);
        Assert.Equal(4, Hand.Find<RecyclingList>("PoolList").Count);

        game.ChoosePool(BeginnerPool);
        Assert.Equal(["Draw ×10", "x 5"], TextsOf("Pulls"));
        game.Choose("UIGacha/ButtonDraw");

        Assert.Equal(5u, Assert.Single(game.Sent<Quel_Lottery_Play_CS>()).LotteryId);
        Assert.Equal((3, BeginnerPool), (Hand.Find<RecyclingList>("PoolList").Count, Draws.Screen.LotteryIndex));
    }

    [Fact]
    public void When_the_chosen_pool_leaves_with_its_tickets_nothing_can_be_drawn_until_the_player_chooses()
    {
        using var game = AtThePools(tickets: 2, diamonds: 9999);
        game.ChoosePool(TicketPool);
        game.Choose("UIGacha/ButtonDrawOne");
        game.SkipToCards();
        game.PressKeys(Key.Escape);
        game.Rest();
        Assert.Equal(["This draw is closed for now. Choose another."], TextsOf("Pulls"));

        game.ChoosePool(RegularPool);
        Assert.Contains("x 1500", TextsOf("Pulls"));

        game.Server.ChangePlayer(player => player.SetAmount(Tickets, 9));
        game.Settle();
        Assert.Equal((4, RegularPool), (Hand.Find<RecyclingList>("PoolList").Count, Draws.Screen.LotteryIndex));
    }

    [Fact]
    public void Only_the_banner_of_the_chosen_pool_shows_however_quickly_the_player_chooses()
    {
        using var game = AtThePools();
        Assert.Contains("Last Lighthouse", TextsOf("Banners"));

        Draws.Screen.ChangeLottery(RegularPool);
        Draws.Screen.ChangeLottery(EventPool);
        Draws.Screen.ChangeLottery(RegularPool);
        game.StepSeconds(1);

        Assert.Empty(Hand.Find("OwnBanner").Children);
        Assert.Equal(["Regular draw", "One Call into the Mist", "Hallorn answers within 60 draws"], TextsOf("Banners")[..3]);
        Assert.Contains("Draws until Hallorn, at most: 60", TextsOf("Pulls"));
    }

    [Fact]
    public void An_expired_pool_shows_its_own_banner_and_costs_and_time_goes_by_the_servers_clock()
    {
        using var game = AtThePools();
        var now = (ulong)MainSystem.Instance!.GetServerTime() + 3 * 86400;
        var lotteries = LogicGacha.Instance.GachaGroups.Values.Select(pair => pair.first.Clone()).ToList();
        lotteries.ForEach(lottery => lottery.EndTime = lottery.LotteryId == 5 ? now - 1 : now + 86400 + 7300);
        MainSystem.Instance.SetServerTime(now);
        game.Faults.Push(new Quel_Lottery_GetInfo_SC { LotteryList = { lotteries } });
        game.StepSeconds(0.3f);
        Assert.StartsWith("01 Day(s) 02 Hour(s)\n EndTime: ", TextsOf("Banners")[^1]);

        game.ChoosePool(BeginnerPool);
        game.Faults.Push(new PlayerInfoUpdate_SC());
        game.Choose("UIGacha/ButtonDraw");

        Assert.Equal(["Expired", "x 5"], TextsOf("Pulls"));
        Assert.Equal(("Beginner's Explore", "0 Day(s) 0 Hour(s)"), (TextsOf("Banners")[0], TextsOf("Banners")[^1]));
        Assert.Empty(game.Sent<Quel_Lottery_Play_CS>());
    }

    [Fact]
    public void A_refused_draw_leaves_the_pools_usable()
    {
        using var game = AtThePools();
        game.ExpectError("Proto error");
        game.Faults.Refuse(eMsgID.eMsg_Quel_Lottery_Play_CS, eErrCode.eErrCode_Param);

        game.Choose("ButtonDrawOne");
        Assert.True(game.Logged("[UI][Gacha] ReceiveLotteryPlaySc fail , Code: Param"));
        game.ConfirmHint("ReceiveLotteryPlaySc fail error:");

        game.Choose("ButtonDrawOne");
        Assert.Equal(UIGacha.eGachaState.MorseCodeInput, Draws.Screen._gachaState);
    }

    [Fact]
    public void The_history_lists_each_find_under_its_pool_and_leaves_no_old_text_in_a_row()
    {
        using var game = AtThePools();
        game.Choose("ButtonHistory");
        Assert.Contains("Nothing here yet", TextsOf("Page"));

        ItemEx[] finds = [new() { Id = 7104 }, new() { Id = 11002 }, new() { Id = 999_999 }];
        Quel_Lottery_Log[] draws = [LogOf(3, 60, finds[0]), LogOf(4, 120, finds[1]), LogOf(1, 180, finds[2])];
        game.Faults.Push(new Quel_Lottery_Log_SC { LogList = { draws } });
        game.Settle();
        Assert.Equal(["Weapon", "Rime Oar", "1970/01/01 00:02", "Keeper", "Ilvane", "1970/01/01 00:01"], TextsOf("Logs"));

        Hand.Find<Dropdown>("UIGachaHistory/Pool").Index = RegularPool;
        Assert.Empty(TextsOf("Logs"));
    }
}
