/*
 * Draws one milestone from a guid alone: the task and its row are looked up at each use. The
 * status decides which of three buttons is shown; the one for a complete task sends the claim, the
 * other two open a preview of the reward. A change in the store is drawn only when the update
 * methods run again.
 */
using static Msg.eTaskStatus;

namespace LanternDrift.Client;

/// <summary>A milestone above the list: a chest that lies ahead, can be claimed, or has been taken.</summary>
public sealed class TaskTopRewardItem : Component
{
    [Bound] private Button _btnAcept = null!;
    [Bound] private Button _btnComplete = null!;
    [Bound] private Button _btnRewarded = null!;
    [Bound] private Label _textNeed = null!;

    [Bound] private Color _colorNeed;

    /// <summary>The number of a chest to claim stands on a lit plate.</summary>
    [Bound] private Color _colorNeedComplete;

    private ulong _taskGuid;

    public ulong TaskGuid => _taskGuid;

    /// <summary>
    /// Asks the store and not the buttons, and is false without a task.
    /// </summary>
    public bool IsComplete => Task?.Status == eTaskStatus_Complete;

    private TaskInfo? Task => LogicTask.Instance.DataMgr.GetByGuid(_taskGuid);

    /// <summary>
    /// Null if either the task or its row is missing, so callers need one check for both.
    /// </summary>
    private CDatasetTaskData? Row => Task is { } task ? GameDataManager.GetData<CDatasetTaskData>(task.TaskId) : null;

    /// <param name="guid">0 leaves the milestone's place empty.</param>
    public void SetData(ulong guid)
    {
        _taskGuid = guid;
        SceneObject.Active = Row is not null;
        UpdateUITask();
        UpdateImg();
    }

    public void UpdateUITask()
    {
        // The number needs a task with counters and a row with a first count, else the label is
        // blank.
        var isCounting = Task is { Nums.Count: > 0 };
        _textNeed.Text = isCounting && Row is { ConditionCount: [var need, ..] } ? $"{need}" : "";
    }

    public void UpdateImg()
    {
        var status = Task?.Status;
        // Without a task the status is null and matches none of the three, so no button is shown.
        _btnAcept.SetActive(status == eTaskStatus_Accept);
        _btnComplete.SetActive(status == eTaskStatus_Complete);
        _btnRewarded.SetActive(status == eTaskStatus_Rewarded);
        _textNeed.Color = IsComplete ? _colorNeedComplete : _colorNeed;
    }

    protected override void OnCreate()
    {
        _btnAcept.Clicked += OnBtnAcept;
        _btnComplete.Clicked += OnBtnComplete;
        _btnRewarded.Clicked += OnBtnRewarded;
    }

    private void OnBtnAcept() => ShowPreview();

    private void OnBtnComplete() => LogicTask.Instance.SendTaskReward(_taskGuid);

    private void OnBtnRewarded() => ShowPreview();

    private void ShowPreview()
    {
        if (Row is not { } row) return;

        UIRewardReview.ShowReward(row.RewardDrop, row.RewardItem, row.RewardCount, TaskItemBase.PreviewTitleKey);
    }
}
