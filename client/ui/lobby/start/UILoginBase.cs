using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>What both login screens share: they take the download screen's place, show the version and have a button.</summary>
public abstract class UILoginBase : UIPanelBase
{
    protected const string NoUserId = "userId is empty!";

    [Bound] protected Button _btnLogin = null!;
    [Bound] private Label _versionText = null!;

    /// <summary>Empty until the account SDK has identified the guest.</summary>
    protected static string UserId => SDKManager.Instance?.TesselSDKProvider.RequestUserId() ?? "";

    public abstract void Login();

    protected override void OnCreate() => Scenes.Find<UIDownload>()?.SceneObject.Destroy();

    protected override void OnStart()
    {
        _btnLogin.Clicked += Login;
        _versionText.Text = $"Version:{VersionManager.VersionText}";
    }
}
