namespace LanternDrift.Client;

/// <summary>The sea chart: one wide picture with an island for each block, and the team and the task at hand.</summary>
[UITypeArribute(GlobalEnum.eUIType.UIWorld)]
public sealed partial class UIWorld : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIWorld/UIWorld" + Template.Extension;

    private const string BackgroundAddress = "AddressableBundle/UI/UIWorld/WorldBG/WorldBG_02" + Template.Extension;
    private const string OpenLock = "OpenUIWorld";

    // What the map selects when its picture has next arrived, and when it next lists a block's stages. 0 for nothing.
    private static int _preselectBlockId;
    private static int _preselectStageId;

    [Bound] private Button _exitButton = null!;
    [Bound] private ScrollView _scrollBG = null!;

    /// <summary>Holds the sky, which is narrower than the picture and so moves more slowly.</summary>
    [Bound] private ScrollView _scrollDepthBG = null!;

    [Bound] private UIWorld_Team _team = null!;
    [Bound] private UIWorld_TeamMember? _memberItem;
    [Bound] private Button _buttonTeamList = null!;
    [Bound] private Button _buttonEditTeam = null!;
    [Bound] private UIWorld_SelectTeam _selectTeam = null!;
    [Bound] private UITaskGo _uiTaskGo = null!;

    private UIWorldBG? _uiWorldBG;
    private Box? _depthLayer;

    /// <summary>The block whose island is brought into view when the picture arrives, and when the window changes.</summary>
    private int _blockInView;

    /// <summary>What the player has chosen on this chart. It goes along to whichever block they enter; 0 for nothing.</summary>
    private uint _chosenTeam;

    public static UIWorld? Instance { get; private set; }

    /// <summary>The team of the next start.</summary>
    public uint _TeamID
    {
        get => StartRequest.TeamId;
        set
        {
            StartRequest.TeamId = value;
            _team.SetTeamID(value);
        }
    }

    private static Stage_Start_CS StartRequest => LogicWorld.Instance._StageStartCS;

    public static void Open(Action<UIWorld>? onFinish = null)
    {
        // The lobby asks which blocks are open, but goes on without an answer. Every island would then be locked.
        if (LogicWorld.Instance.KnowsUnlockedBlocks) OpenPanel(onFinish);
        else LogicWorld.Instance.Send_Stage_GetUnlockBlock_CS(() => OpenPanel(onFinish), ShowRefusal);

        static void ShowRefusal(eErrCode code) => UIHint.Refused(code, nameof(Stage_GetUnlockBlock_SC));
    }

    public static void PreselectBlockStage(int blockId, int stageId)
    {
        _preselectBlockId = blockId;
        _preselectStageId = stageId;
    }

    /// <summary>Uses up the preselected stage. 0 unless it lies in this block.</summary>
    public static int TakePreselectedStage(int blockId)
    {
        var stageId = _preselectStageId;
        _preselectStageId = 0;
        return UISection.GetBlockDataByStage(stageId)?.ID == blockId ? stageId : 0;
    }

    /// <summary>Preselects the stage that is being played, or the one after it.</summary>
    public static void PreselectBlockStage(bool nextStage)
    {
        if (LogicWorld.Instance._SectionDataNow is { } section)
            PreselectBlockStage(section.BlockID, nextStage ? section.StageID + 1 : section.StageID);
    }

    /// <summary>A tutorial points at an island, so it waits for the picture.</summary>
    public override void OnOpenGuide() { }

    public void Setup()
    {
        var sea = _scrollBG.Content.SceneObject;
        LoadFileManager.LoadAndInstantiate<UIWorldBG>(BackgroundAddress, sea).Completed += ShowBackground;
        ShowTeamOf(_blockInView);
    }

    /// <summary>Opens the block as a tap on its island does.</summary>
    public void SelectBlockStage(int blockId, int stageId)
    {
        if (stageId != 0) _preselectStageId = stageId;
        if (FindBlock(block => block._WorldBlockID == blockId) is not { } island) return;

        LookAt(blockId);
        island._Toggle.IsOn = false;
        island._Toggle.IsOn = true;
    }

    /// <summary>Scrolls the block's island towards the middle, now or when the picture has arrived.</summary>
    public void LookAt(int blockId)
    {
        if (blockId != _blockInView) ShowTeamOf(blockId);
        _blockInView = blockId;
        if (FindBlock(block => block._WorldBlockID == blockId) is not { } island) return;

        var fromMiddle = island._Toggle.Box.ScreenRect.Center.X - Screen.Size.X / 2;
        _scrollBG.Offset += new Vector2(fromMiddle / Canvas.WindowScale, 0);
    }

    /// <summary>The chart then shows who sails there, which is another team while the block has a run.</summary>
    public void TakeTeamTo(int blockId)
    {
        if (_chosenTeam != 0) LogicWorld.Instance.SetBlockTeam(blockId, _chosenTeam);
        ShowTeamOf(blockId);
    }

    protected override void OnStart()
    {
        Instance = this;
        _exitButton.Clicked += Close;
        _buttonTeamList.Clicked += _selectTeam.Open;
        _buttonEditTeam.Clicked += () => UITeamActor.Open(_TeamID);
        _selectTeam.Chosen += ChooseTeam;
        _scrollBG.Scrolled += FollowWithDepth;
        _memberItem.SetActive(false);
        Screen.Resized += FitBackground;

        InitStageList();
        _uiTaskGo.UpdateTask();
        Setup();
    }

    protected override void OnDestroy()
    {
        Screen.Resized -= FitBackground;
        if (Instance == this) Instance = null;
    }

    protected override void OnLoggedInAgain()
    {
        RedrawTeam();
        _selectTeam.Setup();
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetPreselection() => PreselectBlockStage(0, 0);

    private static void OpenPanel(Action<UIWorld>? onFinish)
    {
        if (!UIScreenBlock.TryLock(OpenLock)) return;

        UIManager.OpenUIPanel<UIWorld>(Address, panel =>
        {
            UIScreenBlock.TryUnlock(OpenLock);
            UIManager.CloseUIPanel<UISection>();
            onFinish?.Invoke(panel);
        }, onDropped: static () => UIScreenBlock.TryUnlock(OpenLock));
    }

    private static void Fit(ScrollView view, Vector2 contentSize)
    {
        view.Content.Size = contentSize;
        view.Box.Height = contentSize.Y;
    }

    private UIWorldBlockV2? FindBlock(Func<UIWorldBlockV2, bool> match)
    {
        UIWorldBlockV2? found = null;
        _uiWorldBG?.ForEachBlock(block =>
        {
            if (match(block)) found = block;
            return found is not null;
        });
        return found;
    }

    private void ShowBackground(UIWorldBG? background)
    {
        if (background is null || IsBeingDestoryed) return;

        _uiWorldBG = background;
        _depthLayer = background._DepthBG;
        _depthLayer?.SceneObject.SetParent(_scrollDepthBG.Content.SceneObject);
        background._DepthBG = null;
        FitBackground();

        if (_preselectBlockId != 0)
        {
            // The way leads on at once, and a tutorial would only flash up.
            SelectBlockStage(_preselectBlockId, 0);
            _preselectBlockId = 0;
            return;
        }

        // The map can't be scrolled under a tutorial.
        if (BlockOfDueGuide() is { } island) LookAt(island._WorldBlockID);
        base.OnOpenGuide();
    }

    private UIWorldBlockV2? BlockOfDueGuide()
    {
        var group = DueGuideGroup();
        if (LogicPlayer.Instance.CheckGuide(group)) return null;

        var target = GameDataManager.FindData<CDatasetGuidanceData>(step => step.Group == group)?.FocusObjectName.Text;
        return FindBlock(block => block.SceneObject.Name == target);
    }

    /// <summary>Picture and sky cover the window and stand on its lower edge, so a very wide one loses some sky.</summary>
    private void FitBackground()
    {
        if (_uiWorldBG is null) return;

        var cover = Canvas.Size / (_depthLayer ?? _uiWorldBG._bg).Size;
        var scale = Math.Max(cover.X, cover.Y);
        _uiWorldBG._bg.SceneObject.LocalScale = new Vector3(scale);
        Fit(_scrollBG, _uiWorldBG._Size);
        if (_depthLayer is not null)
        {
            _depthLayer.SceneObject.LocalScale = new Vector3(scale);
            Fit(_scrollDepthBG, _depthLayer.Size * scale);
        }

        LookAt(_blockInView);
        FollowWithDepth();
    }

    private void FollowWithDepth()
    {
        _scrollDepthBG.HorizontalPosition = _scrollBG.HorizontalPosition;
        _scrollDepthBG.VerticalPosition = _scrollBG.VerticalPosition;
    }

    private void ChooseTeam(uint teamID)
    {
        _TeamID = teamID;
        _chosenTeam = teamID;
    }

    private void RedrawTeam()
    {
        if (_chosenTeam == _TeamID) _team.SetTeamID(_chosenTeam);
        else ShowTeamOf(_team._BlockID);
    }

    /// <param name="blockId">0 for the story that the player chose last.</param>
    private void ShowTeamOf(int blockId)
    {
        _team.SetupBlock(blockId == 0 ? UISection._StoryBlockID : blockId, 0);
        StartRequest.TeamId = _team._TeamID;
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_Set_One_SC)]
    private void ProcesseTeamSetOneSc(Team_Set_One_SC reply)
    {
        if (reply.ErrCode != eErrCode.eErrCode_Success || reply.TeamData?.TeamId != _TeamID) return;

        RedrawTeam();
        _selectTeam.Setup();
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_Change_Name_SC)]
    private void OnTeamRenamed(Team_Change_Name_SC reply) => RedrawTeam();
}
