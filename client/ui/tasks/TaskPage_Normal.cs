/*
 * Shows one category at a time in a list that the categories share, with the milestones taken out
 * of it and put into the strip above. The sort's TargetType holds the category, and the countdown
 * reads it too, so it is set before a redraw. A redraw picks the milestones' ids, remakes the rows
 * without them, asks for the unlocks, fills the strip, takes the closing time and then refills the
 * list.
 */
using static Msg.eTaskType;

namespace LanternDrift.Client;

/// <summary>The daily, weekly or event tasks, under a strip of milestones where the category has one.</summary>
public sealed partial class TaskPage_Normal : TaskPageBase
{
    private readonly TaskSort_Normal _taskSort_Normal = new();

    /// <summary>How far below the page's top the list begins under the strip.</summary>
    [Bound] private float _scrollViewDefaultTop = 169;

    /// <summary>The same without the strip.</summary>
    [Bound] private float _scrollViewOnlyTop = 68.3f;

    [Bound] private SceneObject _rootTopReward = null!;
    [Bound] private Label _textTopRewardProgress = null!;
    [Bound] private Slider _sliderTopRewardProgress = null!;
    [Bound] private List<TaskTopRewardItem> _topRewardItemList = [];

    /// <summary>The tasks that stand in the strip and not in the list. Null for a category without a strip.</summary>
    private IReadOnlyList<int>? _topTaskIdList;

    protected override TaskSortBase Sort => _taskSort_Normal;

    public override void SetData(eTaskType taskType, int showTaskId)
    {
        // The categories share one list, and what waits to be claimed stands at its top.
        if (taskType != _taskSort_Normal.TargetType) _scrollView.ScrollTo(0);

        _taskSort_Normal.TargetType = taskType;
        Redraw(dataDirty: false);
        // Called here so that the label changes with the category and not at the timer's next
        // tick. It needs the closing time that the redraw has just taken.
        UpdateCountdown();
        ScrollToTask(showTaskId);
    }

    public override void OnDataDirty() => Redraw(dataDirty: true);

    public override string GetCategoryName() => _taskSort_Normal.TargetType switch
    {
        eTaskType_NewDaily => UITools.GetLocalizeText("ui_task_120"),
        eTaskType_Weekly => UITools.GetLocalizeText("ui_task_121"),
        _ => "",
    };

    public override bool IsShowAllReward() => true;

    public override bool IsAllRewardEnable()
    {
        // Milestones aren't among the rows, so they are asked apart. The check of the hierarchy
        // leaves out a strip that is hidden.
        if (_rootTopReward.IsActiveInHierarchy && _topRewardItemList.Exists(static item => item.IsComplete)) return true;

        return Sort._taskList.Any(key => Read(key)?.Status == eTaskStatus.eTaskStatus_Complete);
    }

    protected override TaskFacts? Read(SortParamTask key) => TaskFacts.OfNormal(key.TaskGuid);

    protected override void ScrollViewCallBack(SceneObject cell, int index)
    {
        if (Sort.GetSortParam(index) is { } key) cell.Get<TaskItem_Normal>()?.SetData(key.TaskGuid);
    }

    protected override void UpdateData()
    {
        // Null hides the strip and leaves the list unfiltered. A type outside these three keeps
        // the ids of the category before it.
        _topTaskIdList = _taskSort_Normal.TargetType switch
        {
            eTaskType_NewDaily => GlobalDefine.TopTaskDaily,
            eTaskType_Weekly => GlobalDefine.TopTaskWeek,
            eTaskType_StageActivity => null,
            _ => _topTaskIdList,
        };
        // Has to be set before the base remakes the rows, or they would be filtered by the former
        // category's ids.
        _taskSort_Normal.IgnoreTaskIdList = _topTaskIdList;
        base.UpdateData();
    }

    private void Redraw(bool dataDirty)
    {
        UpdateData();
        UpdateAccessUnlock(dataDirty);
        UpdateTopRewardItem();
        UpdateCountdownCloseTime();
        UpdateUIList();
    }

    private void UpdateTopRewardItem()
    {
        var hasStrip = _topTaskIdList is not null;
        _rootTopReward.Active = hasStrip;
        _scrollView.Box.Top = hasStrip ? _scrollViewDefaultTop : _scrollViewOnlyTop;

        // An id without a task drops out and the rest move up: of three ids whose second has no
        // task, the third takes the second place. Milestones beyond the strip's places are cut
        // off.
        var milestones = (_topTaskIdList ?? [])
            .Select(LogicTask.Instance.DataMgr.GetByBaseId)
            .OfType<TaskInfo>()
            .Take(_topRewardItemList.Count)
            .ToList();
        // Places left over get guid 0, so they don't keep a milestone of the category shown
        // before.
        foreach (var (index, item) in _topRewardItemList.Index())
            item.SetData(milestones.ElementAtOrDefault(index)?.Guid ?? 0);

        UpdateTopRewardProgress(milestones.LastOrDefault());
    }

    /// <summary>The bar's end is what the last milestone asks for.</summary>
    private void UpdateTopRewardProgress(TaskInfo? lastMilestone)
    {
        // The first condition of the last milestone names the item to count and the amount for a
        // full bar. With 30 held and 100 asked for, the text is given 30 and 100.
        var row = lastMilestone is null ? null : GameDataManager.GetData<CDatasetTaskData>(lastMilestone.TaskId);
        if (row is not { ConditionValue: [var itemId, ..], ConditionCount: [var need, ..] })
        {
            _textTopRewardProgress.Text = "";
            _sliderTopRewardProgress.Value = 0;
            return;
        }

        var have = LogicItem.Instance.DataMgr.GetAmountByBaseId((uint)itemId);
        _textTopRewardProgress.Text = UITools.GetLocalizeText("ui_general_4", have, need);
        _sliderTopRewardProgress.Value = UITools.GetFillAmount(have, need);
    }
}
