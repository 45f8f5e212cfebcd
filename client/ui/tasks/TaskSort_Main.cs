/*
 * Collects the stored main-line tasks that have a table row, with the status each has when Remake
 * runs.
 */
namespace LanternDrift.Client;

/// <summary>The tasks of the main line.</summary>
public sealed class TaskSort_Main : TaskSortBase
{
    public override void Remake()
    {
        MainBlock.Clear();
        foreach (var task in LogicTask.Instance.MainDataMgr.All)
        {
            if (GameDataManager.GetData<CDatasetTask_mainData>(task.TaskId) is null) continue;

            Add(task.Guid, task.TaskId, task.Status);
        }
    }
}
