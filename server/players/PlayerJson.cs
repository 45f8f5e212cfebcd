using System.Text.Json;
using System.Text.Json.Serialization;

namespace LanternDrift.Server;

/// <summary>The form of saves and first states. Generated code, since reflection would delay the first login.</summary>
[JsonSourceGenerationOptions(
    WriteIndented = true,
    ReadCommentHandling = JsonCommentHandling.Skip,
    RespectNullableAnnotations = true,
    RespectRequiredConstructorParameters = true,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
[JsonSerializable(typeof(SavedPlayer), TypeInfoPropertyName = "Player")]
internal sealed partial class PlayerJson : JsonSerializerContext
{
    public static byte[] Write(SavedPlayer player) => JsonSerializer.SerializeToUtf8Bytes(player, Default.Player);

    public static SavedPlayer Read(byte[] json) =>
        JsonSerializer.Deserialize(json, Default.Player) ?? throw new JsonException("The file holds no player.");

    /// <summary>For a file, which anybody may have written to.</summary>
    /// <exception cref="JsonException">The file is damaged.</exception>
    /// <exception cref="NotSupportedException">A later version of the game wrote it.</exception>
    public static SavedPlayer ReadChecked(byte[] json)
    {
        using var document = JsonDocument.Parse(json, new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip });
        var root = document.RootElement;
        if (root.ValueKind == JsonValueKind.Object && root.TryGetProperty(nameof(SavedPlayer.Format), out var format)
            && format.ValueKind == JsonValueKind.Number && format.GetDouble() > SavedPlayer.CurrentFormat)
            throw new NotSupportedException("it was written by a later version of the game");

        if (HasGap(root)) throw new JsonException("A list has a gap.");

        var player = Read(json);
        return SaveCheck.FindBrokenLink(player) is { } broken ? throw new JsonException(broken) : player;
    }

    // The serializer refuses null for a property, but not inside a list.
    private static bool HasGap(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Array => element.EnumerateArray().Any(entry => entry.ValueKind == JsonValueKind.Null || HasGap(entry)),
        JsonValueKind.Object => element.EnumerateObject().Any(property => HasGap(property.Value)),
        _ => false,
    };
}
