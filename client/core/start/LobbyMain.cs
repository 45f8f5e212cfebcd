namespace LanternDrift.Client;

/// <summary>The start of the lobby scene: asks for the world's state, then opens the hub.</summary>
public sealed class LobbyMain : Component
{
    /// <summary>What the world screen reopens when the lobby next starts; 0 for nothing. A stage holds over a block.</summary>
    public static int _OpenBlockID, _OpenStageID;

    protected override void OnStart()
    {
        LoadFileManager._IsDownloadFinish = true;
        if (SDKManager.Instance?.TesselSDKProvider is { } account && account.IsAutoOpenAppSurvey()) account.RequestAppSurvey();
        AudioManager.PlayBGM(eBGMType.Lobby, fadeIn: 1, fadeOut: 0.5f);
        MainSystem.Instance?.UpdateBloom();
    }

    protected override void OnUpdate()
    {
        if (!LogicLogin.Instance.ClientHotNoOverdue) return;
        LogicLogin.Instance.ClientHotNoOverdue = false;
        UIHint.Open(LogicLogin.Instance.GoToSceneLogin, UITools.GetLocalizeText("ui_general_46"));
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => (_OpenBlockID, _OpenStageID) = (0, 0);
}
