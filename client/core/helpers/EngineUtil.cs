namespace LanternDrift.Client;

public static class EngineUtil
{
    /// <summary>A descendant of that name. An object's own children are all compared before any of theirs.</summary>
    public static SceneObject? FindDeepChild(SceneObject aParent, string aName) =>
        aParent.Children.FirstOrDefault(child => child.Name == aName)
        ?? aParent.Children.Select(child => FindDeepChild(child, aName)).FirstOrDefault(found => found is not null);

    /// <summary>Sets the layer of everything below the object, but not its own.</summary>
    public static void ChangeLayerDeepChild(SceneObject aParent, int LayerID) =>
        aParent.ForEachChild(child => { child.Layer = LayerID; });
}
