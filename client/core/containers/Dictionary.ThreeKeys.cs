/*
 * Nests three standard dictionaries and walks them with the extension methods of Levels, which
 * accept a null level. A lookup can therefore chain through missing keys without checks. With
 * removeKeyWhenZeroCount unset, a removal leaves its emptied levels in place, and ContainsKey for
 * the shorter keys stays true.
 */
namespace LanternDrift.Client;

/// <summary>A value for each three keys. Only adding refuses a missing key.</summary>
public sealed class Dictionary<TKey1, TKey2, TKey3, TVal> where TKey1 : notnull where TKey2 : notnull where TKey3 : notnull
{
    private readonly Dictionary<TKey1, Dictionary<TKey2, Dictionary<TKey3, TVal>>> _map = [];

    public int Key1Count => _map.Count;

    public TVal? Get(TKey1? key1, TKey2? key2, TKey3? key3) => _map.At(key1).At(key2).At(key3);

    public bool TryGet(TKey1? key1, TKey2? key2, TKey3? key3, out TVal? val)
    {
        val = Get(key1, key2, key3);
        return ContainsKey(key1, key2, key3);
    }

    /// <summary>Replaces a value that is there, with a warning unless the flag is off.</summary>
    public void Add(TKey1 key1, TKey2 key2, TKey3 key3, TVal value, bool reportOverride = true)
    {
        Levels.RequireKeys(key1, key2, key3);
        if (reportOverride && ContainsKey(key1, key2, key3)) Levels.ReportOverride(value, key1, key2, key3);
        _map.Open(key1).Open(key2)[key3] = value;
    }

    public void Clear() => _map.Clear();

    public bool ContainsKey(TKey1? key1) => _map.Has(key1);

    public bool ContainsKey(TKey1? key1, TKey2? key2) => _map.At(key1).Has(key2);

    public bool ContainsKey(TKey1? key1, TKey2? key2, TKey3? key3) => _map.At(key1).At(key2).Has(key3);

    public bool Remove(TKey1? key1) => _map.Drop(key1);

    public bool Remove(TKey1? key1, TKey2? key2, bool removeKeyWhenZeroCount)
    {
        var removed = _map.At(key1).Drop(key2);
        if (removeKeyWhenZeroCount) _map.Prune(key1);
        return removed;
    }

    public bool Remove(TKey1? key1, TKey2? key2, TKey3? key3, bool removeKeyWhenZeroCount)
    {
        var level = _map.At(key1).At(key2);
        // A null level makes Drop return false, so level is known to exist below.
        if (!level.Drop(key3)) return false;
        // Removing the last value under (1, 2, 3) drops the level of key 2, and that call then
        // drops key 1 if nothing else is under it.
        if (removeKeyWhenZeroCount && level!.Count == 0) Remove(key1, key2, removeKeyWhenZeroCount);
        return true;
    }
}
