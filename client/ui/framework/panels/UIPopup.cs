namespace LanternDrift.Client;

/// <summary>
/// The visible part of a panel that comes and goes with a motion; the style "popup" sets it up. The panel closes at
/// once as any other does, and this part stays behind on the canvas, untouchable, until its animator has faded it out.
/// </summary>
[Needs(typeof(WidgetGroup))]
public sealed class UIPopup : Component
{
    private bool _staysInPanel;

    /// <summary>For a window inside a screen: fades it out and hides it. Activating its object shows it again.</summary>
    public void Dismiss()
    {
        _staysInPanel = true;
        SceneObject.Get<Animator>()!.SetTrigger("Close");
    }

    /// <summary>For the animator, at the end of its state "Close".</summary>
    public void OnGone()
    {
        if (_staysInPanel) SceneObject.Active = false;
        else SceneObject.Destroy();
    }

    internal void Outlive(SceneObject panel)
    {
        if (SceneObject.Get<Animator>() is not { IsRunning: true } animator || panel.Parent is null) return;
        _staysInPanel = false;
        SceneObject.SetParent(panel.Parent);
        SceneObject.SiblingIndex = panel.SiblingIndex;
        SceneObject.Get<WidgetGroup>()!.BlocksPointer = false;
        animator.SetTrigger("Close");
    }
}
