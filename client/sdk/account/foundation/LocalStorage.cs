using System.Reflection;

namespace LanternDrift.Client.Sdk;

/// <summary>The SDK's typed view of the preferences.</summary>
public static class LocalStorage
{
    public static int ReadInt(string key) => Preferences.GetInt(key);

    public static void WriteInt(string key, int value) => Preferences.Set(key, value);

    public static long ReadLong(string key) => long.Parse(Preferences.GetString(key, "0"));

    public static void WriteLong(string key, long value) => Preferences.Set(key, value.ToString());

    public static bool ReadBoolean(string key) => ReadInt(key) != 0;

    public static void WriteBoolean(string key, bool value) => WriteInt(key, value ? 1 : 0);

    public static string ReadString(string key) => Preferences.GetString(key);

    public static void WriteString(string key, string value) => Preferences.Set(key, value);
}

/// <summary>The SDK's keys in the preferences and in the file of domains.</summary>
public static class PersistentPiecesKeys
{
    public const string UDID_MANAGER_UDID = "tessel.sdk.udid";
    public const string UIID_FACTORY_UIID = "tessel.sdk.uiid";
    public const string ACCOUNT_USERID = "tessel.account.userid";
    public const string ACCOUNT_EXPIRED_TIME = "tessel.account.expiredtime";
    public const string ACCOUNT_MODULE = "account.user.identification";
    public const string SURVEY_MODULE = "survey.identification";
}

public static class PersistentPiecesKeysHelper
{
    /// <summary>Throws when two keys of the table are the same.</summary>
    public static void VerifyPerfKeys(string typeFullName)
    {
        if (IsRepetition(GameTypes.All.Single(type => type.FullName == typeFullName).GetFields()))
            throw new InvalidOperationException($"{typeFullName} Constants has repetitive word");
    }

    public static bool IsRepetition(IReadOnlyList<FieldInfo>? fields) =>
        fields is not null && fields.DistinctBy(field => field.GetValue(null)?.ToString()).Count() < fields.Count;
}
