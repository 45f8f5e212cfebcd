using Google.Protobuf;

namespace LanternDrift.Tests;

/// <summary>Stage 7 forks: node 1, then 2 or 3, then 4. Clearing it opens stage 8 and block 2.</summary>
public sealed class StageTests() : GameTest(SmallTables)
{
    private const int SectionLoot = 2141;
    private const int FirstLoot = 2142;
    private const int LoopLoot = 2143;
    private const int LampTask = 1002;

    [Fact]
    public void A_run_pays_at_each_start_learns_from_spent_energy_and_opens_what_follows()
    {
        Assert.Equal([1u], Client.Ask<Stage_GetUnlockBlock_SC>(new Stage_GetUnlockBlock_CS()).BlockIdList);
        Assert.Empty(Info(2).BlockList.Single().StageList);
        AskAndExpect<Stage_Start_SC>(Start(1), (Energy, -5));
        AskAndExpect<Stage_Start_SC>(Start(1), (Energy, -5));
        Assert.False(AskAndExpect<Stage_Complete_SC>(Won(1), (SectionLoot, 2), (FirstLoot, 0), (Experience, 5)).IsFinalStage);
        AskAndExpect<Stage_Start_SC>(Start(3), (Energy, 0), (Gold, -5));
        AskAndExpect<Stage_Complete_SC>(Won(3), (SectionLoot, 2), (Experience, 0));

        var run = Info().LastInfo.Single();
        var nodes = run.MapData.Select(node => (node.OrderId, node.IsPassed));
        Assert.Equal([(4u, false), (1u, true), (2u, false), (3u, true)], nodes);
        Assert.Equal((7u, 1u), (run.StageId, run.TeamId1));
        Assert.Equal(run, Info(2).LastInfo.Single());

        var end = Win(4);
        Assert.True(end.IsFinalStage);
        Assert.Equal(SectionLoot, Only(end.RewardsSection));
        Assert.Equal((FirstLoot, LoopLoot), (Only(end.RewardsPassed), Only(end.RewardsDrop)));
        Assert.Empty(Info().LastInfo);
        Assert.Equal([(7u, 1u), (8u, 0u)], Info().BlockList[0].StageList.Select(stage => (stage.StageId, stage.StarLv)));
        Assert.Equal(5, Info().BlockList[0].RewardList.Count);
        Assert.Equal([1u, 2u], Client.Ask<Stage_GetUnlockBlock_SC>(new Stage_GetUnlockBlock_CS()).BlockIdList);
    }

    [Fact]
    public void A_block_can_wait_for_another_block_and_a_stage_for_a_claimed_task()
    {
        uint[] OpenBlocks() => [.. Client.Ask<Stage_GetUnlockBlock_SC>(new Stage_GetUnlockBlock_CS()).BlockIdList];
        Arrange(player => player.ClearedStages.Add(7));
        Assert.Equal([1u, 2u], OpenBlocks());
        AssertRefused(new Stage_Start_CS { BlockId = 2, StageId = 10, OrderId = 1, TeamId = 1 }, eErrCode_Stage_StageLocked);

        Arrange(player =>
        {
            player.ClearedStages.Add(8);
            player.ClaimedMainTasks.Add(LampTask);
        });
        Assert.Equal([1u, 2u, 3u], OpenBlocks());
        Client.Ask<Stage_Start_SC>(new Stage_Start_CS { BlockId = 2, StageId = 10, OrderId = 1, TeamId = 1 });
    }

    [Fact]
    public void A_start_is_refused_where_the_map_does_not_lead()
    {
        AssertRefused(Start(1, stage: 8), eErrCode_Stage_StageLocked);
        AssertRefused(Start(2), eErrCode_Stage_NodeInvalid);
        AssertRefused(Start(1, team: 3), eErrCode_Team_NoActorId);
        Win(1);
        Win(2);
        AssertRefused(Start(1), eErrCode_Stage_NodeInvalid);
        AssertRefused(Start(3), eErrCode_Stage_NodeInvalid);

        Arrange(player =>
        {
            player.ClearedStages.Add(7);
            player.SetAmount(Energy, 4);
        });
        AssertRefused(Start(1, stage: 8), eErrCode_Stage_LastNotMatch);
        AssertRefused(Start(4), eErrCode_Stage_EnterCostNotEnough);
    }

    [Fact]
    public void A_win_counts_only_for_the_node_that_was_started()
    {
        AssertRefused(Won(1), eErrCode_Stage_LastNotMatch);
        Win(1);
        AssertRefused(Won(2), eErrCode_Stage_LastNotMatch);
        Client.Ask<Stage_Start_SC>(Start(2));
        AssertRefused(Won(3), eErrCode_Stage_LastNotMatch);
        AssertRefused(new Stage_Complete_CS(Won(2)) { Passed = 0 }, eErrCode_Param);
        AssertRefused(new Stage_Complete_CS(Won(2)) { ArsenalLv = { Enumerable.Repeat(1u, 9000) } }, eErrCode_Param);
        Client.Ask<Stage_Abort_SC>(new Stage_Abort_CS { BlockId = 1 });
        AssertRefused(Won(2), eErrCode_Stage_LastNotMatch);
        Assert.Empty(Info().LastInfo);
    }

    [Fact]
    public void Growth_after_a_lost_first_battle_counts_for_the_next_try()
    {
        Client.Ask<Stage_Start_SC>(Start(1, team: 2));
        Arrange(player => player.ActorOf(105)!.Level = player.WeaponOf(14)!.Level = 19);

        var again = Client.Ask<Stage_Start_SC>(Start(1, team: 2));
        Assert.Equal((19u, 19u), (again.ActorFixData[0].Lv, again.WeaponFixData[0].Lv));
    }

    [Fact]
    public void The_next_start_brings_back_what_was_carried_and_the_same_squad_as_strong_as_it_is_now()
    {
        var first = Client.Ask<Stage_Start_SC>(Start(1, team: 2));
        Assert.Equal((105u, 0), (first.LeaderActorId, first.ArsenalGuid.Count));
        Assert.Equal([14UL, 15UL], first.WeaponFixData.Select(weapon => weapon.Guid));

        var won = Won(1);
        won.MergeFrom(new Stage_Complete_CS
        {
            TeamId = 2, BattleLv = 6, BattleExp = 31, LeaderActorId = 107, ArsenalMerge = { 105, 3005, 5001 }, Others = { 40, 0 },
            ArsenalGuid = { 14, 15 }, ArsenalLv = { 5, 2 }, ArsenalActorId = { 105, 107 }, ArsenalDamage = { 900, 80 },
            DefaultId = { 5001 }, DefaultLv = { 3 }, DefaultActorId = { 105 }, DefaultDamage = { 7 },
        });
        Client.Ask<Stage_Complete_SC>(won);
        Client.Ask<Team_Set_One_SC>(new Team_Set_One_CS { TeamId = 2, ActorId1 = 101 });
        Arrange(player =>
        {
            player.ActorOf(105)!.Level = player.WeaponOf(14)!.Level = 19;

            // One weapon is taken off and taken apart.
            player.ActorOf(107)!.WeaponGuid = 16;
            player.Weapons.RemoveAll(weapon => weapon.Guid == 15);
        });

        var expected = first.Clone();
        expected.ActorFixData[0].Lv = expected.WeaponFixData[0].Lv = 19;
        expected.MergeFrom(new Stage_Start_SC
        {
            OrderId = 2, SectionId = 72,
            BattleLv = 6, BattleExp = 31, LeaderActorId = 107, ArsenalMerge = { 105, 3005, 5001 }, Others = { 40, 0 },
            ArsenalGuid = { 14, 15 }, ArsenalLv = { 5, 2 }, ArsenalActorId = { 105, 107 }, ArsenalDamage = { 900, 80 },
            DefaultId = { 5001 }, DefaultLv = { 3 }, DefaultActorId = { 105 }, DefaultDamage = { 7 },
        });
        Assert.Equal(expected, Client.Ask<Stage_Start_SC>(Start(2, team: 1)));
    }

    /// <summary>The player has won nodes 1 and 2. Other rows still name what is taken.</summary>
    [Theory]
    [InlineData(12, 0, 3, 73)]
    [InlineData(14, 0, 2, 72)]
    [InlineData(0, 74, 4, 75)]
    public void A_run_goes_on_from_the_nearest_island_that_an_update_has_left(int takenIsland, int takenSection, int next, int section)
    {
        Win(1);
        Win(2);
        Update(tables =>
        {
            tables.Set([.. tables.All<CDatasetStage_mapData>().Where(row => row.ID != takenIsland)]);
            tables.Set([
                .. tables.All<CDatasetStage_sectionData>().Where(row => row.ID != takenSection),
                new CDatasetStage_sectionData { ID = 75 },
            ]);
            tables.Set([.. tables.All<CDatasetStage_nodeData>().Select(node => node with { Section = [70 + node.Order, 75] })]);
        });

        Assert.Equal((uint)next, Info().LastInfo.Single().MapData[0].OrderId);
        Assert.Equal((uint)section, Client.Ask<Stage_Start_SC>(Start((uint)next)).SectionId);
    }

    [Fact]
    public void A_run_that_an_update_sends_back_to_its_first_island_keeps_the_weapons_whose_levels_it_carries()
    {
        Client.Ask<Stage_Start_SC>(Start(1));
        var won = Won(1);
        won.MergeFrom(new Stage_Complete_CS { ArsenalGuid = { 11 }, ArsenalLv = { 5 }, ArsenalActorId = { 101 } });
        Client.Ask<Stage_Complete_SC>(won);
        Arrange(player => player.ActorOf(101)!.WeaponGuid = 16);
        Update(tables => tables.Set(new CDatasetStage_mapData { ID = 11, Group = 1, Order = 1 }));

        var again = Client.Ask<Stage_Start_SC>(Start(1));
        Assert.Equal([11UL], again.ArsenalGuid);
        Assert.Contains(11UL, again.WeaponFixData.Select(weapon => weapon.Guid));
    }

    [Fact]
    public void A_run_whose_stage_an_update_has_taken_ends_and_gives_back_what_it_has_cost()
    {
        var energy = Player.Amount(Energy);
        Win(1);
        Win(2);
        Update(tables => tables.Set([.. tables.All<CDatasetStageData>().Where(row => row.ID != 7)]));

        Client.Send(new Stage_GetInfo_CS { BlockId = 2 });
        Assert.Equal(eErrCode_Stage_StageTableNotFound, WireClient.CodeOf(Client.ReadAll()[^1]));
        Assert.Equal(energy, Player.Amount(Energy));
        Assert.Empty(Info().LastInfo);
    }

    [Fact]
    public void A_run_that_an_update_has_ended_takes_no_other_blocks_win_with_it()
    {
        Win(1);
        Arrange(player => player.ClearedStages.Add(7));
        var elsewhere = new Stage_Start_CS { BlockId = 2, StageId = 9, OrderId = 1, TeamId = 1 };
        Client.Ask<Stage_Start_SC>(elsewhere);
        Update(tables => tables.Set([.. tables.All<CDatasetStageData>().Where(row => row.ID != 7)]));

        Client.Ask<Stage_Complete_SC>(new Stage_Complete_CS(Won(1)) { BlockId = 2, StageId = 9 });
        Client.Ask<Stage_Start_SC>(new Stage_Start_CS(elsewhere) { OrderId = 2 });
        Client.Send(new Stage_GetInfo_CS());
        Assert.Equal(eErrCode_Stage_StageTableNotFound, WireClient.CodeOf(Client.ReadAll()[^1]));
    }

    /// <summary>
    /// What the player does next, by how much that changes the energy, and what the run has cost after one more start.
    /// </summary>
    public static TheoryData<IMessage, int, int> AfterALostStart => new()
    {
        { new Stage_GetInfo_CS { BlockId = 2 }, 5, 5 },
        { Start(1, team: 2), 0, 10 },
        { new Stage_Abort_CS { BlockId = 1 }, 5, 5 },
        { Won(1), 0, 10 },
    };

    [Theory]
    [MemberData(nameof(AfterALostStart))]
    public void A_start_whose_connection_was_lost_is_given_back_unless_its_battle_is_won(IMessage next, int change, int paid)
    {
        Server.Faults.CutAt(eMsgID.eMsg_Stage_Start_SC);
        Client.Send(Start(1));
        Client.ReadToEnd();

        Client = Server.LogIn();
        var energy = Player.Amount(Energy);
        Client.Send(next);
        Client.ReadAll();
        Assert.Equal(change, Player.Amount(Energy) - energy);

        Info();
        AskAndExpect<Stage_Start_SC>(Start(next is Stage_Complete_CS ? 2u : 1), (Energy, -5));
        Assert.Equal(paid, Player.Blocks[1].Run!.Paid[Energy]);
    }

    [Theory]
    [InlineData(eMsgID.eMsg_Stage_Complete_CS)]
    [InlineData(eMsgID.eMsg_Stage_Complete_SC)]
    public void A_result_sent_again_after_a_lost_connection_is_rewarded_once(eMsgID lost)
    {
        Win(1);
        Win(2);
        Client.Ask<Stage_Start_SC>(Start(4));
        Server.Faults.CutAt(lost);
        Client.Send(Won(4));
        Client.ReadToEnd();

        Client = Server.LogIn();
        var again = Client.Ask<Stage_Complete_SC>(Won(4));
        Assert.Equal((true, FirstLoot), (again.IsFinalStage, Only(again.RewardsPassed)));
        Assert.Equal((6L, 1L, 1L), (Player.Amount(SectionLoot), Player.Amount(FirstLoot), Player.Amount(LoopLoot)));
    }

    [Fact]
    public void Only_a_cleared_stage_can_be_swept_and_it_gives_no_first_reward()
    {
        Client.Ask<Stage_Start_SC>(Start(1));
        AssertRefused(Swept(1), eErrCode_Stage_StageInvalid);
        Client.Ask<Stage_Complete_SC>(Won(1));
        Arrange(player => player.ClearedStages.Add(7));

        Client.Ask<Stage_Start_SC>(Start(2));
        Client.Ask<Stage_Complete_SC>(Swept(2));
        Assert.Equal(2u, Client.Ask<Stage_Start_SC>(Start(4)).BattleLv);
        AskAndExpect<Stage_Complete_SC>(Swept(4), (SectionLoot, 2), (FirstLoot, 0), (LoopLoot, 1));

        Client.Ask<Stage_Start_SC>(Start(1, stage: 8));
        Arrange(player => player.ClearedStages.Add(8));
        AssertRefused(Swept(1, stage: 8), eErrCode_Stage_StageInvalid);
    }

    [Fact]
    public void Experience_passes_levels_with_their_rewards_and_stops_at_the_last()
    {
        Arrange(player => player.SetAmount(Experience, 29));
        Client.Ask<Stage_Start_SC>(Start(1));
        AskAndExpect<Stage_Complete_SC>(Won(1), (Level, 2), (Energy, 30));

        Assert.Equal((5L, 1L), (Client.PushedAttribute(Level), Client.PushedAttribute(Experience)));
        Assert.Equal(105u, Client.Pushed<GetEnergyInfo_SC>().MaxEnergy);
        Win(2);
        Assert.Equal((5L, 4L), (Player.Amount(Level), Player.Amount(Experience)));
    }

    [Fact]
    public void A_ranking_counts_legs_or_the_enemies_in_its_stage()
    {
        Arrange(player => player.Activities.ForEach(round => round.Score = 0));
        Win(1, enemies: 70);
        Win(2, enemies: 50);
        Assert.Equal([120, 2, 120, 0], Player.Activities.Select(round => round.Score));
    }

    private static int Only(IEnumerable<ItemEx> rewards) => (int)rewards.Single().Id;

    private static Stage_Start_CS Start(uint node, uint stage = 7, uint team = 1) =>
        new() { BlockId = 1, StageId = stage, OrderId = node, TeamId = team };

    private static Stage_Complete_CS Swept(uint node, uint stage = 7) =>
        new() { BlockId = 1, StageId = stage, OrderId = node, TeamId = 1, Passed = 1 };

    private static Stage_Complete_CS Won(uint node, uint enemies = 0) => new(Swept(node)) { BattleLv = 2, KillCount = enemies };

    private Stage_GetInfo_SC Info(uint block = 1) => Client.Ask<Stage_GetInfo_SC>(new Stage_GetInfo_CS { BlockId = block });

    private Stage_Complete_SC Win(uint node, uint enemies = 0)
    {
        Client.Ask<Stage_Start_SC>(Start(node));
        return Client.Ask<Stage_Complete_SC>(Won(node, enemies));
    }

    [Fact]
    public void Damaged_tables_end_no_run_and_keep_nobody_from_the_map()
    {
        Win(1);
        Client.Ask<Stage_Start_SC>(Start(2));
        Client = Server.LogIn();
        Server.Server.UseTables(() => Tables.Read([("stage.json", "[5]"u8.ToArray())]));
        Assert.Equal(eErrCode_Success, Info().ErrCode);

        Update(_ => { });
        AskAndExpect<Stage_GetInfo_SC>(new Stage_GetInfo_CS(), (Energy, 5));
        Assert.True(Info().LastInfo.Single().MapData.Single(node => node.OrderId == 1).IsPassed);
    }

    private void Update(Action<Tables> change) => Server.Server.UseTables(() => TestServer.TablesWith(tables =>
    {
        SmallTables(tables);
        change(tables);
    }));

    private static void SmallTables(Tables tables)
    {
        int[] nodes = [1, 2, 3, 4];
        tables.Set<CDatasetWorld_blockData>(
                new() { ID = 1, Stage = [7, 8] },
                new() { ID = 2, Stage = [9, 10], UnlockStage = [7] },
                new() { ID = 3, Stage = [11], UnlockBlock = [1] })
            .Set<CDatasetStageData>(
                new() { ID = 7, Map = 1, Node = 1, Sweep = 1, ClearReward = [2], LoopDrop = [3] },
                new() { ID = 8, Map = 1, Node = 1, UnlockStage = 7 },
                new() { ID = 9, Map = 1, Node = 1 },
                new() { ID = 10, Map = 1, Node = 1, UnlockTask = LampTask },
                new() { ID = 11, Map = 1, Node = 1 })
            .Set<CDatasetStage_mapData>(
                new() { ID = 11, Group = 1, Order = 1, NextNode = [12, 13] },
                new() { ID = 12, Group = 1, Order = 2, NextNode = [14] },
                new() { ID = 13, Group = 1, Order = 3, NextNode = [14] },
                new() { ID = 14, Group = 1, Order = 4 })
            .Set([.. nodes.Select(n => new CDatasetStage_nodeData { ID = n, Group = 1, Order = n, Section = [70 + n] })])
            .Set([.. nodes.Select(n =>
                new CDatasetStage_sectionData { ID = 70 + n, CostItem = n == 3 ? Gold : Energy, CostCount = 5, Drop = [1] })])
            .Set<CDatasetDrop_groupData>(
                new() { ID = 1, RandomDropID = [1] }, new() { ID = 2, Drop = [2] },
                new() { ID = 3, RandomDropID = [2, 3], RandomWeights = [0, 1] })
            .Set<CDatasetDropData>(
                new() { ID = 1, Item = [SectionLoot], Count = [2] }, new() { ID = 2, Item = [FirstLoot] },
                new() { ID = 3, Item = [FirstLoot, LoopLoot], Weights = [0, 1] })
            .Set<CDatasetLevelData>(
                new() { LV = 3, EXP = 30, Energy = 100, RewardItem = [Energy], RewardCount = [10] },
                new() { LV = 4, EXP = 3, Energy = 100, RewardItem = [Energy], RewardCount = [20] },
                new() { LV = 5, EXP = 4, Energy = 105 })
            .Set<CDatasetActivityData>(
                new() { ID = 1, Type = 10, Subtype = 7, LastTime = 99_999 },
                new() { ID = 2, Type = 11, LastTime = 99_999 },
                new() { ID = 3, Type = 12, Subtype = 7, LastTime = 99_999 },
                new() { ID = 4, Type = 10, Subtype = 8, LastTime = 99_999 });
    }
}
