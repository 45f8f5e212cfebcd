/*
 * Describes what to send: address, verb, headers, body and settings. A request is mutable, while
 * its Builder returns a changed copy from each step and makes the request in Build. The client
 * goes through NewBuilder and Build at each attempt, so that interceptors get a request with a
 * header map of its own. The header base class serves responses too.
 */
namespace LanternDrift.Client.Sdk;

public sealed class HTTPRequest
{
    public const string GET = "GET";
    public const string POST = "POST";
    public const string PUT = "PUT";
    public const string PATCH = "PATCH";

    public string? URL { get; set; }

    public string Method { get; set; } = GET;

    public HTTPRequestHeaders Headers { get; set; } = new();

    /// <summary>Asked for further headers at every attempt.</summary>
    public HTTPRequestHeadersDelegate? HeadersDelegate { get; set; }

    public HTTPRequestBody? Body { get; set; }

    /// <summary>Without one the client's time-outs hold, and there is no retry.</summary>
    public HTTPRequestConfig? Config { get; set; } = new();

    /// <summary>
    /// Set by the client's RetryIfNeed, and then bars a further repeat. Build doesn't carry it
    /// over, so a copy starts with false.
    /// </summary>
    public bool IsRetried { get; set; }

    public Builder NewBuilder() => new Builder().URL(URL).Method(Method).Headers(Headers.Headers)
        .HeadersDelegate(HeadersDelegate).Body(Body).RequestConfig(Config);

    /// <summary>
    /// Each step leaves this builder as it was, so the returned one has to be used.
    /// </summary>
    public sealed record Builder
    {
        private string? urlValue;
        private string methodValue = GET;
        private TextMap? headersValue;
        private HTTPRequestHeadersDelegate? headersDelegateValue;
        private HTTPRequestBody? bodyValue;
        private HTTPRequestConfig? httpRequestConfig;

        /// <summary>
        /// "a" is continued with "?" and "a?x=1" with "&amp;". A null or empty map leaves the
        /// address unchanged.
        /// </summary>
        public static string URLAppendQuery(string url, TextMap? parameters) => parameters is { Count: > 0 }
            ? $"{url}{(url.Contains('?') ? '&' : '?')}{HTTPParamsSignHelper.Join(parameters, isEncode: true)}"
            : url;

        public Builder URL(string? url) => this with { urlValue = url };

        public Builder URL(string url, TextMap? parameters) => URL(URLAppendQuery(url, parameters));

        public Builder Method(string method) => this with { methodValue = method };

        public Builder Headers(TextMap? headers) => this with { headersValue = headers };

        public Builder HeadersDelegate(HTTPRequestHeadersDelegate? source) =>
            this with { headersDelegateValue = source };

        public Builder Body(HTTPRequestBody? body) => this with { bodyValue = body };

        public Builder RequestConfig(HTTPRequestConfig? config) => this with { httpRequestConfig = config };

        /// <summary>
        /// Creates a config if there is none, and the client's own time-outs then no longer apply.
        /// A later RequestConfig replaces this setting too.
        /// </summary>
        public Builder SetEnableDoOutput(bool enable) =>
            RequestConfig((httpRequestConfig ?? new()) with { DoOutput = enable });

        public HTTPRequest Build() => new()
        {
            URL = urlValue,
            Method = methodValue,
            Headers = new() { Headers = new TextMap(headersValue) },
            HeadersDelegate = headersDelegateValue,
            Body = bodyValue,
            Config = httpRequestConfig,
        };
    }
}

/// <summary>Times are in milliseconds.</summary>
public sealed record HTTPRequestConfig(
    int ConnectTimeOut = HTTPClient.CONNECTION_TIMEOUT_DEFAULT,
    int ReadTimeOut = HTTPClient.SO_TIMEOUT_DEFAULT,
    bool DoOutput = true,
    bool DoInput = true,
    bool UseCaches = true,
    bool ShouldRetry = HTTPClient.DEFAULT_SHOULD_RETRY);

/// <summary>
/// Called while the request is prepared, after the client's headers are added, so these values win.
/// If it throws, the call ends with error 904 and no retry.
/// </summary>
public interface HTTPRequestHeadersDelegate
{
    TextMap GetHeaders();
}

public abstract class HTTPHeaders
{
    public TextMap Headers { get; set; } = [];

    /// <summary>Adds or replaces.</summary>
    public void AddHeaders(TextMap? map) => Headers.AddAll(map);

    public string? Get(string key) => Headers[key];

    /// <summary>No names and no values: they hold the device id and the signatures, and this text goes to the log.</summary>
    public override string ToString() => GetType().Name;
}

public sealed class HTTPRequestHeaders : HTTPHeaders
{
    /// <summary>Throws when the header is there already.</summary>
    public void AddHeader(string key, string value) => Headers.Add(key, value);

    public bool Remove(string key) => Headers.Remove(key);
}
