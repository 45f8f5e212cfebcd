namespace LanternDrift.Client;

/// <summary>The start of the login scene: asks for a new root object, and opens the first screens when it is there.</summary>
public sealed class GameStart : Component
{
    private bool _screensAsked;

    /// <summary>Set while the client is in the login scene.</summary>
    public static GameStart? Instance { get; private set; }

    /// <summary>Also the retry of a failed start, whose screens may still be waiting for a root or a canvas.</summary>
    public void AskForRoot()
    {
        MainSystem.Initial();
        if (_screensAsked) return;

        DelayAction.Add(3, () => MainSystem.AddOnLoadFinish(OpenFirstScreens));
        _screensAsked = true;
    }

    protected override void OnStart()
    {
        Instance = this;
        LogicLogin.Instance.IsPassGameStartLogin = false;
        AudioManager.StopBGM(fadeOut: 0.5f);
        AskForRoot();
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    private void OpenFirstScreens()
    {
        Log.Info("GameStart MainSystem.AddOnLoadFinish");
        var login = DevTools.AsksForLogin ? UILogin.Address : UILoginRelease.Address;
        UIManager.OpenUIPanel<UIPanelBase>(login, onDropped: () => ReportMissing(login));
        UIManager.OpenUIPanel(UILoading.Address);
        UIManager.OpenUIPanel(UIScreenBlock.Address);
        DevTools.PlaceConsole();
        AudioManager.PlayBGM(eBGMType.Loading, fadeIn: 1, fadeOut: 0.5f);
    }

    private void ReportMissing(string login)
    {
        MainSystem.FailedAddress = login;
        _screensAsked = false;
    }
}
