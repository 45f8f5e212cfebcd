namespace LanternDrift.Engine;

/// <summary>One use of an asset. The asset stays loaded until every use is released.</summary>
public interface IAssetHandle
{
    /// <summary>False once it is released.</summary>
    bool IsValid { get; }

    /// <summary>Harmless a second time. An instance that was made from a template is not destroyed by this.</summary>
    void Release();
}

public sealed class AssetHandle<T> : Operation<T>, IAssetHandle
{
    private LoadedAsset? _held;

    public bool IsValid { get; private set; } = true;

    public void Release()
    {
        IsValid = false;
        if (_held is not null) _held.Uses--;
        _held = null;
    }

    internal object Hold(LoadedAsset loaded)
    {
        if (IsValid) (_held = loaded).Uses++;
        return loaded.Asset;
    }
}

internal sealed class LoadedAsset(object asset)
{
    public object Asset { get; } = asset;

    public int Uses { get; set; }

    /// <summary>It was given out without a handle, so nobody will tell when it is no longer needed.</summary>
    public bool IsKept { get; set; }
}
