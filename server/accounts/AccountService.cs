using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace LanternDrift.Server;

/// <summary>The HTTP side: hands a device its guest account id, and takes the survey's events.</summary>
internal sealed class AccountService : IDisposable
{
    private const string GuestPath = "/client/login/guest";
    private const string SurveyPath = "/tessel/event/questionnaire/create";
    private const int MaxBodySize = 16 * 1024;
    private const int PortAttempts = 10;

    private static readonly TimeSpan _guestIdLifetime = TimeSpan.FromDays(30);
    private static readonly string[] _surveyFields = ["source_type", "account", "project", "key", "name", "detail"];

    private readonly HttpListener _listener;
    private readonly RequestSignatures _signatures;
    private readonly TimeProvider _clock;
    private readonly ServerLog _log;
    private readonly Func<bool> _isDown;

    public AccountService(ServerOptions options, ServerLog log, Func<bool> isDown)
    {
        _signatures = new RequestSignatures(options.Keys);
        _clock = options.Clock;
        _log = log;
        _isDown = isDown;
        _listener = Listen(options.HttpPort);
        Address = _listener.Prefixes.Single().TrimEnd('/');
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    public void Dispose() => _listener.Close();

    /// <summary>Twelve digits made from the device id, so that there is no list of accounts to lose.</summary>
    private static ulong AccountIdOf(string device) =>
        100_000_000_000
        + BinaryPrimitives.ReadUInt64LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(device))) % 900_000_000_000;

    private static HttpListener Listen(int port)
    {
        for (var attempt = 1; ; attempt++)
        {
            var listener = new HttpListener { Prefixes = { $"http://{LocalServer.Host}:{(port != 0 ? port : FreePort())}/" } };
            try
            {
                listener.Start();
                return listener;
            }
            catch (HttpListenerException) when (port == 0 && attempt < PortAttempts)
            {
                // HttpListener cannot take a free port by itself, and somebody took ours in between.
            }
        }
    }

    private static int FreePort()
    {
        using var probe = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        probe.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return ((IPEndPoint)probe.LocalEndPoint!).Port;
    }

    private static bool IsBrokenOff(Exception failure) =>
        failure is HttpListenerException or IOException or InvalidOperationException;

    private static void Send(HttpListenerResponse response, HttpStatusCode status, string contentType, string body)
    {
        response.StatusCode = (int)status;
        response.ContentType = contentType;
        response.KeepAlive = false;
        response.Close(Encoding.UTF8.GetBytes(body), willBlock: true);
    }

    private async Task Serve()
    {
        while (_listener.IsListening)
        {
            try
            {
                _ = Answer(await _listener.GetContextAsync());
            }
            catch (Exception failure) when (IsBrokenOff(failure))
            {
                // The listener was closed, or a caller hung up before it had asked.
            }
        }
    }

    private async Task Answer(HttpListenerContext context)
    {
        try
        {
            if (WebPages.At(context.Request.Url?.AbsolutePath) is { } page)
            {
                Send(context.Response, HttpStatusCode.OK, "text/html; charset=utf-8", page);
                return;
            }

            var (status, data) = await Decide(context.Request);
            if (status != HttpStatusCode.OK) _log.Warn($"account service: refused a request with status {(int)status}");

            var error = new JsonObject { ["code"] = status == HttpStatusCode.OK ? 0 : (int)status };
            var reply = new JsonObject { ["error"] = error, ["data"] = data };
            Send(context.Response, status, "application/json", reply.ToJsonString());
        }
        catch (Exception failure) when (IsBrokenOff(failure))
        {
            context.Response.Abort();
        }
    }

    private async Task<(HttpStatusCode Status, JsonObject? Data)> Decide(HttpListenerRequest request)
    {
        var method = request.HttpMethod;
        var path = request.Url!.AbsolutePath;
        var headers = request.Headers;
        if (_isDown()) return (HttpStatusCode.ServiceUnavailable, null);
        if ((method, path) is not (("GET", GuestPath) or ("POST", SurveyPath))) return (HttpStatusCode.NotFound, null);

        var body = new byte[MaxBodySize + 1];
        body = body[..await request.InputStream.ReadAtLeastAsync(body, body.Length, throwOnEndOfStream: false)];
        if (body.Length > MaxBodySize) return (HttpStatusCode.RequestEntityTooLarge, null);
        if (!_signatures.IsAuthorized(method, path, headers, body)) return (HttpStatusCode.Unauthorized, null);

        var fields = path == SurveyPath ? ReadSurveyEvent(body) : [];
        if (fields is null || headers["X-UDID"] is not { Length: > 0 } device) return (HttpStatusCode.BadRequest, null);
        if (!_signatures.IsSigned(path, headers, fields)) return (HttpStatusCode.Unauthorized, null);
        if (path == GuestPath) return (HttpStatusCode.OK, GuestId(device));

        _log.Info($"survey event {Uri.EscapeDataString(fields["name"])}");
        return (HttpStatusCode.OK, []);
    }

    private JsonObject GuestId(string device)
    {
        var id = AccountIdOf(device).ToString();
        var expiry = (_clock.GetUtcNow() + _guestIdLifetime).ToUnixTimeSeconds();
        return new JsonObject { ["uid"] = id, ["time"] = expiry, ["sign"] = _signatures.Sign(id + expiry) };
    }

    private static Dictionary<string, string>? ReadSurveyEvent(byte[] body)
    {
        try
        {
            var fields = JsonSerializer.Deserialize<Dictionary<string, string>>(body);
            return fields is not null && !fields.Values.Any(value => value is null) && _surveyFields.All(fields.ContainsKey)
                ? fields
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
