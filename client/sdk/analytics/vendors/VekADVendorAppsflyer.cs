/*
 * Translates the publisher's events for the AppsFlyer SDK. SendEvent drops a name that the filter
 * lists, gives one with a row in the table to its tracker, and lets Track send the rest under
 * their own names. Both ways of sending turn the values into text through AsTexts. SetIsDebug has
 * to be called before Initialize, which is where the flag reaches the SDK.
 */
namespace LanternDrift.Client.Sdk;

public sealed class VekADVendorAppsflyer(IAppsFlyer sdk, string devKey, string appID) : VekADVendor
{
    private const string TAG = "ADVendorAppsflyer";

    private static readonly VendorLog _log = new("Appsflyer");

    private static readonly EventFliter eventFliter = new(_log,
    [
        "vek_spend_virtual_currency", "vek_earn_virtual_currency", "vek_level_up", "vek_unlock_achievement", "vek_purchase",
        "vek_ad_click", "vek_ad_impression", .. EventFliter.GameplayEvents,
    ]);

    /// <summary>
    /// Keyed by the publisher's event name. A vek_complete_registration with
    /// vek_complete_registration_method=guest leaves as af_complete_registration with
    /// af_registration_method=guest; a parameter without an entry keeps its name.
    /// </summary>
    private static readonly Dictionary<string, EventMapping> _mappings = new()
    {
        [StandardEventName.PlatformVersionAbove] =
            new("PlatformVersionAboveEventTracker", StandardEventName.PlatformVersionAbove),
        [StandardEventName.MarketResearchSignUp] = new("MarkResearchSignUpTracker", StandardEventName.SignUp),
        ["vek_join_group"] = new("JoinGroupEventTracker", "join_group")
        {
            MapParamsName = { ["vek_join_group_group_id"] = "group_id" },
        },
        ["vek_tutorial_begin"] = new("BeginTutorialEventTracker", "tutorial_begin"),
        ["vek_complete_registration"] = new("CompleteRegistrationEventTracker", "af_complete_registration")
        {
            MapParamsName = { ["vek_complete_registration_method"] = "af_registration_method" },
        },
        ["vek_tutorial_complete"] = new("CompleteTutorialEventTracker", "af_tutorial_completion")
        {
            MapParamsName =
            {
                ["vek_tutorial_complete_user_id"] = "userid",
                ["vek_tutorial_complete_content_id"] = "af_tutorial_id",
                ["vek_tutorial_complete_content"] = "af_content",
                ["vek_tutorial_complete_success"] = "af_success",
            },
        },
    };

    private bool _shouldEnable;

    public VekADVendorType VendorType => VekADVendorType.AppsFlyer;

    /// <summary>
    /// Built at the first event and then kept. The trackers call SendMapped of this instance, which
    /// a field initialiser couldn't refer to.
    /// </summary>
    private Dictionary<string, IEventTracker> _eventTrackers => field ??= TableEventTracker.AllOf(_mappings, SendMapped);

    public void SetIsDebug(bool shouldEnable) => _shouldEnable = shouldEnable;

    public void Initialize(string gameId)
    {
        _log.Say(TAG, "Init");
        sdk.InitSDK(devKey, appID);
        sdk.SetIsDebug(_shouldEnable);
        // With two dollar signs only double braces are filled in and single ones stay as text:
        // gameId 7 gives {"g_id":"7"}.
        var customer = $$"""{"g_id":"{{gameId}}"}""";
        _log.Say(TAG, $"CustomerUserId:{customer}");
        sdk.SetCustomerUserId(customer);
        // Comes last, so that the SDK starts with its keys, the debug flag and the customer id in
        // place.
        sdk.StartSDK();
    }

    public void SendEvent(string name, CustomParams? customParams)
    {
        if (eventFliter.IsDiscard(name))
        {
            _log.Say(TAG, $"{name} is discard");
            return;
        }

        var tracker = _eventTrackers.GetValueOrDefault(name);
        _log.Say(TAG, $"{name} is SecondEvent: {tracker is not null}");
        if (tracker is null) Track(name, customParams);
        else tracker.SendEvent(customParams);
    }

    public void Track(string name, CustomParams? extraInfos)
    {
        _log.Say(TAG, $"send custom event:{name}");
        var values = AsTexts(extraInfos ?? []);
        foreach (var (key, value) in values)
            _log.Say(TAG, $"send custom event:{name}, {key}:{VendorLog.Shown(key, value)}");

        // The SDK gets the values as they are; VendorLog.Shown alters account ids for the log
        // lines alone.
        sdk.SendEvent(name, values);
    }

    public void TrackUninstall(string customParam)
    {
        _log.Say(TAG, $"TrackUninstall:{customParam}");
        sdk.UpdateServerUninstallToken(customParam);
    }

    /// <summary>
    /// A null value becomes an empty text and keeps its key, so the number of parameters doesn't
    /// change: level=5 and guid=null give "5" and "".
    /// </summary>
    private static TextMap AsTexts(CustomParams parameters)
    {
        var texts = new TextMap();
        foreach (var (key, value) in parameters)
            texts[key] = $"{value}";

        return texts;
    }

    private void SendMapped(EventMapping mapping, CustomParams received) =>
        sdk.SendEvent(mapping.VendorEvent, AsTexts(mapping.GenerateParameters(received, _log)));
}
