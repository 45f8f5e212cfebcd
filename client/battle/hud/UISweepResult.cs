namespace LanternDrift.Client;

/// <summary>The rewards of a sweep. It has no template yet: it only leaves a line in the log.</summary>
public sealed class UISweepResult : UIPanelBase
{
    /// <summary>Opens the panel with what <see cref="LogicWorld._StageCompleteSC"/> holds.</summary>
    public static void Open() => Log.Info("Popup: sweep result");
}
