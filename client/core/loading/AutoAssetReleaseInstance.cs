namespace LanternDrift.Client;

/// <summary>Sits on every instance that the loader made: counts it by address and releases its template with it.</summary>
public sealed class AutoAssetReleaseInstance : Component, IDisposable
{
    private static readonly Dictionary<string, RefCounter> _refCounters = [];

    private IAssetHandle? _Handle;

    /// <summary>Null when the instance is not counted.</summary>
    private RefCounter? _refCounter;

    /// <summary>The template's address; empty when the instance is not counted.</summary>
    public string _Path => _refCounter?._Path ?? "";

    public static int GetRefCount(string path) => _refCounters.GetValueOrDefault(path)?._Counter ?? 0;

    public void Setup(IAssetHandle handle, string? path)
    {
        _Handle = handle;
        if (string.IsNullOrEmpty(path)) return;

        if (!_refCounters.TryGetValue(path, out _refCounter)) _refCounters[path] = _refCounter = new RefCounter(path);
        _refCounter._Counter++;
    }

    public void Release()
    {
        if (_Handle is not { IsValid: true }) return;
        if (_refCounter is { _Counter: > 0 }) _refCounter._Counter--;
        _Handle.Release();
        _Handle = null;
    }

    void IDisposable.Dispose() => Release();

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _refCounters.Clear();

    /// <summary>How many instances of one template live.</summary>
    public sealed class RefCounter(string path)
    {
        public string _Path => path;

        public int _Counter { get; set; }
    }
}
