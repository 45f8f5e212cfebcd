namespace LanternDrift.Client;

public static partial class ActionTool
{
    /// <summary>Empties the field, then calls what it held. What that call stores there waits for the next time.</summary>
    public static void DoOnce(ref Action? action) => Interlocked.Exchange(ref action, null)?.Invoke();

    public static void DoOnce<T>(ref Action<T>? action, T value) => Interlocked.Exchange(ref action, null)?.Invoke(value);

    public static void DoOnce<T1, T2>(ref Action<T1, T2>? action, T1 first, T2 second) =>
        Interlocked.Exchange(ref action, null)?.Invoke(first, second);
}
