using LanternDrift.Client.Sdk;
using static LanternDrift.Client.Requests;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

// The way out of a battle: the report of a won section, its dialogue and result, and giving a run up.
public sealed partial class LogicWorld
{
    private const string CompleteLock = "Stage_Complete_CS";

    // The variables that name a section after which a tutorial is due, and that tutorial's group.
    private static readonly (int Section, int Group)[] _guidesAfterSections =
        [(VariableIds.SectionBeforeGuide1, 21), (VariableIds.SectionBeforeGuide2, 22)];

    // Kept until its reply arrives. The server grants nothing twice, so it can be repeated after every login.
    private Stage_Complete_CS? _stageCompleteCS;
    private Action? _onAbortCallback;

    /// <summary>The last accepted completion, with the rewards that the result panels show.</summary>
    public Stage_Complete_SC? _StageCompleteSC { get; private set; }

    private bool IsReportingBattle => !_Sweep && ShootGameMain.Instance is not null;

    /// <summary>Reports the section as won, or as swept. The battle stands still until the reply.</summary>
    public void SendStage_Complete_CS()
    {
        if (_StageStartSC is not { } start || _stageCompleteCS is not null) return;
        if (_Sweep) _stageCompleteCS = StageReport.OfSweep(start);
        else if (_SectionDataNow?.Type == SectionType.eStageSection && World.Instance is { } world)
            _stageCompleteCS = StageReport.OfBattle(start, this, world);
        else return;

        World.SetPause(true, true);

        // A pending login sends it by itself. A lock taken now would lie over the dialog that leads there.
        if (!LogicLogin.Instance.IsLoginPending) SendCompletion(_stageCompleteCS);
    }

    /// <summary>Plays the dialogue that follows the section, if it has one, and then tells the section's kind.</summary>
    public void CheckDialogueAfterBattle(Action<eSectionType>? onFinish)
    {
        var section = _SectionDataNow is { } now ? SectionRow(now.SectionID) : null;
        var (result, group) = (eSectionType?)section?.Type switch
        {
            eSectionType.Battle => (eSectionType.Battle, section!.Value.TypeVar.ElementAtOrDefault(1)),
            eSectionType.Dialogue => (eSectionType.Dialogue, section!.Value.TypeVar.ElementAtOrDefault(0)),
            _ => (eSectionType.Battle, 0),
        };
        if (!UIDialogue.OpenDialogue(group, false, _ => onFinish?.Invoke(result))) onFinish?.Invoke(result);
    }

    /// <summary>Gives up the block's run. The callback runs whatever the server answers.</summary>
    public void SendStage_Abort_CS(int blockID, Action? callback)
    {
        _onAbortCallback = callback;
        _staleBlocks.Add(blockID);
        SendLocked(new Stage_Abort_CS { BlockId = (uint)blockID });
    }

    private static void LogInAgain()
    {
        NetManager.Instance.DisConnect();
        LogicLogin.Instance.Reconnect();
    }

    private void SendCompletion(Stage_Complete_CS request)
    {
        UIScreenBlock.Lock(CompleteLock, LogInAgain);
        Send(request);
        Log.Info(_Sweep ? "Send Stage_Complete_CS Sweep" : "Send Stage_Complete_CS");
    }

    private void RepeatUnansweredCompletion()
    {
        if (_stageCompleteCS is { } request) SendCompletion(request);
    }

    [RegistProtoEvent(eMsgID.eMsg_Stage_Complete_SC)]
    private void OnStage_Complete_SC(Stage_Complete_SC reply)
    {
        Log.Info("Get Stage_Complete_SC");
        if (_stageCompleteCS is not { } request) return;
        UIScreenBlock.Unlock(CompleteLock);

        if (UITools.SaveTroubleKey(reply.ErrCode) is not null)
        {
            OfferToReportAgain(request, reply.ErrCode);
        }
        else if (reply.ErrCode != eErrCode.eErrCode_Success)
        {
            ShowRefusal(reply.ErrCode, DropReport(request));
        }
        else
        {
            AcceptCompletion(reply);
        }
    }

    /// <summary>The win is not on the disk. Its report stays, so the player can make room there and send it again.</summary>
    private void OfferToReportAgain(Stage_Complete_CS request, eErrCode trouble) => UIConfirm.Open(
        RepeatUnansweredCompletion, () => DropReport(request)?.Invoke(),
        UITools.DescribeRefusal(trouble, $"{nameof(OnStage_Complete_SC)} fail error:"),
        UITools.GetLocalizeText("label_result_not_saved"),
        UITools.GetLocalizeText("button_all_retry"), UITools.GetLocalizeText("button_result_give_up"),
        onBackKey: RepeatUnansweredCompletion);

    /// <summary>Gives the way out of the finished battle, which stays paused until that is taken; null outside one.</summary>
    private Action? DropReport(Stage_Complete_CS request)
    {
        var wasFought = IsReportingBattle;
        _stageCompleteCS = null;
        _Sweep = false;

        // The map asks the server what became of the run.
        RemoveInfo((int)request.BlockId);
        if (wasFought) return () => UIBattle.LeaveToMap((int)request.StageId);

        World.SetPause(false, false);
        return null;
    }

    private void AcceptCompletion(Stage_Complete_SC reply)
    {
        _stageCompleteCS = null;
        _StageCompleteSC = reply;
        World.SetPause(false, false);

        if (_Sweep) FinishSweep(reply);
        else if (IsReportingBattle) CheckDialogueAfterBattle(result => FinishSection(result, reply));
        else ForgetFinished((int)reply.BlockId, (int)reply.StageId);
    }

    private void FinishSweep(Stage_Complete_SC reply)
    {
        UISweepResult.Open();
        SendStage_GetInfo_CS((int)reply.BlockId, ShowMapAgain, onRefused: _ => _Sweep = false);
        Analytics.BattleSweep();

        void ShowMapAgain()
        {
            DelayAction.Add(1, () => _Sweep = false);
            UIManager.GetUIPanel<UISection>()?.SetupStage((int)reply.StageId);
        }
    }

    private void FinishSection(eSectionType result, Stage_Complete_SC reply)
    {
        // A return to the title closes the dialogue too, and then there is neither a result to show nor a map to go to.
        var isLeft = ShootGameMain.Instance is null || SceneManager.Instance is { IsLoading: true };
        if (isLeft) ForgetFinished((int)reply.BlockId, (int)reply.StageId);
        else if (result == eSectionType.Battle) UIBattle.ShowResult(UIBattleResult.State.eSuccess, World.eFailType.eOther);
        else if (_SectionDataNow is { } section) UIBattle.LeaveToMap(reply.IsFinalStage ? FinishStage(section) : section.StageID);
    }

    /// <summary>Queues the tutorial that follows the section, forgets what its win changed, and gives the next stage.</summary>
    internal int FinishStage(SectionData section)
    {
        var due = _guidesAfterSections.Where(guide => GameDataManager.GetVarInt(guide.Section) == section.SectionID);
        UIPanelBase._GuideGroupEX.AddRange(due.Select(guide => guide.Group).Take(1));
        ForgetFinished(section.BlockID, section.StageID);
        return GetNextStageID(section.BlockID, section.StageID, 1) is not 0 and var next ? next : section.StageID;
    }

    private void ForgetFinished(int blockID, int stageID)
    {
        RemoveInfo(blockID);
        RemoveInfoByFinishStage(stageID);
    }

    [RegistProtoEvent(eMsgID.eMsg_Stage_Abort_SC)]
    private void OnStage_Abort_SC(Stage_Abort_SC reply)
    {
        Release();

        // A run that is over already is what the player wanted.
        if (reply.ErrCode != eErrCode.eErrCode_Stage_NoRunning) UIHint.Refused(reply.ErrCode);
        ActionTool.DoOnce(ref _onAbortCallback);
    }
}
