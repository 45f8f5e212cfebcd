namespace LanternDrift.Tests;

public sealed class CurrentStageTests
{
    /// <summary>Stage 9 and block 3 have no row.</summary>
    [Theory]
    [InlineData(1, 0, new uint[0], new uint[0], 11)]
    [InlineData(1, 0, new uint[] { 11 }, new uint[] { 9, 12, 13 }, 12)]
    [InlineData(1, 0, new uint[] { 11, 13, 12 }, new uint[0], 13)]
    [InlineData(1, 11, new uint[] { 11 }, new uint[] { 12 }, 11)]
    [InlineData(1, 9, new uint[] { 11 }, new uint[] { 12 }, 12)]
    [InlineData(2, 0, new uint[0], new uint[0], 0)]
    [InlineData(3, 11, new uint[] { 11 }, new uint[0], 0)]
    public void A_block_stands_at_its_run_or_else_as_far_as_the_player_has_come(
        int blockID, uint running, uint[] cleared, uint[] open, int expected)
    {
        using var run = new StateRun(
            ("stage", "{ID: 11}, {ID: 12}, {ID: 13}"), ("world_block", "{ID: 1, Stage: [11, 12, 13]}, {ID: 2}"));
        var block = new Stage_Block { BlockId = (uint)blockID };
        block.StageList.Add(cleared.Select(id => new Stage_Info { StageId = id, StarLv = 1 }));
        block.StageList.Add(open.Select(id => new Stage_Info { StageId = id }));
        var known = LogicWorld.Instance._stageInfo;
        known.BlockList.Add(block);
        if (running != 0) known.LastInfo.Add(new Stage_Last_Info { BlockId = (uint)blockID, StageId = running });

        Assert.Equal((expected != 0, expected), (UISection.GetBlockStageNow(blockID, out var stageID), stageID));
    }
}
