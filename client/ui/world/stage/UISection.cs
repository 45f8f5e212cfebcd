namespace LanternDrift.Client;

/// <summary>The map of one stage, from which every battle starts: its legs as islands, and beside them the chosen one.</summary>
[UITypeArribute(GlobalEnum.eUIType.UISection)]
public sealed partial class UISection : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UISection/UISection" + Template.Extension;

    private const string OpenLock = "OpenUISection";

    /// <summary>For developers: shows a list that jumps to any stage of the block.</summary>
    public static bool _EnableFastToStage;

    /// <summary>For developers: asks for a sweep whatever the stage allows.</summary>
    public static bool _ForceSweep;

    [Bound] private Scenery _bg = null!;
    [Bound] private SceneObject _bgMaskNormal = null!;
    [Bound] private SceneObject _bgMaskHard = null!;
    [Bound] private Label _stageName = null!;

    /// <summary>Shows that the stage has been cleared before, which its islands don't tell.</summary>
    [Bound] private SceneObject _cleared = null!;

    [Bound] private Button _buttonExit = null!;
    [Bound] private Button _switchStageL = null!;
    [Bound] private Button _switchStageR = null!;
    [Bound] private Dropdown? _fastToStageDropdown;

    // Each of the two buttons is shown through its parent, which holds both tabs.
    [Bound] private Button _buttonStoryNormal = null!;
    [Bound] private Button _buttonStoryHard = null!;
    [Bound] private SceneObject _lockHard = null!;

    // The region behind the islands doesn't scroll, so the template leaves these out.
    [Bound] private ScrollView? _scrollBG { get; set; }
    [Bound] private ScrollView? _scrollDepthBG { get; set; }

    private CDatasetWorld_blockData? _blockData;
    private CDatasetStageData? _stageData;

    /// <summary>Whether the panel has fallen back to the story once. It never does so twice.</summary>
    private bool _retrySetup;

    private string _bgAddress = "";

    /// <summary>Whether the exit leads to the world map. Otherwise it only closes this one.</summary>
    public bool _IsExitToUIWorld { get; set; }

    private static LogicWorld Map => LogicWorld.Instance;

    /// <summary>The unfinished run of the block on show, which may be of another of its stages.</summary>
    private Stage_Last_Info? Run => _blockData is { } block ? Map.GetLastInfo(block.ID) : null;

    /// <summary>Opens the map on the stage that the player has reached in the block.</summary>
    /// <param name="onFinish">Gets the panel, or null when none came.</param>
    public static void OpenBlock(int blockID, Action<UISection?>? onFinish = null) =>
        Open(blockID, panel => panel.SetupBlock(blockID), onFinish);

    public static void OpenStage(int stageID)
    {
        if (GetBlockDataByStage(stageID) is { } block) Open(block.ID, panel => panel.SetupStage(stageID), null);
    }

    /// <param name="blockID">0 for the story that the player chose last.</param>
    public void SetupBlock(int blockID)
    {
        _blockData = null;
        _stageData = null;
        if (blockID == 0) blockID = _StoryBlockID;
        if (!GetBlockStageNow(blockID, out var stageID)) return;

        _blockData = GameDataManager.GetData<CDatasetWorld_blockData>(blockID);
        _stageData = GameDataManager.GetData<CDatasetStageData>(stageID);
        UpdateDate();
    }

    /// <param name="stageID">0 for the stage reached in the story that the player chose last.</param>
    public void SetupStage(int stageID)
    {
        if (stageID == 0)
        {
            SetupBlock(_StoryBlockID);
            return;
        }

        _stageData = null;
        _blockData = GetBlockDataByStage(stageID);
        if (_blockData is null) return;

        _stageData = GameDataManager.GetData<CDatasetStageData>(stageID);
        UpdateDate();
    }

    /// <summary>Builds the whole page anew. Nothing on it is ever patched.</summary>
    public void UpdateDate()
    {
        BeginPage();
        if (_blockData is not { } block || _stageData is not { } stage)
        {
            FallBackToStory();
            return;
        }

        DrawStoryTabs(block);
        DrawStage(stage);
        DrawGraph(stage);
        DrawRun(block, stage);
        UpdateSectionInfo();
        UpdateRecommendedLv();
        DrawDeveloperList(block, stage);
    }

    public void ToNextStage(bool add)
    {
        if (_blockData is not { } block || _stageData is not { } stage) return;

        var step = add ? 1 : -1;
        var next = LogicWorld.GetNextStageID(block.ID, stage.ID, step);
        if (next != 0) TurnTo(next, step);
    }

    protected override void OnCreate()
    {
        _buttonExit.Clicked += Exit;
        _switchStageL.Clicked += () => ToNextStage(add: false);
        _switchStageR.Clicked += () => ToNextStage(add: true);
        _buttonStoryNormal.Clicked += () => SwitchStory(NormalStory);
        _buttonStoryHard.Clicked += SwitchToHardStory;
        _fastToStageDropdown?.Changed += JumpToStage;
        _forkLine.SetActive(false);

        _buttonOpenElement.Clicked += UIElement.Open;
        _sectionCostNumColor = _sectionCostNum.Color;
        InitVoyage();
        InitRewards();
    }

    protected override void OnUpdate()
    {
        CatchUpAfterRequest();
        ColourCost();
    }

    protected override void OnDestroy() => EndPageChange();

    protected override void OnLoggedInAgain()
    {
        DrawTeam();
        _selectTeam.Setup();
    }

    private static void Open(int blockID, Action<UISection> setup, Action<UISection?>? onFinish)
    {
        FetchBlock(blockID, OpenPanel, onRefused: () => onFinish?.Invoke(null));

        void OpenPanel()
        {
            if (UIScreenBlock.TryLock(OpenLock)) UIManager.OpenUIPanel<UISection>(Address, Arrive, () => Arrive(null));
            else onFinish?.Invoke(null);
        }

        void Arrive(UISection? panel)
        {
            UIScreenBlock.TryUnlock(OpenLock);
            if (panel is not null)
            {
                UIWorld.Instance?.TakeTeamTo(blockID);
                setup(panel);
                UIManager.CloseUIPanel<UIWorld>();
            }

            onFinish?.Invoke(panel);
        }
    }

    private static string NameOf(CDatasetStageData stage) => UITools.GetLocalizeText(stage.Name);

    private static string ClearFirstText(CDatasetStageData stage) => UITools.GetLocalizeText("ui_section_6", NameOf(stage));

    private void Exit()
    {
        if (_IsExitToUIWorld) UIWorld.Open(world => world.LookAt(_blockData?.ID ?? 0));
        else Close();
    }

    private void FallBackToStory()
    {
        if (_retrySetup) return;

        _retrySetup = true;
        _storyBlockIndex = NormalStory;
        SetupBlock(_StoryBlockID);
    }

    private void DrawStoryTabs(CDatasetWorld_blockData block)
    {
        var isNormal = block.ID == _StoryBlocks[NormalStory];
        var isHard = block.ID == _StoryBlocks[HardStory];
        _bgMaskNormal.Active = !isHard;
        _bgMaskHard.Active = isHard;

        // Each story offers the other.
        _buttonStoryNormal.SceneObject.Parent!.Active = isHard;
        _buttonStoryHard.SceneObject.Parent!.Active = isNormal;
        _lockHard.Active = IsLockHard();
    }

    private void DrawStage(CDatasetStageData stage)
    {
        _stageName.Text = NameOf(stage);
        _cleared.Active = Map.IsStageCleared(stage.ID);

        string address = stage.MapBg;
        if (address == "" || address == _bgAddress) return;

        _bgAddress = address;
        LoadFileManager.Load<LayeredPicture>(address, _bg.SceneObject).Completed += picture =>
        {
            if (picture is not null && address == _bgAddress) _bg.Picture = picture;
        };
    }

    private void DrawDeveloperList(CDatasetWorld_blockData block, CDatasetStageData stage)
    {
        if (_fastToStageDropdown is null || !_EnableFastToStage) return;

        _fastToStageDropdown.SetActive(true);
        _fastToStageDropdown.SetEntries(block.Stage.Select(static id =>
            GameDataManager.GetData<CDatasetStageData>(id) is { } row ? NameOf(row) : $"Stage Data Error {id}"));
        _fastToStageDropdown.SetSilently(block.Stage.IndexOf(stage.ID));
    }

    private void JumpToStage(int index)
    {
        if (_blockData is not { } block || _stageData is not { } stage) return;
        if (index < 0 || index >= block.Stage.Count || block.Stage[index] == stage.ID) return;

        TurnTo(block.Stage[index], block.Stage.IndexOf(stage.ID) < index ? 1 : -1);
    }

    private void TurnTo(int stageID, int direction)
    {
        _pageMoveDir = direction;
        SetupStage(stageID);
    }

    private void SwitchStory(int index)
    {
        _storyBlockIndex = index;
        var blockID = _StoryBlockID;
        if (Map.IsHaveBlockInfo(blockID)) SetupBlock(blockID);
        else RefetchThen(blockID, () => SetupBlock(blockID));
    }

    private void SwitchToHardStory()
    {
        if (!IsLockHard()) SwitchStory(HardStory);
        else if (StageThatOpensHardStory() is { } stage) UITip.ShowTip(ClearFirstText(stage), isKey: false);
    }

    /// <summary>Asks the server about the block anew. The panel may be gone by the time of the answer.</summary>
    private void RefetchThen(int blockID, Action redraw) => Map.SendStage_GetInfo_CS(blockID, () =>
    {
        if (!IsDestroyed) redraw();
    }, ShowRefusal);
}
