using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>A defeat: its reason, what would help, and another try.</summary>
public sealed class BattleResultFailed : Component
{
    /// <summary>Shows the reason.</summary>
    [Bound] private Label _textStageSection = null!;

    /// <summary>Says how a charge that went down with its keeper could have been used.</summary>
    [Bound] private SceneObject _unusedUltimate = null!;

    [Bound] private Button _btnRetreat = null!;
    [Bound] private Button _btnRetry = null!;
    [Bound] private Image _sectionCostIcon = null!;
    [Bound] private Label _sectionCostNum = null!;
    [Bound] private Button _btnDetail = null!;
    [Bound] private Button _btnActor = null!;
    [Bound] private Button _btnWeapon = null!;
    [Bound] private Button _btnTeam = null!;

    private Color _usualCostColor;
    private CDatasetStage_sectionData? _section;
    private uint _blockId;
    private uint _stageId;
    private uint _orderId;

    public uint _teamId { get; private set; }

    public void SetFailType(World.eFailType failType)
    {
        var reason = failType switch
        {
            World.eFailType.ePlayerDead => "ui_battle_26",
            World.eFailType.eTimeout => "ui_battle_27",
            World.eFailType.eOther => "ui_battle_28",
            _ => null,
        };
        if (reason is not null) _textStageSection.Text = UITools.GetLocalizeText(reason);
    }

    public void SetData(uint teamId, uint blockId, uint stageId, uint orderId)
    {
        _teamId = teamId;
        _blockId = blockId;
        _stageId = stageId;
        _orderId = orderId;
    }

    protected override void OnCreate()
    {
        _usualCostColor = _sectionCostNum.Color;
        _btnRetreat.Clicked += OnBtnRetreat;
        _btnRetry.Clicked += OnBtnRetry;
        _btnDetail.Clicked += OnBtnDetail;
        _btnActor.Clicked += OnBtnActor;
        _btnWeapon.Clicked += OnBtnWeapon;
        _btnTeam.Clicked += OnBtnTeam;
    }

    protected override void OnEnable()
    {
        _unusedUltimate.Active = Actor._Actors.Values.Any(static actor => actor.HasFullEnergy());
        if (LogicWorld.Instance._StageStartSC is not { } start) return;

        SetData(start.TeamId, start.BlockId, start.StageId, start.OrderId);
        _section = BattleRows.Section((int)start.SectionId);
        if (_section is { } section) SectionPrice.Draw(section, _sectionCostIcon, _sectionCostNum);
    }

    protected override void OnUpdate()
    {
        if (_section is { } section) _sectionCostNum.Color = SectionPrice.ColourOf(section, _usualCostColor);
    }

    private static void OnBtnRetreat() => UIBattle.LeaveToMap(LogicWorld.Instance._SectionDataNow?.StageID ?? 0);

    private static void OnBtnDetail() => UIManager.SendUIMsg(UIMsgId.ShowBattleDetail, new EventParamBase());

    private static void OnBtnActor() =>
        UIBattle.LeaveBattle(static () => RedirectionUI.Go(eUIType.UIActorList), UIManager.IsOpen<UIActorList>);

    private static void OnBtnWeapon() =>
        UIBattle.LeaveBattle(static () => RedirectionUI.Go(eUIType.UIWeaponList), UIManager.IsOpen<UIWeaponList>);

    private void OnBtnRetry()
    {
        var request = LogicWorld.Instance._StageStartCS;
        request.BlockId = _blockId;
        request.StageId = _stageId;
        request.OrderId = _orderId;
        LogicWorld.Instance.SendStage_Start_CS();
    }

    private static void OnBtnTeam() => UIConfirm.Open(LeaveToTeam, null, UITools.GetLocalizeText("ui_battle_29"));

    // A run keeps its team, so the run must end before the team can change.
    private static void LeaveToTeam()
    {
        var map = LogicWorld.Instance;
        var blockID = (int)map._StageStartCS.BlockId;
        var teamID = (int)map._StageStartCS.TeamId;
        UIBattle.LeaveBattle(GiveUpRun, UIManager.IsOpen<UITeamActor>);

        void GiveUpRun()
        {
            map.SendStage_Abort_CS(blockID, () => map.SendStage_GetInfo_CS(blockID, null));
            RedirectionUI.Go(eUIType.UITeamActor, [teamID]);
        }
    }
}
