namespace LanternDrift.Server;

/// <summary>What is open to the player: conditions of the unlock table, blocks and stages.</summary>
internal static class Unlocks
{
    private enum Kind { PlayerLevel = 1, StageCleared = 2, BlockPassed = 3, ActivityRunning = 4 }

    public static bool IsReached(this Turn turn, int conditionId) =>
        conditionId == 0 || (turn.Tables.Find<CDatasetUnlockData>(conditionId) is { } row && (Kind)row.Type switch
        {
            Kind.PlayerLevel => turn.Player.Amount(AttributeIds.Level) >= row.Value1,
            Kind.StageCleared => turn.IsCleared(row.Value1),
            Kind.BlockPassed => turn.IsPassed(row.Value1),
            Kind.ActivityRunning =>
                turn.Player.Activities.Exists(round => row.Value1 == 0 || (int)turn.TypeOf(round) == row.Value1),
            _ => false,
        });

    public static bool IsCleared(this Turn turn, int stageId) => turn.Player.ClearedStages.Contains(stageId);

    public static bool IsPassed(this Turn turn, int blockId) =>
        turn.Tables.Find<CDatasetWorld_blockData>(blockId) is { } block && block.Stage.All(turn.IsCleared);

    public static bool IsOpen(this Turn turn, CDatasetWorld_blockData block) =>
        Meets(block.UnlockStage, turn.IsCleared) && Meets(block.UnlockBlock, turn.IsPassed)
        && Meets(block.UnlockTask, turn.Player.ClaimedMainTasks.Contains);

    public static IEnumerable<int> OpenStages(this Turn turn, CDatasetWorld_blockData block) =>
        block.Stage.Where(id => turn.IsOpen(block) && turn.Tables.Find<CDatasetStageData>(id) is { } stage
            && Meets([stage.UnlockStage], turn.IsCleared) && Meets([stage.UnlockTask], turn.Player.ClaimedMainTasks.Contains));

    private static bool Meets(IEnumerable<int> ids, Func<int, bool> isDone) => ids.All(id => id == 0 || isDone(id));
}
