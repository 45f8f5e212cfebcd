namespace LanternDrift.Engine;

/// <summary>What a server answered, whatever its status.</summary>
public sealed record WebReply(int Status, IReadOnlyDictionary<string, string> Headers, byte[] Body);

/// <summary>
/// One HTTP request that a routine can wait for. It fails when no reply comes: no connection, a time-out, an abort.
/// What is sent and fetched may be a secret or a catalog, so it goes over HTTPS or stays on this machine.
/// </summary>
public sealed class WebCall(HttpMethod method, string url, byte[]? body = null) : Operation<WebReply>
{
    private const int LargestReply = 64 << 20;
    private const int MostRedirects = 8;
    private const int PieceBytes = 16 << 10;

    private static readonly HttpClient _client = NewClient(useProxy: true);

    // A proxy of the player's network can't reach this machine's own services.
    private static readonly HttpClient _localClient = NewClient(useProxy: false);

    private readonly CancellationTokenSource _abort = new();

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>How long the whole call may take; 0 waits for ever.</summary>
    public int TimeoutSeconds { get; set; }

    /// <summary>
    /// How long the server may say nothing, before its reply and in the midst of it; 0 waits for ever. A slow line needs this
    /// limit in place of the other.
    /// </summary>
    public int SilenceSeconds { get; init; }

    /// <summary>
    /// Asks for the rest of a file from this byte on. A server that can't do that replies 200 and sends all of it.
    /// </summary>
    public long FirstByte { get; init; }

    /// <summary>
    /// Gets a good reply's body piece by piece as it arrives, with the status. Without it, all is gathered in
    /// <see cref="WebReply.Body"/>.
    /// </summary>
    public Action<int, ReadOnlyMemory<byte>>? TakePiece { get; init; }

    private bool IsPersonal => Headers.Count > 0 || body is not null;

    /// <summary>Whether nobody on the way can read or change what goes to this address.</summary>
    public static bool IsPrivate(Uri address) => address is { Scheme: "https" } or { Scheme: "http", IsLoopback: true };

    public WebCall Send()
    {
        Background.Run(this, Fetch);
        return this;
    }

    public void Abort() => _abort.Cancel();

    internal async Task<WebReply> Fetch(CancellationToken quitting)
    {
        using var cancel = CancellationTokenSource.CreateLinkedTokenSource(quitting, _abort.Token);
        if (TimeoutSeconds > 0) cancel.CancelAfter(TimeSpan.FromSeconds(TimeoutSeconds));

        var address = new Uri(url);
        for (var redirects = 0; ; redirects++)
        {
            var reply = await Ask(address, cancel.Token);
            if (RedirectIn(reply, address) is not { } next) return reply;
            if (redirects == MostRedirects) throw new HttpRequestException("The server redirects without end.");
            if (IsPersonal && next.Authority != address.Authority)
                throw new HttpRequestException("The server redirects to another host, which must not see this request.");

            address = next;
        }
    }

    private static Uri? RedirectIn(WebReply reply, Uri asked) =>
        reply.Status is 301 or 302 or 303 or 307 or 308 && reply.Headers.TryGetValue("Location", out var location)
            ? new Uri(asked, location)
            : null;

    private async Task<WebReply> Ask(Uri address, CancellationToken cancel)
    {
        if (!IsPrivate(address)) throw new HttpRequestException("Requests go over HTTPS, or to this machine.");

        using var request = RequestTo(address);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        WaitAnew(patience);
        var client = address.IsLoopback ? _localClient : _client;
        using var reply = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, patience.Token);
        var headers = reply.Headers.Concat(reply.Content.Headers)
            .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);
        return new WebReply((int)reply.StatusCode, headers, await Gather(reply, patience));
    }

    private HttpRequestMessage RequestTo(Uri address)
    {
        var request = new HttpRequestMessage(method, address);
        if (body is not null) request.Content = new ByteArrayContent(body);
        if (FirstByte > 0) request.Headers.Range = new(FirstByte, null);
        foreach (var (name, value) in Headers)
        {
            if (value.AsSpan().ContainsAny('\r', '\n')) throw new FormatException($"The header {name} holds a line break.");
            if (!request.Headers.TryAddWithoutValidation(name, value))
                request.Content?.Headers.TryAddWithoutValidation(name, value);
        }

        return request;
    }

    /// <summary>The reply's body, as far as <see cref="TakePiece"/> doesn't take it.</summary>
    private async Task<byte[]> Gather(HttpResponseMessage reply, CancellationTokenSource patience)
    {
        using MemoryStream gathered = new();
        await foreach (var piece in Pieces(reply.Content, patience))
        {
            if (TakePiece is not null && reply.IsSuccessStatusCode) TakePiece((int)reply.StatusCode, piece);
            else gathered.Write(piece.Span);

            if (gathered.Length > LargestReply) throw new HttpRequestException("The reply is too large.");
        }

        return gathered.ToArray();
    }

    private async IAsyncEnumerable<ReadOnlyMemory<byte>> Pieces(HttpContent content, CancellationTokenSource patience)
    {
        var buffer = new byte[PieceBytes];
        await using var body = await content.ReadAsStreamAsync(patience.Token);
        while (await body.ReadAsync(buffer, patience.Token) is > 0 and var count)
        {
            WaitAnew(patience);
            yield return buffer.AsMemory(0, count);
        }
    }

    private void WaitAnew(CancellationTokenSource patience)
    {
        if (SilenceSeconds > 0) patience.CancelAfter(TimeSpan.FromSeconds(SilenceSeconds));
    }

    private static HttpClient NewClient(bool useProxy)
    {
        var handler = new SocketsHttpHandler { UseProxy = useProxy, UseCookies = false, AllowAutoRedirect = false };
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }
}
