namespace LanternDrift.Client;

/// <summary>The story's panel. It plays nothing yet: a request only leaves a line in the log.</summary>
public sealed class UIDialogue : UIPanelBase
{
    /// <summary>False when nothing is played, and then <paramref name="onClose"/> never runs.</summary>
    public static bool OpenDialogue(int groupIndex, bool isDebugMode, Action<int>? onClose)
    {
        if (groupIndex >= 1) Log.Info($"Dialogue group {groupIndex} is asked for.");
        return false;
    }
}
