namespace LanternDrift.Client.Sdk;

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
    private HTTPCallback? httpCallback;

    /// <summary>The SDK can't call a request back: it goes on, and its callback comes.</summary>
    public bool Cancel(bool mayInterruptIfRunning) => true;

    public void Execute(HTTPCallback? callback)
    {
        UniformLogger.Info(nameof(HTTPCall), "task execute");
        httpCallback = callback;
        task.SetHTTPTaskResultCallback(this);
        task.Run();
    }

    public void OnResult(HTTPRequest request, HTTPResponse? response, HTTPException? exception)
    {
        if (exception is not null) httpCallback?.OnConnectionError(request, exception);
        else httpCallback?.OnResponse(request, response!);
    }
}

/// <summary>Makes one attempt at a task.</summary>
public delegate void TaksRunnable(HTTPTask task);

/// <summary>Completes the attempt whose transport has finished.</summary>
public delegate void HTTPRequestReturn(HTTPTask task, bool canRetry);

/// <summary>A request on its way through one attempt, or two.</summary>
public sealed class HTTPTask(TaksRunnable httpRunnable, HTTPRequest request, IHTTPConnection urlConnection)
{
    private HTTPTaskResultCallback? taskResultCallback;

    public HTTPRequest Request => request;

    public IHTTPConnection Connection => urlConnection;

    public void SetHTTPTaskResultCallback(HTTPTaskResultCallback callback) => taskResultCallback = callback;

    public void Run() => httpRunnable(this);

    public void InvokeCallback(HTTPTaskResult result) => taskResultCallback?.OnResult(request, result.Response, result.Exception);
}

/// <summary>Leads from the transport back to the client.</summary>
public sealed class HTTPConnectionResponseListener(HTTPRequestReturn requestReturn, HTTPTask task, bool canRetry)
    : ResponseListener
{
    public void OnResponse(IHTTPConnection connection) => requestReturn(task, canRetry);
}

/// <summary>How one attempt ended.</summary>
public sealed record HTTPTaskResult(bool IsCanRetry, HTTPResponse? Response = null, HTTPException? Exception = null);
