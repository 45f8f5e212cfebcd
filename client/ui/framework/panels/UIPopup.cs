namespace LanternDrift.Client;

/// <summary>
/// The visible part of a panel that comes and goes with a motion; the style "popup" sets it up. The panel closes at
/// once as any other does, and this part stays behind on the canvas, untouchable, until its animator has faded it out.
/// </summary>
[Needs(typeof(WidgetGroup))]
public sealed class UIPopup : Component
{
    /// <summary>For the animator, at the end of its state "Close".</summary>
    public void OnGone() => SceneObject.Destroy();

    internal void Outlive(SceneObject panel)
    {
        if (SceneObject.Get<Animator>() is not { IsRunning: true } animator || panel.Parent is null) return;
        SceneObject.SetParent(panel.Parent);
        SceneObject.SiblingIndex = panel.SiblingIndex;
        SceneObject.Get<WidgetGroup>()!.BlocksPointer = false;
        animator.SetTrigger("Close");
    }
}
