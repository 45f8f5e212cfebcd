/*
 * Checks how game events are translated for three analytics vendors, and what becomes of them
 * before a vendor is ready. A test initializes one vendor on a recording SDK that plays all three
 * libraries, sends an event, and reads back one line of text for what arrived. Readiness is in the
 * test's hands through BecomeReady. Setup calls and events are recorded in separate lists, so
 * neither disturbs the checks of the other.
 */
using LanternDrift.Client.Sdk;
using static LanternDrift.Client.Sdk.VekADVendorType;

namespace LanternDrift.Tests;

public sealed class VendorTests : IDisposable
{
    private readonly BridgeRun _run = new();
    private readonly RecordingSdk _sdk = new();

    public void Dispose() => _run.Dispose();

    /// <summary>Parameters are name and value in turn. In what arrives, a text stands in quotes.</summary>
    public static TheoryData<VekADVendorType, string, object[], string?> Translations => new()
    {
        { Firebase, "hero_get", ["tableid", 3], "hero_get tableid='3'" },
        { Firebase, "vek_purchase", [], null },
        { Firebase, "APP_LAUNCH", ["userid", "1"], "APP_LAUNCH" },
        { Firebase, "SIGN_UP", ["userid", "1", "method", "guest"], "SIGN_UP method='guest'" },
        { Firebase, "vek_level_up", ["vek_level_up_level", 4L, "vek_level_up_character", 1], "level_up level=4 =''" },
        {
            Firebase, "vek_spend_virtual_currency",
            ["vek_spend_virtual_currency_value", 5.0, "vek_spend_virtual_currency_content_id", "c"],
            "spend_virtual_currency value=5 currency='USD'"
        },
        { AppsFlyer, "Battle_Win", ["mission", 1], null },
        { AppsFlyer, "Market_Research_Sign_Up", ["userid", "123456789"], "SIGN_UP userid='123456789'" },
        {
            AppsFlyer, "vek_tutorial_complete", ["userid", 1, "vek_tutorial_complete_user_id", 2],
            "af_tutorial_completion userid='2'"
        },
        { Facebook, "Story", ["chapter", 1], null },
        { Facebook, "hero_get", ["tableid", 3], "hero_get tableid=3" },
        { Facebook, "vek_purchase", ["vek_purchase_amount", 1.5f, "vek_purchase_currency", "EUR"], "purchase 1.5 EUR" },
        {
            Facebook, "vek_spend_virtual_currency",
            ["vek_spend_virtual_currency_value", 5.0, "vek_spend_virtual_currency_content", "c"],
            "fb_mobile_spent_credits+5 fb_content='c'"
        },
    };

    /// <summary>
    /// A null at the end of a row means that the vendor must drop the event. The rows also pin
    /// types: the number 3 reaches Firebase as the text '3' but Facebook as a number.
    /// </summary>
    [Theory]
    [MemberData(nameof(Translations))]
    public void A_vendor_gets_an_event_in_its_own_words_or_not_at_all(
        VekADVendorType type, string name, object[] values, string? arrives)
    {
        var vendor = Initialized(type);
        // The event follows without a frame between, so the vendor must count as ready as soon as
        // this returns.
        _sdk.BecomeReady();
        // Cuts the flat list into pairs, so it needs an even length with a text at each even
        // position. An empty list gives no parameters.
        vendor.SendEvent(name, new(values.Chunk(2).Select(pair => KeyValuePair.Create((string)pair[0], (object?)pair[1]))));
        // Gives null if nothing arrived, which matches the rows that expect a drop, and throws if
        // an event arrived more than once.
        Assert.Equal(arrives, _sdk.Events.SingleOrDefault());
    }

    [Theory]
    [InlineData(Firebase)]
    [InlineData(Facebook)]
    public void An_event_is_lost_while_the_vendor_is_not_ready(VekADVendorType type)
    {
        var vendor = Initialized(type);
        // The event is not queued: becoming ready later must not bring it back.
        vendor.SendEvent("early", null);
        _sdk.BecomeReady();
        vendor.SendEvent("late", null);
        Assert.Equal(["late"], _sdk.Events);
    }

    [Fact]
    public void Attribution_is_set_up_before_it_starts()
    {
        Initialized(AppsFlyer);
        // The order is the point here. The user id, wrapped in JSON, has to be set before the
        // start call.
        Assert.Equal(["init key", "debug False", """{"g_id":"42"}""", "start"], _sdk.Calls);
    }

    private VekADVendor Initialized(VekADVendorType type)
    {
        // All three are built to pick one by its own type, but only the chosen one is initialized,
        // so the others leave nothing in the records.
        VekADVendor[] all =
            [new VekADVendorFacebook(_sdk), new VekADVendorFirebase(_sdk), new VekADVendorAppsflyer(_sdk, "key", "")];
        var vendor = all.Single(each => each.VendorType == type);
        vendor.Initialize("42");
        return vendor;
    }

    private sealed class RecordingSdk : IFirebase, IAppsFlyer, IFacebook
    {
        /// <summary>
        /// The one switch for readiness. It can be thrown once per test, since a second SetResult
        /// throws.
        /// </summary>
        private readonly TaskCompletionSource<DependencyStatus> _check = new();

        public List<string> Events { get; } = [];

        public List<string> Calls { get; } = [];

        /// <summary>
        /// Hangs on the same task as the dependency check, so both ways of asking turn at the same
        /// moment.
        /// </summary>
        public bool IsInitialized => _check.Task.IsCompleted;

        public void BecomeReady() => _check.SetResult(DependencyStatus.Available);

        public Task<DependencyStatus> CheckAndFixDependenciesAsync() => _check.Task;

        public object DefaultInstance() => this;

        public Task<string> GetAnalyticsInstanceIdAsync() => Task.FromResult("");

        public void SetAnalyticsCollectionEnabled(bool enabled) { }

        public void InitSDK(string devKey, string appID) => Calls.Add($"init {devKey}");

        public void SetIsDebug(bool shouldEnable) => Calls.Add($"debug {shouldEnable}");

        public void SetCustomerUserId(string id) => Calls.Add(id);

        public void StartSDK() => Calls.Add("start");

        public void UpdateServerUninstallToken(string token) { }

        /// <summary>
        /// The callback is never called, so a vendor can learn of readiness from the flag or the
        /// task alone.
        /// </summary>
        public void Init(Action onInitComplete) { }

        public void ActivateApp() { }

        public void LogEvent(string name, FirebaseParameter[] parameters) =>
            Note(name, parameters.Select(each => KeyValuePair.Create(each.Name, each.Value)));

        public void SendEvent(string name, TextMap values) => Note(name, values);

        /// <summary>
        /// The format puts a plus before the whole number, so 5 gives "fb_mobile_spent_credits+5",
        /// while null adds nothing and leaves the bare name.
        /// </summary>
        public void LogAppEvent(string name, float? valueToSum, CustomParams parameters) =>
            Note($"{name}{valueToSum:+0}", parameters);

        /// <summary>
        /// The parameters are left out of the record, so a purchase is compared by amount and
        /// currency only.
        /// </summary>
        public void LogPurchase(float amount, string currency, IDictionary<string, object?>? parameters) =>
            Events.Add($"purchase {amount} {currency}");

        /// <summary>
        /// Quotes are added by the runtime type of the value. This is what lets a row tell the text
        /// '3' from the number 3.
        /// </summary>
        private void Note<T>(string name, IEnumerable<KeyValuePair<string, T>> values) =>
            Events.Add(name + string.Concat(
                values.Select(each => $" {each.Key}={(each.Value is string ? $"'{each.Value}'" : each.Value)}")));
    }
}
