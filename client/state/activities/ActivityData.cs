using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>A running activity, with its parameters parsed once.</summary>
public sealed class ActivityData
{
    private static readonly JsonDocumentOptions _strict = new() { AllowDuplicateProperties = false };

    public ActivityData(Activity activity) => Data = activity;

    public Activity Data
    {
        get;
        set
        {
            field = value;
            JsonParam = Parse(value);
            OperationType = TryGetOperationType(out var type) ? (eOperationType)type : eOperationType.None;
        }
    }

    /// <summary>Read a value through its text: the server may send a number as a number or as a string.</summary>
    public JsonObject? JsonParam { get; private set; }

    public eOperationType OperationType { get; private set; }

    public bool TryGetOperationType(out int intType) =>
        int.TryParse(JsonParam?[GlobalDefine.KeyOperationType]?.ToString(), CultureInfo.InvariantCulture, out intType);

    /// <summary>The text key of the activity's name, if it has one.</summary>
    public string? GetNameKey() => JsonParam?[GlobalDefine.KeyNameId]?.ToString();

    /// <summary>The stage in which the score is made; 0 for none.</summary>
    public int GetStageId() =>
        int.TryParse(JsonParam?[GlobalDefine.KeyStageId]?.ToString(), CultureInfo.InvariantCulture, out var id) ? id : 0;

    private static JsonObject? Parse(Activity activity)
    {
        if (activity.JsonParam is "") return null;
        try
        {
            if (JsonNode.Parse(activity.JsonParam, documentOptions: _strict) is JsonObject parameters) return parameters;
        }
        catch (JsonException)
        {
            // Warned of below, like any other text that is no object.
        }

        Log.Warn($"The parameters of activity {activity.ActivityId} are no JSON object.");
        return null;
    }
}
