namespace LanternDrift.Client;

/// <summary>The map of one stage. It has no template yet: a request only leaves a line in the log.</summary>
[UITypeArribute(GlobalEnum.eUIType.UISection)]
public sealed class UISection : UIPanelBase
{
    public void SetupStage(int stageID) => Log.Info($"The map of stage {stageID} is asked for.");
}
