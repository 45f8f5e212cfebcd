namespace LanternDrift.Client;

/// <summary>One node of a stage's map: an island that is passed, open, skipped or still waiting.</summary>
public sealed class UISectionItem : Component
{
    [Bound] private Label _name = null!;
    [Bound] private Image _icon = null!;
    [Bound] private Image _BaseBG = null!;
    [Bound] private SceneObject _finish = null!;
    [Bound] private Button _button = null!;

    /// <summary>Shows that the node can be entered now.</summary>
    [Bound] private SceneObject _enableMark = null!;

    /// <summary>The lock of a node that can't be entered yet. Where the player has been before, its picture shows.</summary>
    [Bound] private SceneObject _waits = null!;

    /// <summary>Shows that the node is the chosen one.</summary>
    [Bound] private SceneObject _outline = null!;

    [Bound] private Button _finalSectionReward = null!;
    [Bound] private Image _finalSectionRewardIcon = null!;
    [Bound] private Picture _spriteBaseFinish = null!;
    [Bound] private Picture _spriteBaseOn = null!;
    [Bound] private Picture _spriteBaseOff = null!;

    private CDatasetStage_nodeData? _nodeData;
    private int _stageID;

    public enum Status { eWait, eOpen, eFinish, eSkip }

    /// <summary>Holds the links that leave this node.</summary>
    [Bound] public Box _LineRoot { get; private set; } = null!;

    public int _MapID { get; set; }

    /// <summary>Null for a last node.</summary>
    public int[]? _NextMapID { get; set; }

    /// <summary>The column, from 1.</summary>
    public int _Level { get; set; }

    /// <summary>The place in its column, from 0.</summary>
    public int _Index { get; set; }

    public int _SectionID { get; private set; }

    public int _BlockID { get; private set; }

    /// <summary>The orders of the nodes that lead here; 0 for the first node.</summary>
    public HashSet<int> _PreNodeOrder { get; } = [];

    public Status _Status { get; private set; }

    public string _Name => _name.Text;

    public int _NodeID => _nodeData?.ID ?? 0;

    public int _NodeOrder => _nodeData?.Order ?? 0;

    /// <summary>The block's run, if it goes through this node's stage.</summary>
    private Stage_Last_Info? OwnRun =>
        LogicWorld.Instance.GetLastInfo(_BlockID) is { } run && run.StageId == _stageID ? run : null;

    /// <param name="group">The group of the stage's node rows.</param>
    public void Setup(int stageID, int group, int nodeOrder)
    {
        _stageID = stageID;
        if (UISection.GetBlockDataByStage(stageID) is { } block) _BlockID = block.ID;
        _nodeData ??= GameDataManager.FindData<CDatasetStage_nodeData>(row => row.Group == group && row.Order == nodeOrder);

        Setup(LogicWorld.Instance.GetDrawnSection(_BlockID, stageID, nodeOrder));
        UpdateState();

        UIGuideItem.Mark(_button.SceneObject, $"NodeButton_{_NodeID}");
        UIGuideItem.Mark(SceneObject, $"NodeItem_{_NodeID}");
    }

    /// <summary>A node that can hold one of several sections stays nameless until a run has drawn one.</summary>
    public void Setup(int sectionID)
    {
        var row = GameDataManager.GetData<CDatasetStage_sectionData>(sectionID);
        if (row is null && _nodeData is { Section: [var onlyID] })
            row = GameDataManager.GetData<CDatasetStage_sectionData>(onlyID);
        if (row is not { } section)
        {
            _name.Text = UITools.GetLocalizeText("ui_general_23");
            return;
        }

        _name.Text = UITools.GetLocalizeText(section.Name);
        UITools.SetRawImage(_icon, section.Icon, hideWhenFailed: true);
        _SectionID = section.ID;
    }

    public void UpdateState() => SetStatus(WorkOutStatus());

    public void SetStatus(Status status)
    {
        _Status = status;
        _finish.Active = status == Status.eFinish;
        _icon.SetActive(status != Status.eFinish);
        _button.Interactable = status == Status.eOpen;
        _waits.Active = _SectionID == 0 || !LogicWorld.Instance.IsStageCleared(_stageID);
        _enableMark.Active = status == Status.eOpen && LogicWorld.Instance.MayEnterStage(_BlockID, _stageID);
        _BaseBG.Picture = status switch
        {
            Status.eOpen => _spriteBaseOn,
            Status.eFinish => _spriteBaseFinish,
            _ => _spriteBaseOff,
        };
    }

    public void SetFocus(bool focus) => _outline.Active = focus;

    /// <summary>Shows the first thing that clearing the stage for the first time brings, if the tables name one.</summary>
    public void SetFinalReward(bool enable, Action? onClick)
    {
        _finalSectionReward.SetActive(false);
        if (!enable) return;

        _finalSectionReward.Clicked += onClick;
        if (GameDataManager.GetData<CDatasetStageData>(_stageID) is not { ClearReward: [var groupID, ..] }) return;
        if (GameDataManager.GetData<CDatasetDrop_groupData>(groupID) is not { ShowItem: [var itemID, ..] }) return;
        if (GameDataManager.GetData<CDatasetItemData>(itemID) is not { } item) return;

        _finalSectionReward.SetActive(true);
        UITools.SetRawImage(_finalSectionRewardIcon, item.Icon, hideWhenFailed: true);
    }

    public void OnClick() => UIManager.GetUIPanel<UISection>()?.SetFocusSectionID(this);

    protected override void OnCreate() => _button.Clicked += OnClick;

    private Status WorkOutStatus()
    {
        if (LogicWorld.Instance.GetStageInfo(_stageID) is null) return Status.eWait;

        var won = OwnRun?.MapData.Where(static node => node.IsPassed).ToList() ?? [];
        var passed = won.Where(static node => node.SectionId != 0).Select(static node => (int)node.OrderId).ToHashSet();
        if (passed.Contains(_NodeOrder)) return Status.eFinish;

        // Not by counting columns: paths of different length can lead to one node.
        var cameFrom = _PreNodeOrder.Where(passed.Contains).ToList();
        if (cameFrom.Exists(order => !SuccessorsOf(order).Any(passed.Contains))) return Status.eOpen;
        if (cameFrom.Count > 0) return Status.eSkip;

        if (won.Count == 0 && _Level == 1) return Status.eOpen;
        return _Level < won.Count ? Status.eSkip : Status.eWait;
    }

    private IEnumerable<int> SuccessorsOf(int order)
    {
        var map = GameDataManager.GetData<CDatasetStageData>(_stageID)?.Map;
        var found = GameDataManager.FindData<CDatasetStage_mapData>(row => row.Group == map && row.Order == order);
        if (found is not { } node) return [];

        return node.NextNode.Select(static id => GameDataManager.GetData<CDatasetStage_mapData>(id)?.Order ?? 0);
    }
}
