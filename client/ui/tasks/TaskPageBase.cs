namespace LanternDrift.Client;

/// <summary>A page of the task screen: one category's tasks in a list.</summary>
public abstract class TaskPageBase : Component
{
    private readonly UnlockComponent _unlockComponent = new();

    [Bound] protected RecyclingList _scrollView = null!;

    /// <summary>What stands in the place of a list without rows.</summary>
    [Bound] private SceneObject _bgEmpty = null!;

    protected abstract TaskSortBase Sort { get; }

    /// <param name="showTaskId">The task to scroll to; 0 for none.</param>
    public abstract void SetData(eTaskType taskType, int showTaskId);

    /// <summary>Redraws from the stores. The list stays where it is.</summary>
    public abstract void OnDataDirty();

    public abstract string GetCategoryName();

    public virtual bool IsShowAllReward() => false;

    public virtual bool IsAllRewardEnable() => false;

    protected abstract TaskFacts? Read(SortParamTask key);

    protected abstract void ScrollViewCallBack(SceneObject cell, int index);

    protected virtual void UpdateData()
    {
        Sort.Remake();
        Sort.Resort(isReverse: false);
    }

    /// <summary>Asks which of the tasks' places are open, so that a go button knows by the time it is pressed.</summary>
    protected void UpdateAccessUnlock(bool dataDirty)
    {
        if (dataDirty) _unlockComponent.Clear();
        foreach (var key in Sort._taskList)
        {
            if (Read(key) is { Status: not eTaskStatus.eTaskStatus_Complete } task) _unlockComponent.Add(task.AccessUnlock);
        }

        _unlockComponent.RequestData();
    }

    protected void UpdateUIList()
    {
        _scrollView.SetFill(ScrollViewCallBack);
        _scrollView.Count = Sort.GetCount();
        _bgEmpty.Active = Sort.GetCount() == 0;
    }

    protected void ScrollToTask(int taskId)
    {
        if (taskId != 0) _scrollView.ScrollTo(Sort.GetIndexByTaskId(taskId));
    }
}
