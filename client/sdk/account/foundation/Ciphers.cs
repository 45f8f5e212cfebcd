using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace LanternDrift.Client.Sdk;

/// <summary>AES for short texts. It keeps them from a glance at the preferences, no more: the key comes with the game.</summary>
public static class AESHelper
{
    public static string AESEncrypt(string text, string key) =>
        Convert.ToBase64String(AESEncrypt(Encoding.UTF8.GetBytes(text), key));

    public static byte[] AESEncrypt(byte[] data, string key)
    {
        using var aes = WithKey(Encoding.UTF8.GetBytes(key));
        return aes.EncryptEcb(data, PaddingMode.PKCS7);
    }

    public static string AESDecrypt(string base64Text, string key)
    {
        using var aes = WithKey(Encoding.UTF8.GetBytes(key));
        return Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(base64Text), PaddingMode.PKCS7));
    }

    /// <summary>Not the reverse of the two above: this reads AES-256 in CBC mode, with a key derived from a password.</summary>
    [SuppressMessage("Security", "CA5373", Justification = "The data was encrypted with this derivation.")]
    public static byte[] AESDecrypt(byte[] data, string? password)
    {
        if (data.Length == 0) throw new CryptographicException("密文不得为空");
        if (string.IsNullOrEmpty(password)) throw new CryptographicException("密钥不得为空");

        using var derived = new PasswordDeriveBytes(password, Convert.FromBase64String(Settings.Get("sdk.cipher-salt")));
        using var aes = WithKey(derived.GetBytes(32));
        return aes.DecryptCbc(data, Convert.FromBase64String(Settings.Get("sdk.cipher-vector")));
    }

    private static Aes WithKey(byte[] key)
    {
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }
}

/// <summary>Turns up to 64 small hex digits into others and back, so that no key stands in the settings as it is.</summary>
public static class SecretKeyHelper
{
    private const string HEX_LIST = "0123456789abcdef";

    private static int Distance => Settings.GetInt("sdk.mix-distance");

    public static string Mix(string key) => Xorxor(PaintChars(SwapChars(key), Distance));

    public static string Demix(string mixKey) => SwapChars(PaintChars(Xorxor(mixKey), -Distance));

    private static string SwapChars(string text) => string.Concat(text.Chunk(2).SelectMany(Enumerable.Reverse));

    private static string PaintChars(string text, int distance) =>
        string.Concat(text.Select(digit => HEX_LIST[(HEX_LIST.IndexOf(digit) + distance) & 0xF]));

    private static string Xorxor(string text)
    {
        var keyParts = string.Concat(TextLines.Words(Settings.Get("sdk.mix-parts")));
        var mask = Convert.FromHexString(PaintChars(keyParts, Distance));
        return Convert.ToHexStringLower([.. Convert.FromHexString(text).Select((value, i) => (byte)(value ^ mask[i]))]);
    }
}
