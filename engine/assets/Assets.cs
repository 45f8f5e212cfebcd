using System.Diagnostics.CodeAnalysis;

namespace LanternDrift.Engine;

/// <summary>Gives out assets by address. Each is read once and shared until nobody uses it any more.</summary>
public static class Assets
{
    private static readonly Dictionary<(string Address, Type Kind), LoadedAsset> _loaded = [];
    private static readonly List<object> _outdated = [];
    private static readonly HashSet<(string Address, Type Kind)> _beingRead = [];

    /// <summary>Where the files come from: the catalog, the download groups and their cache.</summary>
    public static ContentStore Store { get; private set; } = null!;

    public static bool Exists(string address) => Store.Catalog.Find(address) is not null;

    /// <summary>Reads the asset on the spot and keeps it for the rest of the run.</summary>
    /// <exception cref="ContentException">It is unknown, not downloaded or broken.</exception>
    public static T Get<T>(string address) where T : class, IAsset<T>
    {
        var loaded = Read<T>(address);
        loaded.IsKept = true;
        return (T)loaded.Asset;
    }

    /// <summary>Reads the asset at the beginning of the next frame. Release the handle when it is no longer shown.</summary>
    public static AssetHandle<T> Load<T>(string address) where T : class, IAsset<T>
    {
        var handle = new AssetHandle<T>();
        GameLoop.Post(() => handle.Finish(Attempt(address, () => handle.Result = (T)handle.Hold(Read<T>(address)))));
        return handle;
    }

    /// <summary>
    /// Copies the template at the beginning of the next frame, in the parent's local space or at a place in the world.
    /// If the parent has gone by then, the instance stands at the scene's root.
    /// </summary>
    public static AssetHandle<SceneObject> Instantiate(
        string address, SceneObject? parent = null, (Vector3, Quaternion)? place = null)
    {
        var handle = new AssetHandle<SceneObject>();
        GameLoop.Post(() => handle.Finish(Attempt(address, () =>
            handle.Result = ((Template)handle.Hold(Read<Template>(address))).Instantiate(parent, place))));
        return handle;
    }

    /// <summary>Forgets the assets whose handles are all released.</summary>
    public static Operation UnloadUnused()
    {
        var operation = new Operation();
        GameLoop.Post(() =>
        {
            foreach (var (key, loaded) in _loaded)
            {
                if (loaded is { Uses: 0, IsKept: false } && _loaded.Remove(key)) (loaded.Asset as IDisposable)?.Dispose();
            }

            operation.Finish();
        });
        return operation;
    }

    internal static bool TryGet<T>(string address, [NotNullWhen(true)] out T? asset, out string? error) where T : class, IAsset<T>
    {
        T? found = null;
        error = Attempt(address, () => found = (T)Read<T>(address).Asset);
        return (asset = found) is not null;
    }

    internal static void Begin(string contentFolder) => Store = new ContentStore(contentFolder, Folders.Cache);

    /// <summary>New content has arrived. What was given out stays usable, but everything is read anew from here on.</summary>
    internal static void ReadAnew()
    {
        _outdated.AddRange(_loaded.Values.Select(loaded => loaded.Asset));
        _loaded.Clear();
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void UnloadAll()
    {
        ReadAnew();
        foreach (var asset in _outdated)
            (asset as IDisposable)?.Dispose();

        _outdated.Clear();
    }

    /// <summary>
    /// The reason why it failed, or null. Whether an unknown address is worth a log line only the caller knows.
    /// </summary>
    private static string? Attempt(string address, Action load)
    {
        if (!Exists(address)) return $"{address}: not in the catalog";
        try
        {
            load();
            return null;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return exception.Message;
        }
    }

    private static LoadedAsset Read<T>(string address) where T : class, IAsset<T>
    {
        var key = (address, typeof(T));
        if (_loaded.TryGetValue(key, out var loaded)) return loaded;
        if (!_beingRead.Add(key)) throw new ContentException(address, "it needs itself to be read");
        try
        {
            return _loaded[key] = new LoadedAsset(T.Read(Store.Read(address)));
        }
        finally
        {
            _beingRead.Remove(key);
        }
    }
}
