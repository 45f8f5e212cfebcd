namespace LanternDrift.Client;

/// <summary>The row of a task of the main line.</summary>
public sealed class TaskItem_Main : TaskItemBase
{
    private int _taskId;

    public void SetData(int taskId)
    {
        _taskId = taskId;
        Redraw();
    }

    protected override TaskFacts? Read() => TaskFacts.OfMain(_taskId);

    protected override void OnBtnReward()
    {
        if (Read() is { } task) LogicTask.Instance.SendTask4MainReward(task.Guid, _taskId);
    }
}
