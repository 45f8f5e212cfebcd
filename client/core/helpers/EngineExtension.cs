namespace LanternDrift.Client;

/// <summary>Shows and hides the object of a component that may be missing.</summary>
public static class EngineExtension
{
    /// <summary>The object's own flag: a parent may still hide it.</summary>
    public static bool IsActive<T>(this T? t) where T : Component => t.IsNotNull() && t.SceneObject.Active;

    public static void SetActive<T>(this T? t, bool active) where T : Component
    {
        if (t.IsNotNull()) t.SceneObject.Active = active;
    }
}
