namespace LanternDrift.Server;

/// <summary>Hands out the tasks that are due, and keeps their progress. A task that was once finished stays so.</summary>
internal static class TaskBoard
{
    public static void UpdateTasks(this Turn turn)
    {
        UpdateTimedTasks(turn);
        UpdateMainTasks(turn);
    }

    public static eTaskType TypeOf(this Turn turn, SavedTask task) =>
        (eTaskType)(turn.Tables.Find<CDatasetTaskData>(task.TaskId)?.Type ?? 0);

    /// <summary>Null when there are no tasks of this type now.</summary>
    public static Period? PeriodOf(this Turn turn, eTaskType type) => type switch
    {
        eTaskType.eTaskType_NewDaily => turn.Player.Day,
        eTaskType.eTaskType_Weekly => turn.Player.Week,
        eTaskType.eTaskType_StageActivity =>
            turn.Player.Activities.Find(round => turn.TypeOf(round) == eOperationType.StageActivity)?.Period,
        _ => null,
    };

    private static void UpdateTimedTasks(Turn turn)
    {
        var tasks = turn.Player.Tasks;
        tasks.RemoveAll(task => turn.PeriodOf(turn.TypeOf(task)) is null);
        foreach (var row in turn.Tables.All<CDatasetTaskData>())
        {
            var value = row.ConditionValue.ElementAtOrDefault(0);
            var count = row.ConditionCount.ElementAtOrDefault(0);
            if (turn.PeriodOf((eTaskType)row.Type) is { } period && FindOrHandOut(turn, tasks, row.ID, row.Unlock) is { } task)
                Advance(turn, task, row.ConditionType, value, count, period);
        }
    }

    /// <summary>The tasks of a chain come one after another, by id. Chain 0 holds those that stand alone.</summary>
    private static void UpdateMainTasks(Turn turn)
    {
        var player = turn.Player;
        player.MainTasks.RemoveAll(task => turn.Tables.Find<CDatasetTask_mainData>(task.TaskId) is null);
        HashSet<int> busyChains = [];
        foreach (var row in turn.Tables.All<CDatasetTask_mainData>().OrderBy(row => row.ID))
        {
            if (player.ClaimedMainTasks.Contains(row.ID) || (row.Chain != 0 && !busyChains.Add(row.Chain))) continue;
            if (FindOrHandOut(turn, player.MainTasks, row.ID, row.Unlock) is { } task)
                Advance(turn, task, row.ConditionType, row.ConditionValue, row.ConditionCount, player.Life);
        }
    }

    private static SavedTask? FindOrHandOut(Turn turn, List<SavedTask> tasks, int taskId, int unlockId)
    {
        var task = tasks.Find(task => task.TaskId == taskId);
        if (task is null && turn.IsReached(unlockId))
            tasks.Add(task = new SavedTask { Guid = turn.Player.NextGuid(), TaskId = taskId });
        return task;
    }

    private static void Advance(Turn turn, SavedTask task, int kind, int value, int count, Period period)
    {
        var goal = Math.Max(1, count);
        task.Progress = task.Finished ? goal : turn.Progress(kind, value, goal, period);
        task.Finished = task.Progress >= goal;
    }
}
