/*
 * Translates the publisher's events for the Facebook SDK. SendEvent drops the names in the filter,
 * gives those in the table to a tracker that ends in SendMapped, and leaves the rest to Track.
 * SendMapped reports a purchase through LogPurchase and other events through LogAppEvent, which
 * also takes a number. Initialize activates the app at once or when the SDK calls back.
 */
namespace LanternDrift.Client.Sdk;

/// <summary>The game doesn't attach this vendor.</summary>
public sealed class VekADVendorFacebook(IFacebook sdk) : VekADVendor
{
    private const string TAG = "ADVendorFacebook";
    private const string Purchase = "vek_purchase";
    private const string Spend = "vek_spend_virtual_currency";

    private static readonly VendorLog _log = new("Facebook");

    /// <summary>
    /// Asked before the table, so a name listed here is dropped even if it is given a row below.
    /// </summary>
    private static readonly EventFliter eventFliter = new(_log,
    [
        StandardEventName.SignUp, StandardEventName.AppLaunch, StandardEventName.PlatformVersionAbove, "vek_tutorial_begin",
        "vek_join_group", "vek_earn_virtual_currency", StandardEventName.MarketResearchSignUp, .. EventFliter.GameplayEvents,
        "VEK_AD_PRICE",
    ]);

    /// <summary>
    /// The purchase row maps its three names to themselves, which renames nothing but makes
    /// GenerateParameters log whether each has arrived. The spend row discards its value as a
    /// parameter because SendMapped passes it as the event's number instead.
    /// </summary>
    private static readonly Dictionary<string, EventMapping> _mappings = new()
    {
        [Purchase] = new("PurchaseEventTracker", Purchase)
        {
            MapParamsName = new[] { "vek_purchase_amount", "vek_purchase_currency", "vek_purchase_parameters" }
                .ToDictionary(name => name),
        },
        ["vek_level_up"] = new("AchieveLevelEventTracker", "fb_mobile_level_achieved")
        {
            MapParamsName = { ["vek_level_up_level"] = "fb_level" },
            DiscardParamsName = ["vek_level_up_character"],
        },
        ["vek_complete_registration"] = new("CompleteRegistrationEventTracker", "fb_mobile_complete_registration")
        {
            MapParamsName = { ["vek_complete_registration_method"] = "fb_registration_method" },
            DiscardParamsName = ["userid", "char_id"],
        },
        ["vek_tutorial_complete"] = new("CompleteTutorialEventTracker", "fb_mobile_tutorial_completion")
        {
            MapParamsName =
            {
                ["vek_tutorial_complete_content"] = "fb_content",
                ["vek_tutorial_complete_content_id"] = "fb_content_id",
                ["vek_tutorial_complete_success"] = "fb_success",
            },
            DiscardParamsName = ["vek_tutorial_complete_user_id"],
        },
        [Spend] = new("SpendCreditsEventTracker", "fb_mobile_spent_credits")
        {
            MapParamsName =
            {
                ["vek_spend_virtual_currency_content"] = "fb_content",
                ["vek_spend_virtual_currency_content_id"] = "fb_content_id",
                ["vek_spend_virtual_currency_content_type"] = "fb_content_type",
            },
            DiscardParamsName = ["vek_spend_virtual_currency_value", "vek_spend_virtual_currency_item_name"],
        },
        ["vek_unlock_achievement"] = new("UnlockAchievementEventTracker", "fb_mobile_achievement_unlocked")
        {
            MapParamsName = { ["vek_unlock_achievement_achievement_id"] = "fb_description" },
        },
        ["vek_ad_click"] = new("AdClickEventTracker", "AdClick") { MapParamsName = { ["vek_ad_click_ad_type"] = "ad_type" } },
        ["vek_ad_impression"] = new("AdImpressionEventTracker", "AdImpression")
        {
            MapParamsName = { ["vek_ad_impression_ad_type"] = "ad_type" },
        },
    };

    public VekADVendorType VendorType => VekADVendorType.Facebook;

    private Dictionary<string, IEventTracker> _eventTrackers => field ??= TableEventTracker.AllOf(_mappings, SendMapped);

    public void Initialize(string gameId)
    {
        _log.Say(TAG, "Init");
        // An SDK that is already initialised is only activated; otherwise activation waits for the
        // callback, and Initialize returns before that.
        if (sdk.IsInitialized) Activate(".IsInitialized");
        else sdk.Init(() => Activate("OK"));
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
        if (tracker is null) Track(name, customParams ?? []);
        else tracker.SendEvent(customParams);
    }

    public void TrackUninstall(string customParam) { }

    private void Activate(string remark)
    {
        _log.Say(TAG, remark);
        sdk.ActivateApp();
    }

    /// <summary>
    /// Numbers and purchase details are read from received, which still has the publisher's names;
    /// in parameters they are renamed or left out.
    /// </summary>
    private void SendMapped(EventMapping mapping, CustomParams received)
    {
        var parameters = mapping.GenerateParameters(received, _log);
        // Records compare member by member, and their dictionaries by reference, so among the
        // table's rows only the purchase row equals this one.
        if (mapping == _mappings[Purchase])
        {
            // Null when the entry is missing or is no such dictionary.
            var details = received.GetValueOrDefault("vek_purchase_parameters") as IDictionary<string, object?>;
            sdk.LogPurchase(Number("vek_purchase_amount"), $"{received.GetValueOrDefault("vek_purchase_currency")}", details);
        }
        else
        {
            // Null means an event without a number. A spend event always has one, 0 if the value
            // is missing.
            float? value = mapping == _mappings[Spend] ? Number("vek_spend_virtual_currency_value") : null;
            sdk.LogAppEvent(mapping.VendorEvent, value, parameters);
        }

        // A missing or null entry gives 0 and an int 5 gives 5. Text that is no number throws,
        // which ends this vendor's event before anything is sent.
        float Number(string key) => Convert.ToSingle(received.GetValueOrDefault(key));
    }

    private void Track(string name, CustomParams customParams)
    {
        // An event that comes too early is logged and dropped, not kept for later.
        if (!sdk.IsInitialized)
        {
            _log.Say(TAG, $"send custom event:{name} before FB.IsInitialized");
            return;
        }

        foreach (var (key, value) in customParams)
            _log.Say(TAG, $"send custom event:{name}, {key}:{VendorLog.Shown(key, value)}");
        // The SDK gets a copy, so neither side sees what the other later does to its map.
        sdk.LogAppEvent(name, null, new CustomParams(customParams));
    }
}
