/*
 * Takes a request from Execute to its callback, with at most one repeat. Request wraps it in a
 * task whose Run enters RequestInnerWithRetry; RequestInner prepares a copy, and Dispatch hands
 * that to the connection. When the transport has finished, the listener calls RequestReturn, which
 * makes a response or an exception of the connection's state. That outcome, like a failure before
 * sending, goes to RetryIfNeed, which starts the second attempt or invokes the callback. Calls
 * share the client's headers, defaults and interceptors, and read them at each attempt.
 */
using static LanternDrift.Client.Sdk.HTTPExceptionCode;

namespace LanternDrift.Client.Sdk;

public interface IHTTPClient
{
    void SetHeaders(TextMap headers);

    IHTTPCall Request(HTTPRequest request);

    void AddHTTPInterceptor(HTTPInterceptor? interceptor);

    void RemoveHTTPInterceptor(HTTPInterceptor interceptor);
}

public interface IHTTPFactory
{
    IHTTPClient CreateHTTPClient();
}

public sealed class HTTPFactory : IHTTPFactory
{
    public IHTTPClient CreateHTTPClient() =>
        new HTTPClient(TSLConfigurationManager.SharedInstance().GetConfiguration().Behaviour);
}

/// <summary>Prepares requests, lets the interceptors have their say, and turns what the transport did into one outcome.</summary>
public sealed class HTTPClient(ITaskManager taskManager) : IHTTPClient
{
    public const int SO_TIMEOUT_DEFAULT = 15000;
    public const int SO_TIMEOUT_MIN = 3000;
    public const int CONNECTION_TIMEOUT_DEFAULT = 15000;
    public const int CONNECTION_TIMEOUT_MIN = 3000;
    public const bool DEFAULT_SHOULD_RETRY = false;

    private const string TAG = "HTTPClient";

    /// <summary>
    /// Called in the order they were added. None may be added or removed from within such a call,
    /// as changing a List during foreach makes the loop throw.
    /// </summary>
    private readonly List<HTTPInterceptor> tesselInterceptorsValue = [];
    private TextMap headersValues = [];
    /// <summary>
    /// Used only for requests whose Config is null, such as those built without RequestConfig; new
    /// HTTPRequest() brings its own.
    /// </summary>
    private HTTPRequestConfig _defaults = new();

    /// <summary>
    /// Never below the minimum: 1000 becomes 3000, 20000 stays.
    /// </summary>
    public void SetSoTimeout(int ms) => _defaults = _defaults with { ReadTimeOut = Math.Max(ms, SO_TIMEOUT_MIN) };

    public void SetConnectionTimeout(int ms) =>
        _defaults = _defaults with { ConnectTimeOut = Math.Max(ms, CONNECTION_TIMEOUT_MIN) };

    public void SetHeaders(TextMap headers) => headersValues = headers;

    public void AddHTTPInterceptor(HTTPInterceptor? interceptor)
    {
        if (interceptor is not null) tesselInterceptorsValue.Add(interceptor);
    }

    public void RemoveHTTPInterceptor(HTTPInterceptor interceptor) => tesselInterceptorsValue.Remove(interceptor);

    public IHTTPCall Request(HTTPRequest request) => Request(request, null);

    /// <summary>
    /// Nothing is sent before Execute. Both attempts of a request use the same connection object.
    /// </summary>
    public IHTTPCall Request(HTTPRequest request, IHTTPConnection? connection) =>
        new HTTPCall(new HTTPTask(RequestInnerWithRetry, request, connection ?? new HTTPConnection(taskManager)));

    /// <summary>Always null. The bytes of a stream are read from its <see cref="HTTPResponseStreamBody.Connection"/>.</summary>
    public byte[]? StreamToBytes() => null;

    private static void Config(IHTTPConnection connection, HTTPRequestConfig config)
    {
        connection.SetConnectTimeout(config.ConnectTimeOut);
        connection.SetReadTimeout(config.ReadTimeOut);
        connection.SetUseCaches(config.UseCaches);
        connection.SetDoOutput(config.DoOutput);
        connection.SetDoInput(config.DoInput);
    }

    /// <summary>
    /// Needs a finished connection. Headers are filled in for any status, a body only for 200, so a
    /// 204 returns with Body null.
    /// </summary>
    private static HTTPResponse ReadResponse(IHTTPConnection connection)
    {
        var response = new HTTPResponse { Code = connection.GetResponseCode() };
        response.Headers.OriginalHeaders = connection.GetHeaderFields() ?? [];
        response.Headers.ParseHeaderFileds();
        if (response.Code != HTTPStatusCode.OK) return response;

        var contentType = connection.GetContentType();
        var isStream = contentType?.Contains("application/octet-stream") == true;
        UniformLogger.Info(TAG, isStream ? "Response is stream." : "Response is String.");
        response.Body = isStream ? new HTTPResponseStreamBody(connection) : new HTTPResponseStringBody(connection.GetResponse());
        response.Body.ContentType = contentType;
        return response;
    }

    private void RequestInnerWithRetry(HTTPTask task)
    {
        if (RequestInner(task) is { } failure) RetryIfNeed(task, failure);
    }

    /// <summary>Null when the request is with the transport, else why it didn't get there.</summary>
    private HTTPTaskResult? RequestInner(HTTPTask task)
    {
        try
        {
            var processed = Prepare(task.Request);
            var canRetry = processed.Config?.ShouldRetry ?? false;
            UniformLogger.Info(TAG, $"request 基础重试机制：{canRetry}");
            var listener = new HTTPConnectionResponseListener(RequestReturn, task, canRetry);
            var failure = Dispatch(processed, task.Connection, listener);
            return failure is null ? null : Failed(task, canRetry, failure);
        }
        catch (Exception exception)
        {
            // Reached when the headers delegate, a request interceptor or the connection's verb
            // throws. InterceptException is not called for it, and the result allows no retry.
            UniformLogger.Exception(TAG, "Exception in network thread.", exception);
            var failure = new HTTPException(REQUEST_THROW_RUNTIME_EXCEPTION_FAIL, "http error for RuntimeException!!", exception);
            return new HTTPTaskResult(IsCanRetry: false, Exception: failure);
        }
    }

    /// <summary>The interceptors work on a copy, so that a second attempt starts from what the caller gave.</summary>
    private HTTPRequest Prepare(HTTPRequest request)
    {
        // These go into the caller's own request and replace entries of the same name. The
        // delegate's come next and win: X=1 here and X=2 there leave X=2.
        request.Headers.AddHeaders(headersValues);
        if (request.HeadersDelegate is { } source)
        {
            UniformLogger.Info(TAG, "custom headers delegate.");
            request.Headers.AddHeaders(source.GetHeaders());
        }

        // The copy has its own header map but shares the body object, so a change inside the body
        // lasts into a second attempt.
        var copy = request.NewBuilder().Build();
        foreach (var interceptor in tesselInterceptorsValue)
            interceptor.InterceptRequest(copy);

        return copy;
    }

    private HTTPException? Dispatch(HTTPRequest request, IHTTPConnection connection, ResponseListener listener)
    {
        if (request.URL is null) return new HTTPException(INVALID_REQUEST_URL, "domain is null.");

        try
        {
            connection.OpenConnection(request);
            // Must precede the verb, since the routine that sends takes time-outs and headers from
            // the connection.
            Config(connection, request.Config ?? _defaults);
            connection.Headers(request.Headers.Headers);
        }
        catch (Exception exception)
        {
            return new HTTPException(CREATE_REQUEST_FAIL, "http connect error.", exception);
        }

        // Matched by exact text: "get" is not GET and ends with error 903.
        Action<HTTPRequest, ResponseListener>? send = request.Method switch
        {
            HTTPRequest.GET => connection.List,
            HTTPRequest.POST => connection.Create,
            HTTPRequest.PUT => connection.Update,
            HTTPRequest.PATCH => connection.Patch,
            _ => null,
        };
        if (send is null) return new HTTPException(REQUEST_METHOD_UNSUPPORT, $"unsupport request {request.Method}");

        send(request, listener);
        return null;
    }

    private void RequestReturn(HTTPTask task, bool canRetry)
    {
        var connection = task.Connection;
        // With HTTPConnection a status of 400 or more is an error here, so a 404 ends as error 905
        // without a response or a call to InterceptResponse.
        var result = connection.IsNetworkError() || connection.IsHTTPError()
            ? Failed(task, canRetry, new HTTPException(REQUEST_FAIL_BY_NET, "http request error."))
            : Answered(task, canRetry);
        // A stream body is read from the connection later, so that one stays open; a string body
        // already holds its bytes. This comes before RetryIfNeed, whose second attempt reuses the
        // connection.
        if (result.Response?.Body is not HTTPResponseStreamBody) connection.Disconnect();
        RetryIfNeed(task, result);
    }

    /// <summary>
    /// An interceptor that throws turns an answer into error 902, and those after it don't see the
    /// response.
    /// </summary>
    private HTTPTaskResult Answered(HTTPTask task, bool canRetry)
    {
        try
        {
            var response = ReadResponse(task.Connection);
            foreach (var interceptor in tesselInterceptorsValue)
                interceptor.InterceptResponse(task.Request, response);

            return new HTTPTaskResult(canRetry, response);
        }
        catch (Exception exception)
        {
            return Failed(task, canRetry, new HTTPException(REQUEST_THROW_EXCEPTION_FAIL, "http read error.", exception));
        }
    }

    private HTTPTaskResult Failed(HTTPTask task, bool canRetry, HTTPException failure)
    {
        // Guarded, or a failing interceptor would leave the caller waiting for ever.
        foreach (var interceptor in tesselInterceptorsValue)
            Log.Guarded(() => interceptor.InterceptException(task.Request, failure));
        return new HTTPTaskResult(canRetry, Exception: failure);
    }

    /// <summary>
    /// The mark is set on the request that both attempts share, and before the second starts, or a
    /// lasting failure would repeat without end. With ShouldRetry true, a 503 becomes error 905 and
    /// a second attempt runs; another 503 finds IsRetried set, and the callback gets the exception.
    /// </summary>
    private void RetryIfNeed(HTTPTask task, HTTPTaskResult result)
    {
        var mayRetry = result.IsCanRetry && !task.Request.IsRetried;
        task.Request.IsRetried |= mayRetry;
        if (mayRetry && (result.Exception is not null || result.Response?.Code is >= 400 and <= 599))
        {
            UniformLogger.Info(TAG, "httpRequest 基础重试机制 尝试重试");
            RequestInnerWithRetry(task);
        }
        else
        {
            task.InvokeCallback(result);
        }
    }
}
