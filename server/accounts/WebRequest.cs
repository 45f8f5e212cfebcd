using System.Buffers;
using System.Collections.Specialized;
using System.Globalization;
using System.Net;
using System.Text;

namespace LanternDrift.Server;

/// <summary>
/// A request over HTTP, as far as two calls and two pages need it. Each connection brings one, and its answer ends it.
/// <see cref="HttpListener"/> can't take a free port, and its limits and refusals differ from system to system.
/// </summary>
internal sealed class WebRequest
{
    private const int LongestHead = 16 * 1024;
    private const int LongestBody = 16 * 1024;

    private static readonly SearchValues<char> _lettersOfNames =
        SearchValues.Create("-_0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz");

    private WebRequest(string method, string path, NameValueCollection headers, byte[] body)
    {
        Method = method;
        Path = path;
        Headers = headers;
        Body = body;
    }

    public string Method { get; }

    /// <summary>Without the query.</summary>
    public string Path { get; }

    public NameValueCollection Headers { get; }

    public byte[] Body { get; }

    /// <summary>Without a request the status says what is wrong with it.</summary>
    public static async Task<(HttpStatusCode Status, WebRequest? Request)> Read(Stream stream, CancellationToken patience)
    {
        var buffer = new byte[LongestHead];
        var filled = 0;
        int headLength;
        while ((headLength = buffer.AsSpan(0, filled).IndexOf("\r\n\r\n"u8)) < 0)
        {
            if (filled == buffer.Length) return (HttpStatusCode.RequestHeaderFieldsTooLarge, null);

            var read = await stream.ReadAsync(buffer.AsMemory(filled), patience);
            if (read == 0) return (HttpStatusCode.BadRequest, null);
            filled += read;
        }

        var lines = Encoding.Latin1.GetString(buffer, 0, headLength).Split("\r\n");
        if (lines[0].Split(' ') is not [var method, ['/', ..] target, "HTTP/1.1" or "HTTP/1.0"])
            return (HttpStatusCode.BadRequest, null);

        if (ReadHeaders(lines.AsSpan(1)) is not { } headers) return (HttpStatusCode.BadRequest, null);

        // Only a length tells for certain where a body ends.
        if (headers["Transfer-Encoding"] is not null) return (HttpStatusCode.LengthRequired, null);
        var length = headers["Content-Length"] ?? "0";
        if (!ulong.TryParse(length, NumberStyles.None, CultureInfo.InvariantCulture, out var bodyLength))
            return (HttpStatusCode.BadRequest, null);
        if (bodyLength > LongestBody) return (HttpStatusCode.RequestEntityTooLarge, null);

        var bodyStart = headLength + "\r\n\r\n".Length;
        var body = new byte[bodyLength];
        var arrived = Math.Min(filled - bodyStart, body.Length);
        buffer.AsSpan(bodyStart, arrived).CopyTo(body);
        await stream.ReadExactlyAsync(body.AsMemory(arrived), patience);
        return (HttpStatusCode.OK, new WebRequest(method, target.Split('?')[0], headers, body));
    }

    public static async Task Answer(
        Stream stream, HttpStatusCode status, string contentType, string text, CancellationToken patience)
    {
        var body = Encoding.UTF8.GetBytes(text);
        var head = $"HTTP/1.1 {(int)status} {status}\r\n"
            + $"Content-Type: {contentType}\r\n"
            + $"Content-Length: {body.Length}\r\n"
            + "Connection: close\r\n\r\n";
        await stream.WriteAsync((byte[])[.. Encoding.ASCII.GetBytes(head), .. body], patience);
    }

    /// <summary>Null when a line is no header, or when one comes twice: two readers could then disagree about it.</summary>
    private static NameValueCollection? ReadHeaders(ReadOnlySpan<string> lines)
    {
        NameValueCollection headers = [];
        foreach (var line in lines)
        {
            var colon = line.IndexOf(':');
            if (colon <= 0 || line.AsSpan(0, colon).ContainsAnyExcept(_lettersOfNames)) return null;

            var name = line[..colon];
            if (headers[name] is not null) return null;
            headers[name] = line[(colon + 1)..].Trim();
        }

        return headers;
    }
}
