namespace LanternDrift.Client;

internal static class ToolButtons
{
    /// <summary>Adds a copy of a hidden button, named after its caption. It acts only in a developer build.</summary>
    public static void AddToolButton(this SceneObject parent, Button original, string caption, Action onClick)
    {
        var button = original.Copy(parent);
        button.SceneObject.Name = caption;
        button.SceneObject.GetInChildren<Label>(includeInactive: true)?.Text = caption;
        button.Clicked += () => DevTools.Run(onClick);
        button.SetActive(true);
    }
}
