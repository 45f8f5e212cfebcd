using System.Text.Json;
using System.Text.Json.Nodes;

namespace LanternDrift.Client.Sdk;

/// <summary>Hears how a call of a service ended: one of the three, once.</summary>
public interface ITSLServiceClientResponseListener
{
    void OnSuccess(JsonObject reply);

    void OnBusinessError(int code, JsonObject reply);

    /// <param name="code">One of <see cref="BaseErrorCode"/>, or an HTTP status below 400.</param>
    void OnFail(int code);
}

/// <summary>The base of the SDK's services: a gateway whose requests carry both signatures and the common headers.</summary>
public abstract class SimpleServiceClient
{
    public const string TAG = "TesselServiceClient";

    public const int SO_TIMEOUT_DEFAULT = 15000;
    public const int CONNECTION_TIMEOUT_DEFAULT = 15000;

    private readonly APIGateway _apiGateway;
    private readonly HTTPRequestConfig _requestConfig;

    protected SimpleServiceClient(string packageName, string secretKey, string? udid, string domain)
    {
        CommonHeadsBuilder = CreateCommonHeadsBuilder(packageName, secretKey, udid);
        var signer = new SignHeadersBuilder(packageName, udid, CommonHeadsBuilder);
        _apiGateway = APIGateway.Create(BaseURL(domain), packageName, udid, signer);
        _apiGateway.AddHTTPInterceptor(new HTTPCustomCommonInterceptor());
        _requestConfig = new HTTPRequestConfig(ConnectTimeout(), ReadTimeout());
    }

    public IServiceCommonHeadsBuilder CommonHeadsBuilder { get; private set; }

    public int ConnectTimeout() => CONNECTION_TIMEOUT_DEFAULT;

    public int ReadTimeout() => SO_TIMEOUT_DEFAULT;

    /// <summary>Requests are still signed by the builder that the client was made with.</summary>
    public void SetCommonHeadsBuilder(IServiceCommonHeadsBuilder builder) => CommonHeadsBuilder = builder;

    /// <summary>Called while the base is being constructed, like <see cref="APIVersion"/>.</summary>
    protected abstract string BaseURL(string domain);

    protected abstract string APIVersion();

    protected void Get(
        string path, TextMap? parameters, HTTPRequestHeadersDelegate headers, ITSLServiceClientResponseListener listener) =>
        _apiGateway.Get(path, parameters, null, headers, _requestConfig, InstantiatedResponseListener(listener));

    protected void Post(
        string path, TextMap parameters, HTTPRequestHeadersDelegate headers, ITSLServiceClientResponseListener listener) =>
        _apiGateway.Post(path, null, parameters, headers, _requestConfig, InstantiatedResponseListener(listener));

    protected void Post(
        string path, HTTPRequestBody body, HTTPRequestHeadersDelegate headers, ITSLServiceClientResponseListener listener) =>
        _apiGateway.Post(path, null, body, headers, _requestConfig, InstantiatedResponseListener(listener));

    private static APIGatewayCallback InstantiatedResponseListener(ITSLServiceClientResponseListener listener) => new(listener);

    private ServiceDefaultCommonHeadsBuilder CreateCommonHeadsBuilder(string packageName, string secretKey, string? udid) =>
        new(packageName, secretKey, APIVersion(), udid);
}

/// <summary>Turns the outcome of an HTTP request into that of a service call.</summary>
public sealed class APIGatewayCallback(ITSLServiceClientResponseListener listener) : IAPIGatewayCallback
{
    public void OnResponse(HTTPRequest request, HTTPResponse response)
    {
        if (!response.IsSuccess()) listener.OnFail(response.Code);
        else if (Read(response) is not var (reply, code)) listener.OnFail(BaseErrorCode.REMOTE_DATA_FORMAT_ERROR);
        else if (code != 0) listener.OnBusinessError(code, reply);
        else listener.OnSuccess(reply);
    }

    public void OnConnectionError(HTTPRequest request, HTTPException exception) =>
        listener.OnFail(BaseErrorCode.SYSTEM_NETWORK_ERROR);

    private static (JsonObject Reply, int Code)? Read(HTTPResponse response)
    {
        var body = response.Body?.GetString() ?? "";
        if (JObjectExtend.ParseOrNull(body) is { } reply && int.TryParse(reply.TextAt("error", "code"), out var code))
            return (reply, code);

        UniformLogger.Exception(nameof(APIGatewayCallback), "", new JsonException("The reply is no JSON object with a code."));
        return null;
    }
}

public static class ServiceBaseListener
{
    /// <summary>Wraps a lower-level error in a module's own.</summary>
    public static TSLError CreateTesselError(TSLError oldError, IReadOnlyDictionary<string, string> codeMap, string unkonwCode)
    {
        var mapped = codeMap.GetValueOrDefault(oldError.GetCode() ?? "", unkonwCode);
        var error = oldError.GetCodeInteger() switch
        {
            BaseErrorCode.INVALID_REQUEST_URL or BaseErrorCode.SYSTEM_NETWORK_ERROR =>
                TSLError.Error(mapped, TSLSituationCodes.NETWORK_FAILURE),
            BaseErrorCode.REMOTE_SERVICE_ERROR => TSLError.Error(mapped, TSLSituationCodes.ACCIDENT),
            _ => TSLError.Error(unkonwCode, TSLSituationCodes.SHOULD_INSPECT),
        };
        return error.SetUnderlyingError(oldError);
    }
}
