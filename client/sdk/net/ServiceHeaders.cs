using System.Text;

namespace LanternDrift.Client.Sdk;

public interface IServiceCommonHeadsBuilder
{
    TextMap Build(string path, TextMap querys, TextMap? customHeaders = null);
}

/// <summary>A service's headers with its signature, X-Sign.</summary>
public sealed class ServiceDefaultCommonHeadsBuilder(string packageName, string secretKey, string apiVersion, string? udid)
    : IServiceCommonHeadsBuilder
{
    /// <summary>The first version of the API signs its values escaped.</summary>
    public bool IsLegacyVersion() => apiVersion == "1.0";

    public TextMap Build(string path, TextMap querys, TextMap? customHeaders = null)
    {
        var headers = new TextMap(customHeaders)
        {
            { "X-NonceStr", DateTimeHelper.GetNowTimeStamp().ToString() },
            { "X-Package", packageName },
            { "X-UDID", udid },
        };
        var parameters = AsSigned(querys);
        var pieces = path.Split('?');
        if (pieces.Length > 1) AddQuery(pieces[1], parameters);
        AddSign(pieces[0], headers, parameters);
        headers.Add("X-Ver", apiVersion);
        return headers;
    }

    /// <summary>The values are escaped already and are signed as they are.</summary>
    private static void AddQuery(string query, TextMap parameters)
    {
        foreach (var part in query.Split('&'))
        {
            if (part.Split('=', 2) is [var name, var value] && parameters.TryAdd(name, value)) continue;

            UniformLogger.Exception("DefaultCommonHeads", "", new FormatException("A query part is bare or repeated."));
            return;
        }
    }

    private void AddSign(string resource, TextMap heads, TextMap querys)
    {
        var data = new TextMap(heads);
        if (resource != "") data["Resource"] = resource;
        data = AsSigned(data);
        data.AddAll(querys);
        var text = HTTPParamsSignHelper.Join(HTTPParamsSignHelper.Sort(data), isEncode: false);
        heads.Add("X-Sign", MD5Helper.GetMd5String(text + secretKey));
    }

    private TextMap AsSigned(TextMap map)
    {
        var signed = new TextMap();
        foreach (var (key, value) in map)
            signed[key] = IsLegacyVersion() ? URLEncodeHelper.EscapeURL(value, Encoding.UTF8) : value;
        return signed;
    }
}

public sealed class SignHeadersBuilder(string packageName, string? udid, IServiceCommonHeadsBuilder commonHeadsBuilder)
    : AbstractSignHeadersBuilder(packageName, udid)
{
    public static string GetResourceFromPath(string? path) => path?.Replace("/api/", "").Replace("/client/", "") ?? "";

    public override TextMap BuildHeaders(string pathWithQuery, TextMap parameters) =>
        commonHeadsBuilder.Build(GetResourceFromPath(pathWithQuery), parameters);
}

public sealed class DefaultRequestHeaders(string? udid) : HTTPRequestHeadersDelegate
{
    public TextMap GetHeaders() => new() { ["X-UDID"] = udid };
}

public sealed class HTTPCustomCommonInterceptor : HTTPInterceptor
{
    public void InterceptRequest(HTTPRequest request)
    {
        request.Headers.AddHeader("User-Agent", UserAgentGenerator.Generate());
        request.Headers.AddHeader("Charset", "UTF-8");
    }
}

public static class UserAgentGenerator
{
    public static string Generate()
    {
        var configuration = TSLConfigurationManager.SharedInstance().GetConfiguration();
        return $"{configuration.PackageName}/{AppInfoHelper.GetAppVersionName()} {DeviceInfoHelper.GetHTTPUserAgent()}"
            + $" TesselSDK/{configuration.Version?.GeneralName()}";
    }
}
