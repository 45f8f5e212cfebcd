/*
 * Puts up the tabs that are valid and shows the chosen category on one of two pages: the main line
 * has its own, the other categories share one. SetData and a press on a tab both lead to
 * SetDataInternal, which swaps the page, gives it its data and renews the claim button, the
 * caption and the red dots. OnDataDirty redraws the present page without changing the category.
 * Tabs, red dots and types are matched by index, so their orders have to agree.
 */
using static Msg.eTaskType;

namespace LanternDrift.Client;

/// <summary>The task screen: a tab for each category, and the page that shows the chosen one.</summary>
[UITypeArribute(GlobalEnum.eUIType.UITask)]
public sealed partial class UITask : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UITask/UITask" + Template.Extension;

    /// <summary>In the order of the tabs and their red dots.</summary>
    private readonly List<eTaskType> _toggleTaskType =
        [eTaskType_NewDaily, eTaskType_Weekly, eTaskType_NewMain, eTaskType_StageActivity];

    [Bound] private Button _btnReturn = null!;
    [Bound] private Label _textCategory = null!;
    [Bound] private List<Toggle> _toggleTabList = [];
    [Bound] private List<Image> _toggleRedDotList = [];
    [Bound] private Button _btnAllReward = null!;
    [Bound] private TaskPage_Normal _taskPageNormal = null!;
    [Bound] private TaskPage_Main _taskPageMain = null!;

    private eTaskType _eCurrentTaskType = eTaskType_NewDaily;
    private TaskPageBase? _currentTaskPage;

    /// <summary>The task that the next page scrolls to; 0 for none.</summary>
    private int _preShowTaskId;

    /// <summary>
    /// The stage activity found when the tabs were last checked, or 0 if there was none. It is set
    /// inside CheckTaskTypeIsValid.
    /// </summary>
    private ulong _currentStageActivityGuid;

    /// <summary>
    /// Pairs by index and stops at the shorter list, so a toggle without a type is left out.
    /// </summary>
    private IEnumerable<(Toggle Toggle, eTaskType Type)> Tabs => _toggleTabList.Zip(_toggleTaskType);

    /// <inheritdoc cref="SetData"/>
    public static void Open(eTaskType taskType, int showTaskId = 0) =>
        UIManager.OpenUIPanel<UITask>(Address, panel => panel.SetData(taskType, showTaskId));

    /// <summary>Shows a category, or the first one when that has no tab.</summary>
    /// <param name="showTaskId">The task to scroll to; 0 for none.</param>
    public void SetData(eTaskType taskType, int showTaskId)
    {
        _preShowTaskId = showTaskId;
        // Cleared before the loop, whose check sets it again if an activity runs.
        _currentStageActivityGuid = 0;
        foreach (var tab in Tabs)
            tab.Toggle.SetActive(CheckTaskTypeIsValid(tab.Type));

        var shown = Tabs.Where(static tab => tab.Toggle.SceneObject.Active).ToList();
        if (shown.Count == 0) return;

        // A hidden tab can't be chosen: a request for the event while none runs ends at the first
        // tab shown, the daily tasks.
        var target = shown.FirstOrDefault(tab => tab.Type == taskType, shown[0]);
        // Set without raising Changed, so the category is set up once, by the next line, even if
        // it is the one already on show.
        target.Toggle.SetSilently(true);
        SetDataInternal(target.Type);
    }

    /// <summary>The event's tab is there only while a stage activity runs.</summary>
    public bool CheckTaskTypeIsValid(eTaskType taskType)
    {
        if (taskType != eTaskType_StageActivity) return true;
        if (LogicActivity.Instance.DataMgr.GetStageActivity() is not { } activity) return false;

        _currentStageActivityGuid = activity.Data.Guid;
        return true;
    }

    protected override void OnCreate()
    {
        _btnReturn.Clicked += Close;
        _btnAllReward.Clicked += OnBtnAllReward;
        foreach (var tab in Tabs)
            tab.Toggle.Changed += on => OnTabChanged(tab.Type, on);

        _taskPageNormal.SetActive(false);
        _taskPageMain.SetActive(false);
    }

    private void OnTabChanged(eTaskType taskType, bool on)
    {
        // The toggle that goes off is passed over, and so is the category already shown, which
        // would otherwise be set up again.
        if (on && taskType != _eCurrentTaskType) SetDataInternal(taskType);
    }

    private void OnBtnAllReward() => LogicTask.Instance.SendTaskAllReward(_eCurrentTaskType);

    private void SetDataInternal(eTaskType taskType)
    {
        if (!Enum.IsDefined(taskType)) return;

        _eCurrentTaskType = taskType;
        // Daily and weekly share a page, so the page switched off here may be the one switched on
        // again below.
        _currentTaskPage.SetActive(false);
        _currentTaskPage = PageOf(taskType);
        // The page has to be active before it gets its data, since the normal page's countdown
        // does nothing while its object is inactive.
        _currentTaskPage.SetActive(true);
        _currentTaskPage?.SetData(taskType, _preShowTaskId);
        // Used up here, so a later press on a tab doesn't scroll to an old task.
        _preShowTaskId = 0;

        // Comes after the page's SetData, because the button depends on the rows and milestones
        // made there.
        UpdateButtonStatus();
        UpdateCategoryName();
        UpdateRedDot();
    }

    /// <summary>
    /// A type without a page keeps the present one.
    /// </summary>
    private TaskPageBase? PageOf(eTaskType taskType) => taskType switch
    {
        eTaskType_NewDaily or eTaskType_Weekly or eTaskType_StageActivity => _taskPageNormal,
        eTaskType_NewMain => _taskPageMain,
        _ => _currentTaskPage,
    };

    private void OnDataDirty()
    {
        // The page goes first, since the button's state is read from its new rows.
        _currentTaskPage?.OnDataDirty();
        UpdateButtonStatus();
        UpdateRedDot();
    }

    private void UpdateButtonStatus()
    {
        _btnAllReward.SetActive(_currentTaskPage?.IsShowAllReward() ?? false);
        _btnAllReward.Interactable = _currentTaskPage?.IsAllRewardEnable() ?? false;
    }

    private void UpdateCategoryName()
    {
        _textCategory.Text = _currentTaskPage?.GetCategoryName() ?? "";
        _textCategory.SetActive(_textCategory.Text != "");
    }

    private void UpdateRedDot()
    {
        // Read from the stores and not from the page, so tabs that aren't on show get their dots
        // too. One complete weekly task is enough to light the second dot.
        var tasks = LogicTask.Instance;
        var waiting = tasks.DataMgr.All
            .Where(static task => task.Status == eTaskStatus.eTaskStatus_Complete)
            .Select(static task => CategoryOf(task.TaskId))
            .ToHashSet();
        // The main line has a store of its own, so its category is added directly and not looked
        // up by task.
        if (tasks.MainDataMgr.All.Any(static task => task.Status == eTaskStatus.eTaskStatus_Complete))
            waiting.Add(eTaskType_NewMain);

        foreach (var (dot, taskType) in _toggleRedDotList.Zip(_toggleTaskType))
            dot.SetActive(waiting.Contains(taskType));
    }

    /// <summary>Null for a task without a row.</summary>
    private static eTaskType? CategoryOf(int taskId) => (eTaskType?)GameDataManager.GetData<CDatasetTaskData>(taskId)?.Type;
}
