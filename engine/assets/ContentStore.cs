using LanternDrift.Records;

namespace LanternDrift.Engine;

/// <summary>
/// The files behind the addresses. The game comes with all its content. When the setting "content.source" names a
/// folder or a server, that source's catalog decides over the labelled files, and those that differ are downloaded.
/// </summary>
public sealed class ContentStore
{
    private readonly string _folder;
    private readonly Catalog _shipped;
    private readonly ContentCache _cache;
    private Catalog? _sourceCatalog;

    internal ContentStore(string folder, string cacheFolder)
    {
        _folder = folder;
        _cache = new ContentCache(cacheFolder);
        _shipped = Catalog.FromFolder(folder);
        Catalog = _shipped;
    }

    /// <summary>All files of the group with this label are here now, as the source has them.</summary>
    public event Action<string>? Downloaded;

    public Catalog Catalog { get; private set; }

    /// <summary>Whether the downloads that start from now on are kept compressed.</summary>
    public bool CompressCache { get; set; } = true;

    /// <summary>Read anew each time: the game's start hooks may fill it in after the store is made.</summary>
    private static string SourceLocation => Settings.Get("content.source");

    private static ContentSource Source => new(SourceLocation);

    /// <summary>The sources whose catalog is not the one in use: the one there is, or none.</summary>
    public Operation<IReadOnlyList<string>> CheckCatalogs()
    {
        var operation = new Operation<IReadOnlyList<string>>();
        Background.Run(operation, FindNewCatalogs);
        return operation;
    }

    /// <summary>The same as <see cref="CheckCatalogs"/>, but the frame stands still meanwhile; a failure throws.</summary>
    public IReadOnlyList<string> CheckCatalogsNow() => Task.Run(() => FindNewCatalogs(default)).GetAwaiter().GetResult();

    /// <summary>Takes the source's present catalog into use.</summary>
    public Operation UpdateCatalogs() => WithCatalog(fetchAnew: true, (_, _, _) => Task.FromResult(true));

    /// <summary>The bytes of a group that aren't here yet.</summary>
    public Operation<long> GetDownloadSize(string label) =>
        WithCatalog(fetchAnew: false, (catalog, _, _) => Task.FromResult(Missing(catalog, label).Sum(file => file.Size)));

    /// <summary>
    /// Fetches what is missing of a group, and gives the number of bytes. A second try goes on where the first failed.
    /// </summary>
    public Operation<long> Download(string label)
    {
        var compress = CompressCache;
        var download = WithCatalog(fetchAnew: false, async (catalog, operation, quitting) =>
        {
            var missing = Missing(catalog, label);
            var done = 0L;
            var total = missing.Sum(file => file.Size);
            foreach (var file in missing)
            {
                await Fetch(file, compress, bytes => operation.Progress = (float)(done + bytes) / total, quitting);
                done += file.Size;
            }

            if (SourceLocation != "" && IsComplete(catalog)) _cache.KeepCatalog(SourceLocation, catalog);
            return total;
        });
        download.WhenDone(() =>
        {
            if (download.Succeeded && SourceLocation != "") Downloaded?.Invoke(label);
        });
        return download;
    }

    /// <summary>The files of a group that has been downloaded.</summary>
    public List<(string Path, byte[] Bytes)> ReadGroup(string label) =>
        [.. Catalog.FilesOf(label).Select(file => (file.Path, Read(file.Path).Bytes))];

    internal AssetFile Read(string address)
    {
        var (_, file, fragment) = Catalog.Find(address) ?? throw new ContentException(address, "not in the catalog");
        try
        {
            var shipped = Path.Combine(_folder, file.Path);
            var bytes = IsShipped(file) ? HeldFile.Insist(() => File.ReadAllBytes(shipped)) : _cache.Read(file);
            return new AssetFile(
                address, file.Path, fragment, bytes ?? throw new ContentException(address, "not downloaded yet"));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new ContentException(file.Path, exception.Message);
        }
    }

    /// <param name="arrived">Gets the number of the file's bytes that are here.</param>
    private async Task Fetch(CatalogFile file, bool compress, Action<long> arrived, CancellationToken quitting)
    {
        await using (var part = _cache.OpenPart(file))
        {
            if (part.Length > file.Size) part.SetLength(0);
            if (part.Length < file.Size) await Source.Fetch(file, part, () => arrived(part.Length), quitting);
        }

        _cache.CompletePart(file, compress);
    }

    /// <summary>The source's catalog, or while it is out of reach the last one whose files are all here.</summary>
    private async Task<Catalog> FetchCatalogOrGoOn(CancellationToken quitting)
    {
        try
        {
            return await Source.FetchCatalog(quitting);
        }
        catch (Exception exception) when (IsOutOfReach(exception) && !quitting.IsCancellationRequested)
        {
            Log.Warn($"The content source is out of reach, so the game goes on with what is here. {exception.Message}");
            return _cache.ReadCatalog(SourceLocation) is { } kept && IsComplete(kept) ? kept : _shipped;
        }
    }

    private bool IsComplete(Catalog catalog) =>
        catalog.Entries.Select(entry => entry.File).Where(file => file.Label != "").DistinctBy(file => file.Path).All(IsHere);

    private bool IsHere(CatalogFile file) => IsShipped(file) || _cache.Read(file) is not null;

    /// <summary>No connection, no answer in time, a server without a catalog. A catalog that is wrong is none of these.</summary>
    private static bool IsOutOfReach(Exception exception) =>
        Source.IsServer && exception is (HttpRequestException or IOException or OperationCanceledException);

    /// <summary>Whether the same file came with the game.</summary>
    private bool IsShipped(CatalogFile file)
    {
        // The address of a picture may be another file's second name.
        if (_shipped.Find(file.Path)?.File is not { } own || own.Path != file.Path) return false;

        return own == file || own.Sha256 == file.Sha256;
    }

    private List<CatalogFile> Missing(Catalog catalog, string label) =>
        [.. catalog.FilesOf(label).Where(file => !IsHere(file))];

    private async Task<IReadOnlyList<string>> FindNewCatalogs(CancellationToken quitting) =>
        SourceLocation == "" || (await Source.FetchCatalog(quitting)).ToString() == _sourceCatalog?.ToString()
            ? []
            : [SourceLocation];

    /// <summary>Does the work on a worker thread, with the source's catalog, which is fetched first if need be.</summary>
    private Operation<T> WithCatalog<T>(bool fetchAnew, Func<Catalog, Operation, CancellationToken, Task<T>> work)
    {
        var operation = new Operation<T>();
        var present = Catalog;
        var mustFetch = SourceLocation != "" && (fetchAnew || _sourceCatalog is null);
        (Catalog Source, Catalog Merged)? fetched = null;

        // First in line, so that the caller's own callbacks already see the new catalog.
        operation.WhenDone(() =>
        {
            if (operation.Succeeded && fetched is var (source, merged)) Use(source, merged);
        });
        Background.Run(operation, async quitting =>
        {
            if (mustFetch)
            {
                var source = fetchAnew ? await Source.FetchCatalog(quitting) : await FetchCatalogOrGoOn(quitting);
                fetched = (source, MergedWith(source));
            }

            return await work(fetched?.Merged ?? present, operation, quitting);
        });
        return operation;
    }

    /// <summary>The source decides over the labelled files only. What is built in stays as it came with the game.</summary>
    private Catalog MergedWith(Catalog source)
    {
        var builtIn = _shipped.Entries.Where(entry => entry.File.Label == "");
        var labelled = source.Entries.Where(entry => entry.File.Label != "");
        return new Catalog(builtIn.Concat(labelled));
    }

    private void Use(Catalog source, Catalog merged)
    {
        _sourceCatalog = source;
        Catalog = merged;
        Assets.ReadAnew();
    }
}
