namespace LanternDrift.Client;

/// <summary>Sits on every instance that the loader made: counts it by address and releases its template with it.</summary>
public sealed class AutoAssetReleaseInstance : Component, IDisposable
{
    private static readonly Dictionary<string, int> _refCounters = [];

    private IAssetHandle? _Handle;

    /// <summary>The template's address; empty when the instance is not counted.</summary>
    public string _Path { get; private set; } = "";

    public static int GetRefCount(string path) => _refCounters.GetValueOrDefault(path);

    public void Setup(IAssetHandle handle, string? path)
    {
        _Handle = handle;
        _Path = path ?? "";
        if (_Path != "") _refCounters[_Path] = GetRefCount(_Path) + 1;
    }

    public void Release()
    {
        if (_Handle is not { IsValid: true }) return;
        if (GetRefCount(_Path) > 0) _refCounters[_Path]--;
        _Handle.Release();
        _Handle = null;
    }

    void IDisposable.Dispose() => Release();

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _refCounters.Clear();
}
