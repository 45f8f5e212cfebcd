namespace LanternDrift.Client;

/// <summary>Records by guid. A record takes the place of an earlier one with the same guid.</summary>
public abstract class GuidStore<T> where T : class
{
    private readonly LogicDataMgr<ulong, T> _allData = new();

    public int Count => _allData.Count;

    public IReadOnlyCollection<T> All => _allData.All;

    public T? GetByGuid(ulong guid) => _allData.Get(guid);

    public virtual void AddByGuid(ulong guid, T data) => Put(guid, data);

    public virtual void UpdateByGuid(ulong guid, T data) => AddByGuid(guid, data);

    public virtual void DelByGuid(ulong guid) => _allData.Del(guid);

    public virtual void Clear() => _allData.Clear();

    /// <summary>Visits the records until the callback returns true.</summary>
    public void LoopAll(Func<T, bool> callback) => _allData.LoopAll(callback);

    protected void Put(ulong guid, T data) => _allData.Update(guid, data);
}
