/*
 * Hands each ad event to the attached vendors, in the order in which they were attached. The
 * vendors have to be attached before Initialize, which sets each of them up and then sends the
 * launch event; one attached later gets neither. UnInitialize empties the shared static state, the
 * vendor list and the player.
 */
namespace LanternDrift.Client.Sdk;

public enum VekADVendorType
{
    Facebook,
    Firebase,
    AppsFlyer,
}

/// <summary>Translates the publisher's events into the calls of one outside analytics SDK.</summary>
public interface VekADVendor
{
    VekADVendorType VendorType { get; }

    void Initialize(string gameId);

    void SendEvent(string name, CustomParams? customParams);

    void TrackUninstall(string customParam);
}

public sealed class VekPlayer(string userId)
{
    public string UserId => userId;

    public string? CharId { get; set; }
}

public static class StandardEventName
{
    public const string AppLaunch = "APP_LAUNCH";
    public const string SignUp = "SIGN_UP";
    public const string Day2Retention = "DAY2_RETENTION";
    public const string PlatformVersionAbove = "PLATFORM_VERSION_ABOVE";
    public const string MarketResearchSignUp = "Market_Research_Sign_Up";
}

/// <summary>The publisher's ad-event core: hands every event to each attached vendor.</summary>
public static class OmbrelSDK
{
    private static readonly List<VekADVendor> _vendors = [];

    public static VekPlayer? Player { get; private set; }

    /// <summary>
    /// Static state can outlive a run, hence the hook. OmbrelSDKProvider.Init also calls this
    /// first, since a vendor left in the list would stay attached beside its successor.
    /// </summary>
    [RunHook(RunMoment.AfterQuit)]
    public static void UnInitialize()
    {
        _vendors.Clear();
        Player = null;
    }

    public static void AttachVendor(VekADVendor vendor) => _vendors.Add(vendor);

    public static void Initialize(string gameId)
    {
        TellVendors(vendor => vendor.Initialize(gameId));
        SendEvent(StandardEventName.AppLaunch, []);
    }

    /// <summary>
    /// The check is false on a platform other than the one asked about, so an Android phone can
    /// pass this one but not the iOS one.
    /// </summary>
    public static void ExposeFromAndroidVersion(int version) => ExposeIf(OperatingSystem.IsAndroidVersionAtLeast(version));

    public static void ExposeFromiOSVersion(int version) => ExposeIf(OperatingSystem.IsIOSVersionAtLeast(version));

    public static void SetPlayer(VekPlayer player) => Player = player;

    /// <summary>
    /// The vendors get the same map one after another, so an entry that one of them adds is seen by
    /// the next.
    /// </summary>
    public static void SendEvent(string name, CustomParams customParams) =>
        TellVendors(vendor => vendor.SendEvent(name, customParams));

    public static void SendMarkResearchGeneralEvents(string userId, string method) =>
        SendEvent(StandardEventName.MarketResearchSignUp, new() { ["userid"] = userId, ["method"] = method });

    private static void ExposeIf(bool isRecentPlatform)
    {
        if (isRecentPlatform) SendEvent(StandardEventName.PlatformVersionAbove, []);
    }

    /// <summary>A failing vendor costs neither the others their event, nor the game the step that reported it.</summary>
    private static void TellVendors(Action<VekADVendor> tell) => _vendors.ForEach(vendor => Log.Guarded(() => tell(vendor)));
}
