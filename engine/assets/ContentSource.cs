using System.Text;

namespace LanternDrift.Engine;

/// <summary>Where newer content comes from: a folder, or a server that offers such a folder with its catalog.</summary>
internal sealed class ContentSource(string location)
{
    private const int TimeoutSeconds = 60;

    private bool IsServer => location.Contains("://", StringComparison.Ordinal);

    public async Task<Catalog> FetchCatalog(CancellationToken quitting) =>
        IsServer ? Catalog.Parse(Encoding.UTF8.GetString(await Fetch(Catalog.FileName, quitting))) : Catalog.FromFolder(location);

    public async Task<byte[]> Fetch(string path, CancellationToken quitting)
    {
        if (!IsServer) return await File.ReadAllBytesAsync(Path.Combine(location, path), quitting);

        // The catalog vouches for the files, and only the connection vouches for the catalog.
        if (!WebCall.IsPrivate(new Uri(location)))
            throw new ContentException(location, "content comes over HTTPS, or from this machine");

        var url = $"{location.TrimEnd('/')}/{string.Join('/', path.Split('/').Select(Uri.EscapeDataString))}";
        var reply = await new WebCall(HttpMethod.Get, url) { TimeoutSeconds = TimeoutSeconds }.Fetch(quitting);
        return reply.Status == 200 ? reply.Body : throw new ContentException(path, $"the server answered {reply.Status}");
    }
}
