/*
 * Checks what lottery pulls, item packs and mail give, what they cost and what the pull log keeps.
 * SmallTables swaps in a few lottery, drop and item rows, so that costs, odds and guarantees can
 * be worked out by hand. Lotteries 1 and 2 share group 8 and its guarantee, 3 stands alone in
 * group 9, and 4 and 5 share group 10. Tests fill the purse through Arrange, pull through Pull,
 * flatten the result with Drawn, and then look at the pushes and the stored player.
 */
namespace LanternDrift.Tests;

/// <summary>Draws, packs and mail.</summary>
public sealed class RewardTests() : GameTest(SmallTables)
{
    private const int Common = 2141;
    private const int Uncommon = 2142;
    private const int Rare = 2143;
    private const int NewActor = 7104;
    private const eMailType SystemMail = eMailType.eMailType_System;

    [Fact]
    public void A_groups_single_draw_is_listed_first()
    {
        // Lottery 2 makes one draw and lottery 1 makes ten, so 2 moves ahead of 1 while the groups
        // keep their order.
        var lotteries = Client.Ask<Quel_Lottery_GetInfo_SC>(new Quel_Lottery_GetInfo_CS()).LotteryList;
        Assert.Equal([2u, 1u, 3u, 4u, 5u], lotteries.Select(lottery => lottery.LotteryId));
    }

    [Fact]
    public void The_log_keeps_a_groups_newest_pull_however_many_others_follow()
    {
        // Lottery 3 is pulled at times 1 and 2, lottery 1 at the other 148. With the new pull, the
        // newest hundred are that one and times 52 to 150. The entry of time 2 is kept beyond
        // them, which makes 101.
        Arrange(player =>
        {
            player.SetAmount(Ticket, 1000);
            player.Pulls = [.. Enumerable.Range(1, 150).Select(time => new SavedPull(time, time <= 2 ? 3 : 1, 5, []))];
        });
        Client.Ask<Quel_Lottery_Play_SC>(new Quel_Lottery_Play_CS { LotteryId = 2 });

        Assert.Equal(101, Player.Pulls.Count);
        Assert.Equal(2, Player.Pulls.Single(pull => pull.LotteryId == 3).Time);
    }

    [Fact]
    public void Pulls_dated_by_a_clock_that_was_years_ahead_come_back_in_their_order()
    {
        // Read from the last pull backwards, a time may not lie after now and must lie before its
        // successor. So the last becomes now, the middle one now - 1, and the first gives way to
        // now - 2 although it was not ahead.
        var now = Server.Now;
        Arrange(player => player.Pulls = [.. new[] { now - 1, now + 1_000_000, now + 1_000_001 }.Select(time => new SavedPull(time, 1, 5, []))]);
        Client.Ask<PlayerInfo_SC>(new PlayerInfo_CS());

        Assert.Equal([now - 2, now - 1, now], Player.Pulls.Select(pull => pull.Time));
    }

    [Fact]
    public void A_pull_takes_tickets_while_they_last_and_then_jewels()
    {
        var pull = new Quel_Lottery_Play_CS { LotteryId = 1 };
        AskAndExpect<Quel_Lottery_Play_SC>(pull, (Ticket, -10), (Jewel, 0));
        // With too few tickets left the whole price moves to jewels: 2350 + 50 = 2400, and no
        // ticket is taken. What remains after that covers neither price.
        AskAndExpect<Quel_Lottery_Play_SC>(pull, (Ticket, 0), (Diamond, -2350), (PaidDiamond, -50));
        AssertRefused(pull, eErrCode_Lottery_LakeCost);
        AssertRefused(new Quel_Lottery_Play_CS { LotteryId = 99 }, eErrCode_Lottery_NoLotteryID);
    }

    /// <summary>
    /// PlayCount tells how many draws are left until the guarantee, which comes with draw
    /// GuaranteeCount1 + GuaranteeCount2 = 12. Ten draws leave 2, one more leaves 1, and the
    /// twelfth gives the actor and sets the count back to 12.
    /// </summary>
    [Fact]
    public void The_guarantee_counts_through_its_group_and_gives_an_armed_actor_then_a_shard()
    {
        Arrange(player => player.SetAmount(Ticket, 100));
        Assert.Equal(2u, Pull(1).PlayCount);
        Assert.Equal(1u, Pull(2).PlayCount);

        var guaranteed = Pull(2);
        Assert.Equal(12u, guaranteed.PlayCount);
        Assert.Equal(new ItemEx { Id = NewActor, Num = 1, IsNew = true }, Drawn(guaranteed).Single());
        var weapon = Client.Pushed<Weapon_Create_SC>();
        var actor = Client.Pushed<Actor_Create_SC>();
        Assert.Equal((104u, weapon.WeaponData.Guid), (actor.ActorData.Baseid, actor.ActorData.WeaponGuid));

        // These two draws bring the count down to 10, so the guarantee falls on the tenth draw of
        // the next pull and stands last in it.
        Pull(2);
        Pull(2);
        var twin = Drawn(Pull(1)).Last();
        Assert.Equal(new ItemEx { Id = NewActor, Num = 1, IsNew = false, ResolveItems = new Item { Id = 6104, Num = 1 } }, twin);
        Assert.Equal((1L, 6), (Player.Amount(6104), Player.Actors.Count));
    }

    [Fact]
    public void Draws_follow_the_weights_and_a_ten_draw_holds_something_rare()
    {
        Arrange(player => player.SetAmount(Ticket, 2000));
        for (var i = 0; i < 120; i++)
            Assert.Contains(Drawn(Pull(3)), reward => reward.Id == Rare);

        // The drop row lists no weight for Uncommon. A ratio around 3 against Common's 300 fits a
        // weight near 100.
        Assert.InRange(Player.Amount(Common) / (double)Player.Amount(Uncommon), 2.5, 3.6);
        var log = Client.Ask<Quel_Lottery_Log_SC>(new Quel_Lottery_Log_CS()).LogList;
        Assert.Equal(100, log.Where(pull => pull.LotteryId == 3).Select(pull => pull.Timestamp).Distinct().Count());
    }

    [Fact]
    public void Only_ten_draws_without_a_rare_item_owe_one_and_the_last_of_them_pays_it()
    {
        const int Singles = 4;
        const int Tens = 5;
        // 40 single draws at 1 ticket and 40 pulls at 10 use up the 440 exactly. These lotteries
        // have no second price, so the request at the end must fail.
        Arrange(player => player.SetAmount(Ticket, 440));
        var singles = Enumerable.Range(0, 40).Select(_ => Drawn(Pull(Singles)).Single().Id).ToList();
        var tens = Enumerable.Range(0, 40).Select(_ => Drawn(Pull(Tens)).Select(reward => reward.Id).ToList()).ToList();

        Assert.Contains((uint)Common, singles);
        Assert.All(tens, ten => Assert.Contains((uint)Rare, ten));
        // A rare item among the first nine frees the last draw, which may then be common. Without
        // one, the last draw has to be the rare item.
        Assert.Contains(tens, ten => ten[^1] == Common);
        Assert.Contains(tens, ten => ten.IndexOf(Rare) == ten.Count - 1);
        AssertRefused(new Quel_Lottery_Play_CS { LotteryId = Singles }, eErrCode_Lottery_LakeCost);
    }

    [Fact]
    public void Packs_give_their_contents_and_an_item_is_new_only_once()
    {
        // The stack holds three packs. Two of them give 2 * 5 jewels, paid as diamonds, 2 * 3 rare
        // items and two weapons. Using the third below empties the stack, so the request after it
        // finds no item.
        var two = AskAndExpect<ItemUse_SC>(new ItemUse_CS { ItemGuid = 47, Num = 2 }, (2201, -2), (Diamond, 10), (Rare, 6));
        Assert.Equal([false, true, true], two.ItemsAdded.Select(item => item.IsNew));
        Assert.Equal((6u, 2), (Client.Pushed<ItemAdd_PC>().Item.Amount, Client.Pushes.OfType<Weapon_Create_SC>().Count()));

        AssertRefused(new ItemUse_CS { ItemGuid = 47, Num = 2 }, eErrCode_Item_NotEnough);
        AssertRefused(new ItemUse_CS { ItemGuid = 47, Num = 0 }, eErrCode_Param);
        AssertRefused(new ItemUse_CS { ItemGuid = 33, Num = 1 }, eErrCode_ItemCannotUse);
        Assert.DoesNotContain(Client.Ask<ItemUse_SC>(new ItemUse_CS { ItemGuid = 47, Num = 1 }).ItemsAdded, item => item.IsNew);
        AssertRefused(new ItemUse_CS { ItemGuid = 47, Num = 1 }, eErrCode_Item_NoItem);
    }

    [Fact]
    public void Mail_is_paid_once_and_removed_only_when_nothing_is_left_in_it()
    {
        var removeAll = new MailRemove_CS { MailType = SystemMail, ActionType = 1 };
        var extractAll = new MailExtract_CS { MailType = SystemMail, ActionType = 1 };
        Assert.Empty(Client.Ask<MailRemove_SC>(removeAll).MailGuid);

        var extractOne = new MailExtract_CS { MailType = SystemMail, MailGuid = { 81 } };
        AskAndExpect<MailExtract_SC>(extractOne, (Diamond, 50), (Gold, 5000));
        var list = Client.Ask<MailList_SC>(new MailList_CS { MailType = SystemMail, Count = 100 });
        Assert.Equal([3, 2], list.Mails.Select(mail => mail.Status));
        Assert.Equal((2u, 1u), (list.Total, list.Unread));
        // Mail 81 was paid above, so it is listed without attachments while 82 pays its two. Only
        // then can both be removed.
        var results = AskAndExpect<MailExtract_SC>(extractAll, (Diamond, 150), (Gold, 0)).Results;
        Assert.Equal([(81UL, 0), (82UL, 2)], results.Select(result => (result.MailGuid, result.Attachexs.Count)));
        Assert.Equal([81UL, 82UL], Client.Ask<MailRemove_SC>(removeAll).MailGuid);
        Assert.Empty(Player.Mail);
    }

    private static IEnumerable<ItemEx> Drawn(Quel_Lottery_Log pull) => pull.OneGet.SelectMany(draw => draw.Rewards);

    private Quel_Lottery_Log Pull(uint lottery) =>
        Client.Ask<Quel_Lottery_Play_SC>(new Quel_Lottery_Play_CS { LotteryId = lottery }).LogList.Single();

    private static void SmallTables(Tables tables)
    {
        var ten = new CDatasetGacha_configData
        {
            ID = 1, Group = 8, Times = 10, Drop = [1], CostType1 = Ticket, CostCount1 = 10, CostType2 = Jewel, CostCount2 = 2400,
            GuaranteeItemId = NewActor, GuaranteeCount1 = 10, GuaranteeCount2 = 2,
        };
        var forTickets = new CDatasetGacha_configData
        {
            ID = 5, Group = 10, Times = 10, Drop = [2], CostType1 = Ticket, CostCount1 = 10, GuaranteeItemId_small = [Rare],
        };
        // Set puts these rows in place of the whole table. The two item rows that are still needed
        // are therefore fetched as arguments, which are evaluated before the call replaces them.
        tables.Set(
                ten,
                ten with { ID = 2, Times = 1, CostCount1 = 1 },
                ten with { ID = 3, Group = 9, GuaranteeItemId = 0, GuaranteeItemId_small = [Rare] },
                forTickets with { ID = 4, Times = 1, CostCount1 = 1 },
                forTickets)
            .Set<CDatasetDrop_groupData>(new() { ID = 1, RandomDropID = [1] }, new() { ID = 2, RandomDropID = [2] })
            .Set<CDatasetDropData>(
                new() { ID = 1, Item = [Rare, Common, Uncommon], Weights = [1, 300] },
                new() { ID = 2, Item = [Rare, Common], Weights = [1, 5] })
            .Set(
                tables.Get<CDatasetItemData>(NewActor),
                tables.Get<CDatasetItemData>(11012),
                new() { ID = 2201, UseVar = 1, TransformItem = [Jewel, Rare, 11012], TransformCount = [5, 3, 1] });
    }
}
