namespace LanternDrift.Client;

/// <summary>The picture of the sea chart, with its islands.</summary>
public sealed class UIWorldBG : Component
{
    [Bound] public Box _bg { get; private set; } = null!;

    /// <summary>What lies far behind, until the chart has taken it into a view of its own.</summary>
    [Bound] public Box? _DepthBG { get; set; }

    public UIWorldBlockV2[] _Blocks { get; private set; } = [];

    public Vector2 _Size => _bg.Size * new Vector2(_bg.SceneObject.LocalScale.X, _bg.SceneObject.LocalScale.Y);

    /// <summary>Until the callback returns true.</summary>
    public void ForEachBlock(Func<UIWorldBlockV2, bool>? callback)
    {
        if (callback is null) return;

        foreach (var block in _Blocks)
        {
            if (callback(block)) return;
        }
    }

    protected override void OnCreate() => _Blocks = [.. SceneObject.GetAllInChildren<UIWorldBlockV2>(includeInactive: true)];
}
