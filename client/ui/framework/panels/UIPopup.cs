namespace LanternDrift.Client;

/// <summary>
/// The visible part of a panel that comes and goes with a motion; the style "popup" sets it up. The panel closes at
/// once as any other does, and this part stays behind on the canvas, untouchable, until its animator has faded it out.
/// </summary>
[Needs(typeof(WidgetGroup))]
public sealed class UIPopup : Component
{
    /// <summary>In units. Within a double click the pointer hardly moves.</summary>
    private const float CoverSize = 48;

    private bool _staysInPanel;
    private SceneObject? _cover;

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
        CoverWhatIsBeneath();
        animator.SetTrigger("Close");
    }

    protected override void OnDestroy() => _cover?.Destroy();

    /// <summary>The second half of a double click was meant for this part, and must not press what the first has bared.</summary>
    private void CoverWhatIsBeneath()
    {
        if (Input.Pointers is not [var pointer, ..]) return;

        _cover = new SceneObject("Cover", SceneObject.Parent) { SiblingIndex = SceneObject.SiblingIndex };
        _cover.Add<TouchArea>().Box.Size = new Vector2(CoverSize);
        _cover.Position = new Vector3(pointer.Position, 0);
    }
}
