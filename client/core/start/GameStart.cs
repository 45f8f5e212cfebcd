namespace LanternDrift.Client;

/// <summary>The start of the login scene: asks for a new root object, and opens the first screens when it is there.</summary>
public sealed class GameStart : Component
{
    private static readonly string[] _firstScreens =
        ["UILogin/UILoginRelease", "UILoading/UILoading", "UIScreenBlock/UIScreenBlock"];

    /// <summary>Set while the client is in the login scene.</summary>
    public static GameStart? Instance { get; private set; }

    protected override void OnStart()
    {
        Instance = this;
        LogicLogin.Instance.IsPassGameStartLogin = false;
        AudioManager.StopBGM(fadeOut: 0.5f);
        MainSystem.Initial();
        DelayAction.Add(3, static () => MainSystem.AddOnLoadFinish(OpenFirstScreens));
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    private static void OpenFirstScreens()
    {
        Log.Info("GameStart MainSystem.AddOnLoadFinish");
        foreach (var panel in _firstScreens) UIManager.OpenUIPanel($"AddressableBundle/UI/{panel}{Template.Extension}");
        AudioManager.PlayBGM(eBGMType.Loading, fadeIn: 1, fadeOut: 0.5f);
    }
}
