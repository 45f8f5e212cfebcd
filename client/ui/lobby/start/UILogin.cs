namespace LanternDrift.Client;

/// <summary>The developers' login screen: any account, on any of the root object's servers. The start doesn't open it.</summary>
public sealed class UILogin : UILoginBase
{
    public const string Address = "AddressableBundle/UI/UILogin/UILogin" + Template.Extension;

    [Bound] private TextField _inputKorrId = null!;
    [Bound] private Dropdown _dropServerList = null!;
    [Bound] private Button _btnUseSDKId = null!;

    private static ServerConfig Servers => MainSystem._ServerConfig!;

    public void InitServerList()
    {
        _dropServerList.SetEntries(Servers.GetServerList().Select(static server => server.name));
        _dropServerList.Index = Servers.GetLastServer();
    }

    public override void Login()
    {
        Log.Info("Login testing!");
        var id = _inputKorrId.Text;
        var server = Servers.GetServerList().ElementAtOrDefault(_dropServerList.Index);
        if (!VersionManager.IsDeveloperBuild)
        {
            Log.Warn("Only a developer build logs in with a typed id.");
        }
        else if (id is "" || server is not { ip.Length: > 0 })
        {
            Log.Info("input null!");
        }
        else
        {
            LogicLogin.Instance.SendLogin(server.ip, id, server.port);
            Servers.Save(id, _dropServerList.Index);
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        _btnUseSDKId.Clicked += UseSDKId;
        if (Servers.GetKorrId() is not "" and var saved) _inputKorrId.Text = saved;
        InitServerList();
    }

    private void UseSDKId()
    {
        if (UserId is "") UIHint.Open(null, NoUserId);
        else _inputKorrId.Text = UserId;
    }
}
