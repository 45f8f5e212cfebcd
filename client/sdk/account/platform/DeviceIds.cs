using System.Text;

namespace LanternDrift.Client.Sdk;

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
/// it is used, has a copy in a second file, and outlives a reset of the preferences.
/// </summary>
public sealed class DeviceIdCreateHelper
{
    public static string FilePath => Path.Combine(Folders.Data, "device-id");

    public static string CopyPath => FilePath + ".copy";

    /// <param name="isForceUseUUID">Makes no difference: no id is ever taken from the hardware.</param>
    public string GetDeviceId(bool isForceUseUUID)
    {
        var kept = Read(FilePath);
        var copy = Read(CopyPath);
        var id = kept ?? copy ?? IDsHelper.GetUUID();

        // Two copies of the game that start together for the first time must agree on one id, or one loses its player.
        if (kept is null && !Folders.WriteNew(FilePath, Encoding.UTF8.GetBytes(id))) return GetDeviceId(isForceUseUUID);

        if (copy != id) WriteCopy(id);
        return id;
    }

    public void CleanIOSDeviceId() { }

    private static string? Read(string path)
    {
        if (!File.Exists(path)) return null;
        if (Guid.TryParse(Folders.ReadWhole(path), out var id)) return id.ToString();

        File.Move(path, $"{path}.damaged", overwrite: true);
        Log.Warn($"{path} is damaged and was set aside.");
        return null;
    }

    private static void WriteCopy(string id)
    {
        try
        {
            Folders.WriteWhole(CopyPath, Encoding.UTF8.GetBytes(id));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The device id has no copy: {exception.Message}");
        }
    }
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
    public static bool debug { get; set; }

    public static void ResetIOSDeviceId() { }
}
