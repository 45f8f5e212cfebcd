namespace LanternDrift.Client;

/// <summary>
/// The developers' console, above every other panel and through every change of scene. The other files of this class hold
/// the typed commands, the buttons, and the overlay with the frame rate.
/// </summary>
public sealed partial class UICmd : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UICmd/UICmd" + Template.Extension;

    private const int VersionRow = 1;

    [Bound] private Button _btnOpen = null!;
    [Bound] private Button _btnClose = null!;
    [Bound] private Button _btnCloseBG = null!;

    /// <summary>The body: all that shows only while the console is open.</summary>
    [Bound] private SceneObject _bgCmd = null!;

    [Bound] private Label _versionText = null!;
    [Bound] private Label _serverText = null!;

    public override int _SortPriority => 4;

    public override bool _DontDestroy => true;

    protected override void OnCreate()
    {
        RegisterAllClientCmd();
        _versionText.Text = $"Version:{VersionManager.VersionText}";
        if (GameDataManager.GetData<CDatasetVersionData>(VersionRow) is { } tables) _versionText.Text += $".{tables.IntVersion}";
        _serverText.Text = "";
    }

    protected override void OnStart()
    {
        _btnOpen.Clicked += ShowBody;
        _btnClose.Clicked += HideBody;
        _btnCloseBG.Clicked += HideBody;

        HideBody();
        _bgFPS.Active = false;
        _textStatus.Text = "";
        AddDebugButtons();
        _btnBase.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (_bgFPS.Active) UpdateOverlay();
    }

    private void ShowBody()
    {
        // The account id is the player's whole secret: it is shown, as in the lobby's menu, but never logged.
        _serverText.Text = Markup.Literal($"KorrId:{LoginInfo.korrid} Server: {LoginInfo.loginIP}:{LoginInfo.loginPort}");
        _bgCmd.Active = true;
    }

    private void HideBody() => _bgCmd.Active = false;
}
