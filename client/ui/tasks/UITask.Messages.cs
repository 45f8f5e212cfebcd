/*
 * Turns the server's messages about tasks and activities into redraws. A message that concerns the
 * category on show redraws its page through OnDataDirty, while list messages for other categories
 * renew only the red dots. Stage activity messages run SetData instead, because they can change
 * which tabs there are. The handlers read the stores and don't write them, so a redraw shows what
 * the stores hold at that moment.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

// Which of the server's messages concern the category on show.
public sealed partial class UITask
{
    /// <summary>
    /// The type comes from the stored activity with this guid. One that the store doesn't hold
    /// counts as no stage activity.
    /// </summary>
    private static bool IsStageActivity(Activity? activity) =>
        activity is not null
        && LogicActivity.Instance.DataMgr.GetByGuid(activity.Guid)?.OperationType == eOperationType.StageActivity;

    /// <summary>
    /// The page offers only what can be claimed, so a task that is gone or unfinished has been renewed meanwhile.
    /// </summary>
    private static void TellOfRefusedClaim(eErrCode answer)
    {
        // Trouble with the save has a dialog of its own.
        if (answer == eErrCode.eErrCode_Success || UITools.SaveTroubleKey(answer) is not null) return;

        var hasRunOut = answer is eErrCode.eErrCode_Task_NotExist or eErrCode.eErrCode_Task_UnComplete;
        UITip.ShowTip(hasRunOut ? "label_task_run_out" : "label_task_refused");
    }

    /// <summary>
    /// A task without a row has a null category, which equals none.
    /// </summary>
    private bool IsOwnCategory(int taskId) => CategoryOf(taskId) == _eCurrentTaskType;

    private void RedrawAfterReply(eErrCode answer, ulong taskGuid)
    {
        if (answer != eErrCode.eErrCode_Success) return;
        // The reply names its task by guid, so the store supplies the id that leads to the
        // category. A task that is no longer stored redraws nothing.
        if (LogicTask.Instance.DataMgr.GetByGuid(taskGuid) is { } task && IsOwnCategory(task.TaskId)) OnDataDirty();
    }

    private void RedrawMainLine()
    {
        // On another page no main-line row is in view, so the dots are enough.
        if (_eCurrentTaskType == eTaskType.eTaskType_NewMain) OnDataDirty();
        else UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskList_SC)]
    private void ProcesseTaskListSc(TaskList_SC reply)
    {
        // A list can come in several replies; drawing waits for the one marked as the last.
        if (!reply.IsLast) return;

        // The bit at the type's own number tells whether the reply covers it: a category numbered
        // 3 is redrawn if bit 3 is set.
        if (new BitArray64(reply.BitsetType)[(int)_eCurrentTaskType]) OnDataDirty();
        else UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskList_PC)]
    private void ProcesseTaskListPc(TaskList_PC push)
    {
        if (push.Tasks.Any(task => IsOwnCategory(task.TaskId))) OnDataDirty();
        else UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskAccept_SC)]
    private void ProcesseTaskAcceptSc(TaskAccept_SC reply) => RedrawAfterReply(reply.ErrCode, reply.Guid);

    [RegistProtoEvent(eMsgID.eMsg_TaskReward_SC)]
    private void ProcesseTaskRewardSc(TaskReward_SC reply)
    {
        TellOfRefusedClaim(reply.ErrCode);
        RedrawAfterReply(reply.ErrCode, reply.Guid);
    }

    /// <summary>
    /// The task's category isn't looked up, so the page is redrawn whichever it is.
    /// </summary>
    [RegistProtoEvent(eMsgID.eMsg_TaskRemove_PC)]
    private void ProcesseTaskRemovePc(TaskRemove_PC push) => OnDataDirty();

    [RegistProtoEvent(eMsgID.eMsg_TaskChain_PC)]
    private void ProcesseTaskChainPc(TaskChain_PC push)
    {
        if (IsOwnCategory((int)push.TaskId)) OnDataDirty();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskRefresh_SC)]
    private void ProcesseTaskRefreshSc(TaskRefresh_SC reply) => RedrawAfterReply(reply.ErrCode, reply.Guid);

    [RegistProtoEvent(eMsgID.eMsg_TaskAllReward_SC)]
    private void ProcesseTaskAllRewardSc(TaskAllReward_SC reply)
    {
        TellOfRefusedClaim(reply.ErrCode);
        if (reply.ErrCode == eErrCode.eErrCode_Success && (eTaskType)reply.TaskType == _eCurrentTaskType) OnDataDirty();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskAutoComplete_SC)]
    private void ProcesseTaskAutoCompletedSc(TaskAutoComplete_SC reply) => RedrawAfterReply(reply.ErrCode, reply.Guid);

    [RegistProtoEvent(eMsgID.eMsg_Task4MainList_SC)]
    private void ProcesseTask4MainListSc(Task4MainList_SC reply) => RedrawMainLine();

    [RegistProtoEvent(eMsgID.eMsg_Task4MainList_PC)]
    private void ProcesseTask4MainListPc(Task4MainList_PC push) => RedrawMainLine();

    [RegistProtoEvent(eMsgID.eMsg_Task4MainReward_SC)]
    private void ProcesseTask4MainRewardSc(Task4MainReward_SC reply)
    {
        TellOfRefusedClaim(reply.ErrCode);
        // Runs after a refusal too, so the rows are read again from the store.
        RedrawMainLine();
    }

    [RegistProtoEvent(eMsgID.eMsg_NewActivity_PC)]
    private void ProcesseNewActivityPc(NewActivity_PC push)
    {
        if (!IsStageActivity(push.Activity)) return;

        LogicTask.Instance.SendRenewingTaskLists();
        // Puts up the new tab at once, without waiting for the reply to the request.
        SetData(_eCurrentTaskType, 0);
    }

    [RegistProtoEvent(eMsgID.eMsg_DelActivity_PC)]
    private void ProcesseDelActivityPc(DelActivity_PC push)
    {
        // The type is read from the activity last removed and not looked up by the push's guid, so
        // LogicActivity has to have noted the removal before this runs.
        if (LogicActivity.Instance.LastDelActivity?.OperationType != eOperationType.StageActivity) return;

        // Compared before SetData, which resets the stored guid. If the activity on show is the
        // one removed, the daily tasks take its place; otherwise the same category is set up
        // again.
        var isShown = _eCurrentTaskType == eTaskType.eTaskType_StageActivity && push.Guid == _currentStageActivityGuid;
        SetData(isShown ? eTaskType.eTaskType_NewDaily : _eCurrentTaskType, 0);
    }

    [RegistProtoEvent(eMsgID.eMsg_ActivityUpdate_PC)]
    private void ProcesseActivityUpdatePc(ActivityUpdate_PC push)
    {
        if (IsStageActivity(push.Activity)) SetData(_eCurrentTaskType, 0);
    }
}
