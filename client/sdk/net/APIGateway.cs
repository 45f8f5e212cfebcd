namespace LanternDrift.Client.Sdk;

public interface IAPIGatewayCallback : HTTPCallback;

/// <summary>A request is under way when its call is returned. Null: the gateway has no client, and nothing was sent.</summary>
public interface IAPIGateway
{
    void SetHeadersBuilder(APIGatewayHeadersBuilder? builder);

    APIGatewayHeadersBuilder? GetHeadersBuilder();

    IHTTPCall? Get(string path, TextMap? parameters, TextMap? customHeads, IAPIGatewayCallback callback);

    IHTTPCall? Get(string path, TextMap? parameters, TextMap? customHeads, HTTPRequestHeadersDelegate? headersDelegate,
        HTTPRequestConfig? requestConfig, IAPIGatewayCallback callback);

    IHTTPCall? Post(string path, TextMap? customHeads, TextMap? body, IAPIGatewayCallback callback);

    IHTTPCall? Post(string path, TextMap? customHeads, TextMap? body, HTTPRequestHeadersDelegate? headersDelegate,
        HTTPRequestConfig? requestConfig, IAPIGatewayCallback callback);

    IHTTPCall? Post(string path, TextMap? customHeads, HTTPRequestBody body, HTTPRequestHeadersDelegate? headersDelegate,
        HTTPRequestConfig? requestConfig, IAPIGatewayCallback callback);

    void AddHTTPInterceptor(HTTPInterceptor interceptor);

    void RemoveHTTPInterceptor(HTTPInterceptor interceptor);
}

/// <summary>The way to the services behind the publisher's gateway, which wants every request signed.</summary>
public sealed class APIGateway : IAPIGateway
{
    private readonly IHTTPClient? _restAPIClient;
    private readonly string? _baseUrl;
    private APIGatewayHeadersBuilder? _headersBuilder;

    public APIGateway(Builder builder)
    {
        _baseUrl = builder.BaseUrlValue;
        _restAPIClient = builder.RestAPIClientValue;
        AddHTTPInterceptor(new KongAuthHeadersInterceptor(GetHeadersBuilder));
        AddHTTPInterceptor(new HTTPLogInterceptor());
    }

    public static APIGateway Create(string? baseUrl, string packageName, string? udid, APIGatewayHeadersBuilder? headersBuilder)
    {
        var gateway = new Builder().BaseUrl(baseUrl).RestApiClient(new HTTPFactory().CreateHTTPClient()).Build();
        gateway.SetHeadersBuilder(headersBuilder
            ?? new APIGatewayDefaultHeadersBuilder(packageName, SDKConfig.GatewayKey, SDKConfig.GatewayName, udid));
        return gateway;
    }

    public void SetHeadersBuilder(APIGatewayHeadersBuilder? builder) => _headersBuilder = builder;

    public APIGatewayHeadersBuilder? GetHeadersBuilder() => _headersBuilder;

    public IHTTPCall? Get(string path, TextMap? parameters, TextMap? customHeads, IAPIGatewayCallback callback) =>
        Get(path, parameters, customHeads, null, null, callback);

    public IHTTPCall? Get(string path, TextMap? parameters, TextMap? customHeads, HTTPRequestHeadersDelegate? headersDelegate,
        HTTPRequestConfig? requestConfig, IAPIGatewayCallback callback) =>
        Execute(new HTTPRequest.Builder().URL(_baseUrl + path, parameters).Method(HTTPRequest.GET)
            .Headers(customHeads).HeadersDelegate(headersDelegate).RequestConfig(requestConfig), callback);

    public IHTTPCall? Post(string path, TextMap? customHeads, TextMap? body, IAPIGatewayCallback callback) =>
        Post(path, customHeads, body, null, null, callback);

    public IHTTPCall? Post(string path, TextMap? customHeads, TextMap? body, HTTPRequestHeadersDelegate? headersDelegate,
        HTTPRequestConfig? requestConfig, IAPIGatewayCallback callback) =>
        Post(path, customHeads, new HTTPPostRequestBody(body), headersDelegate, requestConfig, callback);

    public IHTTPCall? Post(string path, TextMap? customHeads, HTTPRequestBody body, HTTPRequestHeadersDelegate? headersDelegate,
        HTTPRequestConfig? requestConfig, IAPIGatewayCallback callback) =>
        Execute(new HTTPRequest.Builder().URL(_baseUrl + path).Method(HTTPRequest.POST).Body(body)
            .Headers(customHeads).HeadersDelegate(headersDelegate).RequestConfig(requestConfig), callback);

    public void AddHTTPInterceptor(HTTPInterceptor interceptor) => _restAPIClient?.AddHTTPInterceptor(interceptor);

    public void RemoveHTTPInterceptor(HTTPInterceptor interceptor) => _restAPIClient?.RemoveHTTPInterceptor(interceptor);

    private IHTTPCall? Execute(HTTPRequest.Builder request, IAPIGatewayCallback callback)
    {
        var call = _restAPIClient?.Request(request.Build());
        call?.Execute(callback);
        return call;
    }

    public sealed record Builder(string? BaseUrlValue = null, IHTTPClient? RestAPIClientValue = null)
    {
        public Builder BaseUrl(string? url) => this with { BaseUrlValue = url };

        public Builder RestApiClient(IHTTPClient? client) => this with { RestAPIClientValue = client };

        public APIGateway Build() => new(this);
    }
}

/// <summary>Signs each request with the builder that the gateway has at that moment.</summary>
public sealed class KongAuthHeadersInterceptor(GetAPIGatewayHeadersBuilder? getAPIGatewayHeadersBuilder) : HTTPInterceptor
{
    public void InterceptRequest(HTTPRequest request) =>
        request.Headers.AddHeaders(getAPIGatewayHeadersBuilder?.Invoke()?.Build(request, Time.Clock.GetLocalNow().DateTime));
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
        foreach (var line in lines)
            UniformLogger.Info(TAG_HTTP, line);
    }
}
