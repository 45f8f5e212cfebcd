namespace LanternDrift.Client;

/// <summary>Holds the asset that was last loaded for its object, and releases it with the object.</summary>
public sealed class AutoAssetRelease : Component, IDisposable
{
    private IAssetHandle? _Handle;

    public void Setup(IAssetHandle handle)
    {
        _Handle?.Release();
        _Handle = handle;
    }

    void IDisposable.Dispose() => _Handle?.Release();
}
