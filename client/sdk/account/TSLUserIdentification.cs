namespace LanternDrift.Client.Sdk;

public delegate void TSLGetUserIdentificationResultDelegate(TSLError error, string? userId);

/// <summary>Gets this device's guest account id from the account service, or failing that, the last one it gave.</summary>
public sealed class TSLUserIdentification
{
    private const string TAG = "TSLUserIdentification";

    private readonly UserIdentificationService _service;

    public TSLUserIdentification(TSLConfigurationProvider provider)
    {
        var manager = TSLConfigurationManager.SharedInstance();
        var device = UDIDManager.SharedInstance();
        manager.Configurate(provider);
        device.Init(provider.UseUUIDForcefully());
        _service = new(provider.GetPackageName(), provider.SecretKey(), device.GetUDID(), manager.GetAccountDomain());
    }

    private static string _realSecretKey =>
        SecretKeyHelper.Mix(Settings.Get("sdk.mix-secret")) is var mixed && mixed.Length == 64 ? mixed[..16] : mixed;

    /// <summary>Calls back once: with an id and no error, or with an error and no id.</summary>
    public void Get(TSLGetUserIdentificationResultDelegate resultDelegate) => _service.Get((error, userId, expireTime) =>
    {
        UniformLogger.Info(TAG, $"id : {LogSafe.Account(userId)},  error:{error.GetCode()}");
        if (error.IsNone())
        {
            SaveUserID(userId);
            SaveExpireTime(expireTime);
            Preferences.Save();
            resultDelegate(error, userId);
            return;
        }

        UniformLogger.Info(TAG, "======= get userId fail ");
        var cached = GetUserIdFromCache();
        UniformLogger.Info(TAG, $"======= cacheUserId : {LogSafe.Account(cached)} ");
        resultDelegate(cached is null ? error : TSLError.NoneError(), cached);
    });

    /// <summary>Whatever its expiry time: an old id is better than none.</summary>
    public string? GetUserIdFromCache() => RestoreUserID() is not "" and var id ? id : null;

    internal static string EncodeUserID(string userID) => Crypt(AESHelper.AESEncrypt, userID);

    /// <summary>Empty if the text can't be read.</summary>
    internal static string DecodeUserID(string encryptUserID) => Crypt(AESHelper.AESDecrypt, encryptUserID);

    internal static long RestoreExpireTime() => LocalStorage.ReadLong(PersistentPiecesKeys.ACCOUNT_EXPIRED_TIME);

    private static void SaveExpireTime(long expireTime) =>
        LocalStorage.WriteLong(PersistentPiecesKeys.ACCOUNT_EXPIRED_TIME, expireTime);

    private static string RestoreUserID() => DecodeUserID(LocalStorage.ReadString(PersistentPiecesKeys.ACCOUNT_USERID));

    private static void SaveUserID(string userId)
    {
        LocalStorage.WriteString(PersistentPiecesKeys.ACCOUNT_USERID, EncodeUserID(userId));
        new AccountManagerHelper().SaveUserId(userId);
    }

    private static string Crypt(Func<string, string, string> cipher, string text)
    {
        try
        {
            return text == "" ? "" : cipher(text, _realSecretKey);
        }
        catch (Exception exception)
        {
            UniformLogger.Exception(TAG, "", exception);
            return "";
        }
    }
}
