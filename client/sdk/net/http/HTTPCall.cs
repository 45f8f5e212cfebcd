namespace LanternDrift.Client;

/// <summary>Hears how a request ended: one of the two, once.</summary>
public interface HTTPCallback
{
    void OnResponse(HTTPRequest request, HTTPResponse response);

    void OnConnectionError(HTTPRequest request, HTTPException exception);
}

public interface HTTPInterceptor
{
    void InterceptException(HTTPRequest request, HTTPException exception) { }

    /// <summary>Gets the copy that will be sent, and may change it.</summary>
    void InterceptRequest(HTTPRequest request) { }

    void InterceptResponse(HTTPRequest request, HTTPResponse response) { }
}

public interface IHTTPCall
{
    bool Cancel(bool mayInterruptIfRunning);

    void Execute(HTTPCallback? callback);
}

public interface HTTPTaskResultCallback
{
    void OnResult(HTTPRequest request, HTTPResponse? response, HTTPException? exception);
}

/// <summary>A request that is ready to go.</summary>
public sealed class HTTPCall(HTTPTask task) : IHTTPCall, HTTPTaskResultCallback
{
    private HTTPCallback? _httpCallback;

    /// <summary>The SDK can't call a request back: it goes on, and its callback comes.</summary>
    public bool Cancel(bool mayInterruptIfRunning) => true;

    public void Execute(HTTPCallback? callback)
    {
        UniformLogger.Info(nameof(HTTPCall), "task execute");
        _httpCallback = callback;
        task.Callback = this;
        task.Run();
    }

    public void OnResult(HTTPRequest request, HTTPResponse? response, HTTPException? exception)
    {
        if (exception is not null) _httpCallback?.OnConnectionError(request, exception);
        else _httpCallback?.OnResponse(request, response!);
    }
}

/// <summary>A request on its way through one attempt, or two.</summary>
public sealed class HTTPTask(Action<HTTPTask> runnable, HTTPRequest request, IHTTPConnection connection)
{
    public HTTPRequest Request => request;

    public IHTTPConnection Connection => connection;

    public HTTPTaskResultCallback? Callback { get; set; }

    public void Run() => runnable(this);

    public void InvokeCallback(HTTPTaskResult result) => Callback?.OnResult(request, result.Response, result.Exception);
}

/// <summary>How one attempt ended.</summary>
public sealed record HTTPTaskResult(bool IsCanRetry, HTTPResponse? Response = null, HTTPException? Exception = null);
