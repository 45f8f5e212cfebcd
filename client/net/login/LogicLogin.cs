using System.Collections;
using System.Globalization;
using Google.Protobuf;
using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>
/// Logs in and keeps the session. The login server checks the account and names a gate server; on the connection to that
/// one the player logs in, every state manager asks for its data, and the client reports itself ready.
/// </summary>
public sealed partial class LogicLogin : LogicBase<LogicLogin>
{
    private Step _step;
    private Routine? _wait;
    private string _gateIP = "";
    private string _gatePort = "";
    private string _checkCode = "";
    private int _connectLoginCnt;
    private int _connectGateCnt;
    private Action? _onLoginFinish;
    private ulong _accountOfData;
    private int? _overdueHotNo;

    /// <summary>In every login, when requests are welcome again: the moment to repeat one whose reply was lost.</summary>
    public event Action? LoginFinished;

    private enum Step
    {
        Idle,
        LoginConnecting,
        AccountCheck,
        Waiting,
        GateConnecting,
        PlayerLogin,
        Finishing,
        MainUI,
        ReadyWait,
        LoggedIn,
    }

    /// <summary>Set once a login has left the login scene. Later ones then keep the scene they find.</summary>
    public bool IsPassGameStartLogin { get; set; }

    /// <summary>The server knows of newer content. Set once for each number that it reports; the lobby clears it.</summary>
    public bool ClientHotNoOverdue { get; set; }

    public bool IsLoggedIn => _step == Step.LoggedIn;

    /// <summary>Neither logged in nor on the way to it.</summary>
    public bool IsIdle => _step == Step.Idle;

    /// <summary>A login is offered or under way: requests reach nobody until <see cref="LoginFinished"/>.</summary>
    public bool IsLoginPending => _isAsking || _step is > Step.Idle and < Step.ReadyWait;

    public override int InitPriority() => 1001;

    /// <param name="korrid">The account id in decimal.</param>
    public void SendLogin(string ip, string korrid, int port)
    {
        if (!ulong.TryParse(korrid.AsSpan().Trim(), NumberStyles.None, null, out var accountId))
        {
            UIHint.Open(GoToSceneLogin, UITools.GetLocalizeText("login_account_invalid"));
            return;
        }

        if (accountId != LoginInfo.korrid) _onLoginFinish = null;
        LoginInfo.loginIP = ip;
        LoginInfo.korrid = accountId;
        LoginInfo.loginPort = port.ToString();
        ConnectToLoginServer();
    }

    /// <summary>Logs in anew without leaving the scene.</summary>
    /// <param name="onLoginFinish">Runs once, however many attempts that takes. Null keeps a call that still waits.</param>
    public void Reconnect(Action? onLoginFinish = null)
    {
        _onLoginFinish = onLoginFinish ?? _onLoginFinish;
        ConnectToLoginServer();
    }

    private static IEnumerator After(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    private static void Connect(string host, string port, BaseCommonCallFun ok, BaseCommonCallFun lost, BaseCommonCallFun failed)
    {
        var connecter = NetManager.Instance.GenerateNetConnecter();
        NetManager.Instance.SetCurrentConnect(connecter);
        connecter.AddSocketEventListener(Protocal.OnConnect, ok);
        connecter.AddSocketEventListener(Protocal.OnDisconnect, lost);
        connecter.AddSocketEventListener(Protocal.OnConnectFailed, failed);
        connecter.ConnectServer(host, port);
    }

    /// <summary>Whatever the step before was waiting for is off.</summary>
    private void Enter(Step step, IEnumerator? wait = null)
    {
        _step = step;
        _isAsking = false;
        _wait?.Stop();
        _wait = wait is null ? null : RoutineManager.DoRoutine(wait);
    }

    private void Ask(IMessage request, Step step)
    {
        var patience = Settings.GetInt("login.reply-seconds", 1, (int)TimeSpan.SecondsPerHour);
        Enter(step, After(patience, GiveUpOnReply));
        NetManager.Instance.SendMsg(MessageIds.IdOf(request), request);
    }

    /// <summary>A reply that nobody asked for must not steer the login: an account check's names any address it likes.</summary>
    private bool Awaits(IMessage reply, Step step)
    {
        if (_step == step && NetManager.Instance.IsFromCurrentConnection) return true;
        Log.Warn($"Net: {reply.GetType().Name} was not asked for and is ignored.");
        return false;
    }

    private void ConnectToLoginServer()
    {
        UIScreenBlock.SetBlock(true);
        Analytics.LoginStart();
        Enter(Step.LoginConnecting);
        Connect(
            LoginInfo.loginIP, LoginInfo.loginPort,
            new State_ConnectLoginOk(), new State_ConnectLoginDisConnect(), new State_ConnectLoginFail());
        Log.Info($"ConnectToLoginServer!!-------------------{_connectLoginCnt++}");
    }

    private void SendAccountCheck()
    {
        var request = new AccountCheck_CS
        {
            KorrId = LoginInfo.korrid,
            SessionKey = LoginInfo.sessionKey,
            GameId = SDKConfig.GetGameId(),
            ServerVersion = LoginInfo.serverVersion,
            ClientVersion = VersionManager.VersionText,
        };
        Ask(request, Step.AccountCheck);
    }

    [RegistProtoEvent(eMsgID.eMsg_AccountCheck_SC)]
    private void ProcesseAccountCheckSc(AccountCheck_SC reply)
    {
        if (!Awaits(reply, Step.AccountCheck)) return;
        _gateIP = reply.IpUrl is "" ? reply.Ip : reply.IpUrl;
        _gatePort = reply.Port.ToString();
        _checkCode = reply.CheckCode;
        LoginInfo.serverVersion = reply.ServerVersion;
        if (reply.Result != eErrCode.eErrCode_Success)
        {
            ShowRefusal("AccountCheck_SC", reply.Result);
            return;
        }

        NetManager.Instance.DisConnect();
        Log.Info($"AccountCheck_SC ip:{_gateIP} port:{_gatePort}");
        Enter(Step.Waiting, After(LoginInfo.sleepSec, ConnectToGateServer));
    }

    private void ConnectToGateServer()
    {
        Enter(Step.GateConnecting);
        Connect(
            _gateIP, _gatePort,
            new State_ConnectGateOk(_checkCode), new State_ConnectGateDisConnect(), new State_ConnectGateFail());
        Log.Info($"ConnectToGateServer!!-------------------{_connectGateCnt++}");
    }

    private void SendPlayerLogin(string checkCode)
    {
        var number = Random.Shared.Next(100, 30_000);
        var request = new PlayerLogin_CS
        {
            KorrId = LoginInfo.korrid,
            CheckOutCode = checkCode,
            Version = VersionManager.VersionText,
            Type = ClientOptions.Instance._Language,
            GameId = SDKConfig.GetGameId(),
            AuthStatus = number,
            Udid = $"udid-test-{number}",
            Pi = $"pi-test-{number}",
        };
        Ask(request, Step.PlayerLogin);
    }

    [RegistProtoEvent(eMsgID.eMsg_PlayerLogin_SC)]
    private void ProcessePlayerLoginSc(PlayerLogin_SC reply)
    {
        if (!Awaits(reply, Step.PlayerLogin)) return;
        Log.Info($"PlayerLogin_SC result:{GlobalDefine.ErrCodeToString(reply.Result)}");
        if (reply.Result == eErrCode.eErrCode_Success) Ask(new LoginFinish_CS(), Step.Finishing);
        else ShowRefusal("PlayerLoginSc", reply.Result);
    }

    [RegistProtoEvent(eMsgID.eMsg_LoginFinish_SC)]
    private void ProcesseLoginFinishSc(LoginFinish_SC reply)
    {
        if (!Awaits(reply, Step.Finishing)) return;
        Log.Info("LoginFinish_SC");
        NetManager.Instance.RegisterPingFail(OnPingFail);
        NetManager.Instance.RegisterGetPingInterval(
            () => IsBattleRunning ? GlobalDefine.PingIntervalShoot : GlobalDefine.PingInterval);
        NetManager.Instance.PingStart();
        Ask(new LoginFinish_MainUI_CS(), Step.MainUI);
    }

    [RegistProtoEvent(eMsgID.eMsg_LoginFinish_MainUI_SC)]
    private void ProcesseLoginFinishMainUI(LoginFinish_MainUI_SC reply)
    {
        if (!Awaits(reply, Step.MainUI)) return;
        if (_accountOfData != LoginInfo.korrid) LogicManager.Instance.ResetAccountData();
        _accountOfData = LoginInfo.korrid;
        LogicManager.Instance.ResetLogicData();
        LogicManager.Instance.RequestNetMsg();
        UIScreenBlock.ClearLock();
        Log.Guarded(() => ActionTool.DoOnce(ref _onLoginFinish));
        Log.Guarded(LoginFinished);
        Ask(new ClientReady_CS(), Step.ReadyWait);
    }

    [RegistProtoEvent(eMsgID.eMsg_ClientReady_SC)]
    private void ProcesseClientReady(ClientReady_SC reply)
    {
        if (!Awaits(reply, Step.ReadyWait)) return;
        if (LogicPlayer.Instance.PlayerInfo is not { } player)
        {
            Log.Info("Login Fail??? PlayerInfo is null");
            ShowFailure(LostText, GateServer);
            return;
        }

        Enter(Step.LoggedIn);
        Analytics.LoginOk();
        SDKManager.Instance!.InitActiveEventTimer();
        UIScreenBlock.SetBlock(false);
        Log.Info($"Login OK korrid:{LogSafe.Account(player.Korrid)} name:{player.Name}");
        if (IsPassGameStartLogin) return;

        SceneManager.Instance!.LoadScene(MainSystem._LobbyScenePath);
        UILoading.AddEndCheck(UIManager.IsOpen<UILobbyMain>);
        SDKManager.Instance!.TesselSDKProvider.CountdownAutoOpenAppSurvey(false);
        IsPassGameStartLogin = true;
    }

    [RegistProtoEvent(eMsgID.eMsg_ClientPing_SC)]
    private void ProcessClientPingSc(ClientPing_SC reply)
    {
        var own = GameDataManager.GetData<CDatasetVersionData>((int)GlobalEnum.eVersionKey.ClientHotNo)?.IntVersion;
        if (own is not null) Log.Info($"ClientHotNo client:{own} server:{reply.ClientHotNo}");

        // Asking again for the same number would send the player round in circles when there is nothing to download.
        if (own >= reply.ClientHotNo || _overdueHotNo == reply.ClientHotNo) return;
        _overdueHotNo = reply.ClientHotNo;
        ClientHotNoOverdue = true;
    }
}
