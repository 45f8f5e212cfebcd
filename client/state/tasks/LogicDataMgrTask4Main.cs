namespace LanternDrift.Client;

/// <summary>The tasks of the main line, by task id and in its order.</summary>
public sealed class LogicDataMgrTask4Main
{
    private readonly SortedDictionary<int, Task4MainInfo> _allData = [];

    public int Count => _allData.Count;

    public IReadOnlyCollection<Task4MainInfo> All => _allData.Values;

    public Task4MainInfo? Get(int taskId) => _allData.GetValueOrDefault(taskId);

    public void Add(Task4MainInfo data)
    {
        _allData[data.TaskId] = data;
        TaskUIRecord.AddTask4Main(data);
    }

    public void Update(Task4MainInfo data)
    {
        _allData[data.TaskId] = data;
        TaskUIRecord.UpdateTask4Main(data);
    }

    public void Del(int taskId)
    {
        _allData.Remove(taskId);
        TaskUIRecord.DelTask4Main(taskId);
    }

    /// <summary>Leaves <see cref="TaskUIRecord"/> as it is.</summary>
    public void Clear() => _allData.Clear();

    /// <summary>Visits the tasks until the callback returns true.</summary>
    public void LoopAll(Func<Task4MainInfo, bool> callback) => _ = All.Any(callback);
}
