namespace LanternDrift.Client;

// Setting out, sweeping and turning back, and the team that does it.
public sealed partial class UISection
{
    /// <summary>For a button that only gives its reason.</summary>
    private const float PaleAlpha = 0.45f;

    [Bound] private Button _buttonEnterSection = null!;
    [Bound] private Button _buttonRaid = null!;
    [Bound] private Button _buttonAbort = null!;

    /// <summary>Names the stage of the run while another one is on show. It is shown through its parent.</summary>
    [Bound] private Label _textRunElsewhere = null!;

    [Bound] private UIWorld_Team _team = null!;
    [Bound] private UIWorld_SelectTeam _selectTeam = null!;
    [Bound] private Button _editTeamButton = null!;

    // A last look before a start. Nothing opens it, so the template leaves it out.
    [Bound] private SceneObject? _checkEnterRoot;
    [Bound] private Button[] _checkEnterCancel = [];
    [Bound] private UIItemIcon? _checkEnterRewardItem;
    [Bound] private Button? _checkEnterOK { get; set; }
    [Bound] private Button? _checkEnterSweep { get; set; }
    [Bound] private ScrollView? _checkEnterWeapons { get; set; }

    /// <summary>Whether a start or a turning back has been sent whose outcome the page may not show yet.</summary>
    private bool _requestIsOut;

    private bool HasChosenNode => _focusNodeItem is not null && _stageData is not null && _blockData is not null;

    public bool CheckCostItem() => FocusedSection is { } section && LogicWorld.CanPay(section);

    public bool CheckTeam() => _team._TeamMemberID.Count > 0;

    public void EnterSection()
    {
        if (!HasChosenNode) return;

        if (!CheckCostItem()) ShowHint(LogicWorld.CannotPayText);
        else if (!CheckTeam()) ShowHint("ui_section_12");
        else if (DoubtsAboutTeam() is not "" and var doubts) AskToStartAnyway(doubts);
        else SendStart(sweep: false);
    }

    public void SweepSection()
    {
        if (!HasChosenNode || _stageData is not { } stage) return;

        if (ReasonAgainstSweep(stage) is { } reason) UITip.ShowTip(reason);
        else if (!CheckCostItem()) ShowHint(LogicWorld.CannotPayText);
        else if (!CheckTeam()) ShowHint("ui_section_12");
        else SendStart(sweep: true);
    }

    /// <summary>The text's key; null when the stage can be swept.</summary>
    private static string? ReasonAgainstSweep(CDatasetStageData stage)
    {
        if (_ForceSweep) return null;
        if (stage.Sweep == 0) return "ui_section_5";

        return Map.IsStageCleared(stage.ID) ? null : "ui_section_4";
    }

    private static void ShowHint(string key) => UIHint.Open(null, UITools.GetLocalizeText(key));

    private void InitVoyage()
    {
        _buttonEnterSection.Clicked += EnterSection;
        _buttonRaid.Clicked += SweepSection;
        _buttonAbort.Clicked += AskToGiveUp;
        _editTeamButton.Clicked += EditTeam;
        _team.SetOnClick(ChooseTeam);

        _checkEnterRoot?.Active = false;
        _checkEnterRewardItem.SetActive(false);
        foreach (var cancel in _checkEnterCancel)
            cancel.Clicked += () => _checkEnterRoot?.Active = false;
    }

    private void DrawRun(CDatasetWorld_blockData block, CDatasetStageData stage)
    {
        DrawTeam();
        _buttonAbort.SetActive(Run is not null);
        _buttonRewardLogMark.Enabled = HasRewardLog;
        _buttonRewardLog.Interactable = HasRewardLog;

        var elsewhere = Map.MayEnterStage(block.ID, stage.ID) ? null : GameDataManager.GetData<CDatasetStageData>(Run!.StageId);
        _textRunElsewhere.SceneObject.Parent!.Active = elsewhere is not null;
        if (elsewhere is { } other) _textRunElsewhere.Text = UITools.GetLocalizeText("label_stage_elsewhere", NameOf(other));
    }

    private void DrawTeam()
    {
        if (_blockData is { } block) _team.SetupBlock(block.ID, _stageData?.ID ?? 0);
    }

    private void DrawStartButtons()
    {
        if (_blockData is not { } block || _stageData is not { } stage) return;

        _buttonEnterSection.Interactable = Map.MayEnterStage(block.ID, stage.ID);
        _buttonRaid.Interactable = _buttonEnterSection.Interactable;

        // Still to be clicked, since it then says what it waits for.
        _buttonRaid.SceneObject.GetOrAdd<WidgetGroup>().Alpha = ReasonAgainstSweep(stage) is null ? 1 : PaleAlpha;
    }

    private void ChooseTeam()
    {
        if (IsTeamFreeOrSaySo()) _selectTeam.Open();
    }

    private void EditTeam()
    {
        if (_blockData is not null && IsTeamFreeOrSaySo()) UITeamActor.Open(_team._TeamID);
    }

    private bool IsTeamFreeOrSaySo()
    {
        if (Run is null) return true;

        UITip.ShowTip("ui_general_54");
        return false;
    }

    /// <summary>What the team lacks of the section's recommended level and helpful elements; empty when nothing.</summary>
    private string DoubtsAboutTeam()
    {
        if (FocusedSection is not { } section) return "";

        var allowance = GameDataManager.GetVarInt(VariableIds.LevelAllowance);
        var doubts = new List<string>();
        if (!_team._TeamMemberID.Exists(IsStrongEnough))
            doubts.Add(UITools.GetLocalizeText("ui_section_8"));
        if (section.FavorableType is [var element, ..] && !_team._TeamMemberID.Exists(HasHelpfulElement))
            doubts.Add(UITools.GetLocalizeText("ui_section_9", UITools.GetLocalizeText($"ui_type_{element}")));
        return string.Join('\n', doubts);

        bool IsStrongEnough(int id) =>
            LogicActor.Instance.DataMgrBaseId.Get((uint)id) is { } actor && allowance + actor.Lv >= section.FavorableLV;

        bool HasHelpfulElement(int id) =>
            GameDataManager.GetData<CDatasetActorData>(id) is { } row && section.FavorableType.Contains(row.DMType);
    }

    // The bright button is the careful answer, so it is the other one that starts.
    private void AskToStartAnyway(string doubts) => UIConfirm.Open(
        onSubmit: null, onCancel: () => SendStart(sweep: false), doubts,
        submitCaption: UITools.GetLocalizeText("ui_section_11"), cancelCaption: UITools.GetLocalizeText("ui_section_10"));

    private void SendStart(bool sweep)
    {
        if (_focusNodeItem is not { } node || _blockData is not { } block || _stageData is not { } stage) return;

        var request = Map._StageStartCS;
        request.BlockId = (uint)block.ID;
        request.StageId = (uint)stage.ID;
        request.OrderId = (uint)node._NodeOrder;
        request.TeamId = _team._TeamID;
        Map._Sweep = sweep;
        _requestIsOut = Map.SendStage_Start_CS();
    }

    /// <summary>After a request that was refused or never answered, the server's run may not be the one on the map.</summary>
    private void CatchUpAfterRequest()
    {
        if (!_requestIsOut || IsBeingDestoryed || UIScreenBlock.IsLock() || !LogicLogin.Instance.IsLoggedIn) return;

        _requestIsOut = false;
        if (_blockData is { } block && _stageData is { } stage && !Map.IsHaveBlockInfo(block.ID))
            RefetchThen(block.ID, () => SetupStage(stage.ID));
    }

    private void AskToGiveUp() =>
        UIConfirm.Open(GiveUp, null, UITools.GetLocalizeText("ui_battle_21"), UITools.GetLocalizeText("ui_battle_20"));

    private void GiveUp()
    {
        if (_blockData is not { } block || _stageData is not { } stage) return;

        _requestIsOut = true;
        Map.SendStage_Abort_CS(block.ID, () => RefetchThen(block.ID, () => SetupStage(stage.ID)));
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_Set_One_SC)]
    private void ProcesseTeamSetOneSc(Team_Set_One_SC reply)
    {
        if (reply is not { ErrCode: eErrCode.eErrCode_Success, TeamData: { } saved } || _blockData is not { } block) return;

        // Whoever changes a team from here wants to sail with it.
        if (Run is null) Map.SetBlockTeam(block.ID, saved.TeamId);
        DrawTeam();
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_Change_Name_SC)]
    private void OnTeamRenamed(Team_Change_Name_SC reply) => DrawTeam();
}
