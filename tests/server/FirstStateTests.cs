using static Msg.eTaskStatus;

namespace LanternDrift.Tests;

/// <summary>The two first states against the game's own tables: these fail when the one is changed without the other.</summary>
public sealed class FirstStateTests
{
    [Fact]
    public void A_beginner_can_play_through_every_stage_and_pull_every_lottery()
    {
        using var server = new TestServer(FirstState.Beginning);
        var client = server.LogIn();
        Assert.Equal([101u, 102u, 103u], server.Player.TeamOf(1)!.Seats);
        Assert.Equal([1001u, 3001u], client.Ask<Stage_GetUnlockBlock_SC>(new Stage_GetUnlockBlock_CS()).BlockIdList);

        server.Server.ChangePlayer(player => player.SetAmount(Energy, 9999));
        foreach (var block in TestServer.Tables.All<CDatasetWorld_blockData>())
        {
            foreach (var stage in block.Stage)
                PlayThrough(client, (uint)block.ID, (uint)stage);
        }

        Assert.DoesNotContain(false, client.Ask<Stage_GetUnlockBlock_SC>(new Stage_GetUnlockBlock_CS()).IsPassedList);

        server.Server.ChangePlayer(player => player.SetAmount(Ticket, 9999));
        foreach (var lottery in client.Ask<Quel_Lottery_GetInfo_SC>(new Quel_Lottery_GetInfo_CS()).LotteryList)
        {
            var pull = client.Ask<Quel_Lottery_Play_SC>(new Quel_Lottery_Play_CS { LotteryId = lottery.LotteryId });
            Assert.Equal((int)lottery.Times, pull.LogList.Single().OneGet.Count);
        }

        Assert.DoesNotContain(server.Lines, line => line.Contains("table refused") || line.Contains("nothing counts"));
    }

    [Fact]
    public void The_full_state_is_ready_for_every_kind_of_growth()
    {
        using var server = new TestServer();
        var client = server.LogIn();
        client.Ask<Actor_Upgrade_SC>(new Actor_Upgrade_CS { Guid = 1, UseItem2 = new Item { Id = 2002, Num = 5 } });
        client.Ask<Actor_RankUp_SC>(new Actor_RankUp_CS { Guid = 2 });
        foreach (var skill in new uint[] { 103101, 103201, 103301 })
            client.Ask<Actor_SkillUp_SC>(new Actor_SkillUp_CS { Guid = 3, SkillId = skill });

        client.Ask<Actor_Evolution_SC>(new Actor_Evolution_CS { Guid = 4 });
        client.Ask<Weapon_RankUp_SC>(new Weapon_RankUp_CS { Guid = 12 });
        client.Ask<Weapon_Evolution_SC>(new Weapon_Evolution_CS { Guid = 11, GuidDelete = 16 });
        client.Ask<ItemUse_SC>(new ItemUse_CS { ItemGuid = 47, Num = 1 });

        var player = server.Player;
        var items = player.KnownItems.Concat(player.Pulls[0].Rewards.Select(reward => reward.ItemId));
        Assert.All(items, id => TestServer.Tables.Get<CDatasetItemData>(id));
    }

    [Fact]
    public void The_full_state_has_blocks_and_tasks_in_every_state_and_stands_amid_each_ranking()
    {
        using var server = new TestServer();
        var client = server.LogIn();
        var blocks = client.Ask<Stage_GetUnlockBlock_SC>(new Stage_GetUnlockBlock_CS());
        Assert.Equal([(1001u, false), (3001u, true)], blocks.BlockIdList.Zip(blocks.IsPassedList));

        eTaskStatus[] all = [eTaskStatus_Accept, eTaskStatus_Complete, eTaskStatus_Rewarded];
        foreach (var type in new[] { 1, 2 })
        {
            var tasks = client.Ask<TaskList_SC>(new TaskList_CS { BitsetType = 1UL << type }).Tasks;
            var listed = tasks.ExceptBy(GlobalDefine.TopTaskDaily.Concat(GlobalDefine.TopTaskWeek), task => task.TaskId);
            Assert.Equal(all, listed.Select(task => task.Status).Distinct().Order());
        }

        var main = client.Ask<Task4MainList_SC>(new Task4MainList_CS()).Tasks;
        Assert.Contains(main, task => task is { TaskId: GlobalDefine.TaskIdGetRoza, Status: eTaskStatus_Accept });
        Assert.Contains(main, task => task.Status == eTaskStatus_Complete);

        Assert.All(client.Ask<GetActivityList_SC>(new GetActivityList_CS()).Activities, round =>
        {
            var own = client.Ask<Quel_GetMyRank_SC>(new Quel_GetMyRank_CS { ActivityId = round.ActivityId });
            Assert.InRange(own.Rank, 2u, 119u);
        });
    }

    private static void PlayThrough(WireClient client, uint block, uint stage)
    {
        var map = TestServer.Tables.Get<CDatasetStageData>(stage).Map;
        var node = TestServer.Tables.All<CDatasetStage_mapData>().Single(row => row.Group == map && row.Order == 1);
        while (true)
        {
            var order = (uint)node.Order;
            client.Ask<Stage_Start_SC>(new Stage_Start_CS { TeamId = 1, BlockId = block, StageId = stage, OrderId = order });
            var won = new Stage_Complete_CS
            {
                TeamId = 1,
                BlockId = block,
                StageId = stage,
                OrderId = order,
                Passed = 1,
                BattleLv = 1,
            };
            if (client.Ask<Stage_Complete_SC>(won).IsFinalStage) return;
            node = TestServer.Tables.Get<CDatasetStage_mapData>(node.NextNode[^1]);
        }
    }
}
