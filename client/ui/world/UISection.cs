namespace LanternDrift.Client;

/// <summary>The map of one stage. It has no template yet: a request only leaves a line in the log.</summary>
[UITypeArribute(GlobalEnum.eUIType.UISection)]
public sealed partial class UISection : UIPanelBase
{
    public static void OpenStage(int stageID) => Log.Info($"The map of stage {stageID} is asked for.");

    public static void OpenBlock(int blockID, Action<UISection>? onFinish) =>
        Log.Info($"The map of block {blockID} is asked for.");

    public void SetupStage(int stageID) => Log.Info($"The map of stage {stageID} is asked for.");
}
