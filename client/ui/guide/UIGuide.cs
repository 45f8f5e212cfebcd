namespace LanternDrift.Client;

/// <summary>The tutorial's panel. It plays nothing yet: a request only leaves a line in the log.</summary>
public sealed class UIGuide : UIPanelBase
{
    public override int _SortPriority => 1;

    /// <param name="group">0 is no tutorial.</param>
    public static void OpenGuide(UIPanelBase target, int group)
    {
        if (group != 0) Log.Info($"Tutorial group {group} is asked for on {target.GetType().Name}.");
    }

    public static void CloseGuide(int group) => Log.Info($"Tutorial group {group} is no longer asked for.");
}
