using static LanternDrift.Client.Sdk.TSLSurveyWrapperStatus;

namespace LanternDrift.Client.Sdk;

/// <summary>
/// Stands in for a web view. The page opens in the system's browser, which tells nothing of what happens there, so the
/// player says here whether the survey is done. It leaves with the lobby: a survey that was never seen is still due.
/// </summary>
public sealed class SurveyPanel : Component
{
    public const string Address = "TSLSDK/Survey" + Template.Extension;

    /// <summary>Bridges the gaps between a loading screen and a tutorial, or between two tutorials.</summary>
    private const float QuietSeconds = 1;

    [Bound] private List<SceneObject> _view = [];
    [Bound] private SceneObject _invitation = null!;
    [Bound] private SceneObject _inBrowser = null!;
    [Bound] private SceneObject _noBrowser = null!;
    [Bound] private Button _buttonOpen = null!;
    [Bound] private Button _buttonLater = null!;
    [Bound] private Button _buttonQuit = null!;
    [Bound] private Button _buttonDone = null!;
    [Bound] private List<Button> _buttonsClose = [];

    private Task<bool>? _browser;
    private Action<TSLSurveyWrapperStatus>? _report;
    private double _hiddenUntil;

    /// <summary>While it is, the back key belongs to the survey and not to the screen under it.</summary>
    public static bool IsShown => Scenes.Find<SurveyPanel>()?._view[0].Active == true;

    private static bool IsPlayerBusy =>
        UILoading._state != UILoading.eState.None || IsUp<UIGuide>() || IsUp<UIDialogue>() || IsUp<UIHint>() || IsUp<UIConfirm>();

    /// <summary>A new one takes the place of one that is still open.</summary>
    public static void Show(string url, Action<TSLSurveyWrapperStatus> report)
    {
        Scenes.Find<SurveyPanel>()?.SceneObject.Destroy();
        var root = Assets.Get<Template>(Address).Instantiate();
        if (root.Get<SurveyPanel>() is { } panel)
        {
            panel.Invite(url, report);
            return;
        }

        // The placeholder of a broken template. Without an outcome it would come at every visit of the lobby.
        root.Destroy();
        report(Close);
    }

    private void Invite(string url, Action<TSLSurveyWrapperStatus> report)
    {
        _report = report;
        _buttonOpen.Clicked += () => Open(url);
        _buttonLater.Clicked += () => Leave(NextTime);
        _buttonQuit.Clicked += () => Leave(Quit);
        _buttonDone.Clicked += () => Leave(Complete, Close);
        foreach (var button in _buttonsClose)
            button.Clicked += () => Leave(Close);

        ShowOrWait();
    }

    protected override void OnUpdate()
    {
        if (_browser is { IsCompleted: true, Result: false })
        {
            _inBrowser.Active = false;
            _noBrowser.Active = true;
        }

        if (_view[0].Active && Input.WasPressed(Key.Escape)) Leave(_invitation.Active ? NextTime : Close);
    }

    // Late, so that every reader of the back key sees the same panel in one frame.
    protected override void OnLateUpdate() => ShowOrWait();

    private static bool IsUp<T>() where T : UIPanelBase => UIManager.IsOpen<T>() || UIManager.IsOpening<T>();

    private void ShowOrWait()
    {
        if (IsPlayerBusy) _hiddenUntil = Time.UnscaledNow + QuietSeconds;
        foreach (var part in _view)
            part.Active = Time.UnscaledNow >= _hiddenUntil;
    }

    private void Open(string url)
    {
        _invitation.Active = false;
        _inBrowser.Active = true;
        _browser = Desktop.OpenPersonalPage(url);
        _report?.Invoke(TSLSurveyWrapperStatus.Open);
    }

    private void Leave(params ReadOnlySpan<TSLSurveyWrapperStatus> steps)
    {
        foreach (var step in steps)
            _report?.Invoke(step);

        _report = null;
        SceneObject.Destroy();
    }
}
