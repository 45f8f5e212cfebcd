namespace LanternDrift.Client;

/// <summary>The world map. It has no template yet: a request only leaves a line in the log.</summary>
[UITypeArribute(GlobalEnum.eUIType.UIWorld)]
public sealed class UIWorld : UIPanelBase
{
    public static void Open(Action<UIWorld>? onFinish) => Log.Info("The world map is asked for.");
}
