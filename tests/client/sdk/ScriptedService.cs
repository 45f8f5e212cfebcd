using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

/// <summary>An HTTP service that gives the answers the local server never would, in turn, and keeps what it was asked.</summary>
public sealed class ScriptedService : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    /// <param name="answers">The body of a redirect is where it leads.</param>
    public ScriptedService(params (int Status, string Body)[] answers)
    {
        _listener.Start();
        Task.Run(async () =>
        {
            foreach (var answer in answers)
                await Answer(answer.Status, answer.Body);

            _listener.Stop();
        });
        Address = $"http://{_listener.LocalEndpoint}";
    }

    public string Address { get; }

    /// <summary>Each request as it came: first line, headers and body, between line feeds.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    public void Dispose() => _listener.Dispose();

    private async Task Answer(int status, string body)
    {
        using var client = await _listener.AcceptTcpClientAsync();
        using var reader = new StreamReader(client.GetStream(), Encoding.Latin1);
        var request = "";
        var content = Array.Empty<char>();
        while (await reader.ReadLineAsync() is { Length: > 0 } line)
        {
            request += $"{line}\n";
            if (line.Split(": ") is ["Content-Length", var length]) content = new char[int.Parse(length)];
        }

        if (content.Length > 0) await reader.ReadBlockAsync(content);
        Requests.Enqueue(request + new string(content));
        var size = Encoding.UTF8.GetByteCount(body);
        var location = status == 302 ? $"Location: {body}\r\n" : "";
        var reply = $"HTTP/1.1 {status} X\r\n{location}Connection: close\r\nContent-Length: {size}\r\n\r\n{body}";
        await client.GetStream().WriteAsync(Encoding.UTF8.GetBytes(reply));
    }
}
