namespace LanternDrift.Client;

/// <summary>The tutorial's panel. It plays nothing yet: a request only leaves a line in the log.</summary>
public sealed class UIGuide : UIPanelBase
{
    public static UIGuide? Instance => null;

    public override int _SortPriority => 1;

    /// <summary>False when nothing is played, and then <paramref name="onFinish"/> never runs.</summary>
    /// <param name="group">0 is no tutorial.</param>
    public static bool OpenGuide(UIPanelBase target, int group, Action? onFinish = null, bool forceOpen = false)
    {
        if (group != 0) Log.Info($"Tutorial group {group} is asked for on {target.GetType().Name}.");
        return false;
    }

    public static void CloseGuide(int group) => Log.Info($"Tutorial group {group} is no longer asked for.");
}
