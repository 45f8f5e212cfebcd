namespace LanternDrift.Client;

/// <summary>The chest's roulette. It shows nothing yet: a chest only leaves a line in the log.</summary>
public sealed class UIBox : UIPanelBase
{
    public static UIBox? Instance => null;

    public static void Open(int boxId) => Log.Info($"Chest {boxId} is opened.");

    public static void ClearQueue() => Log.Info("No chest waits any more.");
}
