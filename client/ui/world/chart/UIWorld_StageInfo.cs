namespace LanternDrift.Client;

/// <summary>The card of a stage on the sea chart: its words, and what it brings the first time and every time.</summary>
public sealed class UIWorld_StageInfo : Component
{
    [Bound] private Button _exitButton = null!;
    [Bound] private Label _name = null!;
    [Bound] private Label _descText = null!;
    [Bound] private UIItemIcon _itemIcon = null!;
    [Bound] private ScrollView _firstRewardList = null!;
    [Bound] private ScrollView _commonRewardList = null!;

    /// <summary>Adds an icon without a number for each item that the group displays.</summary>
    public static void AddDropGroupItem(SceneObject source, SceneObject parent, int dropGroupID)
    {
        if (GameDataManager.GetData<CDatasetDrop_groupData>(dropGroupID) is not { } group) return;

        foreach (var itemID in group.ShowItem)
            UISection.AddItemIcon(source, parent, new UISection.DropItemData(itemID, 0));
    }

    public void Setup(CDatasetStageData stage)
    {
        SceneObject.Active = true;
        _name.Text = UITools.GetLocalizeText(stage.Name);
        _descText.Text = UITools.GetLocalizeText(stage.Description);
        Fill(_firstRewardList, stage.ClearReward);
        Fill(_commonRewardList, stage.LoopDrop);
        UIGuide.CloseGuide((int)GlobalEnum.eUIType.UIWorld);
    }

    protected override void OnCreate() => _exitButton.Clicked += static () => UIWorld.Instance?.ShowStageInfo(null);

    private void Fill(ScrollView view, IEnumerable<int> dropGroupIDs)
    {
        var list = view.Emptied();
        foreach (var dropGroupID in dropGroupIDs)
            AddDropGroupItem(_itemIcon.SceneObject, list, dropGroupID);
    }
}
