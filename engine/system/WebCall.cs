namespace LanternDrift.Engine;

/// <summary>What a server answered, whatever its status.</summary>
public sealed record WebReply(int Status, IReadOnlyDictionary<string, string> Headers, byte[] Body);

/// <summary>
/// One HTTP request that a routine can wait for. It fails when no reply comes: no connection, a time-out, an abort.
/// </summary>
public sealed class WebCall(HttpMethod method, string url, byte[]? body = null) : Operation<WebReply>
{
    private const int LargestReply = 64 << 20;

    private static readonly HttpClient _client = NewClient(useProxy: true);

    // A proxy of the player's network can't reach this machine's own services.
    private static readonly HttpClient _localClient = NewClient(useProxy: false);

    private readonly CancellationTokenSource _abort = new();

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>0 waits for ever.</summary>
    public int TimeoutSeconds { get; set; }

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

        using var request = new HttpRequestMessage(method, url) { Content = body is null ? null : new ByteArrayContent(body) };
        foreach (var (name, value) in Headers)
        {
            if (value.AsSpan().ContainsAny('\r', '\n')) throw new FormatException($"The header {name} holds a line break.");
            if (!request.Headers.TryAddWithoutValidation(name, value))
                request.Content?.Headers.TryAddWithoutValidation(name, value);
        }

        var client = request.RequestUri is { IsAbsoluteUri: true, IsLoopback: true } ? _localClient : _client;
        using var reply = await client.SendAsync(request, cancel.Token);
        var headers = reply.Headers.Concat(reply.Content.Headers)
            .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);
        return new WebReply((int)reply.StatusCode, headers, await reply.Content.ReadAsByteArrayAsync(cancel.Token));
    }

    private static HttpClient NewClient(bool useProxy) => new(new SocketsHttpHandler { UseProxy = useProxy, UseCookies = false })
    {
        Timeout = Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = LargestReply,
    };
}
