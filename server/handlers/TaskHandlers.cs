/*
 * Answers requests to list tasks and to collect their rewards. AddTo ties each request to its
 * handler, and the handlers work on the player that the turn carries. Single claims look up their
 * task through Finished, while ClaimAll gathers a whole type at once; both rest on IsClaimable.
 * Claimed ordinary tasks stay in their list with a flag, but claimed main tasks leave theirs and
 * only the task id is kept.
 */
namespace LanternDrift.Server;

internal static class TaskHandlers
{
    private const int TasksPerPacket = 1000;

    public static void AddTo(Routes routes)
    {
        routes.Read<TaskList_CS>(List);
        routes.On<TaskReward_CS>(Claim);
        routes.On<TaskAllReward_CS>(ClaimAll);
        routes.Read<Task4MainList_CS>((turn, _) =>
            new Task4MainList_SC { Tasks = { turn.Player.MainTasks.Select(task => task.ToMainMessage(turn)) } });
        routes.On<Task4MainReward_CS>(ClaimMain);
        routes.Read<Task4ActivityList_CS>((_, request) =>
            new Task4ActivityList_SC { ActivityId = request.ActivityId, IsFirst = true, IsLast = true });
        routes.Refuse(
            eMsgID.eMsg_TaskAccept_CS, eMsgID.eMsg_TaskRefresh_CS, eMsgID.eMsg_TaskAutoComplete_CS,
            eMsgID.eMsg_Task4ActivityReward_CS, eMsgID.eMsg_Task4ActivityComplete_CS, eMsgID.eMsg_Task4ActivityAllReward_CS);
    }

    private static TaskList_SC List(Turn turn, TaskList_CS request)
    {
        // Bit n asks for the tasks of type n: 6 is binary 110, so types 1 and 2 are listed and
        // type 0 is not.
        var asked = turn.Player.Tasks.Where(task => (request.BitsetType >> (int)turn.TypeOf(task) & 1) != 0);
        return turn.InPackets(asked.Select(task => task.ToMessage(turn)), TasksPerPacket, (tasks, isFirst, isLast) =>
            new TaskList_SC { BitsetType = request.BitsetType, Tasks = { tasks }, IsFirst = isFirst, IsLast = isLast });
    }

    private static TaskReward_SC Claim(Turn turn, TaskReward_CS request)
    {
        var task = Finished(turn.Player.Tasks, request.Guid);
        // TakeRewards sets Claimed before Grant runs, so the status in the reply is read after the
        // claim.
        var rewards = turn.Grant(TakeRewards(turn, task));
        return new TaskReward_SC
        {
            ErrCode = eErrCode_Success,
            Guid = task.Guid,
            Status = task.Status(),
            CommonReward = { rewards.ToPlainMessages() },
        };
    }

    private static TaskAllReward_SC ClaimAll(Turn turn, TaskAllReward_CS request)
    {
        List<SavedTask> Waiting() =>
            turn.Player.Tasks.FindAll(task => IsClaimable(task) && (uint)turn.TypeOf(task) == request.TaskType);

        var finished = Waiting();
        Refusal.Unless(finished.Count > 0, eErrCode_Task_UnComplete);

        // Collects over all rounds: if two claimed tasks lead to a third of the same type being
        // finished, round two takes that one, and the loop ends when nothing is waiting.
        List<Reward> rewards = [];
        while (finished.Count > 0)
        {
            // SelectMany is lazy, so each task is marked as claimed while Grant walks the
            // sequence. Waiting leaves marked tasks out, which is what ends the loop.
            rewards.AddRange(turn.Grant(finished.SelectMany(task => TakeRewards(turn, task))));

            // The merit among them may have filled the strip up to further chests.
            turn.UpdateTasks();
            finished = Waiting();
        }

        return new TaskAllReward_SC
        {
            ErrCode = eErrCode_Success,
            TaskType = (int)request.TaskType,
            Rewards = { rewards.ToMessages() },
        };
    }

    private static Task4MainReward_SC ClaimMain(Turn turn, Task4MainReward_CS request)
    {
        var task = Finished(turn.Player.MainTasks, request.Guid);
        var row = turn.Tables.Get<CDatasetTask_mainData>(task.TaskId);
        // With the task gone from the list, a repeated request fails in Finished with
        // eErrCode_Task_NotExist; a repeated Claim gets eErrCode_Task_UnComplete instead.
        turn.Player.MainTasks.Remove(task);
        turn.Player.ClaimedMainTasks.Add(task.TaskId);
        return new Task4MainReward_SC
        {
            ErrCode = eErrCode_Success,
            Guid = task.Guid,
            TaskId = task.TaskId,
            CommonReward = { turn.Grant(Inventory.Pairs(row.RewardItem, row.RewardCount)).ToMessages() },
        };
    }

    private static bool IsClaimable(SavedTask task) => task is { Finished: true, Claimed: false };

    private static SavedTask Finished(List<SavedTask> tasks, ulong guid)
    {
        var task = tasks.Find(task => task.Guid == guid) ?? throw new Refusal(eErrCode_Task_NotExist);
        return IsClaimable(task) ? task : throw new Refusal(eErrCode_Task_UnComplete);
    }

    /// <summary>
    /// Marks the task and builds its rewards, the fixed items followed by a roll of the row's drop.
    /// The player receives them only when the caller passes the list to Grant.
    /// </summary>
    private static List<Reward> TakeRewards(Turn turn, SavedTask task)
    {
        var row = turn.Tables.Get<CDatasetTaskData>(task.TaskId);
        task.Claimed = true;
        return [.. Inventory.Pairs(row.RewardItem, row.RewardCount), .. turn.Roll([row.RewardDrop])];
    }
}
