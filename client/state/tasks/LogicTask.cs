/*
 * Holds the player's tasks in three stores and keeps them in step with the server. RequestNetMsg
 * asks for the main line and the renewing lists; the replies fill the stores, and later pushes
 * update or remove single tasks. The Send methods change no task themselves: a status changes only
 * once a handler has received the server's answer. Handlers that change a store call UpdateRedDot
 * last, so that listeners find the new data. Main-line changes also pass through MainDataMgr to
 * TaskUIRecord, which remembers the screens that tasks want opened.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using static LanternDrift.Client.Requests;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The player's tasks: ordinary ones, the chains of activities, and the main line.</summary>
public sealed partial class LogicTask : LogicBase<LogicTask>
{
    public LogicDataMgrTask DataMgr { get; } = new();

    public LogicDataMgrTask4Activity ActivityDataMgr { get; } = new();

    public LogicDataMgrTask4Main MainDataMgr { get; } = new();

    public override int InitPriority() => -999;

    public override void ResetData()
    {
        DataMgr.Clear();
        ActivityDataMgr.Clear();
        MainDataMgr.Clear();
    }

    /// <summary>
    /// The main-line store leaves TaskUIRecord alone when it is cleared, so the remembered screens
    /// are dropped here, with the account's data.
    /// </summary>
    public override void ResetAccountData() => TaskUIRecord.Forget();

    public override void RequestNetMsg()
    {
        SendTask4MainList();
        SendRenewingTaskLists();
    }

    /// <summary>Asks for the tasks that come and go with the day, the week and the stage activity.</summary>
    public void SendRenewingTaskLists() =>
        SendTaskList([eTaskType.eTaskType_NewDaily, eTaskType.eTaskType_Weekly, eTaskType.eTaskType_StageActivity]);

    public void SendTaskList(eTaskType[] taskTypeList)
    {
        // The request carries the types as one bit set, with the enum number as the bit's
        // position: types 1 and 3 set bits 1 and 3. A type named twice changes nothing, and an
        // empty array asks with no bit set.
        var types = new BitArray64();
        foreach (var type in taskTypeList)
            types.SetBit((int)type);

        SendLocked(new TaskList_CS { BitsetType = types.Bits });
    }

    public void SendTaskAccept(ulong guid) => SendLocked(new TaskAccept_CS { Guid = guid });

    public void SendTaskReward(ulong guid) => SendLocked(new TaskReward_CS { Guid = guid });

    public void SendTaskRefresh(ulong guid) => SendLocked(new TaskRefresh_CS { Guid = guid });

    public void SendTaskAllReward(eTaskType taskType) => SendLocked(new TaskAllReward_CS { TaskType = (uint)taskType });

    public void SendTaskAutoComplete(ulong guid) => SendLocked(new TaskAutoComplete_CS { Guid = guid });

    public void SendTask4MainList() => SendLocked(new Task4MainList_CS());

    public void SendTask4MainReward(ulong guid, int taskId) =>
        SendLocked(new Task4MainReward_CS { Guid = guid, TaskId = taskId });

    private static void UpdateRedDot() =>
        UIManager.SendUIMsg(UIMsgId.UpdateRedDot, EventParam<eTypeRedDot>.Set(eTypeRedDot.Task));

    /// <summary>
    /// The new actors are passed to their display before the full reward list, which contains them
    /// too.
    /// </summary>
    private static void ShowNewActorsAndRewards(IReadOnlyCollection<ItemEx> rewards)
    {
        UIItemShow.Show(rewards, onlyNew: true, eItemTransformType.Actor);
        UIReward.ShowReward(rewards, RewardTitle);
    }

    /// <summary>
    /// Logs the guid when the record is missing. The compiler fills in the calling handler's name,
    /// so callers leave that argument out, and after a true result they may use the task without a
    /// null check.
    /// </summary>
    private static bool Known([NotNullWhen(true)] object? task, ulong guid, [CallerMemberName] string handler = "")
    {
        if (task is null) Log.Info($"{handler}: the task record is missing, guid {guid}");
        return task is not null;
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskList_SC)]
    private void ProcesseTaskListSc(TaskList_SC reply)
    {
        Release();
        // A list can come in several replies. Only the first clears, or a later one would wipe the
        // tasks that the earlier ones brought.
        if (reply.IsFirst)
        {
            // The reply names the types it covers. Those are cleared even if no task of theirs
            // follows, so a type that has become empty loses its old tasks, while types not named
            // keep theirs.
            var listed = new BitArray64(reply.BitsetType);
            foreach (var type in Enum.GetValues<eTaskType>().Where(type => listed[(int)type]))
                DataMgr.Clear(type);
        }

        foreach (var task in reply.Tasks)
            DataMgr.AddByGuid(task.Guid, task);

        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskList_PC)]
    private void ProcesseTaskListPc(TaskList_PC push)
    {
        foreach (var task in push.Tasks)
            DataMgr.UpdateByGuid(task.Guid, task);

        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskAccept_SC)]
    private void ProcesseTaskAcceptSc(TaskAccept_SC reply)
    {
        var task = DataMgr.GetByGuid(reply.Guid);
        // A refused request returns before Known can log a missing record. The status comes from
        // the reply and isn't worked out here.
        if (!Accepted(reply.ErrCode) || !Known(task, reply.Guid)) return;
        task.Status = reply.Status;
        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskReward_SC)]
    private void ProcesseTaskRewardSc(TaskReward_SC reply)
    {
        var task = DataMgr.GetByGuid(reply.Guid);
        if (!AcceptedAndSaved(reply.ErrCode) || !Known(task, reply.Guid)) return;
        task.Status = reply.Status;
        UIReward.ShowReward(reply.CommonReward, RewardTitle);
        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskRemove_PC)]
    private void ProcesseTaskRemovePc(TaskRemove_PC push)
    {
        foreach (var guid in push.Guid)
            DataMgr.DelByGuid(guid);

        Log.Info($"ProcesseTaskRemovePc guids: {string.Join(", ", push.Guid)}");
        UpdateRedDot();
    }

    /// <summary>
    /// The push is received and changes nothing here.
    /// </summary>
    [RegistProtoEvent(eMsgID.eMsg_TaskChain_PC)]
    private void ProcesseTaskChainPc(TaskChain_PC push) { }

    [RegistProtoEvent(eMsgID.eMsg_TaskRefresh_SC)]
    private void ProcesseTaskRefreshSc(TaskRefresh_SC reply) => Accepted(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_TaskRewardTip_PC)]
    private void ProcesseTaskRewardTipPc(TaskRewardTip_PC push) => UIReward.ShowReward(push.CommonReward, RewardTitle);

    [RegistProtoEvent(eMsgID.eMsg_TaskAllReward_SC)]
    private void ProcesseTaskAllRewardSc(TaskAllReward_SC reply)
    {
        // Only shows the rewards; no task's status is changed by this reply.
        if (AcceptedAndSaved(reply.ErrCode)) ShowNewActorsAndRewards(reply.Rewards);
    }

    [RegistProtoEvent(eMsgID.eMsg_TaskAutoComplete_SC)]
    private void ProcesseTaskAutoCompletedSc(TaskAutoComplete_SC reply) => Accepted(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Task4MainList_SC)]
    private void ProcesseTask4MainListSc(Task4MainList_SC reply)
    {
        Release();
        // Nothing is cleared first: a task with a known id is overwritten, and tasks that the
        // reply doesn't name stay.
        foreach (var task in reply.Tasks)
            MainDataMgr.Add(task);

        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_Task4MainList_PC)]
    private void ProcesseTask4MainListPc(Task4MainList_PC push)
    {
        foreach (var task in push.Tasks)
            MainDataMgr.Update(task);

        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_Task4MainReward_SC)]
    private void ProcesseTask4MainRewardSc(Task4MainReward_SC reply)
    {
        if (!AcceptedAndSaved(reply.ErrCode)) return;
        // A rewarded main-line task is removed, not marked as the ordinary ones are. Del also
        // drops the screen remembered for it.
        MainDataMgr.Del(reply.TaskId);
        ShowNewActorsAndRewards(reply.CommonReward);
        UpdateRedDot();
    }
}
