namespace LanternDrift.Client;

/// <summary>The way to the services behind the publisher's gateway, which wants every request signed.</summary>
public sealed class APIGateway
{
    private readonly IHTTPClient? _restAPIClient;
    private readonly string? _baseUrl;

    public APIGateway(string? baseUrl, IHTTPClient? restAPIClient)
    {
        (_baseUrl, _restAPIClient) = (baseUrl, restAPIClient);
        AddHTTPInterceptor(new KongAuthHeadersInterceptor(() => HeadersBuilder));
        AddHTTPInterceptor(new HTTPLogInterceptor());
    }

    public APIGatewayHeadersBuilder? HeadersBuilder { get; set; }

    public static APIGateway Create(string? baseUrl, string packageName, string? udid, APIGatewayHeadersBuilder? builder) =>
        new(baseUrl, HTTPFactory.CreateHTTPClient())
        {
            HeadersBuilder = builder
                ?? new APIGatewayDefaultHeadersBuilder(packageName, SDKConfig.GatewayKey, SDKConfig.GatewayName, udid),
        };

    public IHTTPCall? Get(string path, TextMap? parameters, TextMap? customHeads, HTTPCallback callback) =>
        Get(path, parameters, customHeads, null, null, callback);

    public IHTTPCall? Get(string path, TextMap? parameters, TextMap? customHeads, HTTPRequestHeadersDelegate? headersDelegate,
        HTTPRequestConfig? requestConfig, HTTPCallback callback) =>
        Execute(new HTTPRequest.Builder().URL(_baseUrl + path, parameters).Method(HTTPRequest.GET)
            .Headers(customHeads).HeadersDelegate(headersDelegate).RequestConfig(requestConfig), callback);

    public IHTTPCall? Post(string path, TextMap? customHeads, TextMap? body, HTTPCallback callback) =>
        Post(path, customHeads, new HTTPPostRequestBody(body), null, null, callback);

    public IHTTPCall? Post(string path, TextMap? customHeads, HTTPRequestBody body, HTTPRequestHeadersDelegate? headersDelegate,
        HTTPRequestConfig? requestConfig, HTTPCallback callback) =>
        Execute(new HTTPRequest.Builder().URL(_baseUrl + path).Method(HTTPRequest.POST).Body(body)
            .Headers(customHeads).HeadersDelegate(headersDelegate).RequestConfig(requestConfig), callback);

    public void AddHTTPInterceptor(HTTPInterceptor interceptor) => _restAPIClient?.AddHTTPInterceptor(interceptor);

    public void RemoveHTTPInterceptor(HTTPInterceptor interceptor) => _restAPIClient?.RemoveHTTPInterceptor(interceptor);

    private IHTTPCall? Execute(HTTPRequest.Builder request, HTTPCallback callback)
    {
        var call = _restAPIClient?.Request(request.Build());
        call?.Execute(callback);
        return call;
    }
}

/// <summary>Signs each request with the builder that the gateway has at that moment.</summary>
public sealed class KongAuthHeadersInterceptor(Func<APIGatewayHeadersBuilder?> getHeadersBuilder) : HTTPInterceptor
{
    public void InterceptRequest(HTTPRequest request) => request.Headers.AddHeaders(getHeadersBuilder()?.Build(request));
}

/// <summary>Logs what goes and comes, without header values and bodies: they hold the account id and the signatures.</summary>
public sealed class HTTPLogInterceptor : HTTPInterceptor
{
    private const string TAG_HTTP = "【HTTP】";

    public void InterceptRequest(HTTPRequest request)
    {
        Say("----------->", $"Request URL:{request.URL}", $"Method:{request.Method}", $"Headers:{request.Headers}");
        if (request.Body is { } body) Say($"Request ContentType:{body.ContentType}");
    }

    public void InterceptResponse(HTTPRequest request, HTTPResponse response)
    {
        Say("<-----------", $"Response from URL:{request.URL}", $"Response Code:{response.Code}");
        Say($"Response Headers:{response.Headers}");
        if (response.Body is { } body) Say($"Response ContentType:{body.ContentType}");
    }

    public void InterceptException(HTTPRequest request, HTTPException exception)
    {
        UniformLogger.Error(TAG_HTTP, $"-URL:{request.URL} ERROR Code:{exception.Error}");
        UniformLogger.Exception(nameof(HTTPLogInterceptor), "", exception);
    }

    private static void Say(params ReadOnlySpan<string> lines)
    {
        foreach (var line in lines) UniformLogger.Info(TAG_HTTP, line);
    }
}
