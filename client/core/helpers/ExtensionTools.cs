using System.Reflection;

namespace LanternDrift.Client;

/// <summary>Small operations that the whole client shares. The null tests for objects are the engine's.</summary>
public static partial class ExtensionTools
{
    public static bool IsNull(this nint address) => address == 0;

    public static bool IsNotNull(this nint address) => address != 0;

    public static TValue? GetValueByKey<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> dataMap, TKey key)
        where TValue : class => dataMap.GetValueOrDefault(key);

    public static TValue GetValueByKey<TKey, TValue>(
        this IReadOnlyDictionary<TKey, TValue> dataMap, TKey key, TValue defaultValue)
        where TValue : struct => dataMap.GetValueOrDefault(key, defaultValue);

    public static TValue? GetValueByCallback<TKey, TValue>(
        this IReadOnlyDictionary<TKey, TValue> dataMap, Func<KeyValuePair<TKey, TValue>, bool> callback)
        where TValue : class => dataMap.FirstOrDefault(callback).Value;

    public static void ForEach<TKey, TValue>(
        this IReadOnlyDictionary<TKey, TValue> dataMap, Action<KeyValuePair<TKey, TValue>> callback)
    {
        foreach (var entry in dataMap)
            callback(entry);
    }

    public static void ForEach<T>(this T[]? array, Action<T, int> callback)
    {
        for (var i = 0; i < array?.Length; i++)
            callback(array[i], i);
    }

    public static T? GetDataByCallback<T>(this IReadOnlyList<T>? array, Func<T, int, bool> callback) where T : class =>
        array?.Where(callback).FirstOrDefault();

    public static T? Find<T>(this IReadOnlyList<T> list, Func<T, bool> onCheck) where T : class => list.FirstOrDefault(onCheck);

    public static T Find<T>(this IReadOnlyList<T> list, Func<T, bool> onCheck, T defaultValue) where T : struct =>
        list.FirstOrDefault(onCheck, defaultValue);

    /// <summary>Replaces <paramref name="target"/> by a longer array. The first argument only lends its type.</summary>
    public static void AddData<T>(this T[]? array, ref T[]? target, T data) => target = [.. target ?? [], data];

    public static T? Lock<T>(this WeakReference<T> weakRef) where T : class => weakRef.TryGetTarget(out var alive) ? alive : null;

    public static void Shuffle<T>(this IList<T> list, Random rnd)
    {
        for (var i = list.Count - 1; i >= 0; i--)
        {
            var j = rnd.Next(i + 1);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }

    /// <summary>Reads 0xRRGGBBAA. There is no form without the alpha.</summary>
    public static Color HexToColor(this uint hex) => Color.FromRgb(hex >> 8) with { A = (byte)hex / 255f };

    public static Color HexToColor(this int hex) => HexToColor((uint)hex);

    /// <summary>A rate outside 0 to 1 goes on beyond the ends.</summary>
    public static float Lerp(this float source, float target, float rate) => target * rate + (1 - rate) * source;

    public static Vector3 Lerp(this Vector3 source, Vector3 target, float rate) => target * rate + (1 - rate) * source;

    public static Vector4 Lerp(this Vector4 source, Vector4 target, float rate) => target * rate + (1 - rate) * source;

    public static Color Lerp(this Color source, Color target, float rate) => new(
        source.R.Lerp(target.R, rate), source.G.Lerp(target.G, rate),
        source.B.Lerp(target.B, rate), source.A.Lerp(target.A, rate));

    public static Vector3 ToVector3(this float[]? values, Vector3 defaultValue, bool checkAllIsZero = false) => values switch
    {
        not null when checkAllIsZero && Array.TrueForAll(values, value => value == 0) => defaultValue,
        [var all] => new Vector3(all),
        [var x, var y] => new Vector3(x, y, defaultValue.Z),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => defaultValue,
    };

    /// <summary>True for a date that has been set.</summary>
    public static bool IsInitial(this DateTime t) => t != default;

    /// <summary>The values of the public fields, joined with commas. A missing value is left empty.</summary>
    public static string FieldsToString<T>(this T data) =>
        string.Join(',', FieldsCache<T>._Fields.Select(each => each.GetValue(data)));

    private static class FieldsCache<T>
    {
        public static FieldInfo[] _Fields { get; } = typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public);
    }
}
