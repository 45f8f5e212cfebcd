using System.Net;
using System.Text;

namespace LanternDrift.Engine;

/// <summary>Where newer content comes from: a folder, or a server that offers such a folder with its catalog.</summary>
internal sealed class ContentSource(string location)
{
    /// <summary>However long a file takes on a slow line, something of it arrives within this time.</summary>
    private const int MostSilentSeconds = 15;

    public bool IsServer => location.Contains("://", StringComparison.Ordinal);

    /// <exception cref="HttpRequestException">The server is out of reach, or has no catalog to give.</exception>
    public async Task<Catalog> FetchCatalog(CancellationToken quitting)
    {
        if (!IsServer) return Catalog.FromFolder(location);

        var reply = await CallFor(Catalog.FileName).Fetch(quitting);
        Check(Catalog.FileName, reply.Status);
        return Catalog.Parse(Encoding.UTF8.GetString(reply.Body));
    }

    /// <summary>Completes a file whose beginning may have arrived in an earlier try.</summary>
    /// <param name="arrived">Called after each piece.</param>
    public async Task Fetch(CatalogFile file, Stream part, Action arrived, CancellationToken quitting)
    {
        if (!IsServer)
        {
            part.SetLength(0);
            await using var original = File.OpenRead(Path.Combine(location, file.Path));
            await original.CopyToAsync(part, quitting);
            arrived();
            return;
        }

        var firstByte = part.Seek(0, SeekOrigin.End);
        var reply = await CallFor(file.Path, firstByte, Take).Fetch(quitting);
        Check(file.Path, reply.Status);

        void Take(int status, ReadOnlyMemory<byte> piece)
        {
            var beginsAnew = status == (int)HttpStatusCode.OK && firstByte > 0;
            if (beginsAnew)
            {
                part.SetLength(0);
                firstByte = 0;
            }

            part.Write(piece.Span);
            if (part.Length > file.Size) throw new ContentException(file.Path, "more arrives than the catalog lists");

            arrived();
        }
    }

    private static void Check(string path, int status)
    {
        if (status is not ((int)HttpStatusCode.OK or (int)HttpStatusCode.PartialContent))
            throw new HttpRequestException($"{path}: the server answered {status}");
    }

    private WebCall CallFor(string path, long firstByte = 0, Action<int, ReadOnlyMemory<byte>>? take = null)
    {
        // The catalog vouches for the files, and only the connection vouches for the catalog.
        if (!WebCall.IsPrivate(new Uri(location)))
            throw new ContentException(location, "content comes over HTTPS, or from this machine");

        var url = $"{location.TrimEnd('/')}/{string.Join('/', path.Split('/').Select(Uri.EscapeDataString))}";
        return new WebCall(HttpMethod.Get, url) { SilenceSeconds = MostSilentSeconds, FirstByte = firstByte, TakePiece = take };
    }
}
