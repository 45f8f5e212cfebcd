/*
 * Requests and receives the task chains of activities, the part of LogicTask that works on
 * ActivityDataMgr. The Send methods only send a request; the stored chains change when a reply or
 * push arrives at a handler below. List replies add chains, pushes update them, and a reward reply
 * marks a single task inside its chain. Handlers that change the store finish with UpdateRedDot,
 * so the red dot is told after the new data is in place.
 */
using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

public sealed partial class LogicTask
{
    public void SendTask4ActivityList(uint activityId) => SendLocked(new Task4ActivityList_CS { ActivityId = activityId });

    public void SendTask4ActivityReward(ulong guid, int taskId) =>
        SendLocked(new Task4ActivityReward_CS { Guid = guid, TaskId = taskId });

    public void SendTask4ActivityComplete(ulong guid) => SendLocked(new Task4ActivityComplete_CS { Guid = guid });

    public void SendTask4ActivityAllReward(uint activityId) =>
        SendLocked(new Task4ActivityAllReward_CS { ActivityId = activityId });

    [RegistProtoEvent(eMsgID.eMsg_Task4ActivityList_SC)]
    private void ProcesseTask4ActivityListSc(Task4ActivityList_SC reply)
    {
        Release();
        // Old chains go only with the first page; later pages add to it. Pages of 2 and 3
        // different chains leave 5.
        if (reply.IsFirst) ActivityDataMgr.Clear(reply.ActivityId);
        foreach (var chain in reply.TaskChains)
            ActivityDataMgr.AddByGuid(chain.Guid, chain);

        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_Task4ActivityList_PC)]
    private void ProcesseTask4ActivityListPc(Task4ActivityList_PC push)
    {
        foreach (var chain in push.TaskChains)
            ActivityDataMgr.UpdateByGuid(chain.Guid, chain);

        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_Task4ActivityReward_SC)]
    private void ProcesseTask4ActivityRewardSc(Task4ActivityReward_SC reply)
    {
        var chain = ActivityDataMgr.GetByGuid(reply.Guid);
        // The error code is checked first, so a refused request returns before a missing chain is
        // logged.
        if (!AcceptedAndSaved(reply.ErrCode) || !Known(chain, reply.Guid)) return;
        var rewarded = chain.InternalTasks.FirstOrDefault(task => task.TaskId == reply.TaskId);
        // A task that isn't in the chain is skipped, but the rewards are still shown.
        rewarded?.TaskStatus = (int)eTaskStatus.eTaskStatus_Rewarded;
        UIReward.ShowReward(reply.CommonReward, RewardTitle);
        UpdateRedDot();
    }

    [RegistProtoEvent(eMsgID.eMsg_Task4ActivityComplete_SC)]
    private void ProcesseTask4ActivityCompletedSc(Task4ActivityComplete_SC reply) => Accepted(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Task4ActivityAllReward_SC)]
    private void ProcesseTask4ActivityAllRewardSc(Task4ActivityAllReward_SC reply)
    {
        if (AcceptedAndSaved(reply.ErrCode)) UIReward.ShowReward(reply.CommonReward, RewardTitle);
    }
}
