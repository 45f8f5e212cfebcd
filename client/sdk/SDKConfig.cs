namespace LanternDrift.Client.Sdk;

/// <summary>The identifiers and keys that the publisher's SDKs are set up with.</summary>
public static class SDKConfig
{
    public const string PackageNameAndroid = "com.trelvoran.android";
    public const int ExposeFromAndroidVersion = 5;
    public const int ExposeFromiOSVersion = 11;
    public const string AppsFlyerAppleId = "";

    public static string TSLSDKSecretKey => Settings.Get("sdk.app-secret");

    /// <summary>Names the questionnaire. Empty when there is none to offer.</summary>
    public static string AppSurveyKey => Settings.Get("sdk.survey-key");

    public static string AppsFlyerDevKey => Settings.Get("sdk.attribution-key");

    /// <summary>The credential name in the Authorization header.</summary>
    public static string GatewayName => Settings.Get("sdk.gateway-name");

    public static string GatewayKey => Settings.Get("sdk.gateway-key");

    public static string GetPackageName() => PackageNameAndroid;

    public static string GetGameId() => Settings.Get("sdk.game-id");
}
