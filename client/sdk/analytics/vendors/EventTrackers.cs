namespace LanternDrift.Client.Sdk;

/// <summary>Writes the lines of one vendor's adapter, which all begin with its name.</summary>
public sealed class VendorLog(string vendor)
{
    /// <summary>A parameter's value as the log may show it.</summary>
    public static string Shown(string key, object? value) =>
        key == "userid" || key.EndsWith("_user_id", StringComparison.Ordinal) ? LogSafe.Account($"{value}") : $"{value}";

    public static string Shown<T>(IEnumerable<KeyValuePair<string, T>>? parameters) =>
        string.Concat((parameters ?? []).Select(entry => $" {entry.Key}={Shown(entry.Key, entry.Value)}"));

    public void Say(string tag, string text) => UniformLogger.Info(tag, $"{vendor}-Vendor-Impl {text}");
}

/// <summary>The events that a vendor never receives.</summary>
public sealed class EventFliter(VendorLog log, IEnumerable<string> discardEventName)
{
    /// <summary>The events of the publisher's own statistics, which are of no use for advertising.</summary>
    public static readonly IReadOnlyList<string> GameplayEvents =
    [
        "Game_Start", "Story", "Story_Skip", "Tutorial", "Tutorial_Skip", "Battle_Start", "Battle_Win", "Battle_Lose",
        "Battle_Exit", "PVP_Start", "PVP_Win", "PVP_Lose", "PVP_Exit",
    ];

    private readonly HashSet<string> _discarded = [.. discardEventName];

    public bool IsDiscard(string eventName)
    {
        var isDiscard = _discarded.Contains(eventName);
        log.Say(nameof(EventFliter), $"{eventName} IsDiscard: {isDiscard}");
        return isDiscard;
    }
}

/// <summary>Sends one of the publisher's events to a vendor that knows it under a name of its own.</summary>
public interface IEventTracker
{
    void SendEvent(CustomParams? customParams);
}

/// <summary>All trackers work alike: each is a row of its vendor's table, and that vendor's way of sending.</summary>
public sealed class TableEventTracker(EventMapping mapping, Action<EventMapping, CustomParams> send) : IEventTracker
{
    /// <summary>The trackers of a vendor's table, by the publisher's names of the events.</summary>
    public static Dictionary<string, IEventTracker> AllOf(
        Dictionary<string, EventMapping> mappings, Action<EventMapping, CustomParams> send) =>
        mappings.ToDictionary(row => row.Key, IEventTracker (row) => new TableEventTracker(row.Value, send));

    public void SendEvent(CustomParams? customParams) => send(mapping, customParams ?? []);
}

/// <summary>A row of a vendor's table: how it knows one of the publisher's events under a name of its own.</summary>
/// <param name="Tag">Its name in the log.</param>
public sealed record EventMapping(string Tag, string VendorEvent)
{
    private const string TAG = "AbstractBaseEventTracker";

    /// <summary>From the publisher's name of a parameter to the vendor's. Others keep theirs.</summary>
    public Dictionary<string, string> MapParamsName { get; init; } = [];

    public IReadOnlyList<string> DiscardParamsName { get; init; } = [];

    /// <summary>Chooses or adds parameters before they are mapped.</summary>
    public Func<CustomParams, CustomParams> Prepare { get; init; } = static received => received;

    /// <summary>The parameters under the vendor's names. Of two that end up with the same name, the later holds.</summary>
    public CustomParams GenerateParameters(CustomParams? customParams, VendorLog log)
    {
        var received = Prepare(customParams ?? []);
        PrintCustomParams(received, log);
        var parameters = new CustomParams();
        foreach (var (key, value) in received)
        {
            var isDiscarded = DiscardParamsName.Contains(key);
            log.Say(TAG, $"track send second event{(isDiscarded ? " discard params" : "")}:{key}:{VendorLog.Shown(key, value)}");
            if (!isDiscarded) parameters[MapPlatformKey(key, log)] = value;
        }

        log.Say(Tag, $"track send second event:{VendorEvent}");
        return parameters;
    }

    private string MapPlatformKey(string key, VendorLog log)
    {
        var mapped = MapParamsName.GetValueOrDefault(key);
        log.Say(TAG, mapped is null ? $"track  MapParamsName(not map):{key}:{key}" : $"track MapParamsName:{key}:{mapped}");
        return mapped ?? key;
    }

    private void PrintCustomParams(CustomParams customParams, VendorLog log)
    {
        foreach (var (key, mapped) in MapParamsName)
        {
            var verb = customParams.ContainsKey(key) ? "contains" : "does not contains";
            log.Say(TAG, $"track send second event:{VendorEvent} {verb} key {mapped}");
        }
    }
}
