using System.Text.Json;
using System.Text.Json.Nodes;

namespace LanternDrift.Client.Sdk;

public static class JObjectExtend
{
    private const string TAG = "JObjectExtend";

    /// <summary>Null for anything but a JSON object. The parser's message is dropped, because it quotes the text.</summary>
    public static JsonObject? ParseOrNull(string text)
    {
        try
        {
            return JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>The text or number at the end of a path of members, as text; null when there is none.</summary>
    public static string? TextAt(this JsonNode? node, params ReadOnlySpan<string> path)
    {
        foreach (var key in path)
            node = (node as JsonObject)?[key];

        try
        {
            return node?.GetValueKind() is JsonValueKind.String or JsonValueKind.Number ? node.ToString() : null;
        }
        catch (InvalidOperationException)
        {
            // Half a surrogate pair passes the parser and fails only here.
            return null;
        }
    }

    public static bool IsNull(JsonObject data, string key) => !data.ContainsKey(key);

    public static string[]? GetStringArray(JsonObject data, string key) => GetArray<string>(data, key);

    public static int[]? GetIntArray(JsonObject data, string key) => GetArray<int>(data, key);

    public static int GetInt(JsonObject data, string key) => TryRead(data[key], TAG, out int value) ? value : 0;

    /// <summary>Without any blank, not even inside the values.</summary>
    public static string ToSimpleString(JsonNode data) => data.ToJsonString().Replace(" ", "");

    internal static bool TryRead<T>(JsonNode? node, string tag, out T value) where T : IParsable<T>
    {
        if (T.TryParse(node.TextAt(), null, out value!)) return true;

        UniformLogger.Exception(tag, "", new JsonException($"A value is no {typeof(T).Name}."));
        return false;
    }

    /// <summary>Null for an empty array. After a bad element, the rest stays unfilled.</summary>
    private static T[]? GetArray<T>(JsonObject data, string key) where T : IParsable<T>
    {
        if (data[key] is not JsonArray) UniformLogger.Exception(TAG, "", new JsonException($"\"{key}\" is no array."));
        if (data[key] is not JsonArray { Count: > 0 } array) return null;

        var values = new T[array.Count];
        for (var i = 0; i < values.Length; i++)
        {
            if (!TryRead(array[i], TAG, out values[i])) break;
        }

        return values;
    }
}

public static class JArrayExtend
{
    public static string GetString(JsonArray array, int index) =>
        JObjectExtend.TryRead(array.ElementAtOrDefault(index), nameof(JArrayExtend), out string value) ? value : "";

    public static string ToSimpleString(JsonArray array) => JObjectExtend.ToSimpleString(array);
}
