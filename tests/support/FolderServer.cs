using System.Net;
using System.Net.Sockets;

namespace LanternDrift.Tests;

/// <summary>Offers a folder over HTTP on this machine, as a content server does.</summary>
public sealed class FolderServer : IDisposable
{
    private readonly HttpListener _listener = new();

    public FolderServer(string folder)
    {
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Address = $"http://{probe.LocalEndpoint}/";
        }

        _listener.Prefixes.Add(Address);
        _listener.Start();
        _ = Task.Run(() => Serve(folder));
    }

    public string Address { get; }

    public void Dispose() => _listener.Close();

    private async Task Serve(string folder)
    {
        while (_listener.IsListening)
        {
            var context = await _listener.GetContextAsync();
            var path = folder + context.Request.Url!.LocalPath;
            context.Response.StatusCode = File.Exists(path) ? 200 : 404;
            context.Response.Close(File.Exists(path) ? await File.ReadAllBytesAsync(path) : [], willBlock: true);
        }
    }
}
