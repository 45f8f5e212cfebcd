/*
 * Lists the main line's tasks through the shared page's steps, and gives a row only the task's id,
 * from which the row reads its facts itself.
 */
namespace LanternDrift.Client;

/// <summary>The tasks of the main line.</summary>
public sealed class TaskPage_Main : TaskPageBase
{
    private readonly TaskSort_Main _taskSort_Main = new();

    protected override TaskSortBase Sort => _taskSort_Main;

    public override void SetData(eTaskType taskType, int showTaskId)
    {
        Redraw(dataDirty: false);
        // Comes after the redraw, since the index is looked up in the rows just made.
        ScrollToTask(showTaskId);
    }

    public override void OnDataDirty() => Redraw(dataDirty: true);

    public override string GetCategoryName() => UITools.GetLocalizeText("ui_task_122");

    protected override TaskFacts? Read(SortParamTask key) => TaskFacts.OfMain(key.TaskId);

    protected override void ScrollViewCallBack(SceneObject cell, int index)
    {
        if (Sort.GetSortParam(index) is { } key) cell.Get<TaskItem_Main>()?.SetData(key.TaskId);
    }

    private void Redraw(bool dataDirty)
    {
        // The rows come first: both later steps read them.
        UpdateData();
        UpdateAccessUnlock(dataDirty);
        UpdateUIList();
    }
}
