namespace LanternDrift.Client;

// The story's blocks, and how far the player has come in a block.
public sealed partial class UISection
{
    /// <summary>The normal story and the hard one.</summary>
    public static readonly IReadOnlyList<int> _StoryBlocks = [1001, 2001];

    private static int _storyBlockIndex;

    public static int _StoryBlockID => _StoryBlocks[_storyBlockIndex];

    /// <summary>The stage of the block's run, else the first not cleared, else the last cleared, else the first of all.</summary>
    public static bool GetBlockStageNow(int blockID, out int stageID)
    {
        stageID = 0;
        if (GameDataManager.GetData<CDatasetWorld_blockData>(blockID) is not { } block) return false;

        var world = LogicWorld.Instance;
        var stages = world.GetBlockInfo(blockID)?.StageList.Where(static stage => HasRow(stage.StageId)).ToList() ?? [];
        var reached = world.GetLastInfo(blockID) is { } run && HasRow(run.StageId)
            ? run.StageId
            : (stages.Find(static stage => stage.StarLv == 0) ?? stages.MaxBy(static stage => stage.StageId))?.StageId;

        stageID = (int?)reached ?? (block.Stage.IsEmpty ? 0 : block.Stage[0]);
        return stageID != 0;

        static bool HasRow(uint id) => GameDataManager.GetData<CDatasetStageData>(id) is not null;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _storyBlockIndex = 0;
}
