using System.Security.Cryptography;

namespace LanternDrift.Client;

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
    public void Get(Action<TSLError, string?> resultDelegate) => _service.Get((error, userId, expireTime) =>
    {
        UniformLogger.Info(TAG, $"id : {LogSafe.Account(userId)},  error:{error.GetCode()}");
        if (error.IsNone())
        {
            Save(userId, expireTime);
            resultDelegate(error, userId);
            return;
        }

        UniformLogger.Info(TAG, "======= get userId fail ");
        var cached = GetUserIdFromCache();
        UniformLogger.Info(TAG, $"======= cacheUserId : {LogSafe.Account(cached)} ");
        resultDelegate(cached is null ? error : TSLError.NoneError(), cached);
    });

    /// <summary>Whatever its expiry time: an old id is better than none.</summary>
    public string? GetUserIdFromCache()
    {
        var id = Crypt(AESHelper.AESDecrypt, LocalStorage.ReadString(PersistentPiecesKeys.ACCOUNT_USERID));
        return id == "" ? null : id;
    }

    private void Save(string userId, long expireTime)
    {
        LocalStorage.WriteString(PersistentPiecesKeys.ACCOUNT_USERID, Crypt(AESHelper.AESEncrypt, userId));
        LocalStorage.WriteLong(PersistentPiecesKeys.ACCOUNT_EXPIRED_TIME, expireTime);
        Preferences.Save();
        new AccountManagerHelper().SaveUserId(userId);
    }

    /// <summary>For account ids in the preferences. Empty if the text can't be read.</summary>
    internal static string Crypt(Func<string, string, string> cipher, string text)
    {
        try
        {
            return text == "" ? "" : cipher(text, _realSecretKey);
        }
        catch (Exception exception) when (exception is CryptographicException or FormatException)
        {
            UniformLogger.Exception(TAG, "", exception);
            return "";
        }
    }
}
