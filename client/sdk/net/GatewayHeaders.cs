using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace LanternDrift.Client.Sdk;

public delegate APIGatewayHeadersBuilder? GetAPIGatewayHeadersBuilder();

public interface APIGatewayHeadersBuilder
{
    TextMap Build(HTTPRequest request, DateTime date);
}

/// <summary>The gateway's own signature, over package, device, the body's digest and the request line.</summary>
/// <param name="secretToken">The credential's name, which is sent. Its key never is.</param>
public class APIGatewayDefaultHeadersBuilder(string packageName, string? secretKey, string secretToken, string? udid)
    : APIGatewayHeadersBuilder
{
    private const string TAG = "APIGatewayDefaultHeadersBuilder";

    public string GetPackageName() => packageName;

    public virtual TextMap Build(HTTPRequest request, DateTime date)
    {
        var headers = new TextMap();
        if (request.Body?.GetBytes() is { } bytes)
            headers["Digest"] = $"SHA-256={Convert.ToBase64String(SHA256.HashData(bytes))}";
        headers["X-UDID"] = udid;
        headers["X-Package"] = packageName;
        headers["Authorization"] = GenerateAuthorization(headers, request);
        return headers;
    }

    private string GenerateAuthorization(TextMap headers, HTTPRequest request)
    {
        if (request.URL is null)
        {
            UniformLogger.Error(TAG, "Generate authorization error,url is null.");
            return "";
        }

        var path = new Uri(request.URL).AbsolutePath;
        UniformLogger.Info(TAG, $"generateAuthorization path:{path}");
        var signed = headers.Where(header => !string.IsNullOrEmpty(header.Value)).Reverse().ToList();
        var names = string.Concat(signed.Select(header => $"{header.Key} ")) + "request-line";
        var text = string.Concat(signed.Select(header => $"{header.Key}: {header.Value}\n"))
            + $"{request.Method} {path} HTTP/1.1";
        return $"hmac username=\"{secretToken}\", algorithm=\"hmac-sha1\", headers=\"{names}\", signature=\"{Sign(text)}\"";
    }

    [SuppressMessage("Security", "CA5350", Justification = "The publisher's gateway speaks HMAC-SHA1.")]
    private string Sign(string text) => string.IsNullOrEmpty(secretKey)
        ? ""
        : Convert.ToBase64String(HMACSHA1.HashData(Encoding.UTF8.GetBytes(secretKey), Encoding.UTF8.GetBytes(text)));
}

/// <summary>The gateway's headers, and those of the service behind it.</summary>
public abstract class AbstractSignHeadersBuilder(string packageName, string? udid)
    : APIGatewayDefaultHeadersBuilder(packageName, SDKConfig.GatewayKey, SDKConfig.GatewayName, udid)
{
    public override TextMap Build(HTTPRequest request, DateTime date)
    {
        var headers = base.Build(request, date);
        headers.Remove("X-Package");

        var url = new Uri(request.URL!);
        var form = (request.Body as HTTPPostRequestBody)?.GetContent();
        var query = string.IsNullOrEmpty(form) ? url.Query : $"{url.Query}{(url.Query == "" ? '?' : '&')}{form}";
        headers.AddAll(BuildHeaders(url.AbsolutePath + query, []));
        return headers;
    }

    public abstract TextMap BuildHeaders(string pathWithQuery, TextMap parameters);
}
