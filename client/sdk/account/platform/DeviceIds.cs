using System.Text;

namespace LanternDrift.Client;

/// <summary>Holds the device id, by which the account service tells one guest from another. It must never be logged.</summary>
public sealed class UDIDManager
{
    private static UDIDManager? _shared;

    private string? _udid;

    public static UDIDManager SharedInstance() => _shared ??= new();

    public void Init(bool isForceUseUUID) => _udid = new DeviceIdCreateHelper().GetDeviceId(isForceUseUUID);

    /// <summary>Null before <see cref="Init"/>.</summary>
    public string? GetUDID() => _udid;

    public void SetUDID(string? udid) => _udid = udid;

    public string GetUDIDForEditor() => IDsHelper.StoredUUID(PersistentPiecesKeys.UDID_MANAGER_UDID);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _shared = null;
}

/// <summary>
/// A desktop's device id: a random UUID in a file of its own. To lose it is to lose the account, so it is on the disk before
/// it is used, and outlives a reset of the preferences.
/// </summary>
public sealed class DeviceIdCreateHelper
{
    public static string FilePath => Path.Combine(Folders.Data, "device-id");

    /// <param name="isForceUseUUID">Makes no difference: no id is ever taken from the hardware.</param>
    public string GetDeviceId(bool isForceUseUUID)
    {
        if (File.Exists(FilePath))
        {
            if (Guid.TryParse(File.ReadAllText(FilePath), out var kept)) return kept.ToString();
            File.Move(FilePath, $"{FilePath}.damaged", overwrite: true);
            Log.Error($"{FilePath} is damaged and was set aside. This device gets a new guest account.");
        }

        var id = IDsHelper.GetUUID();
        Folders.WriteWhole(FilePath, Encoding.UTF8.GetBytes(id));
        return id;
    }

    public void CleanIOSDeviceId() { }
}

public interface IUIIDFactory
{
    /// <summary>The id of this installation.</summary>
    string GetUIID();
}

public sealed class UIIDFactory : IUIIDFactory
{
    public string GetUIID() => IDsHelper.StoredUUID(PersistentPiecesKeys.UIID_FACTORY_UIID);
}

public static class IDsHelper
{
    public const string UUID_KEY = "UUID";

    public static string GetUUID() => Guid.NewGuid().ToString();

    /// <summary>The UUID in this preference, made when it is first asked for.</summary>
    internal static string StoredUUID(string key)
    {
        if (LocalStorage.ReadString(key) == "") LocalStorage.WriteString(key, GetUUID());
        return LocalStorage.ReadString(key);
    }
}

public static class TSLDebugUtils
{
    public static bool Debug { get; set; }

    public static void ResetIOSDeviceId() { }
}
