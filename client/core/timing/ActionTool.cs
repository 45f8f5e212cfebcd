namespace LanternDrift.Client;

public static class ActionTool
{
    /// <summary>Empties the field, then calls what it held. What that call stores there waits for the next time.</summary>
    public static void DoOnce(ref Action? action) => Interlocked.Exchange(ref action, null)?.Invoke();

    public static void DoOnce<T>(ref Action<T>? action, T value) => Interlocked.Exchange(ref action, null)?.Invoke(value);

    public static void DoOnce<T1, T2>(ref Action<T1, T2>? action, T1 first, T2 second) =>
        Interlocked.Exchange(ref action, null)?.Invoke(first, second);

    public static void Show(this WidgetGroup canvasGroup) => canvasGroup.SetVisible(true);

    /// <summary>Its objects stay active and keep running.</summary>
    public static void Hide(this WidgetGroup canvasGroup) => canvasGroup.SetVisible(false);

    public static bool IsVisible(this WidgetGroup canvasGroup) => canvasGroup.Alpha > 0;

    public static void SetVisible(this WidgetGroup canvasGroup, bool visible)
    {
        canvasGroup.Alpha = visible ? 1 : 0;
        canvasGroup.BlocksPointer = visible;
    }
}
