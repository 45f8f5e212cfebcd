/*
 * Holds the outcome of a request: a response with headers and perhaps a body, or an exception with
 * a code. The client's ReadResponse fills the response from a finished connection and picks the
 * kind of body: text bytes held in memory, or a link to the connection for streams. The code
 * tables are what the client and the connection compare with and report.
 */
using System.Text;

namespace LanternDrift.Client.Sdk;

public sealed class HTTPResponse
{
    public HTTPResponseHeaders Headers { get; set; } = new();

    public int Code { get; set; }

    /// <summary>Only a response with status 200 has one.</summary>
    public HTTPResponseBody? Body { get; set; }

    /// <summary>
    /// True for a 204 as well, which has no body, so Body needs its own null check.
    /// </summary>
    public bool IsSuccess() => Code is >= 200 and <= 299;
}

public sealed class HTTPResponseHeaders : HTTPHeaders
{
    /// <summary>As the transport delivered them.</summary>
    public TextMap OriginalHeaders { get; set; } = [];

    /// <summary>Joins the values of each name. Values without a name, such as the status line, become a name.</summary>
    public static TextMap? GetResponseHeaders(IEnumerable<KeyValuePair<string?, List<string>>>? multi)
    {
        if (multi is null) return null;

        var headers = new TextMap();
        foreach (var (name, values) in multi)
        {
            // Several values become one text: "a" and "b" give "a b".
            var joined = string.Join(' ', values);
            if (string.IsNullOrEmpty(name)) headers[joined] = "";
            else headers[name] = joined;
        }

        return headers;
    }

    /// <summary>
    /// OriginalHeaders must be set first. Entries of the same name in Headers are replaced, so a
    /// second call undoes changes made to them.
    /// </summary>
    public void ParseHeaderFileds() => AddHeaders(OriginalHeaders);
}

public abstract class HTTPResponseBody
{
    public string? ContentType { get; set; }

    public abstract string GetString();
}

public sealed class HTTPResponseStringBody(byte[]? bodyBytes) : HTTPResponseBody
{
    /// <summary>
    /// Null bytes give an empty text, and bytes that are not valid UTF-8 become replacement
    /// characters instead of an exception.
    /// </summary>
    public override string GetString() => Encoding.UTF8.GetString(bodyBytes ?? []);
}

/// <summary>Bytes that are no text. They are read from the connection.</summary>
public sealed class HTTPResponseStreamBody(IHTTPConnection connection) : HTTPResponseBody
{
    /// <summary>
    /// The client leaves this connection open, so disconnecting it falls to whoever reads the
    /// bytes.
    /// </summary>
    public IHTTPConnection Connection => connection;

    public override string GetString() => "";
}

/// <summary>Why a request got no response. It is handed to the callback, never thrown.</summary>
public sealed class HTTPException(int error, Exception sysException) : Exception($"HTTP client error {error}", sysException)
{
    public HTTPException(int error, string message, Exception? cause = null) : this(error, new IOException(message, cause)) { }

    /// <summary>One of <see cref="HTTPExceptionCode"/>.</summary>
    public int Error => error;

    /// <summary>
    /// Not null, as both constructors pass one on. With the message constructor it is an
    /// IOException that holds the message, and the cause is that one's InnerException.
    /// </summary>
    public Exception SysException => InnerException!;
}

public static class HTTPExceptionCode
{
    public const int INVALID_REQUEST_URL = 900;
    public const int CREATE_REQUEST_FAIL = 901;
    /// <summary>
    /// Reading the answer failed, or a response interceptor threw.
    /// </summary>
    public const int REQUEST_THROW_EXCEPTION_FAIL = 902;
    public const int REQUEST_METHOD_UNSUPPORT = 903;
    /// <summary>
    /// Something threw before the request was with the transport; this is not retried.
    /// </summary>
    public const int REQUEST_THROW_RUNTIME_EXCEPTION_FAIL = 904;
    /// <summary>
    /// There was no reply, or the status was 400 or more.
    /// </summary>
    public const int REQUEST_FAIL_BY_NET = 905;
}

public static class HTTPStatusCode
{
    public const int OK = 200;
    public const int CREATED = 201;
    public const int ACCEPTED = 202;
    public const int NOT_AUTHORITATIVE = 203;
    public const int NO_CONTENT = 204;
    public const int RESET = 205;
    public const int PARTIAL = 206;

    /// <summary>
    /// A status from 300 to 399 is no success for IsSuccess and no error for IsHTTPError: it
    /// reaches OnResponse without a body.
    /// </summary>
    public const int MULT_CHOICE = 300;
    public const int MOVED_PERM = 301;
    public const int MOVED_TEMP = 302;
    public const int SEE_OTHER = 303;
    public const int NOT_MODIFIED = 304;
    public const int USE_PROXY = 305;

    /// <summary>
    /// The lowest status that HTTPConnection counts as an error.
    /// </summary>
    public const int BAD_REQUEST = 400;
    public const int UNAUTHORIZED = 401;
    public const int PAYMENT_REQUIRED = 402;
    public const int FORBIDDEN = 403;
    public const int NOT_FOUND = 404;
    public const int BAD_METHOD = 405;
    public const int NOT_ACCEPTABLE = 406;
    public const int PROXY_AUTH = 407;
    public const int CLIENT_TIMEOUT = 408;
    public const int CONFLICT = 409;
    public const int GONE = 410;
    public const int LENGTH_REQUIRED = 411;
    public const int PRECON_FAILED = 412;
    public const int ENTITY_TOO_LARGE = 413;
    public const int REQ_TOO_LONG = 414;
    public const int UNSUPPORTED_TYPE = 415;

    public const int SERVER_ERROR = 500;
    public const int INTERNAL_ERROR = 500;
    public const int NOT_IMPLEMENTED = 501;
    public const int BAD_GATEWAY = 502;
    public const int UNAVAILABLE = 503;
    public const int GATEWAY_TIMEOUT = 504;
    public const int VERSION = 505;
}
