namespace LanternDrift.Client.Sdk;

/// <summary>A preference that says "True" once something has happened in this installation.</summary>
public static class StoredFlag
{
    public static bool IsSet(string key) => bool.TryParse(Preferences.GetString(key), out var isSet) && isSet;

    public static void Set(string key)
    {
        Preferences.Set(key, bool.TrueString);
        Preferences.Save();
    }
}
