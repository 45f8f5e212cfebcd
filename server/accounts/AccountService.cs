/*
 * Accepts loopback connections in a background loop and answers one request on each. Serve starts
 * an Answer per caller; Answer lets WebRequest parse the bytes, then sends either a page from
 * WebPages or a JSON reply built from what Decide returns. Decide leaves both signature checks to
 * RequestSignatures. Answers can overlap, and share only fields that the constructor sets once.
 * Cancelling _end stops the loop and, through linked tokens, the answers still under way.
 */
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
    private const int MostCallers = 64;

    /// <summary>For the whole of a request and its answer, so that nobody can keep a connection by being slow.</summary>
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(10);

    private static readonly TimeSpan _guestIdLifetime = TimeSpan.FromDays(30);
    private static readonly string[] _surveyFields = ["source_type", "account", "project", "key", "name", "detail"];

    private readonly CancellationTokenSource _end = new();
    private readonly TcpListener _listener;
    private readonly RequestSignatures _signatures;
    private readonly TimeProvider _clock;
    private readonly ServerLog _log;
    private readonly Func<bool> _isDown;

    /// <summary>
    /// Start must come before Address is read: with HttpPort 0 the system picks the port only on
    /// binding. Serve is launched last because it uses the fields set above. A port already in use
    /// throws here, to whoever creates the service.
    /// </summary>
    public AccountService(ServerOptions options, ServerLog log, Func<bool> isDown)
    {
        _signatures = new RequestSignatures(options.Keys);
        _clock = options.Clock;
        _log = log;
        _isDown = isDown;
        _listener = new TcpListener(IPAddress.Loopback, options.HttpPort);
        _listener.Start();
        Address = $"http://{_listener.LocalEndpoint}";
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    public void Dispose()
    {
        // Cancelled first, so that Serve finds its loop condition false once the disposed listener
        // breaks the pending accept. In the other order it could catch that failure and go round
        // again.
        _end.Cancel();
        _listener.Dispose();
    }

    /// <summary>Twelve digits made from the device id, so that there is no list of accounts to lose.</summary>
    private static ulong AccountIdOf(string device) =>
        100_000_000_000
        + BinaryPrimitives.ReadUInt64LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(device))) % 900_000_000_000;

    /// <summary>
    /// Covers a body that stops short too, since EndOfStreamException is an IOException. Other
    /// exceptions pass the catch filters.
    /// </summary>
    private static bool IsBrokenOff(Exception failure) =>
        failure is IOException or SocketException or ObjectDisposedException or OperationCanceledException;

    private async Task Serve()
    {
        List<(Socket Caller, Task Answer)> open = [];
        while (!_end.IsCancellationRequested)
        {
            try
            {
                var caller = await _listener.AcceptSocketAsync(_end.Token);
                open.RemoveAll(static each => each.Answer.IsCompleted);
                // Answer runs up to its first unfinished await and then hands back its task, so a
                // slow caller doesn't hold up the next accept.
                open.Add((caller, Answer(caller)));
                // Callers are appended, so index 0 is the oldest. With 64 unfinished, the next one
                // makes 65 and closes that oldest socket, whose Answer then ends in its own catch.
                if (open.Count <= MostCallers) continue;

                // Other users of the machine could keep silent ones open without end.
                open[0].Caller.Dispose();
                open.RemoveAt(0);
            }
            catch (Exception failure) when (IsBrokenOff(failure))
            {
                // The service has ended, or a caller hung up before it had asked.
            }
        }
    }

    private async Task Answer(Socket caller)
    {
        using var stream = new NetworkStream(caller, ownsSocket: true);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
        patience.CancelAfter(_patience);
        try
        {
            var (status, request) = await WebRequest.Read(stream, patience.Token);
            // Looked up before Decide, so a browser gets a page without signatures, and also while
            // _isDown returns true.
            if (request is not null && WebPages.At(request.Path) is { } page)
            {
                await WebRequest.Answer(stream, HttpStatusCode.OK, "text/html; charset=utf-8", page, patience.Token);
            }
            else
            {
                JsonObject? data = null;
                if (request is not null) (status, data) = Decide(request);
                if (status != HttpStatusCode.OK)
                    _log.WarnOfStranger($"account service: refused a request with status {(int)status}");

                var error = new JsonObject { ["code"] = status == HttpStatusCode.OK ? 0 : (int)status };
                var reply = new JsonObject { ["error"] = error, ["data"] = data };
                await WebRequest.Answer(stream, status, "application/json", reply.ToJsonString(), patience.Token);
            }

            // Closing over unread bytes would reset the connection, and take the answer with it.
            caller.Shutdown(SocketShutdown.Send);
            await stream.CopyToAsync(Stream.Null, patience.Token);
        }
        catch (Exception failure) when (IsBrokenOff(failure))
        {
            // Nobody is there to hear the answer, or the request never came to its end.
        }
    }

    private (HttpStatusCode Status, JsonObject? Data) Decide(WebRequest request)
    {
        var method = request.Method;
        var path = request.Path;
        var headers = request.Headers;
        var body = request.Body;
        if (_isDown()) return (HttpStatusCode.ServiceUnavailable, null);
        if ((method, path) is not (("GET", GuestPath) or ("POST", SurveyPath))) return (HttpStatusCode.NotFound, null);
        // This signature covers the raw body, so it is checked before the body is parsed. The one
        // below needs the parsed fields and has to wait for them.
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
        // The time is signed as decimal seconds straight after the id: 123456789012 and 1700000000
        // are signed as 1234567890121700000000.
        return new JsonObject { ["uid"] = id, ["time"] = expiry, ["sign"] = _signatures.Sign(id + expiry) };
    }

    /// <summary>
    /// Null for an empty body, broken JSON, a literal null, a null value or a missing field. A
    /// number as a value is refused as well, because the deserializer wants strings and throws
    /// JsonException. Extra fields are kept, and so count in the signature.
    /// </summary>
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
