using static LanternDrift.Client.TSLSurveyWrapperStatus;

namespace LanternDrift.Client;

/// <summary>
/// Stands in for a web view. The page opens in the system's browser, which tells nothing of what happens there, so the
/// player says here whether the survey is done.
/// </summary>
public sealed class SurveyPanel : Component
{
    public const string Address = "TSLSDK/Survey" + Template.Extension;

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

    public void Invite(string url, Action<TSLSurveyWrapperStatus> report)
    {
        _report = report;
        _buttonOpen.Clicked += () => Open(url);
        _buttonLater.Clicked += () => Leave(NextTime);
        _buttonQuit.Clicked += () => Leave(Quit);
        _buttonDone.Clicked += () => Leave(Complete, Close);
        foreach (var button in _buttonsClose) button.Clicked += () => Leave(Close);
    }

    protected override void OnUpdate()
    {
        if (_browser is { IsCompleted: true, Result: false }) (_inBrowser.Active, _noBrowser.Active) = (false, true);
    }

    private void Open(string url)
    {
        (_invitation.Active, _inBrowser.Active) = (false, true);
        _browser = Desktop.OpenWebPage(url);
        _report?.Invoke(TSLSurveyWrapperStatus.Open);
    }

    private void Leave(params ReadOnlySpan<TSLSurveyWrapperStatus> steps)
    {
        foreach (var step in steps) _report?.Invoke(step);
        _report = null;
        SceneObject.Destroy();
    }
}

/// <summary>Shows the survey on a desktop. A new one takes the place of one that is still open.</summary>
public sealed class TSLSurveyHelper : ITSLSurveyHelper
{
    public void Show(string urlString, Action<TSLSurveyWrapperStatus> report)
    {
        Scenes.Find<SurveyPanel>()?.SceneObject.Destroy();
        var root = Assets.Get<Template>(SurveyPanel.Address).Instantiate();
        if (root.Get<SurveyPanel>() is { } panel)
        {
            root.SurvivesScenes = true;
            panel.Invite(urlString, report);
        }
        else
        {
            // The placeholder of a broken template. Without an outcome it would come at every visit of the lobby.
            root.Destroy();
            report(Close);
        }
    }
}
