namespace LanternDrift.Tests;

public sealed class WorldMapTests : IDisposable
{
    private readonly StateRun _run = new(
        ("world_block", "{ID: 1, Stage: [11, 12, 13]}, {ID: 2, Stage: [21]}, {ID: 3, Stage: [31]}"),
        ("stage", "{ID: 11}, {ID: 12, UnlockStage: 11}, {ID: 13, UnlockStage: 12}, {ID: 21, UnlockStage: 12}, {ID: 31}"));

    private static LogicWorld Map => LogicWorld.Instance;

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(1, 11, 2, 13), InlineData(1, 12, -1, 11), InlineData(1, 13, 1, 13), InlineData(1, 11, -1, 11)]
    [InlineData(1, 21, 1, 21), InlineData(9, 11, 1, 11)]
    public void A_step_that_leaves_the_block_stays_on_its_stage(int block, int stage, int shift, int expected) =>
        Assert.Equal(expected, LogicWorld.GetNextStageID(block, stage, shift));

    [Fact]
    public void A_block_comes_with_its_run_but_never_changes_a_chosen_team()
    {
        _run.Deliver(new Team_GetInfo_SC { TeamData = { new TeamObj { TeamId = 6 } } });
        _run.Deliver(new Stage_GetInfo_SC { BlockList = { Block(1, team: 4), Block(2) }, LastInfo = { Run(1), Run(2), Run(3) } });
        _run.Deliver(new Stage_GetInfo_SC { BlockList = { Block(1, team: 5) } });

        Assert.Equal([0u, 2], new uint[] { 0, 1, 2, 3 }.Where(Map.IsActiveStage));
        Assert.Equal((4u, 6u, 5u), (Map.GetBlockTeam(1), Map.GetBlockTeam(2), Map.GetBlockInfo(1)!.LastTeamId));
    }

    [Fact]
    public void A_finished_stage_makes_the_blocks_stale_in_which_it_opens_one()
    {
        _run.Deliver(new Stage_GetInfo_SC { BlockList = { Block(1), Block(2), Block(3) } });
        Map.RemoveInfoByFinishStage(12);

        Assert.Equal([3], new[] { 1, 2, 3 }.Where(Map.IsHaveBlockInfo));
    }

    [Fact]
    public void Every_caller_hears_of_the_reply_to_its_own_question()
    {
        _run.ExpectError("Proto error");
        List<string> heard = [];
        Map.Send_Stage_GetUnlockBlock_CS(() => heard.Add("lobby"));
        Map.Send_Stage_GetUnlockBlock_CS(() => heard.Add("result panel"));
        foreach (var block in new[] { 1, 2, 0 })
            Map.SendStage_GetInfo_CS(block, () => heard.Add($"block {block}"), _ => heard.Add($"no block {block}"));

        var unlocks = new Stage_GetUnlockBlock_SC { BlockIdList = { 1, 1, 2 }, IsPassedList = { false, true } };
        _run.Deliver(unlocks, unlocks, new Stage_GetInfo_SC { BlockList = { Block(1) } });
        Assert.Equal(["lobby", "result panel", "block 1"], heard);
        Assert.Equal((true, null), (Map.GetBlockUnlockData(1)?.IsPassed, Map.GetBlockUnlockData(2)));

        _run.Deliver(new Stage_GetInfo_SC { ErrCode = eErrCode.eErrCode_Param });
        _run.Deliver(new Stage_GetInfo_SC { BlockList = { Block(3) } });
        Assert.Equal(["no block 2", "block 0"], heard[3..]);
        Assert.False(UIScreenBlock.IsLock());
    }

    private static Stage_Block Block(uint id, uint team = 0) => new() { BlockId = id, LastTeamId = team };

    private static Stage_Last_Info Run(uint block) => new() { BlockId = block };
}
