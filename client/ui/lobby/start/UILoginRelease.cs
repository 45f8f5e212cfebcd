namespace LanternDrift.Client;

/// <summary>
/// The title screen. It logs in by itself as soon as the guest's id is known; its button comes when that has failed.
/// </summary>
public sealed class UILoginRelease : UILoginBase
{
    public const string Address = "AddressableBundle/UI/UILogin/UILoginRelease" + Template.Extension;

    [Bound] private float _autoLoginInterval = 1;

    /// <summary>What stands in the button's place while the player has nothing to do.</summary>
    [Bound] private SceneObject _connecting = null!;

    private Timer? _timerAutoLogin;
    private int retryTimes;

    private static string _releaseIP => Settings.Get("login.address");

    private static int _releasePort => Settings.GetInt("login.port", 1, ushort.MaxValue);

    public override void Login()
    {
        Log.Info("Login!");
        if (UserId is "") UIHint.Open(Login, NoUserId);
        else LogicLogin.Instance.SendLogin(_releaseIP, UserId, _releasePort);
    }

    public void AutoLogin()
    {
        if (UserId is "")
        {
            Log.Info($"wait userId...[{++retryTimes}]");
            return;
        }

        StopTimer();
        Login();
    }

    protected override void OnStart()
    {
        base.OnStart();
        _btnLogin.SetActive(false);
        _timerAutoLogin = new Timer(_ => AutoLogin(), _autoLoginInterval, loop: -1);
        _timerAutoLogin.Start();
    }

    protected override void OnUpdate()
    {
        var canTryAgain = _timerAutoLogin is null && LogicLogin.Instance.IsIdle;
        _btnLogin.SetActive(canTryAgain);
        _connecting.Active = !canTryAgain;
    }

    protected override void OnDestroy() => StopTimer();

    private void StopTimer()
    {
        _timerAutoLogin?.Stop();
        _timerAutoLogin = null;
    }
}
