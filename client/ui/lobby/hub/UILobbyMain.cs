using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The hub: the player's keepers on the pier, where the story stands, and the way to every other screen.</summary>
[UITypeArribute(eUIType.UILobbyMain)]
public sealed partial class UILobbyMain : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UILobbyMain/UILobbyMain" + Template.Extension;

    private const int ActorsShown = 5;

    /// <summary>A tutorial group to play, in place of its own, when the hub next comes on top.</summary>
    public static int _NextGuideGroup;

    [Bound] private SceneObject _targetWorldObj = null!;
    [Bound] private float _playWorldAniTimeMin = 1;
    [Bound] private float _playWorldAniTimeMax = 3;

    /// <summary>The light on the pier, which somebody has put out when the story begins.</summary>
    [Bound] private SceneObject _lighthouse = null!;

    /// <summary>The stage at whose end it burns again.</summary>
    [Bound] private int _lighthouseStage;

    [Bound] private UITaskGo _uiTaskGo = null!;
    [Bound] private SceneObject _menuGroupRoot = null!;
    [Bound] private Label _shortcutTextSection = null!;
    [Bound] private SceneObject _bgWorldNormal = null!;
    [Bound] private SceneObject _bgWorldStage = null!;
    [Bound] private BannerController _actorSpineRoot = null!;
    [Bound] private Box _BGRoot1 = null!;
    [Bound] private Box _BGRoot2 = null!;
    [Bound] private Box _BGImage2 = null!;
    [Bound] private Vector2 _BGSize = Vector2.One;

    private Animator _menuGroupRootAnimator = null!;
    private float _remainPlayWorldAniTime;

    public override void OnTopEvent(bool onTop)
    {
        _actorSpineRoot.SceneObject.Active = onTop;
        _menuGroupRoot.Active = onTop;
        if (!onTop)
        {
            CloseMenu();
            return;
        }

        _menuGroupRootAnimator.SetTrigger("Reset");

        // The stage map may have turned to the other story.
        UpdateBtnWorld();
    }

    public override void OnOpenGuide()
    {
        var group = _NextGuideGroup != 0 ? _NextGuideGroup : (int)GetUIType();
        _NextGuideGroup = 0;
        if (!LogicPlayer.Instance.CheckGuide(group)) UIGuide.OpenGuide(this, group);
    }

    public void UpdateBtnWorld()
    {
        var underWay = LogicWorld.Instance.IsActiveStage(0);
        _bgWorldNormal.Active = !underWay;
        _bgWorldStage.Active = underWay;
        _lighthouse.Active = LogicWorld.Instance.IsStageCleared(_lighthouseStage);

        var section = CurrentStorySection();
        _shortcutTextSection.SetActive(section is not null);
        _shortcutTextSection.Text = UITools.GetLocalizeText(section?.Name.Text);
    }

    public void UpdateRedDot(int typeRedDot)
    {
        if ((eTypeRedDot)typeRedDot is eTypeRedDot.None or eTypeRedDot.Task) _shortcutTask.UpdateRedDot();
    }

    protected override void OnCreate()
    {
        _menuGroupRootAnimator = _menuGroupRoot.Get<Animator>()!;
        _menuGroupRootAnimator.KeepStateWhileHidden = true;
        AddBtnListener();
        AddRedDotChecker();
        InitWatchingAttr();
        BringToBack();
        InitBanner();
        Screen.Resized += FitBackground;
    }

    protected override void OnStart()
    {
        CloseMenu();
        UpdatePlayerData();
        UpdateBtnWorld();
        _uiTaskGo.UpdateTask();
        _shortcutTask.UpdateRedDot();
        UpdateMailDots();
        FitBackground();
    }

    protected override void OnUpdate() => PlayWorldAni();

    protected override void OnDestroy() => Screen.Resized -= FitBackground;

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _NextGuideGroup = 0;

    /// <summary>In the story to which the button leads, the first section of the run or stage that is not passed.</summary>
    private static CDatasetStage_sectionData? CurrentStorySection()
    {
        var block = UISection._StoryBlockID;
        if (!UISection.GetBlockStageNow(block, out var stageID)) return null;
        if (GameDataManager.GetData<CDatasetStageData>(stageID) is not { } stage) return null;

        var order = LogicWorld.Instance.GetLastInfo(block)?.MapData is { Count: > 0 } nodes
            ? nodes.FirstOrDefault(static node => !node.IsPassed)?.OrderId
            : 1;
        var found = GameDataManager.FindData<CDatasetStage_nodeData>(node => node.Group == stage.Node && node.Order == order);
        if (found is not { Section: [var first, ..] } node) return null;

        var drawn = LogicWorld.Instance.GetDrawnSection(block, stageID, node.Order);
        return GameDataManager.GetData<CDatasetStage_sectionData>(drawn != 0 ? drawn : first);
    }

    private static bool HasTaskToClaim()
    {
        const eTaskStatus complete = eTaskStatus.eTaskStatus_Complete;
        var tasks = LogicTask.Instance;
        return tasks.MainDataMgr.All.Any(static task => task.Status == complete) || tasks.DataMgr.All.Any(static task =>
            task.Status == complete && GameDataManager.GetData<CDatasetTaskData>(task.TaskId) is not null);
    }

    private void AddRedDotChecker()
    {
        _shortcutTask.SetRedDotChecker(HasTaskToClaim);
        foreach (var button in _btnRank)
            button.SetRedDotChecker(LogicMail.Instance.HasRewards);
    }

    /// <summary>Rewards come by mail, and only the ranking screen collects them.</summary>
    private void UpdateMailDots()
    {
        foreach (var button in _btnRank)
            button.UpdateRedDot();
    }

    private void InitBanner()
    {
        var owned = LogicActor.Instance.DataMgrBaseId.All.Select(static actor => (int)actor.Baseid);
        foreach (var id in owned.Order().Take(ActorsShown))
            _actorSpineRoot.AddSpine(id);
    }

    private void PlayWorldAni()
    {
        _remainPlayWorldAniTime -= Time.Delta;
        if (_remainPlayWorldAniTime > 0) return;

        _remainPlayWorldAniTime = float.Lerp(_playWorldAniTimeMin, _playWorldAniTimeMax, Random.Shared.NextSingle());
        _targetWorldObj.Active = !_targetWorldObj.Active;
    }

    /// <summary>The art is as high as the window and keeps its proportions, so a narrow window shows less of its sides.</summary>
    private void FitBackground()
    {
        var width = Canvas.Size.Y * _BGSize.X / _BGSize.Y;
        foreach (var layer in (ReadOnlySpan<Box>)[_BGRoot1, _BGRoot2, _BGImage2])
        {
            layer.Width = width;
            layer.AnchoredPosition = new Vector2(ShiftToShowKeepers(width), 0);
        }
    }

    /// <summary>The keepers stand left of the art's middle, where a tall window would cut them off.</summary>
    private float ShiftToShowKeepers(float artWidth)
    {
        var stand = _actorSpineRoot.Box;
        var standsMiddle = (stand.AnchorMin.X + stand.AnchorMax.X) / 2;
        var cutOff = (0.5f - stand.AnchorMin.X) * artWidth - Canvas.Size.X / 2;
        var toMiddle = (0.5f - standsMiddle) * artWidth;
        return Math.Clamp(cutOff, 0, toMiddle);
    }

    [RegistProtoEvent(eMsgID.eMsg_Stage_GetInfo_SC)]
    private void OnStage_GetInfo_SC(Stage_GetInfo_SC reply) => UpdateBtnWorld();

    [RegistUIMsg(UIMsgId.UpdateRedDot)]
    private void OnUpdateRedDot(EventParamBase para)
    {
        if (para is EventParam<eTypeRedDot> kind) UpdateRedDot((int)kind.v0);
    }

    [RegistProtoEvent(eMsgID.eMsg_MailList_SC)]
    private void OnMailList(MailList_SC reply) => UpdateMailDots();

    [RegistProtoEvent(eMsgID.eMsg_MailNew_PC)]
    private void OnMailNew(MailNew_PC push) => UpdateMailDots();

    [RegistProtoEvent(eMsgID.eMsg_MailRemove_SC)]
    private void OnMailRemove(MailRemove_SC reply) => UpdateMailDots();
}
