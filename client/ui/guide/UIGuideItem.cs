namespace LanternDrift.Client;

/// <summary>Marks an object that a tutorial may point at by its name.</summary>
public sealed class UIGuideItem : Component
{
    /// <summary>For an object whose name comes from a table.</summary>
    public static void Mark(SceneObject target, string name)
    {
        target.Name = name;
        target.GetOrAdd<UIGuideItem>();
    }
}
