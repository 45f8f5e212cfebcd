/*
 * Stores the values in one three-key dictionary per first key and forwards the remaining keys to
 * it. Lookups and removals treat a missing first key as nothing found, while Add makes the levels
 * it needs. Removal leaves emptied levels in place unless removeKeyWhenZeroCount is set; then they
 * are dropped from the innermost outwards, with Prune handling the first key.
 */
namespace LanternDrift.Client;

/// <summary>A value for each four keys. Only adding refuses a missing key.</summary>
public sealed class Dictionary<TKey1, TKey2, TKey3, TKey4, TVal>
    where TKey1 : notnull where TKey2 : notnull where TKey3 : notnull where TKey4 : notnull
{
    private readonly Dictionary<TKey1, Dictionary<TKey2, TKey3, TKey4, TVal>> _map = [];

    public int Key1Count => _map.Count;

    public TVal? Get(TKey1? key1, TKey2? key2, TKey3? key3, TKey4? key4) =>
        _map.At(key1) is { } rest ? rest.Get(key2, key3, key4) : default;

    public bool TryGet(TKey1? key1, TKey2? key2, TKey3? key3, TKey4? key4, out TVal? val)
    {
        // Get returns the default for a missing value, such as 0 for int, so a second lookup tells
        // that from a stored 0.
        val = Get(key1, key2, key3, key4);
        return ContainsKey(key1, key2, key3, key4);
    }

    /// <summary>Replaces a value that is there, with a warning unless the flag is off.</summary>
    public void Add(TKey1 key1, TKey2 key2, TKey3 key3, TKey4 key4, TVal value, bool reportOverride = true)
    {
        // Comes before Open, so a null key cannot leave half-built levels behind.
        Levels.RequireKeys(key1, key2, key3, key4);
        if (reportOverride && ContainsKey(key1, key2, key3, key4)) Levels.ReportOverride(value, key1, key2, key3, key4);
        // Reported above with all four keys; passing true here would warn again with three.
        _map.Open(key1).Add(key2, key3, key4, value, reportOverride: false);
    }

    public void Clear() => _map.Clear();

    public bool ContainsKey(TKey1? key1) => _map.Has(key1);

    public bool ContainsKey(TKey1? key1, TKey2? key2) => _map.At(key1)?.ContainsKey(key2) ?? false;

    public bool ContainsKey(TKey1? key1, TKey2? key2, TKey3? key3) => _map.At(key1)?.ContainsKey(key2, key3) ?? false;

    public bool ContainsKey(TKey1? key1, TKey2? key2, TKey3? key3, TKey4? key4) =>
        _map.At(key1)?.ContainsKey(key2, key3, key4) ?? false;

    public bool Remove(TKey1? key1) => _map.Drop(key1);

    public bool Remove(TKey1? key1, TKey2? key2, bool removeKeyWhenZeroCount)
    {
        var removed = _map.At(key1)?.Remove(key2) ?? false;
        // Runs even if nothing was removed, so a first key whose dictionary was already empty goes
        // too.
        if (removeKeyWhenZeroCount) Prune(key1);
        return removed;
    }

    public bool Remove(TKey1? key1, TKey2? key2, TKey3? key3, bool removeKeyWhenZeroCount)
    {
        if (!ContainsKey(key1, key2, key3)) return false;
        _map[key1!].Remove(key2, key3, removeKeyWhenZeroCount);
        if (removeKeyWhenZeroCount) Prune(key1);
        return true;
    }

    public bool Remove(TKey1? key1, TKey2? key2, TKey3? key3, TKey4? key4, bool removeKeyWhenZeroCount)
    {
        if (_map.At(key1)?.Remove(key2, key3, key4, removeKeyWhenZeroCount) != true) return false;
        if (removeKeyWhenZeroCount) Prune(key1);
        return true;
    }

    /// <summary>
    /// Levels.Prune looks for an ICollection, which the three-key dictionary is not, hence the
    /// separate test of Key1Count.
    /// </summary>
    private void Prune(TKey1? key1)
    {
        if (_map.At(key1) is { Key1Count: 0 }) _map.Drop(key1);
    }
}
