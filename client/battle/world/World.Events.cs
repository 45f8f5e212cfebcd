using LanternDrift.Client.Sdk;
using static LanternDrift.Client.LogicWorld;

namespace LanternDrift.Client;

// What the simulation reports, from the start of a battle to its end.
public sealed partial class World
{
    private const int Running = 0;
    private const int ResultKnown = 1;
    private const int Closing = 2;

    /// <summary>The tutorial that teaches how to move.</summary>
    private const int MoveGuide = 9;

    private const int FirstStoryBattle = 1;
    private const float MusicFadeInSeconds = 1;
    private const float MusicFadeOutSeconds = 0.5f;

    /// <summary>0 while the battle runs, 1 when its result waits to be sent, 2 once it is sent or the battle closes.</summary>
    public int _CompleteState { get; set; } = Running;

    /// <summary>The target is reached; the last pickups are still being collected.</summary>
    public bool _ReadySuccessEnd { get; set; }

    public bool _IsStart { get; set; }

    private static SectionData? Section => LogicWorld.Instance._SectionDataNow;

    /// <summary>Once the stage's last section is won, a better weapon is of no more use.</summary>
    private bool OffersRewards => !(_ReadySuccessEnd && LogicWorld.Instance._IsFinalSection);

    /// <summary>Ends the section as it stands: a stage's is reported as won, a story's goes on to its closing dialogue.</summary>
    public static void CloseSection()
    {
        if (Section is not { Type: SectionType.eStageSection or SectionType.eStageActor } section) return;

        var world = Instance;
        world?._CompleteState = Closing;
        if (section.Type == SectionType.eStageSection) LogicWorld.Instance.SendStage_Complete_CS();
        else LogicWorld.Instance.CheckDialogueAfterBattle(AfterClosingDialogue);

        void AfterClosingDialogue(GlobalEnum.eSectionType sectionType)
        {
            if (Instance == world) FinishStoryBattle();
        }
    }

    /// <summary>Follows a story battle's closing dialogue, won or lost.</summary>
    private static void FinishStoryBattle()
    {
        if (Section?.StageActorID == FirstStoryBattle)
        {
            LogicPlayer.Instance.SetGuideFinish(LogicPlayer._NoobStageGuideID);
            Analytics.NewbePassed();
        }

        UIBattle.LeaveBattle(null, UIManager.IsOpen<UILobbyMain>);
    }

    internal void SendEventCS(nint ptr)
    {
        var data = ptr.ToStruct<SendEventData>();
        switch ((EventType)data.EventType)
        {
            case EventType.eStart:
                StartBattle();
                break;
            case EventType.eReadySuccessEnd:
                _ReadySuccessEnd = true;
                break;
            case EventType.eSuccessEnd:
                Succeed();
                break;
            case EventType.eFailEnd:
                Fail((eFailType)data.num);
                break;
            case EventType.eOpenBox when OffersRewards:
                UIBox.Open(data.num);
                break;
            case EventType.ePortal:
                foreach (var actor in Actor._Actors.Values)
                    CreateFX(data.num, actor.SceneObject, autoDestory: true);
                break;
            case EventType.eDialogue:
                PauseForDialogue(data.num);
                break;
            case EventType.eCameraShake:
                CameraController.Shake(data.num);
                break;
            case EventType.eSwitchLeader:
                Actor.UpdateLeaderStatus();
                break;
            case EventType.eBattleHint:
                UIBattle.Hint(data.num);
                break;
            case EventType.eTip when data.ptr.IsNotNull():
                UITip.ShowTip(data.ptr.ToStruct<SStr>()._String, true);
                break;
            case EventType.eSelectSupport when OffersRewards:
                UIBattle.Instance?._UIBattleSelection.SetupSupportItem();
                break;
            case EventType.eGuide when data.num != 0 && !LogicPlayer.Instance.CheckGuide(data.num):
                PauseForGuide(data.num, forced: false);
                break;
        }
    }

    private void StartBattle()
    {
        AudioManager.PlayBGM(eBGMType.Battle, MusicFadeInSeconds, MusicFadeOutSeconds);
        PlayOpeningDialogue();
        _IsStart = true;
        if (LogicWorld.Instance._StageStartSC is { } start) Actor.FindByID((int)start.LeaderActorId)?.SwitchLeader();
    }

    private void PlayOpeningDialogue()
    {
        if (Section is not { } section) return;
        if (GameDataManager.GetData<CDatasetStage_sectionData>(section.SectionID) is not { } row) return;

        if ((GlobalEnum.eSectionType)row.Type == GlobalEnum.eSectionType.Dialogue) UIBattle.Instance?.Hide();
        else if (row.TypeVar is [var group, ..]) PauseForDialogue(group, then: AfterOpeningDialogue);
    }

    private void AfterOpeningDialogue()
    {
        var isStory = Section?.Type == SectionType.eStageActor;
        var isBeginner = Section?.Type == SectionType.eStageSection && !LogicPlayer.Instance.CheckGuide(MoveGuide);
        if (isStory || isBeginner)
            Actor.AddLoadingModelEvent(() => DelayAction.Add(1, () => PauseForGuide(MoveGuide, forced: isStory)));

        UIBattle.ShowTargetFX();
    }

    private void PauseForDialogue(int group, Action? then = null)
    {
        if (UIDialogue.OpenDialogue(group, false, OnClose)) SetPause(true, false);

        void OnClose(int closedGroup)
        {
            Resume();
            if (Instance == this) then?.Invoke();
        }
    }

    private void PauseForGuide(int group, bool forced)
    {
        if (Instance != this || UIBattle.Instance is not { } hud) return;
        if (UIGuide.OpenGuide(hud, group, Resume, forced)) SetPause(true, false);
    }

    private void Succeed()
    {
        if (Section is not { } section) return;

        // A developer's launch has nothing to tell the server.
        if (section.Type == SectionType.eStageSection && LogicWorld.Instance._StageStartSC is null)
            UIBattle.ShowResult(UIBattleResult.State.eSuccess, eFailType.eOther);
        else
            _CompleteState = ResultKnown;
    }

    private void Fail(eFailType failType)
    {
        // The story goes on either way.
        if (Section?.Type == SectionType.eStageActor) _CompleteState = ResultKnown;
        else if (Section?.Type == SectionType.eStageSection) UIBattle.ShowResult(UIBattleResult.State.eFailed, failType);
    }

    private void UpdateComplete()
    {
        if (_CompleteState != ResultKnown) return;

        // The last light may still bring a level, and its card a merge.
        if (FXFlyToPlayer._FlyingCounter > 0 || IsPause()) return;
        if (UIBattle.Instance is not { } hud || hud.IsPauseBattle()) return;

        // A chest holds no pause while its panel loads, and its levels belong in the report.
        if (UIBox.IsQueued) return;

        CloseSection();
    }
}
