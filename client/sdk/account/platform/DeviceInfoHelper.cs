using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;

namespace LanternDrift.Client.Sdk;

/// <summary>What a desktop tells of itself. It has no advertising id, brand or maker: those are empty.</summary>
public static class DeviceInfoHelper
{
    public static string GetAdId() => "";

    public static string GetBrand() => "";

    public static string GetManufacturer() => "";

    public static string GetModel() => RuntimeInformation.OSArchitecture.ToString();

    public static string GetDeviceDisplay() => RuntimeInformation.OSDescription;

    public static string GetOsVersionName() => Environment.OSVersion.Version.ToString();

    public static string GetOsVersion() => Environment.OSVersion.Version.Major.ToString();

    public static string GetNetworkState() => NetworkInterface.GetIsNetworkAvailable() ? "connected" : "none";

    /// <summary>Seconds ahead of UTC.</summary>
    public static int GetTimeZoneOffset() => (int)Time.Clock.GetLocalNow().Offset.TotalSeconds;

    /// <summary>"de_DE" of "de_DE.UTF-8"; empty where the environment names none.</summary>
    public static string GetLanguage() => Environment.GetEnvironmentVariable("LANG")?.Split('.')[0] ?? "";

    public static string GetHTTPUserAgent() => $"({RuntimeInformation.RuntimeIdentifier})";
}

public static class AppInfoHelper
{
    public static string GetAppVersionName() => VersionManager.VersionTextWithoutSVN;
}

public static class JObjectToJavaJSONObjectHelper
{
    /// <summary>A copy for the platform, which on a desktop uses the same kind of object.</summary>
    public static JsonNode To(JsonObject data) => JsonNode.Parse(JObjectExtend.ToSimpleString(data))!;
}
