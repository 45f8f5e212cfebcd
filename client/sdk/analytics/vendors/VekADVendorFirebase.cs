/*
 * Translates the publisher's events for Firebase Analytics. Initialize only starts the check of
 * the dependencies; its continuation sets isAvailable, and until then SendEvent drops what it
 * gets. Afterwards a name is discarded by the filter, translated by its tracker, or sent unchanged
 * by SendCustomEvent. The last two treat values differently: a mapped event keeps long, double and
 * string as they are, a custom one turns its values into text.
 */
namespace LanternDrift.Client.Sdk;

public sealed class VekADVendorFirebase(IFirebase sdk) : VekADVendor
{
    private const string TAG = "ADVendorFirebase";

    private static readonly VendorLog _log = new("Firebase");

    private static readonly EventFliter eventFliter = new(_log,
    [
        "vek_purchase", "vek_complete_registration", "vek_ad_click", "vek_ad_impression",
        StandardEventName.MarketResearchSignUp, "VEK_AD_PRICE",
    ]);

    /// <summary>
    /// Prepare runs before names are discarded or mapped. For SIGN_UP it keeps the method alone:
    /// userid=7 and method=guest leave as method=guest.
    /// </summary>
    private static readonly Dictionary<string, EventMapping> _mappings = new()
    {
        [StandardEventName.SignUp] = new("SignUpEventTracker", StandardEventName.SignUp)
        {
            Prepare = received => new(received.Where(entry => entry.Key == "method")),
        },
        [StandardEventName.AppLaunch] = Bare("LaunchEventTracker", StandardEventName.AppLaunch),
        [StandardEventName.PlatformVersionAbove] =
            Bare("PlatformVersionAboveEventTracker", StandardEventName.PlatformVersionAbove),
        [StandardEventName.Day2Retention] = Bare("Day2RetentionEventTracker", StandardEventName.Day2Retention),
        ["vek_level_up"] = new("AchieveLevelEventTracker", "level_up")
        {
            MapParamsName = { ["vek_level_up_character"] = "character", ["vek_level_up_level"] = "level" },
        },
        ["vek_tutorial_begin"] = new("TutorialBeginEventTracker", "tutorial_begin") { DiscardParamsName = ["userid"] },
        ["vek_tutorial_complete"] = new("", "tutorial_complete")
        {
            DiscardParamsName =
            [
                "vek_tutorial_complete_content", "vek_tutorial_complete_success", "vek_tutorial_complete_content_id",
                "vek_tutorial_complete_user_id", "userid",
            ],
        },
        ["vek_join_group"] = new("", "join_group")
        {
            MapParamsName = { ["vek_join_group_group_id"] = "group_id" },
            DiscardParamsName = ["userid"],
        },
        ["vek_unlock_achievement"] = new("UnlockAchievementEventTracker", "unlock_achievement")
        {
            MapParamsName = { ["vek_unlock_achievement_achievement_id"] = "achievement_id" },
        },
        ["vek_earn_virtual_currency"] = new("EarnVirtualCurrencyEventTracker", "earn_virtual_currency")
        {
            MapParamsName =
            {
                ["vek_earn_virtual_currency_currencyname"] = "virtual_currency_name",
                ["vek_earn_virtual_currency_value"] = "value",
            },
        },
        ["vek_spend_virtual_currency"] = new("SpendVirtualCurrencyEventTracker", "spend_virtual_currency")
        {
            Prepare = InDollars,
            MapParamsName =
            {
                ["vek_spend_virtual_currency_content"] = "virtual_currency_name",
                ["vek_spend_virtual_currency_item_name"] = "item_name",
                ["vek_spend_virtual_currency_value"] = "value",
            },
            DiscardParamsName = ["vek_spend_virtual_currency_content_id", "vek_spend_virtual_currency_content_type"],
        },
    };

    /// <summary>
    /// Volatile because the continuation in Initialize may write it on another thread than the one
    /// on which SendEvent reads it.
    /// </summary>
    private volatile bool isAvailable;

    public VekADVendorType VendorType => VekADVendorType.Firebase;

    private Dictionary<string, IEventTracker> _eventTrackers => field ??= TableEventTracker.AllOf(_mappings, SendMapped);

    public void Initialize(string gameId)
    {
        _log.Say(TAG, "Init");
        // Initialize doesn't wait for the check. The continuation runs directly on the thread that
        // completes it, without a detour through GameLoop.Post, so code added here can't count on
        // the main thread.
        sdk.CheckAndFixDependenciesAsync().ContinueWith(check =>
        {
            // Result would throw for a failed or cancelled check, so both count as Unavailable.
            var status = check.IsCompletedSuccessfully ? check.Result : DependencyStatus.Unavailable;
            isAvailable = status == DependencyStatus.Available;
            if (isAvailable) sdk.DefaultInstance();
            else Log.Error($"Could not resolve all Firebase dependencies: {status}");
            sdk.SetAnalyticsCollectionEnabled(true);
        }, TaskContinuationOptions.ExecuteSynchronously);
    }

    public void SendEvent(string name, CustomParams? customParams)
    {
        // Both cases log the same line. EventFliter's own IsDiscard line tells them apart: it is
        // missing when the dependencies aren't available, as the filter isn't asked then.
        if (!isAvailable || eventFliter.IsDiscard(name))
        {
            _log.Say(TAG, "请检测手机上的谷歌服务是否正常。|| ");
            return;
        }

        var tracker = _eventTrackers.GetValueOrDefault(name);
        _log.Say(TAG, $"{name} is SecondEvent: {tracker is not null}");
        if (tracker is null)
        {
            SendCustomEvent(name, customParams ?? []);
            return;
        }

        _log.Say(TAG, "SecondEventTracker SendEvent");
        tracker.SendEvent(customParams);
    }

    public void TrackUninstall(string customParam) { }

    /// <summary>The continuation runs on the main thread.</summary>
    public void GetFirebaseAnalyticsInstanceId(Action<Task<string>> continuation) => sdk.GetAnalyticsInstanceIdAsync()
        .ContinueWith(task => GameLoop.Post(() => continuation(task)), TaskContinuationOptions.ExecuteSynchronously);

    /// <summary>
    /// For events that go out without parameters: Prepare answers with an empty map, whatever the
    /// caller passed.
    /// </summary>
    private static EventMapping Bare(string tag, string vendorEvent) => new(tag, vendorEvent) { Prepare = _ => [] };

    /// <summary>
    /// Writes into the received map itself, so the caller's map has the entry afterwards too. The
    /// indexer replaces a currency that is already there, where Add would throw. The key has no
    /// mapping and reaches Firebase as currency, beside the value it belongs to.
    /// </summary>
    private static CustomParams InDollars(CustomParams received)
    {
        received["currency"] = "USD";
        return received;
    }

    /// <summary>
    /// The type decides, not the number: 5L passes under its key, whereas an int 5 or a null gives
    /// a parameter with an empty name and value. Callers of mapped events have to pass long, double
    /// or string.
    /// </summary>
    private static FirebaseParameter GenerateParameter(KeyValuePair<string, object?> entry) =>
        entry.Value is long or double or string ? new(entry.Key, entry.Value) : new("", "");

    /// <summary>
    /// GenerateParameters discards and renames first, so GenerateParameter already sees the
    /// vendor's keys.
    /// </summary>
    private void SendMapped(EventMapping mapping, CustomParams received) =>
        sdk.LogEvent(mapping.VendorEvent, [.. mapping.GenerateParameters(received, _log).Select(GenerateParameter)]);

    private void SendCustomEvent(string name, CustomParams customParams)
    {
        _log.Say(TAG, "else SendEvent");
        _log.Say(TAG, $"send custom event from internal:{name}");
        foreach (var (key, value) in customParams)
            _log.Say(TAG, $"send custom event:{name} param, {key}:{VendorLog.Shown(key, value)}");
        // Each value is sent as text, so an int 5 arrives as "5" and a null as an empty text; no
        // type is turned away here.
        sdk.LogEvent(name, [.. customParams.Select(entry => new FirebaseParameter(entry.Key, $"{entry.Value}"))]);
    }
}
