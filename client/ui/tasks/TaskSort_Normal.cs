/*
 * Narrows the stored ordinary tasks to one category. TargetType and IgnoreTaskIdList only take
 * effect at the next Remake, so they are set before it.
 */
namespace LanternDrift.Client;

/// <summary>The ordinary tasks of one category.</summary>
public sealed class TaskSort_Normal : TaskSortBase
{
    public eTaskType TargetType { get; set; } = eTaskType.eTaskType_NewDaily;

    /// <summary>Tasks that are shown elsewhere.</summary>
    public IReadOnlyList<int>? IgnoreTaskIdList { get; set; }

    public override void Remake()
    {
        MainBlock.Clear();
        foreach (var task in LogicTask.Instance.DataMgr.All)
        {
            if (IgnoreTaskIdList?.Contains(task.TaskId) ?? false) continue;
            // A task without a row has a null type, which differs from each category.
            if (GameDataManager.GetData<CDatasetTaskData>(task.TaskId)?.Type != (int)TargetType) continue;

            Add(task.Guid, task.TaskId, task.Status);
        }
    }
}
