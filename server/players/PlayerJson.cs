using System.Text.Json;
using System.Text.Json.Nodes;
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
    private static readonly JsonDocumentOptions _fileOptions = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowDuplicateProperties = false,
    };

    public static byte[] Write(SavedPlayer player) => JsonSerializer.SerializeToUtf8Bytes(player, Default.Player);

    public static SavedPlayer Read(byte[] json) =>
        JsonSerializer.Deserialize(json, Default.Player) ?? throw new JsonException("The file holds no player.");

    /// <summary>For a file, which anybody may have written to, and any version of the game.</summary>
    /// <exception cref="JsonException">The file is damaged.</exception>
    /// <exception cref="UnfitSaveException">A later version of the game wrote it.</exception>
    public static SavedPlayer ReadChecked(byte[] json)
    {
        using var document = JsonDocument.Parse(json, _fileOptions);
        var format = FormatOf(document.RootElement);
        if (HasGap(document.RootElement)) throw new JsonException("A list has a gap.");

        var player = format < SaveFormats.Current ? ReadOlder(json, format) : Read(json);
        return SaveCheck.FindBrokenLink(player) is { } broken ? throw new JsonException(broken) : player;
    }

    private static int FormatOf(JsonElement save)
    {
        if (save.ValueKind != JsonValueKind.Object) throw new JsonException("The file holds no player.");

        // A first state has no number: it comes with the game.
        if (!save.TryGetProperty(nameof(SavedPlayer.Format), out var format)) return SaveFormats.Current;
        if (format.ValueKind != JsonValueKind.Number) throw new JsonException("The format is no number.");
        if (format.GetDouble() > SaveFormats.Current)
            throw new UnfitSaveException(eErrCode_Server_Version_Error, "It was written by a later version of the game.");

        return format.TryGetInt32(out var number) && number > 0 ? number : throw new JsonException("There is no such format.");
    }

    private static SavedPlayer ReadOlder(byte[] json, int format)
    {
        var save = JsonNode.Parse(json, documentOptions: _fileOptions)!.AsObject();
        SaveFormats.Upgrade(save, format);
        return save.Deserialize(Default.Player)!;
    }

    // The serializer refuses null for a property, but not inside a list.
    private static bool HasGap(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Array => element.EnumerateArray().Any(entry => entry.ValueKind == JsonValueKind.Null || HasGap(entry)),
        JsonValueKind.Object => element.EnumerateObject().Any(property => HasGap(property.Value)),
        _ => false,
    };
}
