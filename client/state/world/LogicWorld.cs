using System.Collections;
using LanternDrift.Client.Sdk;
using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

/// <summary>
/// The world map and the battles fought on it. A block lists stages, and a stage is a chain of sections, each one battle or
/// one dialogue. Blocks are fetched when a screen needs them, and dropped when a battle has changed them.
/// </summary>
public sealed partial class LogicWorld : LogicBase<LogicWorld>
{
    private const string UnlockBlockLock = "GetUnlockBlock";
    private const string InfoLock = "Stage_GetInfo_CS";

    private readonly List<BlockUnlockData> _unlockBlock = [];
    private readonly Dictionary<int, uint> _blockTeam = [];

    /// <summary>Blocks whose run may have begun or ended since they were fetched, even if no reply has told of it.</summary>
    private readonly HashSet<int> _staleBlocks = [];
    private readonly List<Asker> _askersOfUnlocks = [];
    private readonly List<Asker> _askersOfInfo = [];

    public StageInfo _stageInfo { get; } = new();

    public bool KnowsUnlockedBlocks => _unlockBlock.Count > 0;

    /// <summary>The blocks with a stage that this one unlocks, once for each such stage.</summary>
    public static List<int> GetUnlockBlockID(int finishStageID)
    {
        List<int> blocks = [];
        GameDataManager.LoopTable<CDatasetWorld_blockData>(block =>
        {
            blocks.AddRange(block.Stage.Where(stage => StageRow(stage)?.UnlockStage == finishStageID).Select(_ => block.ID));
            return false;
        });
        return blocks;
    }

    /// <summary>The stage so many places on in its block; the stage itself when there is none.</summary>
    public static int GetNextStageID(int blockID, int stageID, int stageShift)
    {
        var stages = GameDataManager.GetData<CDatasetWorld_blockData>(blockID)?.Stage ?? [];
        var index = stages.IndexOf(stageID);
        return index >= 0 && (uint)(index + stageShift) < stages.Count ? stages[index + stageShift] : stageID;
    }

    public static void OpenUIWorld(Action<UIWorld>? onUIWorldOpen) => UIWorld.Open(onUIWorldOpen);

    public override IEnumerator? Init()
    {
        CustomEventHelper.Battle = new BattleFacts(this);
        LogicLogin.Instance.LoginFinished += RepeatUnansweredCompletion;
        return base.Init();
    }

    /// <summary>The map outlasts a login. The replies that the connection before still owed will never come.</summary>
    public override void ResetData()
    {
        _askersOfUnlocks.Clear();
        _askersOfInfo.Clear();
        _onAbortCallback = null;
        _Sweep &= _stageCompleteCS is not null;
    }

    public override void ResetAccountData()
    {
        _stageInfo.BlockList.Clear();
        _stageInfo.LastInfo.Clear();
        _unlockBlock.Clear();
        _blockTeam.Clear();
        _staleBlocks.Clear();
        _StageStartCS.ClearTeamId();
        if (_stageCompleteCS is not null) World.SetPause(false, false);
        _stageCompleteCS = null;
        _StageCompleteSC = null;
        _StageStartSC = null;
        _SectionDataNow = null;
    }

    /// <summary>Whether the block has an unfinished run; with 0, whether any has.</summary>
    public bool IsActiveStage(uint blockId) => _stageInfo.LastInfo.Exists(run => blockId == 0 || run.BlockId == blockId);

    /// <summary>False when the block must be fetched before its map shows.</summary>
    public bool IsHaveBlockInfo(int blockID) => GetBlockInfo(blockID) is not null && !_staleBlocks.Contains(blockID);

    public Stage_Block? GetBlockInfo(int blockID) => _stageInfo.BlockList.Find(block => block.BlockId == blockID);

    /// <summary>Null for a block that is still locked.</summary>
    public BlockUnlockData? GetBlockUnlockData(int blockID) => _unlockBlock.Find(block => block.BlockID == blockID);

    public Stage_Info? GetStageInfo(int stageID) =>
        _stageInfo.BlockList.SelectMany(block => block.StageList).FirstOrDefault(stage => stage.StageId == stageID);

    public bool IsStageCleared(int stageID) => GetStageInfo(stageID)?.StarLv > 0;

    /// <summary>While a block has a run, only that run's stage can be entered.</summary>
    public bool MayEnterStage(int blockID, int stageID) => GetLastInfo(blockID) is not { } run || run.StageId == stageID;

    /// <summary>The block's unfinished run.</summary>
    public Stage_Last_Info? GetLastInfo(int blockID) => _stageInfo.LastInfo.Find(run => run.BlockId == blockID);

    /// <summary>The section that the run has drawn for a node; 0 where no run goes through this stage.</summary>
    public int GetDrawnSection(int blockID, int stageID, int nodeOrder) =>
        GetLastInfo(blockID) is { } run && run.StageId == stageID
            ? (int)(run.MapData.FirstOrDefault(node => node.OrderId == nodeOrder)?.SectionId ?? 0)
            : 0;

    /// <summary>Whether the team has set out on a run. Its members stay together until that ends.</summary>
    public bool IsTeamAtSea(uint teamID) => _stageInfo.LastInfo.Exists(run => run.TeamId1 == teamID);

    /// <summary>Whether the keeper is past the first leg of a run, to whose end each keeps the weapon of that leg.</summary>
    public bool IsWeaponAtSea(uint actorID) => _stageInfo.LastInfo.Exists(run =>
        run.MapData.Any(static node => node.IsPassed) && run.TeamFixData.Any(team => team.ActorId.Contains(actorID)));

    /// <summary>The team chosen for this block, or else the player's first.</summary>
    public uint GetBlockTeam(int blockID) => _blockTeam.GetValueOrDefault(blockID) is not 0 and var team
        ? team
        : LogicTeam.Instance.DataMgrTeamId.All.FirstOrDefault()?.TeamId ?? 0;

    public void SetBlockTeam(int blockID, uint team) => _blockTeam[blockID] = team;

    /// <summary>Makes the next visit to this block ask the server again.</summary>
    public void RemoveInfo(int blockID)
    {
        _stageInfo.BlockList.RemoveAll(block => block.BlockId == blockID);
        _stageInfo.LastInfo.RemoveAll(run => run.BlockId == blockID);
    }

    public void RemoveInfoByFinishStage(int finishStageID) => GetUnlockBlockID(finishStageID).ForEach(RemoveInfo);

    /// <summary>
    /// One of the two callbacks runs with the reply, and neither if the connection is lost first. A reply that stays away
    /// until the screen lock times out counts as a refusal.
    /// </summary>
    public void Send_Stage_GetUnlockBlock_CS(Action? onSC, Action<eErrCode>? onRefused = null)
    {
        if (_askersOfUnlocks.Count == 0) UIScreenBlock.Lock(UnlockBlockLock, () => GiveUpOn(_askersOfUnlocks));
        _askersOfUnlocks.Add(new Asker(0, onSC, onRefused));
        Send(new Stage_GetUnlockBlock_CS());
    }

    /// <inheritdoc cref="Send_Stage_GetUnlockBlock_CS"/>
    /// <param name="blockID">0 for all blocks.</param>
    public void SendStage_GetInfo_CS(int blockID, Action? onSC, Action<eErrCode>? onRefused = null)
    {
        UIScreenBlock.TryLock(InfoLock, () => GiveUpOn(_askersOfInfo));
        _askersOfInfo.Add(new Asker(blockID, onSC, onRefused));
        SendLocked(blockID == 0 ? new Stage_GetInfo_CS() : new Stage_GetInfo_CS { BlockId = (uint)blockID });
    }

    private static CDatasetStageData? StageRow(int stageID) => GameDataManager.GetData<CDatasetStageData>(stageID);

    private static CDatasetStage_sectionData? SectionRow(int sectionID) =>
        GameDataManager.GetData<CDatasetStage_sectionData>(sectionID);

    private static CDatasetWeaponData? WeaponRow(int weaponID) => GameDataManager.GetData<CDatasetWeaponData>(weaponID);

    private static void Answer(List<Asker> askers, Predicate<Asker> isMeant, eErrCode code)
    {
        // Taken out first, because a callback often asks the next question.
        var meant = askers.FindAll(isMeant);
        askers.RemoveAll(meant.Contains);
        foreach (var asker in meant)
            Log.Guarded(() => asker.Tell(code));
    }

    /// <summary>Left waiting, they would take the answer to some later question, and open a map out of the blue.</summary>
    private static void GiveUpOn(List<Asker> askers) => Answer(askers, static _ => true, eErrCode.eErrCode_Fail);

    [RegistProtoEvent(eMsgID.eMsg_Stage_GetUnlockBlock_SC)]
    private void OnStage_GetUnlockBlock_SC(Stage_GetUnlockBlock_SC reply)
    {
        if (_askersOfUnlocks.Count > 0) UIScreenBlock.Unlock(UnlockBlockLock);
        if (reply.ErrCode == eErrCode.eErrCode_Success)
        {
            foreach (var (id, passed) in reply.BlockIdList.Zip(reply.IsPassedList))
            {
                if (GetBlockUnlockData((int)id) is { } known) known.IsPassed = passed;
                else _unlockBlock.Add(new BlockUnlockData { BlockID = (int)id, IsPassed = passed });
            }
        }

        Answer(_askersOfUnlocks, _ => true, reply.ErrCode);
    }

    [RegistProtoEvent(eMsgID.eMsg_Stage_GetInfo_SC)]
    private void OnStage_GetInfo_SC(Stage_GetInfo_SC reply)
    {
        Release();
        Stage_Block[] blocks = reply.ErrCode == eErrCode.eErrCode_Success ? [.. reply.BlockList] : [];
        foreach (var block in blocks)
        {
            RemoveInfo((int)block.BlockId);
            _staleBlocks.Remove((int)block.BlockId);
            _stageInfo.BlockList.Add(block);
            _stageInfo.LastInfo.AddRange(reply.LastInfo.Where(run => run.BlockId == block.BlockId).Take(1));
            _blockTeam.TryAdd((int)block.BlockId, block.LastTeamId);
        }

        // A refusal names no block, and a question for all blocks names none either: both go by their turn.
        var oldest = _askersOfInfo.FirstOrDefault();

        // Whoever still waits is told when the lock times out.
        if (_askersOfInfo.TrueForAll(IsMeant)) UIScreenBlock.TryUnlock(InfoLock);
        Answer(_askersOfInfo, IsMeant, reply.ErrCode);

        bool IsMeant(Asker asker) =>
            blocks is [] || asker.BlockID == 0 ? asker == oldest : blocks.Any(block => block.BlockId == asker.BlockID);
    }

    public sealed class StageInfo
    {
        public List<Stage_Block> BlockList { get; } = [];

        /// <summary>The unfinished runs, at most one for a block.</summary>
        public List<Stage_Last_Info> LastInfo { get; } = [];
    }

    public sealed class BlockUnlockData
    {
        public int BlockID;
        public bool IsPassed;
    }

    /// <summary>A caller who waits for a reply.</summary>
    private sealed class Asker(int blockID, Action? onAnswer, Action<eErrCode>? onRefused)
    {
        public int BlockID => blockID;

        public void Tell(eErrCode code)
        {
            if (code == eErrCode.eErrCode_Success) onAnswer?.Invoke();
            else onRefused?.Invoke(code);
        }
    }
}
