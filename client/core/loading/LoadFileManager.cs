namespace LanternDrift.Client;

/// <summary>
/// The client's one door to assets. A request waits while the download gate is closed or too many loads run; a higher
/// priority goes first. <c>int.MaxValue</c> never waits, and <c>int.MinValue</c> always waits for another load's end.
/// </summary>
public static partial class LoadFileManager
{
    private static readonly Dictionary<string, Operation> _asyncLoadScene = [];

    /// <summary>The owner or parent of each request that is under way.</summary>
    private static readonly List<SceneObject> _expecting = [];

    /// <param name="owner">
    /// Keeps the asset until it is destroyed or gets another. If it is destroyed before, nothing is delivered.
    /// Without an owner the asset stays for the whole run, except a <see cref="PlainFile"/>.
    /// </param>
    public static OnFinishEvent<T> Load<T>(string file, SceneObject? owner = null, int priority = 0) where T : class, IAsset<T>
    {
        var onFinish = OnFinishEvent<T>.New();
        if (owner.IsNull()) owner = null;
        if (owner is not null) _expecting.Add(owner);
        if (MustWait(priority, passesCap: false)) AddQueue(StartUnlessAbandoned, priority);
        else StartLoad(file, owner, onFinish, counted: priority != int.MaxValue);
        return onFinish;

        bool StartUnlessAbandoned()
        {
            if (owner is { IsDestroyed: true }) return false;

            StartLoad(file, owner, onFinish, counted: true);
            return true;
        }
    }

    /// <summary>Makes an instance of a template and delivers its object, or its component of that type.</summary>
    public static OnFinishEvent<T> LoadAndInstantiate<T>(string file, SceneObject? parent = null, int priority = 0)
        where T : EngineObject => RequestInstance<T>(file, parent, null, priority);

    public static OnFinishEvent<T> LoadAndInstantiate<T>(
        string file, Vector3 pos, Quaternion rot, SceneObject? parent = null, int priority = 0)
        where T : EngineObject => RequestInstance<T>(file, parent, (pos, rot), priority);

    /// <summary>Replaces the open scene and delivers the new one's name. The game switches through <c>SceneManager</c>.</summary>
    public static OnFinishEvent<string> LoadScene(string path)
    {
        var onFinish = OnFinishEvent<string>.New();
        _asyncLoadScene.Remove(path);
        if (_isDownloadFinish) Start();
        else AddQueue(Start, int.MaxValue);
        return onFinish;

        bool Start()
        {
            var load = _asyncLoadScene[path] = Scenes.Load(path);
            load.WhenDone(() => onFinish.Invoke(load.Succeeded ? Scenes.ActiveName : null));
            return true;
        }
    }

    /// <summary>Whether an asset or an instance is on its way to that object, or to one inside it.</summary>
    public static bool IsExpectedIn(SceneObject place)
    {
        _expecting.RemoveAll(static owner => owner.IsDestroyed);
        return _expecting.Exists(owner => owner.IsInside(place));
    }

    public static float GetLoadScenePercentComplete(string path) => _asyncLoadScene.GetValueOrDefault(path)?.Progress ?? 0;

    private static void StartLoad<T>(string file, SceneObject? owner, OnFinishEvent<T> onFinish, bool counted)
        where T : class, IAsset<T>
    {
        var handle = Assets.Load<T>(file);
        Follow(handle, owner, counted, () =>
        {
            if (owner is { IsDestroyed: true })
            {
                handle.Release();
                return;
            }

            if (handle.Succeeded) owner?.GetOrAdd<AutoAssetRelease>().Setup(handle);
            Deliver(onFinish, handle.Result);
            if (handle.Result is null or PlainFile) handle.Release();
        });
    }

    private static OnFinishEvent<T> RequestInstance<T>(
        string file, SceneObject? parent, (Vector3, Quaternion)? place, int priority)
        where T : EngineObject
    {
        var onFinish = OnFinishEvent<T>.New();
        if (parent.IsNull()) parent = null;
        if (parent is not null) _expecting.Add(parent);
        var inMemory = AutoAssetReleaseInstance.GetRefCount(file) > 0;
        if (MustWait(priority, passesCap: inMemory)) AddQueue(() => Start(counted: true), priority);
        else Start(counted: priority != int.MaxValue && !inMemory);
        return onFinish;

        bool Start(bool counted)
        {
            if (typeof(T) != typeof(SceneObject) && !typeof(T).IsAssignableTo(typeof(Component)))
            {
                Log.Error($"LoadAndInstantiate() Type Only SceneObject or Component : {file}");
                return false;
            }

            var handle = Assets.Instantiate(file, parent, place);
            Follow(handle, parent, counted, () => Deliver(onFinish, TakeInstance<T>(handle, file, parent)));
            return true;
        }
    }

    private static T? TakeInstance<T>(AssetHandle<SceneObject> handle, string file, SceneObject? parent) where T : EngineObject
    {
        var instance = handle.Result;
        if (instance.IsNull())
        {
            handle.Release();
            Log.Warn($"LoadAndInstantiate did not succeed {file}");
            return null;
        }

        instance.Add<AutoAssetReleaseInstance>().Setup(handle, file);
        if (parent is { IsDestroyed: true }) Log.Warn($"LoadAndInstantiate parent is destroyed {file}");
        else if ((instance as T ?? instance.Get<T>()) is { } wanted) return wanted;
        else Log.Warn($"LoadAndInstantiate found no {typeof(T).Name} on {file}");

        BrokenSign.Discard(instance);
        return null;
    }

    private static void Deliver<T>(OnFinishEvent<T> onFinish, T? result) where T : class
    {
        onFinish.Invoke(result);
        OnFinishEvent<T>.Delete(onFinish);
    }
}
