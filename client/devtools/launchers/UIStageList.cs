namespace LanternDrift.Client;

/// <summary>Lists every section of every stage, each to be started as a test battle.</summary>
public sealed class UIStageList : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIStageList/UIStageList" + Template.Extension;

    [Bound] private ScrollView _scroll = null!;
    [Bound] private UIStageListItem _item = null!;
    [Bound] private Button _btnExit = null!;

    protected override void OnStart()
    {
        _item.SetActive(false);
        GameDataManager.LoopTable<CDatasetStageData>(stage =>
        {
            AddStage(stage);
            return false;
        });
        _btnExit.Clicked += Close;
    }

    /// <summary>The nodes of a group stand together in their table, so the walk ends behind them.</summary>
    private void AddStage(CDatasetStageData stage)
    {
        var hasReachedGroup = false;
        GameDataManager.LoopTable<CDatasetStage_nodeData>(node =>
        {
            if (node.Group != stage.Node) return hasReachedGroup;

            hasReachedGroup = true;
            AddNode(stage, node);
            return false;
        });
    }

    private void AddNode(CDatasetStageData stage, CDatasetStage_nodeData node)
    {
        foreach (var id in node.Section)
        {
            if (GameDataManager.GetData<CDatasetStage_sectionData>(id) is not { } section) continue;

            var row = _item.Copy(_scroll.Content.SceneObject);
            row._StageData = stage;
            row._NodeData = node;
            row._SectionData = section;
            row.SetActive(true);
        }
    }
}
