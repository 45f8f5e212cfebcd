namespace LanternDrift.Client;

/// <summary>A state manager's records of one kind, by key.</summary>
public sealed class LogicDataMgr<ID_TYPE, DATA_TYPE>
    where ID_TYPE : notnull
    where DATA_TYPE : class
{
    private readonly Dictionary<ID_TYPE, DATA_TYPE> _allData = [];

    public int Count => _allData.Count;

    /// <summary>In the order of adding, except that a new record takes the place of the one removed last.</summary>
    public IReadOnlyCollection<DATA_TYPE> All => _allData.Values;

    public DATA_TYPE? Get(ID_TYPE id) => _allData.GetValueOrDefault(id);

    /// <summary>Replaces a record that is there already.</summary>
    public void Add(ID_TYPE id, DATA_TYPE data) => _allData[id] = data;

    public void Update(ID_TYPE id, DATA_TYPE data) => Add(id, data);

    public void Del(ID_TYPE id) => _allData.Remove(id);

    public void Clear() => _allData.Clear();

    /// <summary>Visits the records in the order of <see cref="All"/> until the callback returns true.</summary>
    public void LoopAll(Func<DATA_TYPE, bool> callback)
    {
        foreach (var data in _allData.Values)
        {
            if (callback(data)) return;
        }
    }
}
