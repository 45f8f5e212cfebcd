/*
 * Sets up the vendors and checks the game's events before OmbrelSDK gets them. SDKManager calls
 * Init first and SetUserId when the account service has delivered an id, which makes IsInit true.
 * SendEventB refuses events until then. A refused call logs an error and returns without throwing.
 */
namespace LanternDrift.Client.Sdk;

/// <summary>The parameters of one event, in the order in which they were added.</summary>
public sealed class CustomParams : OrderedDictionary<string, object?>
{
    public CustomParams() { }

    /// <summary>
    /// Copies the entries into a map of its own; a key that occurs twice throws.
    /// </summary>
    public CustomParams(IEnumerable<KeyValuePair<string, object?>> entries) : base(entries) { }
}

/// <summary>The game's one door to the analytics vendors. The events themselves stand in <see cref="Analytics"/>.</summary>
public sealed class OmbrelSDKProvider
{
    /// <summary>
    /// Kept beside the vendor because SetUserId calls it directly: VekADVendor has no member for a
    /// user id.
    /// </summary>
    private readonly LoggingFirebase _firebase = new();
    private VekPlayer? _player;

    public bool IsInit => _player is not null;

    public void Init()
    {
        OmbrelSDK.UnInitialize();
        OmbrelSDK.AttachVendor(new VekADVendorFirebase(_firebase));
        var attribution = new VekADVendorAppsflyer(new LoggingAppsFlyer(), SDKConfig.AppsFlyerDevKey, SDKConfig.AppsFlyerAppleId);
        // Has to precede OmbrelSDK.Initialize, where the vendor passes the flag to its SDK.
        attribution.SetIsDebug(true);
        OmbrelSDK.AttachVendor(attribution);
        OmbrelSDK.Initialize("");
        OmbrelSDK.ExposeFromAndroidVersion(SDKConfig.ExposeFromAndroidVersion);
        OmbrelSDK.ExposeFromiOSVersion(SDKConfig.ExposeFromiOSVersion);
        Log.Info("OmbrelSDKProvider Init OK");
    }

    /// <summary>
    /// The player is created first, as SetCharId needs one. A repeated call replaces it, and the
    /// earlier CharId is gone unless charId brings it again.
    /// </summary>
    public void SetUserId(string userId, string? charId)
    {
        _player = new VekPlayer(userId);
        SetCharId(charId);
        _firebase.SetUserId(userId);
        // The Firebase vendor discards this event and the AppsFlyer one sends it as SIGN_UP; with
        // Game_Start below it is the other way round.
        OmbrelSDK.SendMarkResearchGeneralEvents(userId, "guest");
        SendEventA("Game_Start", "memory", Device.MemoryMegabytes);
    }

    /// <summary>An empty name keeps the one before.</summary>
    public void SetCharId(string? charId)
    {
        if (_player is null)
        {
            Log.Error("SetCharId: VekPlayer is null");
            return;
        }

        if (!string.IsNullOrEmpty(charId)) _player.CharId = charId;
        OmbrelSDK.SetPlayer(_player);
    }

    /// <summary>An event with one parameter. It needs no player.</summary>
    public void SendEventA(string? eventName, string? eventParam, object? value)
    {
        if (string.IsNullOrEmpty(eventName) || string.IsNullOrEmpty(eventParam) || value is null)
            Log.Error("SendEventA: eventName or eventParam or paramValue is null");
        else
            OmbrelSDK.SendEvent(eventName, new CustomParams { [eventParam] = value });
    }

    public void SendEventB(string? eventName, CustomParams? customParams)
    {
        if (_player is null) Log.Error("SendEventB: VekPlayer is null");
        else if (string.IsNullOrEmpty(eventName)) Log.Error("SendEventB: eventName is null");
        else if (customParams is not { Count: > 0 }) Log.Error("SendEventB: customParams is null");
        else OmbrelSDK.SendEvent(eventName, customParams);
    }
}
