namespace LanternDrift.Client;

/// <summary>The rows of a task page, in the order of <see cref="SortParamTask"/>.</summary>
public abstract class TaskSortBase : SortedRows<SortParamTask>
{
    public IReadOnlyList<SortParamTask> _taskList => MainBlock;

    /// <summary>-1 for a task that isn't listed.</summary>
    public int GetIndexByTaskId(int taskId) => FindIndex(key => key.TaskId == taskId);

    /// <inheritdoc cref="GetIndexByTaskId"/>
    public int GetIndexByTaskGuid(ulong taskGuid) => FindIndex(key => key.TaskGuid == taskGuid);

    protected void Add(ulong guid, int taskId, eTaskStatus status)
    {
        var key = new SortParamTask();
        key.SetData(guid, taskId, status, isLock: false);
        MainBlock.Add(key);
    }
}
