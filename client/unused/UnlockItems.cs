namespace LanternDrift.Client;

/// <summary>Something on a screen that waits for an unlock condition.</summary>
public abstract class BaseUnlockItem
{
    /// <summary>The button that lies over it while it is locked; without one, the default cover does.</summary>
    [Bound] public SceneObject? CoverPrefab { get; set; }
}

public sealed class SelectableUnlockItem : BaseUnlockItem
{
    [Bound] public Control? SelectableObj { get; set; }
}

public sealed class GraphicUnlockItem : BaseUnlockItem
{
    [Bound] public Graphic? GraphicObj { get; set; }
}
