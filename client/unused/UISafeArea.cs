namespace LanternDrift.Client;

/// <summary>
/// Fits its box into the part of the window that nothing covers. A new window size counts as a turn of the screen.
/// </summary>
public sealed class UISafeArea : Widget
{
    protected override void OnCreate()
    {
        Fit();
        Screen.Resized += Fit;
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    private void Fit() => Box.SetAnchors(Screen.SafeArea.Min / Screen.Size, Screen.SafeArea.Max / Screen.Size);
}
