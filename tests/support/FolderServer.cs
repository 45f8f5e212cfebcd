/*
 * Serves files from a folder on a free loopback port, one request at a time, and can ignore ranges
 * or break off to imitate a poor connection. The constructor starts Serve in the background; it
 * answers through Send or Refuse until Dispose closes the listener.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace LanternDrift.Tests;

/// <summary>Offers a folder over HTTP on this machine, as a content server does.</summary>
public sealed class FolderServer : IDisposable
{
    private readonly HttpListener _listener = new();

    public FolderServer(string folder)
    {
        // Port 0 lets the system choose a free port. The probe must let go of it before the
        // listener can bind.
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

    /// <summary>Whether it can begin in the midst of a file.</summary>
    public bool KnowsRanges { get; set; } = true;

    /// <summary>The connection breaks after so many bytes of a file.</summary>
    public int BreaksAfter { get; set; } = int.MaxValue;

    /// <summary>The bytes of files that have been sent.</summary>
    public int Sent { get; set; }

    /// <summary>
    /// Also ends the pending wait in Serve with an exception, which nobody observes.
    /// </summary>
    public void Dispose() => _listener.Close();

    private async Task Serve(string folder)
    {
        while (_listener.IsListening)
        {
            var context = await _listener.GetContextAsync();
            // LocalPath begins with a slash, so Path.Combine would drop the folder.
            var path = folder + context.Request.Url!.LocalPath;
            if (File.Exists(path)) Send(await File.ReadAllBytesAsync(path), context);
            else Refuse(context.Response);
        }
    }

    private static void Refuse(HttpListenerResponse response)
    {
        response.StatusCode = (int)HttpStatusCode.NotFound;
        response.Close();
    }

    private void Send(byte[] file, HttpListenerContext context)
    {
        var range = KnowsRanges ? context.Request.Headers["Range"] : null;
        // "bytes=100-" splits into "bytes", "100" and an empty part. Only the start is used; an
        // end is ignored.
        var first = range is null ? 0 : int.Parse(range.Split('=', '-')[1], CultureInfo.InvariantCulture);
        var count = Math.Min(file.Length - first, BreaksAfter);
        var response = context.Response;
        response.StatusCode = (int)(range is null ? HttpStatusCode.OK : HttpStatusCode.PartialContent);
        // Promises all that remains, even if less is sent. With 1000 bytes, a start of 100 and
        // BreaksAfter 300, it promises 900, sends 300 and aborts.
        response.ContentLength64 = file.Length - first;
        response.OutputStream.Write(file, first, count);
        Sent += count;
        if (count == response.ContentLength64) response.Close();
        else response.Abort();
    }
}
