/*
 * Passes reads on to the dictionary it wraps, so later changes there show through. A null
 * dictionary is replaced by a private empty one, which spares the members a null check.
 */
namespace LanternDrift.Client;

/// <summary>The reading half of a two-key dictionary. Without one it is empty.</summary>
public sealed class DictionaryHull<TKey1, TKey2, TVal>(Dictionary<TKey1, TKey2, TVal>? dic)
    where TKey1 : notnull where TKey2 : notnull
{
    private readonly Dictionary<TKey1, TKey2, TVal> _dic = dic ?? new();
    private readonly bool _isEmptyHull = dic is null;

    public int Count => _dic.Count;

    /// <summary>
    /// Without a wrapped dictionary defaultVal is not used: Get(1, 2, 5) on int values gives 0,
    /// where a wrapped empty one gives 5.
    /// </summary>
    public TVal? Get(TKey1? key1, TKey2? key2, TVal? defaultVal = default) =>
        _isEmptyHull ? default : _dic.Get(key1, key2, defaultVal);

    public bool TryGet(TKey1? key1, out Dictionary<TKey2, TVal>? map_key2_val) => _dic.TryGet(key1, out map_key2_val);

    public bool TryGet(TKey1? key1, TKey2? key2, out TVal? val) => _dic.TryGet(key1, key2, out val);

    public bool ContainsKey(TKey1? key1) => _dic.ContainsKey(key1);

    public bool ContainsKey(TKey1? key1, TKey2? key2) => _dic.ContainsKey(key1, key2);

    public void LoopKey1(Func<TKey1, bool> func) => _dic.LoopKey1(func);

    public void Loop(Func<TKey1, TKey2, TVal, LoopMap3Cmd> func) => _dic.Loop(func);
}
