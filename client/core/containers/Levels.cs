using System.Collections;

namespace LanternDrift.Client;

/// <summary>Steps through maps of maps. A missing level or key on the way gives none, false or the default.</summary>
internal static class Levels
{
    public static TVal? At<TKey, TVal>(this Dictionary<TKey, TVal>? level, TKey? key) where TKey : notnull =>
        level is not null && key is not null ? level.GetValueOrDefault(key) : default;

    public static bool Has<TKey, TVal>(this Dictionary<TKey, TVal>? level, TKey? key) where TKey : notnull =>
        level is not null && key is not null && level.ContainsKey(key);

    public static bool Drop<TKey, TVal>(this Dictionary<TKey, TVal>? level, TKey? key) where TKey : notnull =>
        level is not null && key is not null && level.Remove(key);

    /// <summary>Drops the level under the key if it is empty.</summary>
    public static void Prune<TKey, TBelow>(this Dictionary<TKey, TBelow>? level, TKey? key) where TKey : notnull
    {
        if (level.At(key) is ICollection { Count: 0 }) level.Drop(key);
    }

    /// <summary>The level under the key, made if need be.</summary>
    public static TBelow Open<TKey, TBelow>(this Dictionary<TKey, TBelow> level, TKey key)
        where TKey : notnull where TBelow : new() => level.At(key) ?? (level[key] = new TBelow());

    public static void RequireKeys(params object?[] keys)
    {
        if (!keys.Contains(null)) return;
        throw new ArgumentException($"加入失敗，參數中有 null ！ {string.Join(", ", keys.Select((key, i) => $"key{i + 1}={key}"))}");
    }

    public static void ReportOverride(object? value, params object[] keys) =>
        Log.Warn($"重複設定值，將取代：[{string.Join("][", keys)}] = {value}");
}
