using System.Runtime.CompilerServices;
using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

// The way into a battle: through the server for the section of a stage, straight from the tables for a story battle.
public sealed partial class LogicWorld
{
    public const string CannotPayText = "ui_general_37";

    private const string StartLock = "Stage_Start_CS";

    public enum SectionType { eNone, eStageSection, eStageActor }

    /// <summary>Filled in before <see cref="SendStage_Start_CS"/>. It keeps its values from start to start.</summary>
    public Stage_Start_CS _StageStartCS { get; } = new();

    /// <summary>Set before a start to have the section cleared without a battle. It clears itself, however that ends.</summary>
    public bool _Sweep { get; set; }

    /// <summary>The last accepted start, until the lobby scene starts.</summary>
    public Stage_Start_SC? _StageStartSC { get; set; }

    /// <summary>The section being played, until the lobby scene starts.</summary>
    public SectionData? _SectionDataNow { get; set; }

    public bool _IsFinalSection { get; private set; }

    public static bool CanPay(CDatasetStage_sectionData section) =>
        LogicItem.Instance.DataMgr.GetAmountByBaseId((uint)section.CostItem) >= section.CostCount;

    /// <summary>False when nothing was sent: a row is missing, or the player has been told that the cost is too high.</summary>
    public bool SendStage_Start_CS()
    {
        if (SectionToStart() is not { } section)
        {
            _Sweep = false;
            return false;
        }

        if (!CanPay(section))
        {
            _Sweep = false;
            UIHint.Open(null, UITools.GetLocalizeText(CannotPayText), "");
            return false;
        }

        // A new login gives back what an unanswered start has cost, and keeps its answer from coming late.
        UIScreenBlock.TryLock(StartLock, onTimeOut: LogInAgain);
        _staleBlocks.Add((int)_StageStartCS.BlockId);
        SendLocked(_StageStartCS);
        return true;
    }

    /// <summary>Starts a story battle, whose squad and weapons stand in a table. The server hears nothing of it.</summary>
    public void EnterStageActor(int id)
    {
        if (GameDataManager.GetData<CDatasetStage_actorData>(id) is not { } story) return;
        if (SectionRow(story.SectionID) is not { Scene: [var sceneID, ..] } || SceneRow(sceneID) is not { } scene) return;

        _SectionDataNow = new SectionData
        {
            Type = SectionType.eStageActor,
            StageActorID = id,
            StageID = story.StageID,
            SectionID = story.SectionID,
            SceneID = sceneID,
        };
        _IsFinalSection = true;
        LoadBattle(scene, new ShootGameMain.StageData { OnLoadFinish = () => SetupStoryBattle(story, sceneID) });
    }

    private static CDatasetStage_sceneData? SceneRow(int sceneID) => GameDataManager.GetData<CDatasetStage_sceneData>(sceneID);

    private static void ShowRefusal(eErrCode code, Action? then = null, [CallerMemberName] string handler = "") =>
        UIHint.Open(then, UITools.DescribeRefusal(code, $"{handler} fail error:"), "");

    private static void LoadBattle(CDatasetStage_sceneData scene, ShootGameMain.StageData data)
    {
        ShootGameMain._NextStageData = data;
        SceneManager.Instance?.LoadScene(scene.Scene, forceEnter: true);
    }

    private static CDatasetStage_sceneData? PickScene(int sectionID)
    {
        if (SectionRow(sectionID) is not { Scene: [_, ..] scenes })
        {
            Log.Error($"OnStage_Start_SC section no scene SectionId:{sectionID}");
            return null;
        }

        var sceneID = scenes[Chance.Random.Next(scenes.Count)];
        var scene = SceneRow(sceneID);
        if (scene is null) Log.Error($"OnStage_Start_SC scene data no scene SceneID:{sceneID} SectionId:{sectionID}");
        return scene;
    }

    private static bool IsLastNode(Stage_Start_SC start) =>
        StageRow((int)start.StageId) is { } stage
        && GameDataManager.FindData<CDatasetStage_mapData>(node => node.Group == stage.Map && node.Order == start.OrderId)
            is { NextNode.IsEmpty: true };

    private CDatasetStage_sectionData? SectionToStart()
    {
        if (StageRow((int)_StageStartCS.StageId) is not { } stage) return null;
        var order = _StageStartCS.OrderId;
        var node = GameDataManager.FindData<CDatasetStage_nodeData>(row => row.Group == stage.Node && row.Order == order);
        return node is { Section: [not 0 and var sectionID, ..] } ? SectionRow(sectionID) : null;
    }

    [RegistProtoEvent(eMsgID.eMsg_Stage_Start_SC)]
    private void OnStage_Start_SC(Stage_Start_SC reply)
    {
        Release();
        UIScreenBlock.TryUnlock(StartLock);
        if (reply.ErrCode != eErrCode.eErrCode_Success)
        {
            _Sweep = false;
            ShowRefusal(reply.ErrCode);
            return;
        }

        _StageStartSC = reply;
        if (_Sweep) SendStage_Complete_CS();
        else EnterSection(reply);
    }

    private void EnterSection(Stage_Start_SC start)
    {
        CarryDamage(start);
        var stageID = (int)start.StageId;
        var sectionID = (int)start.SectionId;
        if (PickScene(sectionID) is not { } scene) return;

        _SectionDataNow = new SectionData
        {
            Type = SectionType.eStageSection,
            BlockID = (int)start.BlockId,
            StageID = stageID,
            SectionID = sectionID,
            SceneID = scene.ID,
        };
        _IsFinalSection = IsLastNode(start);
        SetupBattleSelectListByActor();

        _ActorArsenals.Clear();
        foreach (var actor in start.ActorFixData)
            _ActorArsenals[(int)actor.Baseid] = [];

        LoadBattle(scene, new() { StageID = stageID, SectionID = sectionID, TeamID = (int)start.TeamId, SceneID = scene.ID });
    }

    private void SetupStoryBattle(CDatasetStage_actorData story, int sceneID)
    {
        SetupBattleSelectList(story.StageID);
        if (World.Instance is { } world)
        {
            World.SetupGameModeStageActorC.Do(world, story.ID);
            world.CreateTriggerObject(sceneID);
        }

        SetupStageActorArsenals(story.ID);
        UIBattle.Instance?.Setup(story.SectionID);
    }

    public sealed class SectionData
    {
        public int BlockID;
        public int StageID;
        public int SectionID;
        public int SceneID;
        public int StageActorID;
        public SectionType Type;
    }
}
