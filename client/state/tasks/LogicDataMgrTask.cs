namespace LanternDrift.Client;

/// <summary>The daily, weekly and other ordinary tasks.</summary>
public sealed class LogicDataMgrTask : GuidStore<TaskInfo>
{
    // A countdown runs from the moment at which its record arrived.
    private readonly Dictionary<ulong, long> _countdownUpdateTime = [];

    public TaskInfo? GetByBaseId(int baseId) => All.FirstOrDefault(task => task.TaskId == baseId);

    /// <summary>In seconds of server time; 0 for a task that doesn't close.</summary>
    public long GetClosingTime(ulong guid) =>
        GetByGuid(guid) is { } task && _countdownUpdateTime.TryGetValue(guid, out var arrived) ? arrived + task.Countdown : 0;

    /// <summary>When the first of these tasks closes; 0 if none does.</summary>
    public long GetClosingTime(eTaskType taskType) => OfType(taskType)
        .Select(task => GetClosingTime(task.Guid))
        .Where(static closing => closing != 0)
        .DefaultIfEmpty()
        .Min();

    public override void AddByGuid(ulong guid, TaskInfo data)
    {
        Put(guid, data);
        UpdateCountdownByGuid(guid, data);
        TaskUIRecord.AddTask(data);
    }

    public override void UpdateByGuid(ulong guid, TaskInfo data)
    {
        Put(guid, data);
        UpdateCountdownByGuid(guid, data);
        TaskUIRecord.UpdateTask(data);
    }

    public void UpdateCountdownByGuid(ulong guid, TaskInfo data)
    {
        if (data.Countdown != 0 && MainSystem.Instance is { } system) _countdownUpdateTime[guid] = system.GetServerTime();
        else _countdownUpdateTime.Remove(guid);
    }

    public override void DelByGuid(ulong guid)
    {
        base.DelByGuid(guid);
        _countdownUpdateTime.Remove(guid);
        TaskUIRecord.DelTask(guid);
    }

    public void Clear(eTaskType taskType)
    {
        foreach (var task in OfType(taskType).ToList())
            DelByGuid(task.Guid);
    }

    /// <summary>Leaves <see cref="TaskUIRecord"/> as it is.</summary>
    public override void Clear()
    {
        base.Clear();
        _countdownUpdateTime.Clear();
    }

    private IEnumerable<TaskInfo> OfType(eTaskType taskType) =>
        All.Where(task => GameDataManager.GetData<CDatasetTaskData>(task.TaskId)?.Type == (int)taskType);
}
