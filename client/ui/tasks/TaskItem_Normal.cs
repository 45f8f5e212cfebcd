/*
 * Keeps just the task's guid, from which its facts are read anew and its claim is sent.
 */
namespace LanternDrift.Client;

/// <summary>The row of a daily, weekly or event task.</summary>
public sealed class TaskItem_Normal : TaskItemBase
{
    private ulong _taskGuid;

    public void SetData(ulong taskGuid)
    {
        _taskGuid = taskGuid;
        Redraw();
    }

    protected override TaskFacts? Read() => TaskFacts.OfNormal(_taskGuid);

    /// <summary>
    /// Two items with one count give false.
    /// </summary>
    protected override bool ShowsRewardOf(int[] items, int[] counts) => items.Length == counts.Length;

    protected override void OnBtnReward() => LogicTask.Instance.SendTaskReward(_taskGuid);
}
