namespace LanternDrift.Client;

/// <summary>Runs callbacks once, when its object is hidden or destroyed.</summary>
public sealed class OnDisableEvent : Component
{
    private Action? _onDisable;

    /// <summary>Does nothing for an object that doesn't show.</summary>
    public static void Set(SceneObject? obj, Action? callback)
    {
        if (callback is null || obj is not { IsActiveInHierarchy: true }) return;

        // One that has run stays until the end of the frame, and would take a new callback with it.
        var waiting = obj.Components.OfType<OnDisableEvent>().FirstOrDefault(each => each._onDisable is not null);
        waiting ??= obj.Add<OnDisableEvent>();
        waiting._onDisable += callback;
    }

    protected override void OnDisable()
    {
        Destroy();
        ActionTool.DoOnce(ref _onDisable);
    }
}
