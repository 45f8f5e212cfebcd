/*
 * Rebuilds the text that a client should have signed, signs it with the server's keys and compares
 * the result with the header. IsAuthorized uses HMAC-SHA1 with the gateway key, in Base64;
 * IsSigned uses MD5 with the app secret, in lowercase hex. Sign serves both IsSigned and the guest
 * id, so a change to it alters both.
 */
using System.Collections.Specialized;
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace LanternDrift.Server;

/// <summary>The two signatures on every request of the account SDK, and the one on the guest id.</summary>
[SuppressMessage("Security", "CA5350", Justification = "The SDK's gateway speaks HMAC-SHA1.")]
[SuppressMessage("Security", "CA5351", Justification = "The SDK's services speak MD5.")]
internal sealed partial class RequestSignatures(ServerKeys keys)
{
    private const string EscapingVersion = "1.0";
    private static readonly string[] _serviceHeaders = ["X-NonceStr", "X-Package", "X-UDID"];

    /// <summary>The gateway's signature: package, device, the body's digest and the request line.</summary>
    public bool IsAuthorized(string method, string path, NameValueCollection headers, byte[] body)
    {
        // Without a match the groups are empty, and the comparison of the header list below fails.
        var given = AuthorizationForm().Match(headers["Authorization"] ?? "");
        string[] signedHeaders = body.Length == 0 ? ["X-Package", "X-UDID"] : ["X-Package", "X-UDID", "Digest"];
        var text = string.Concat(signedHeaders.Select(name => $"{name}: {headers[name]}\n")) + $"{method} {path} HTTP/1.1";
        var signature = HMACSHA1.HashData(Encoding.UTF8.GetBytes(keys.GatewayKey), Encoding.UTF8.GetBytes(text));

        // The signature covers only the Digest header's text, so the body's own hash must be
        // compared with it to tie the body in.
        return given.Groups["name"].Value == keys.GatewayName
            && given.Groups["headers"].Value == string.Join(' ', signedHeaders) + " request-line"
            && (body.Length == 0 || headers["Digest"] == "SHA-256=" + Convert.ToBase64String(SHA256.HashData(body)))
            && Secret.Matches(given.Groups["signature"].Value, Convert.ToBase64String(signature));
    }

    /// <summary>The service's signature: the resource, three headers and the posted fields, sorted by name.</summary>
    public bool IsSigned(string path, NameValueCollection headers, IReadOnlyDictionary<string, string> fields)
    {
        var escaping = headers["X-Ver"] == EscapingVersion;
        // Ordinal order puts capitals first: Resource and the X- headers come before account,
        // detail and the other lowercase fields.
        var signed = new SortedDictionary<string, string>(StringComparer.Ordinal);
        // "/client/login/guest" becomes "login/guest", or "login%2Fguest" with escaping. The
        // survey path has no such part and stays whole. Posted fields are escaped in either case.
        signed["Resource"] = Value(path.Replace("/client/", ""));
        foreach (var name in _serviceHeaders)
            signed[name] = Value(headers[name] ?? "");

        foreach (var (name, value) in fields)
            signed[name] = Uri.EscapeDataString(value);

        return Secret.Matches(headers["X-Sign"] ?? "", Sign(string.Join('&', signed.Select(pair => $"{pair.Key}={pair.Value}"))));

        string Value(string text) => escaping ? Uri.EscapeDataString(text) : text;
    }

    public string Sign(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text + keys.AppSecret)));

    [GeneratedRegex("""^hmac username="(?<name>[^"]*)", algorithm="hmac-sha1", """
        + """headers="(?<headers>[^"]*)", signature="(?<signature>[^"]*)"$""")]
    private static partial Regex AuthorizationForm();
}
