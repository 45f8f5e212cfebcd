namespace LanternDrift.Client;

// The story's blocks, and how far the player has come in a block.
public sealed partial class UISection
{
    // Places in _StoryBlocks.
    private const int NormalStory = 0;
    private const int HardStory = 1;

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

    public static CDatasetWorld_blockData? GetBlockDataByStage(int stageID) =>
        GameDataManager.FindData<CDatasetWorld_blockData>(block => block.Stage.Contains(stageID));

    public static bool IsLockHard() => Map.GetBlockInfo(_StoryBlocks[HardStory]) is not { StageList.Count: > 0 };

    /// <summary>What the hard story's last stage waits for, or that stage itself if it waits for none.</summary>
    private static CDatasetStageData? StageThatOpensHardStory()
    {
        var block = GameDataManager.GetData<CDatasetWorld_blockData>(_StoryBlocks[HardStory]);
        if (block is not { Stage: [.., var lastID] }) return null;
        if (GameDataManager.GetData<CDatasetStageData>(lastID) is not { } last) return null;

        return last.UnlockStage == 0 ? last : GameDataManager.GetData<CDatasetStageData>(last.UnlockStage);
    }

    /// <summary>Goes on at once when the block is known. The map of either story needs both, for its tabs.</summary>
    private static void FetchBlock(int blockID, Action onKnown, Action onRefused)
    {
        if (Map.IsHaveBlockInfo(blockID)) onKnown();
        else if (_StoryBlocks.Contains(blockID)) Ask(_StoryBlocks[NormalStory], () => Ask(_StoryBlocks[HardStory], onKnown));
        else Ask(blockID, onKnown);

        void Ask(int id, Action then) => Map.SendStage_GetInfo_CS(id, then, code =>
        {
            ShowRefusal(code);
            onRefused();
        });
    }

    private static void ShowRefusal(eErrCode code) => UIHint.Refused(code, nameof(Stage_GetInfo_SC));

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _storyBlockIndex = NormalStory;
        _EnableFastToStage = false;
        _ForceSweep = false;
    }
}
