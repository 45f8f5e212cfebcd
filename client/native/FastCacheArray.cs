namespace LanternDrift.Client;

/// <summary>Slots with dense indices. A freed index is used again, the last freed first.</summary>
public sealed class FastCacheArray<T> where T : class
{
    private readonly List<T?> _cacheList = [];
    private readonly Stack<int> _cacheRecycleIndexList = [];

    public void Add(T item, out int index)
    {
        if (_cacheRecycleIndexList.TryPop(out index))
        {
            _cacheList[index] = item;
            return;
        }

        index = _cacheList.Count;
        _cacheList.Add(item);
    }

    /// <summary>Does nothing unless the slot holds that item: an index freed twice would be handed out twice.</summary>
    public void Remove(T item, int index)
    {
        if (Get(index) != item) return;
        _cacheList[index] = null;
        _cacheRecycleIndexList.Push(index);
    }

    public T? Get(int index) => (uint)index < (uint)_cacheList.Count ? _cacheList[index] : null;
}
