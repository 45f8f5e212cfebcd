using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace LanternDrift.Client.Sdk;

/// <summary>Headers, query values or form fields, in the order in which they were first added. Signatures depend on it.</summary>
public sealed class TextMap : OrderedDictionary<string, string?>
{
    public TextMap() { }

    public TextMap(TextMap? original) => this.AddAll(original);
}

public static class DictionaryExtend
{
    /// <summary>Adds or replaces. A replaced entry keeps its place.</summary>
    public static void AddAll(this TextMap dest, TextMap? src)
    {
        foreach (var (key, value) in src ?? [])
            dest[key] = value;
    }
}

public static class URLEncodeHelper
{
    public static string EscapeURL(string? s, Encoding encoding) => Encode(s ?? "", encoding);

    public static string Encode(string input, Encoding encoding) =>
        string.Concat(encoding.GetBytes(input).Select(b => IsReverseChar((char)b) ? $"{(char)b}" : $"%{ByteToHex(b)}"));

    /// <summary>True for the characters that need no escape.</summary>
    public static bool IsReverseChar(char c) => char.IsAsciiLetterOrDigit(c) || c is '-' or '.' or '_' or '~';

    public static string ByteToHex(byte b) => b.ToString("X2");
}

public static class MD5Helper
{
    [SuppressMessage("Security", "CA5351", Justification = "The publisher's services sign with MD5.")]
    public static string GetMd5String(string data) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(data)));
}

public static class HTTPParamsSignHelper
{
    public static string SignByOrderAsc(TextMap parameters) => MD5Helper.GetMd5String(Join(Sort(parameters), isEncode: true));

    /// <summary>
    /// The services' order of keys. It counts a key as equal to its prefixes, which is no total order, so the result depends
    /// on the way of sorting: a library sort can't stand in for this one.
    /// </summary>
    public static TextMap Sort(TextMap map)
    {
        var keys = map.Keys.ToArray();
        for (var end = keys.Length - 1; end > 0; end--)
        {
            for (var i = 0; i < end; i++)
            {
                if (CompareString(keys[i], keys[i + 1])) (keys[i], keys[i + 1]) = (keys[i + 1], keys[i]);
            }
        }

        var sorted = new TextMap();
        foreach (var key in keys)
            sorted.Add(key, map[key]);

        return sorted;
    }

    /// <summary>True when <paramref name="pre"/> must move behind <paramref name="next"/>.</summary>
    public static bool CompareString(string? pre, string? next) =>
        string.CompareOrdinal(pre ?? "", 0, next ?? "", 0, Math.Min(pre?.Length ?? 0, next?.Length ?? 0)) > 0;

    public static string BuildKeyValue(string key, string? value, bool isEncode) =>
        $"{key}={(isEncode ? URLEncodeHelper.EscapeURL(value, Encoding.UTF8) : value)}";

    /// <summary>The entries as a query, without its question mark.</summary>
    public static string Join(IEnumerable<KeyValuePair<string, string?>> entries, bool isEncode) =>
        string.Join('&', entries.Select(entry => BuildKeyValue(entry.Key, entry.Value, isEncode)));
}
