namespace LanternDrift.Engine;

[Tag("button")]
public sealed class Button : Control
{
    public event Action? Clicked;

    /// <summary>Runs the listeners as a click does, even while the button is not interactable.</summary>
    public void Click()
    {
        Play(Sound);
        Clicked?.Invoke();
    }

    public void ClearListeners() => Clicked = null;

    private protected override void Operate(PointerEvent kind, Pointer pointer)
    {
        if (kind == PointerEvent.Click) Click();
    }
}
