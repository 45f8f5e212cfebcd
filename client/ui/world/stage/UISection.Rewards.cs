/*
 * Fills two popups with item icons. ShowStageDetail rebuilds both lists of the stage window from
 * the tables and then shows one of them; it is reached from the window's button and from the
 * reward mark on a last node. ShowRewardLog lists what the server data holds for the block. Drop
 * groups pass through DisplayOf and are merged in AddDropGroupItem, while log entries go straight
 * to AddItemIcon. InitRewards has to run once to connect the buttons and tabs.
 */
namespace LanternDrift.Client;

// The two windows of rewards: what the stage may bring, and what the block has brought.
public sealed partial class UISection
{
    /// <summary>
    /// The page numbers are also indexes into _toggleStageDetailPage, so the order of the tabs must
    /// match them.
    /// </summary>
    private const int NodeRewardsPage = 0;
    private const int FirstClearPage = 1;

    [Bound] private UIPopup _stageDetail = null!;
    [Bound] private Button _buttonStageDetail = null!;
    [Bound] private Button _buttonStageDetailClose = null!;
    [Bound] private Button _buttonStageDetailClose2 = null!;
    [Bound] private Toggle[] _toggleStageDetailPage = [];
    [Bound] private ScrollView _DetailRewardScrollRect = null!;
    [Bound] private ScrollView _DetailFirstRewardScrollRect = null!;
    [Bound] private Label _textFirstReward = null!;

    // What the lists are made of: a section's heading, its row of icons, an icon, and the line between two sections.
    [Bound] private Label _DetailRewardNameItem = null!;
    [Bound] private Box _DetailRewardListItem = null!;
    [Bound] private UIItemIcon _DetailRewardItem = null!;
    [Bound] private SceneObject _DetailRewardLineItem = null!;

    [Bound] private UIPopup _rewardLog = null!;
    [Bound] private Button _buttonRewardLog = null!;
    [Bound] private Image _buttonRewardLogMark = null!;
    [Bound] private Button _buttonRewardLogClose = null!;
    [Bound] private Button _buttonRewardLogClose2 = null!;
    [Bound] private ScrollView _RewardLogScrollRect = null!;

    private Stage_Block? BlockInfo => _blockData is { } block ? Map.GetBlockInfo(block.ID) : null;

    /// <summary>
    /// With no block info the comparison is against null, which gives false.
    /// </summary>
    private bool HasRewardLog => BlockInfo?.RewardList.Count > 0;

    /// <summary>Adds one icon for each item that the groups display, with the sum of its counts.</summary>
    public static void AddDropGroupItem(SceneObject source, SceneObject parent, IEnumerable<int>? dropGroupID)
    {
        // Groups that show item 7 with counts 2 and 3 give one icon with 5. Items without counts
        // add 0, so their icon stays without a number. A null list adds nothing.
        var merged = (dropGroupID ?? []).SelectMany(DisplayOf)
            .AggregateBy(static item => item.id, 0, static (sum, item) => sum + item.count);
        foreach (var (id, count) in merged)
            AddItemIcon(source, parent, new DropItemData(id, count));
    }

    /// <summary>Adds a copy of an item cell. A count of 0 shows no number.</summary>
    public static void AddItemIcon(SceneObject source, SceneObject parent, DropItemData item)
    {
        var icon = parent.AddCloneChild(source).Get<UIItemIcon>()!;
        icon.SetData((uint)item.id, 0);
        icon.ShowAmount(item.count > 0);
        // Only a positive count is cast, since a negative one would wrap to a huge uint.
        if (item.count > 0) icon.Amount = (uint)item.count;
    }

    public void UpdateStageDetail()
    {
        if (_stageData is not { } stage) return;

        AddDropGroupItem(_DetailRewardItem.SceneObject, _DetailFirstRewardScrollRect.Emptied(), stage.ClearReward);
        _textFirstReward.Text =
            UITools.GetLocalizeText(Map.IsStageCleared(stage.ID) ? "label_stage_first_taken" : "label_stage_first_rewards");

        var page = _DetailRewardScrollRect.Emptied();
        // Walks the table and not the drawn nodes, so a node that isn't on the page is listed too.
        GameDataManager.LoopTable<CDatasetStage_nodeData>(node =>
        {
            if (node.Group == stage.Node) AddNodeRewards(page, node);
            return false;
        });
    }

    public void SetDetailPage(int page)
    {
        // Set silently because the tab's Changed handler calls this method. A page without a tab
        // still switches the lists.
        _toggleStageDetailPage.ElementAtOrDefault(page)?.SetSilently(true);
        _DetailRewardScrollRect.SetActive(page == NodeRewardsPage);
        _DetailFirstRewardScrollRect.SetActive(page == FirstClearPage);
    }

    public void UpdateRewardLog()
    {
        // Returns before the list is emptied, so without block info the old icons stay.
        if (BlockInfo is not { } block) return;

        var list = _RewardLogScrollRect.Emptied();
        // Entries aren't merged here: an item that was logged twice gets two icons.
        foreach (var reward in block.RewardList)
            AddItemIcon(_DetailRewardItem.SceneObject, list, new DropItemData((int)reward.Id, (int)reward.Num));
    }

    private static IEnumerable<DropItemData> DisplayOf(int dropGroupID)
    {
        if (GameDataManager.GetData<CDatasetDrop_groupData>(dropGroupID) is not { } group) return [];

        // Without counts each item gets 0. Otherwise Zip stops at the shorter list: items 5, 6, 7
        // with counts 1, 2 give 5 with 1 and 6 with 2.
        return group.ShowItemCount.IsEmpty
            ? group.ShowItem.Select(static id => new DropItemData(id, 0))
            : group.ShowItem.Zip(group.ShowItemCount, static (id, count) => new DropItemData(id, count));
    }

    private void InitRewards()
    {
        _buttonStageDetail.Clicked += () => ShowStageDetail(NodeRewardsPage);
        _buttonStageDetailClose.Clicked += _stageDetail.Dismiss;
        _buttonStageDetailClose2.Clicked += _stageDetail.Dismiss;
        foreach (var (page, tab) in _toggleStageDetailPage.Index())
        {
            tab.Changed += isOn =>
            {
                // Changed also reports the tab that goes off, which must not choose a page.
                if (isOn) SetDetailPage(page);
            };
        }

        _buttonRewardLog.Clicked += ShowRewardLog;
        _buttonRewardLogClose.Clicked += _rewardLog.Dismiss;
        _buttonRewardLogClose2.Clicked += _rewardLog.Dismiss;
    }

    private void ShowStageDetail(int page)
    {
        _stageDetail.SetActive(true);
        // Filled anew at each opening, because the stage, its cleared state and the sections of
        // its nodes can change in between.
        UpdateStageDetail();
        SetDetailPage(page);
    }

    private void ShowRewardLog()
    {
        if (!HasRewardLog) return;

        _rewardLog.SetActive(true);
        UpdateRewardLog();
    }

    /// <summary>Under the name that the node has on the map, which for one of several sections comes with the run.</summary>
    private void AddNodeRewards(SceneObject page, CDatasetStage_nodeData node)
    {
        var shown = _listSections.Find(item => item._NodeOrder == node.Order);
        // The section set on the drawn node wins. If the node isn't drawn or has none yet, the
        // first in the table stands in, or 0 if the table lists none.
        var sectionID = shown is { _SectionID: not 0 } ? shown._SectionID : node.Section.ElementAtOrDefault(0);
        // Leaves before anything is added, so a section without drops gets neither heading nor
        // line.
        if (GameDataManager.GetData<CDatasetStage_sectionData>(sectionID) is not { Drop.IsEmpty: false } section) return;

        // The line goes in front of each section but the first, so none stands at the top or the
        // end.
        if (page.Children.Count > 0) page.AddCloneChild(_DetailRewardLineItem);
        page.AddCloneChild(_DetailRewardNameItem).Text = shown?._Name ?? UITools.GetLocalizeText(section.Name);
        AddDropGroupItem(_DetailRewardItem.SceneObject, page.AddCloneChild(_DetailRewardListItem.SceneObject), section.Drop);
    }

    /// <param name="count">0 where the tables give none.</param>
    public readonly record struct DropItemData(int id, int count);
}
