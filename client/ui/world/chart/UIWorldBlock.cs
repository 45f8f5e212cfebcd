namespace LanternDrift.Client;

/// <summary>The other kind of block button: it lists the block's stages on the sea chart itself.</summary>
public sealed class UIWorldBlock : Component
{
    [Bound] private int _worldBlockID;
    [Bound] private Button _button = null!;

    /// <summary>Lies over a block that still has stages to clear.</summary>
    [Bound] private SceneObject _mask1 = null!;

    /// <summary>Lies over a block of which nothing is known.</summary>
    [Bound] private SceneObject _mask2 = null!;

    protected override void OnStart()
    {
        _button.Clicked += () => UIWorld.Instance?.ShowBlockInfo(_worldBlockID);

        var block = LogicWorld.Instance.GetBlockInfo(_worldBlockID);
        _mask1.Active = block is { IsPassed: false };
        _mask2.Active = block is null;
    }
}
