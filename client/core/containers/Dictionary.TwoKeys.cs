/*
 * Maps a first key to an inner dictionary of second keys, and makes the outer one on the first
 * insertion. Count is a running total that Add, Remove and Clear adjust, not a sum taken on
 * reading, so a new method that changes the map has to adjust it too. Loop is built on LoopKey1
 * and turns the visitor's commands into its true or false.
 */
namespace LanternDrift.Client;

/// <summary>
/// Break ends the whole visit, NextKey1 skips the second keys left under the current first key, and
/// NextKey2 goes on to the next pair.
/// </summary>
public enum LoopMap3Cmd { Break, NextKey1, NextKey2 }

/// <summary>
/// A value for each pair of keys. Inner maps are shared, not copied, and <see cref="Count"/> misses what is changed in
/// them from outside.
/// </summary>
public sealed class Dictionary<TKey1, TKey2, TVal> where TKey1 : notnull where TKey2 : notnull
{
    /// <summary>
    /// An inner map may be null: the first key then counts as present, but has no pairs.
    /// </summary>
    private Dictionary<TKey1, Dictionary<TKey2, TVal>?>? map_key1_key2_val;

    public int Count { get; private set; }

    /// <summary>A view that can only read.</summary>
    public DictionaryHull<TKey1, TKey2, TVal> hull => field ??= new(this);

    /// <summary>Null before the first insertion.</summary>
    public IReadOnlyCollection<TKey1>? Key1s => map_key1_key2_val?.Keys;

    public Dictionary<TKey2, TVal>? this[TKey1 key1]
    {
        get => map_key1_key2_val.At(key1);
        set => Add(key1, value, forceOverride: true);
    }

    public TVal? Get(TKey1? key1, TKey2? key2, TVal? defaultVal = default) => TryGet(key1, key2, out var val) ? val : defaultVal;

    public bool TryGet(TKey1? key1, out Dictionary<TKey2, TVal>? map_key2_val)
    {
        map_key2_val = map_key1_key2_val.At(key1);
        return ContainsKey(key1);
    }

    public bool TryGet(TKey1? key1, TKey2? key2, out TVal? val)
    {
        val = map_key1_key2_val.At(key1).At(key2);
        return ContainsKey(key1, key2);
    }

    public bool ContainsKey(TKey1? key1) => map_key1_key2_val.Has(key1);

    public bool ContainsKey(TKey1? key1, TKey2? key2) => map_key1_key2_val.At(key1).Has(key2);

    public void Add(TKey1 key1, Dictionary<TKey2, TVal>? map_key2_val, bool forceOverride = false)
    {
        if (key1 is null) throw new ArgumentException("指定的 Key1 為 null！");
        if (!forceOverride && ContainsKey(key1)) throw new ArgumentException($"指定的 Key 已經存在值：{key1}");
        // Has to precede the assignment, which makes this[key1] return the new map. Replacing a
        // map of 3 by one of 5 adds 2.
        Count += (map_key2_val?.Count ?? 0) - (this[key1]?.Count ?? 0);
        (map_key1_key2_val ??= [])[key1] = map_key2_val;
    }

    /// <returns>True for a new pair, <paramref name="returnValWhenOverride"/> for a replaced value.</returns>
    public bool Add(TKey1 key1, TKey2 key2, TVal value, bool forceOverride = false, bool returnValWhenOverride = false)
    {
        if (key1 is null) throw new ArgumentException("指定的 Key1 為 null！");
        if (key2 is null) throw new ArgumentException("指定的 Key2 為 null！");

        var isNew = !ContainsKey(key1, key2);
        if (!isNew && !forceOverride) throw new ArgumentException($"指定的 Key 已經存在值：{key1}, {key2}");

        (this[key1] ??= [])[key2] = value;
        // The setter above may have stored an empty map, which adds 0 to Count, so the new pair is
        // counted once.
        if (isNew) Count++;
        return isNew || returnValWhenOverride;
    }

    public void Clear()
    {
        // Inner maps keep their entries for whoever else holds them.
        map_key1_key2_val?.Clear();
        Count = 0;
    }

    public bool Remove(TKey1? key1)
    {
        Count -= map_key1_key2_val.At(key1)?.Count ?? 0;
        return map_key1_key2_val.Drop(key1);
    }

    public bool Remove(TKey1? key1, TKey2? key2, bool removeKey1WhenZeroCount)
    {
        var removed = map_key1_key2_val.At(key1).Drop(key2);
        if (removed) Count--;
        // An inner map that is empty goes, even if nothing was removed; a null one stays.
        if (removeKey1WhenZeroCount) map_key1_key2_val.Prune(key1);
        return removed;
    }

    /// <summary>Visits the first keys for as long as the answer is true.</summary>
    public void LoopKey1(Func<TKey1, bool> func)
    {
        // Adding a first key inside func makes the next step throw, as the keys are read from the
        // live map.
        foreach (var key1 in Key1s ?? [])
        {
            if (!func(key1)) return;
        }
    }

    public void Loop(Func<TKey1, TKey2, TVal, LoopMap3Cmd> func) => LoopKey1(key1 =>
    {
        foreach (var (key2, value) in this[key1] ?? [])
        {
            switch (func(key1, key2, value))
            {
                case LoopMap3Cmd.Break: return false;
                case LoopMap3Cmd.NextKey1: return true;
                // Leaves the switch, not the foreach.
                case LoopMap3Cmd.NextKey2: break;
                case var unknown: throw new InvalidOperationException($"例外的尋訪指令：{unknown}");
            }
        }

        return true;
    });
}
