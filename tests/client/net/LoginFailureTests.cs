/*
 * Plays the game against a local server through TestGame and disturbs the traffic with its Faults.
 * The first login starts by itself as soon as the game is stepped, so a fault meant for it is set
 * beforehand. Most tests then take one path: ExpectMessage waits for the dialog and checks which
 * server it names, Answer presses a button, and LogIn shows that the game goes on from there.
 */
using LanternDrift.Server;
using static Msg.eMsgID;

namespace LanternDrift.Tests;

/// <summary>Whatever the network does, the player ends logged in, or with a message whose buttons lead on.</summary>
public sealed class LoginFailureTests : IDisposable
{
    private const string Lost = "ui_general_29";
    /// <summary>
    /// Stands for a connection that could not be made. Lost stands for one that was made and then
    /// broke, fell silent or left out needed data.
    /// </summary>
    private const string Failed = "ui_general_30";
    private const string Reconnect = "ui_general_44";
    private const string Leave = "ui_general_45";

    private static readonly eMsgID[] _requests =
    [
        eMsg_AccountCheck_CS, eMsg_PlayerLogin_CS, eMsg_LoginFinish_CS, eMsg_ClientPing_CS, eMsg_LoginFinish_MainUI_CS,
        eMsg_PlayerInfo_CS, eMsg_MailList_CS, eMsg_ClientReady_CS, eMsg_Stage_GetUnlockBlock_CS, eMsg_Stage_GetInfo_CS,
    ];

    private readonly TestGame _game = new();

    public enum Fault { CutBeforeTheRequest, CutInsideTheReply, CutBehindTheReply, Stall }

    /// <summary>
    /// Ten requests with four faults each, less one pair, give 39 cases. The pair left out is no
    /// fault: the login server's work is done with its reply, and
    /// A_login_server_may_hang_up_right_behind_its_reply covers it.
    /// </summary>
    public static IEnumerable<object[]> EveryFaultAtEveryStep =>
        from request in _requests
        from fault in Enum.GetValues<Fault>()
        where (request, fault) != (eMsg_AccountCheck_CS, Fault.CutBehindTheReply)
        select new object[] { request, fault };

    private static LogicLogin Login => LogicLogin.Instance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(EveryFaultAtEveryStep))]
    public void A_broken_login_says_so_and_a_reconnect_ends_in_the_lobby(eMsgID request, Fault fault)
    {
        // Relies on each request having a reply of the same name with _SC for _CS, as
        // eMsg_MailList_CS has eMsg_MailList_SC. Enum.Parse throws for a request added to
        // _requests without such a partner.
        var reply = Enum.Parse<eMsgID>($"{request}".Replace("_CS", "_SC"));
        if (fault == Fault.CutBeforeTheRequest) _game.Faults.CutAt(request);
        if (fault == Fault.CutInsideTheReply) _game.Faults.CutInside(reply);
        if (fault == Fault.CutBehindTheReply) _game.Faults.CutAfter(reply);
        if (fault == Fault.Stall) _game.Faults.StallAt(reply);

        // The account check alone goes to the login server; the other requests go to the gate, and
        // the message has to name the right one.
        ExpectMessage(Lost, request == eMsg_AccountCheck_CS ? "LoginServer" : "GateServer");
        // Lifts a stall before the button is pressed, since the new attempt would otherwise wait
        // for replies in vain.
        _game.Faults.Resume();
        Answer(Reconnect);

        _game.LogIn().StepUntil(UIManager.IsOpen<UILobbyMain>);
        Assert.False(UIManager.IsOpen<UIConfirm>());
        Assert.False(UIScreenBlock.IsLock());
    }

    [Fact]
    public void A_login_server_may_hang_up_right_behind_its_reply()
    {
        _game.Faults.CutAfter(eMsg_AccountCheck_SC);

        _game.LogIn();

        // Shows that the planned cut has taken place. Without this the test would also pass if the
        // fault had never struck.
        Assert.Equal(0, _game.Faults.Pending);
    }

    [Fact]
    public void A_gate_that_is_not_there_is_named()
    {
        _game.ExpectError("connect Server Failed");
        // Sends the client to port 1, where the connection is expected to fail. The forged answer
        // serves one account check, so the reconnect gets the real address and succeeds.
        _game.Faults.Replace(new AccountCheck_SC { Ip = LocalServer.Host, Port = 1 });

        ExpectMessage(Failed, "GateServer");
        Answer(Reconnect);

        _game.LogIn();
    }

    [Fact]
    public void A_login_without_the_players_data_has_failed()
    {
        // The connection stays up and only this reply is missing, so the login has to notice by
        // itself that it is incomplete and must not log "login_ok".
        _game.Faults.Drop(eMsg_PlayerInfo_SC);

        ExpectMessage(Lost, "GateServer");
        Assert.False(_game.Logged("login_ok"));
        Answer(Reconnect);

        _game.LogIn();
    }

    [Theory]
    [InlineData(eMsg_AccountCheck_CS, "AccountCheck_SC error:Param(")]
    [InlineData(eMsg_PlayerLogin_CS, "PlayerLoginSc error:Param(")]
    public void A_refusal_names_its_code_and_the_login_button_leads_on(eMsgID request, string text)
    {
        _game.Faults.Refuse(request, eErrCode.eErrCode_Param);

        _game.StepUntil(() => Hand.Texts().Any(shown => shown.Contains(text, StringComparison.Ordinal)));
        Answer("button_all_ok");
        // Leaves time for a request that should not follow. Afterwards the refused request is
        // still the last one, and the connection is gone.
        _game.StepSeconds(2);

        Assert.Equal(request, _game.Requests[^1]);
        Assert.Null(NetManager.Instance.GetCurrentConnecter());

        _game.Click(UIManager.GetUIPanel<UILoginRelease>()!.SceneObject.GetInChildren<Button>()!);
        _game.LogIn();
    }

    /// <summary>
    /// No digits, a negative number, and 2 to the power of 64, which is one more than a ulong can
    /// hold.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("-1")]
    [InlineData("18446744073709551616")]
    public void An_account_id_that_is_no_number_gets_a_hint_and_locks_nothing(string account)
    {
        _game.LogIn();

        Login.SendLogin(LocalServer.Host, account, _game.Server.Port);

        Assert.False(UIScreenBlock.IsLock());
        _game.StepUntil(() => Hand.Texts().Contains(UITools.GetLocalizeText("login_account_invalid")));
        // The one account check is that of the first login, so the bad id never reached the
        // server.
        Assert.Single(_game.Sent<AccountCheck_CS>());
    }

    [Fact]
    public void A_silent_server_is_found_out_by_the_ping_and_no_lock_lies_over_the_message()
    {
        _game.LogIn();
        _game.Faults.Stall();
        // Set before the connection is given up, because the message has to remove a lock that is
        // already there; its buttons could not be pressed beneath one.
        UIScreenBlock.Lock("a request");

        ExpectMessage(Lost, "GateServer");

        Assert.True(_game.Logged("_onPingFail!!"));
        Assert.False(UIScreenBlock.IsLock());
    }

    [Fact]
    public void A_running_battle_pings_seldom_and_is_not_interrupted_by_a_missing_reply()
    {
        _game.LogIn().EnterBattle(101, 1);
        _game.Settle();
        _game.Faults.Stall();

        // 328 frames of a quarter second make 82 seconds of battle. The single ping is counted
        // from the start of the game, and the login already sends one, so none has been added by
        // now.
        _game.Step(frames: 4 * 82, seconds: 0.25f);
        Assert.Single(_game.Sent<ClientPing_CS>());
        _game.StepUntil(() => _game.Logged("_onPingFail!!"), withinSeconds: 12);
        Assert.True(Login.IsLoggedIn);

        // The failed ping has been logged, but the message is held back while the battle runs. It
        // comes up once this state has changed.
        World.Instance!._CompleteState = 1;
        ExpectMessage(Lost, "GateServer");
    }

    [Fact]
    public void A_call_that_waits_for_a_login_outlasts_a_failed_attempt_and_runs_once()
    {
        _game.LogIn();
        var calls = 0;
        _game.Faults.CutAt(eMsg_PlayerLogin_CS);

        // The callback has to survive the attempt that is cut and run after the login that
        // follows. The later Reconnect without a callback shows that it was used up, so the count
        // stays at 1.
        Login.Reconnect(() => calls++);
        ExpectMessage(Lost, "GateServer");
        Answer(Reconnect);
        _game.LogIn();
        Login.Reconnect();
        _game.LogIn();

        Assert.Equal(1, calls);
    }

    [Fact]
    public void The_message_comes_back_when_a_switch_of_scene_has_closed_it()
    {
        _game.LogIn();
        _game.Faults.CutNow();
        ExpectMessage(Lost, "GateServer");

        SceneManager.Instance!.LoadScene(MainSystem._LobbyScenePath, forceEnter: true);
        // Waits for the load to end, or the next ExpectMessage could still find the old message
        // instead of the one opened anew.
        _game.StepUntil(() => !SceneManager.Instance.IsLoading);

        ExpectMessage(Lost, "GateServer");
        Answer(Reconnect);
        _game.LogIn();
    }

    [Fact]
    public void Leaving_leads_to_the_login_scene_and_from_there_into_the_lobby_again()
    {
        _game.LogIn();
        _game.Faults.CutNow();

        ExpectMessage(Lost, "GateServer");
        Answer(Leave);

        _game.StepUntil(() => GameStart.Instance is not null);
        _game.LogIn();
    }

    [Fact]
    public void A_return_to_the_login_scene_is_carried_out_even_while_the_lobby_loads()
    {
        // The login counts as done while the lobby is still loading. The test needs this moment,
        // and the assertion on IsLoading makes sure that it was met.
        _game.StepUntil(() => Login.IsLoggedIn);
        var firstVisit = GameStart.Instance;
        Assert.True(SceneManager.Instance!.IsLoading);

        Login.GoToSceneLogin();

        // The first visit's object is kept for comparison, so a login scene that has not been left
        // yet does not pass for the return to it.
        _game.StepUntil(() => GameStart.Instance is { } visit && visit != firstVisit);
        _game.LogIn();
    }

    /// <summary>
    /// Compares the whole localized text with the server's name filled in, so a dialog with another
    /// text or the wrong server fails the test.
    /// </summary>
    private void ExpectMessage(string key, string server)
    {
        _game.StepUntil(() => UIManager.IsOpen<UIConfirm>(), withinSeconds: 25);
        _game.Step(2);
        Assert.Contains(UITools.GetLocalizeText(key, server, ""), Hand.Texts());
    }

    private void Answer(string captionKey)
    {
        // Time for the loading screen to notice that it has nothing to wait for.
        _game.StepSeconds(1.5f);
        _game.Click(Hand.FindText(UITools.GetLocalizeText(captionKey)));
    }
}
