/*
 * Sends one request through a WebCall and tells how it went. The setters only store values; List,
 * Create, Update and Patch queue Connect in the task manager, Connect builds the call and starts
 * SendWebRequest, and that routine calls the listener once the call has ended. The getters read
 * the current call, so a response can be taken from them only from then on. A second attempt can
 * use the same object, as Connect replaces the call.
 */
using System.Collections;

namespace LanternDrift.Client.Sdk;

/// <summary>Called once, when the transport has finished well or badly.</summary>
public interface ResponseListener
{
    void OnResponse(IHTTPConnection connection);
}

public delegate void HTTPConnect(HTTPRequest request, ResponseListener listener);

/// <summary>A request that waits for its turn in the task pump.</summary>
public sealed class HTTPConnectionTask(HTTPConnect connect, HTTPRequest request, ResponseListener listener)
{
    public void Run() => connect(request, listener);
}

/// <summary>The transport of one request. Until it has finished, it reads as one that failed.</summary>
public interface IHTTPConnection
{
    void OpenConnection(HTTPRequest request);
    bool IsConnected();
    void Headers(TextMap headers);
    void SetDoInput(bool doInput);
    void SetDoOutput(bool doOutput);
    void SetUseCaches(bool useCaches);
    void SetConnectTimeout(int ms);
    void SetReadTimeout(int ms);

    void List(HTTPRequest request, ResponseListener listener);
    void Create(HTTPRequest request, ResponseListener listener);
    void Update(HTTPRequest request, ResponseListener listener);
    void Patch(HTTPRequest request, ResponseListener listener);
    void Disconnect();

    int GetResponseCode();
    TextMap? GetHeaderFields();

    /// <summary>The type that the request was sent with, not the response's.</summary>
    string? GetContentType();

    bool IsHTTPError();
    bool IsNetworkError();
    string Error();
    byte[]? GetResponse();
}

/// <summary>Sends a request through the engine, when its turn comes in the SDK's task pump.</summary>
public sealed class HTTPConnection(ITaskManager taskManager) : IHTTPConnection
{
    private WebCall? webRequest;
    private TextMap headersValue = [];
    private HTTPRequestConfig _config = new();
    private string? contentType;

    private WebReply? Reply => webRequest?.Result;

    public void OpenConnection(HTTPRequest request) => Say("create android native HTTPURLConnection");

    public bool IsConnected() => true;

    public void Headers(TextMap headers) => headersValue = headers;

    public void SetDoInput(bool doInput) => _config = _config with { DoInput = doInput };

    public void SetDoOutput(bool doOutput) => _config = _config with { DoOutput = doOutput };

    public void SetUseCaches(bool useCaches) => _config = _config with { UseCaches = useCaches };

    public void SetConnectTimeout(int ms) => _config = _config with { ConnectTimeOut = ms };

    public void SetReadTimeout(int ms) => _config = _config with { ReadTimeOut = ms };

    /// <summary>There is nothing to write: the body leaves with the request.</summary>
    public void Write(HTTPRequest request) { }

    public void List(HTTPRequest request, ResponseListener listener) => Queue("list", HttpMethod.Get, request, listener);

    public void Create(HTTPRequest request, ResponseListener listener) => Queue("create", HttpMethod.Post, request, listener);

    public void Update(HTTPRequest request, ResponseListener listener) => Queue("update", HttpMethod.Put, request, listener);

    public void Patch(HTTPRequest request, ResponseListener listener) => Queue("patch", HttpMethod.Patch, request, listener);

    public void Disconnect() => webRequest?.Abort();

    /// <summary>
    /// Gives -1 before the call is done, 0 when it is done without a reply, else the status. Since
    /// 0 is no HTTP error, a call without a reply shows only in IsNetworkError, and callers have to
    /// ask both.
    /// </summary>
    public int GetResponseCode() => webRequest is { IsDone: true } ? Reply?.Status ?? 0 : -1;

    public TextMap? GetHeaderFields()
    {
        if (Reply is null) return null;

        var fields = new TextMap();
        foreach (var (name, value) in Reply.Headers)
            fields[name] = value;

        return fields;
    }

    public string? GetContentType() => contentType;

    public bool IsHTTPError() => GetResponseCode() is -1 or >= HTTPStatusCode.BAD_REQUEST;

    public bool IsNetworkError() => Reply is null;

    /// <summary>
    /// The call's own error text comes first, then the status, as in "HTTP 404".
    /// </summary>
    public string Error() => webRequest?.Error ?? (Reply?.Status >= HTTPStatusCode.BAD_REQUEST ? $"HTTP {Reply.Status}" : "");

    public byte[]? GetResponse() => Reply?.Body;

    private static void Say(string text) => UniformLogger.Info(nameof(HTTPConnection), text);

    private void Queue(string step, HttpMethod method, HTTPRequest request, ResponseListener listener)
    {
        Say(step);
        // HTTPConnect passes only the request and the listener, so the lambda holds on to the step
        // and the verb.
        HTTPConnect connect = (request, listener) => Connect(step, method, request, listener);
        taskManager.AddRunnable(new HTTPConnectionTask(connect, request, listener).Run);
    }

    private void Connect(string step, HttpMethod method, HTTPRequest request, ResponseListener listener)
    {
        Say($"{step}Connect");
        Say($"{step}Internal");
        // A GET goes without a body even when the request has one. The other verbs get an empty
        // form in place of null, so that a content type is still set.
        var body = method == HttpMethod.Get ? null : request.Body ?? new HTTPPostRequestBody(null);
        if (body is not null) Say($"{step}Internal {(body.ContentType == HTTPRequestBody.JsonType ? "json" : "form")}");

        // Set anew at each attempt. It is null for a GET, which leaves a Content-Type among the
        // caller's headers as it is.
        contentType = body?.ContentType;
        // The client's Dispatch has already refused a null URL.
        webRequest = new WebCall(method, request.URL!, body is null ? null : body.GetBytes() ?? []);
        taskManager.StartRoutine(SendWebRequest(webRequest, listener));
    }

    private IEnumerator SendWebRequest(WebCall call, ResponseListener listener)
    {
        Say("sendWebRequest pre");
        // The two times become one limit in whole seconds: the defaults give (15000 + 15000) /
        // 1000 = 30, while 3000 + 3500 gives 6.
        call.TimeoutSeconds = (_config.ConnectTimeOut + _config.ReadTimeOut) / 1000;
        Say($"webRequest.timeout:{call.TimeoutSeconds}");
        foreach (var (name, value) in headersValue)
        {
            Say($"key:{name}");
            call.Headers[name] = value ?? "";
        }

        if (string.IsNullOrEmpty(call.Headers.GetValueOrDefault("Charset"))) call.Headers["Charset"] = "UTF-8";
        // Comes after the loop, so that the type belonging to the encoded body replaces one from
        // the headers.
        if (!string.IsNullOrEmpty(contentType)) call.Headers["Content-Type"] = contentType;
        // The lines below need a finished call; before that GetResponseCode gives -1, and the
        // listener would find a failure.
        yield return call.Send();

        Say("sendWebRequest ok");
        if (IsHTTPError() || IsNetworkError()) Say(Error());
        // Called for good and bad ends alike. This is how RequestReturn gets control; without it
        // the caller's callback would not come.
        listener.OnResponse(this);
    }
}
