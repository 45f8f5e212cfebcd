/*
 * Follows a login that works, from the account check through the gate to the lobby, and what may
 * happen around it: reconnects, restarts, changes of account and replies out of turn. TestGame
 * runs client and server together. Its Faults replace, delay or push messages, while Requests,
 * Sent and the log show what the client did. Time passes only when a test steps the game, which
 * lets the tests measure waits exactly.
 */
using LanternDrift.Server;
using static Msg.eMsgID;

namespace LanternDrift.Tests;

public sealed class LoginTests : IDisposable
{
    private readonly TestGame _game = new();

    private static LogicLogin Login => LogicLogin.Instance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_game_logs_in_by_itself_whether_the_bytes_come_joined_or_one_by_one(bool byteByByte)
    {
        // Set before the first step, so the very first reply already arrives in single bytes.
        _game.Faults.ByteByByte = byteByByte;

        _game.LogIn();

        // The first five requests have a fixed order. Behind them only the ends are checked,
        // PlayerInfo first and MailList last, so the data requests between them may change places.
        var requests = _game.Requests.TakeWhile(id => id != eMsg_ClientReady_CS).ToList();
        Assert.Equal(
            [eMsg_AccountCheck_CS, eMsg_PlayerLogin_CS, eMsg_LoginFinish_CS, eMsg_ClientPing_CS, eMsg_LoginFinish_MainUI_CS],
            requests[..5]);
        Assert.Equal((eMsg_PlayerInfo_CS, eMsg_MailList_CS), (requests[5], requests[^1]));
        Assert.Equal(_game.Server.Player.Name, LogicPlayer.Instance.PlayerInfo!.Name);
        Assert.False(UIScreenBlock.IsLock());
    }

    [Fact]
    public void The_log_shows_neither_the_whole_account_id_nor_the_key()
    {
        _game.LogIn();

        // The log may show the last four digits, padded with zeros: an id of 120042 appears as
        // "...0042".
        Assert.True(_game.Logged($"Login OK korrid:...{LoginInfo.korrid % 10_000:D4} name:"));
        Assert.False(_game.Logged($"{LoginInfo.korrid}"));
        Assert.False(_game.Logged(LoginInfo.sessionKey));
    }

    [Fact]
    public void The_gate_is_asked_a_second_after_the_account_check_with_one_random_number()
    {
        _game.StepUntil(() => _game.Logged("AccountCheck_SC ip:"));
        // Brackets the wait of one second: after 0.95 the gate has not been asked, after 1.10 it
        // has.
        _game.StepSeconds(0.95f);
        Assert.False(_game.Logged("ConnectToGateServer"));

        _game.StepSeconds(0.15f);

        var login = Assert.Single(_game.Sent<PlayerLogin_CS>());
        Assert.InRange(login.AuthStatus, 100, 29_999);
        // One number is drawn per login and used three times. With 1234 the fields read
        // "udid-test-1234", "pi-test-1234" and AuthStatus 1234; separate draws would differ.
        Assert.Equal(($"udid-test-{login.AuthStatus}", $"pi-test-{login.AuthStatus}", 10), (login.Udid, login.Pi, login.Type));
    }

    [Theory]
    [InlineData("", "127.0.0.1")]
    [InlineData("127.0.0.2", "127.0.0.2")]
    public void The_gates_name_holds_over_its_address(string name, string chosen)
    {
        // IpUrl wins when it is filled, and Ip is the fallback for an empty one. The test ends at
        // the log line, before the client turns to the gate, so nothing has to listen on port
        // 7001.
        _game.Faults.Replace(new AccountCheck_SC { Ip = "127.0.0.1", IpUrl = name, Port = 7001 });

        _game.StepUntil(() => _game.Logged($"AccountCheck_SC ip:{chosen} port:7001"));
    }

    [Fact]
    public void A_reconnect_keeps_the_scene_and_tells_the_server_its_version()
    {
        _game.LogIn();
        var lobby = Scenes.FindAll<LobbyMain>().Single();

        Login.Reconnect();
        _game.LogIn();

        // The same object means that the lobby was not loaded again.
        Assert.Same(lobby, Scenes.FindAll<LobbyMain>().Single());
        // The version field is present even when it is 0, so the server can tell a first login (0)
        // from a reconnect, which here reports 1.
        Assert.Equal(
            [(true, 0ul), (true, 1ul)],
            _game.Sent<AccountCheck_CS>().Select(sent => (sent.HasServerVersion, sent.ServerVersion)));
    }

    [Fact]
    public void A_new_login_calls_off_the_wait_of_the_one_before()
    {
        _game.StepUntil(() => _game.Logged("AccountCheck_SC ip:"));
        // Half of the one-second wait has passed when Reconnect starts over. If the old wait went
        // on, it would send a second PlayerLogin, and the two seconds further down give it time to
        // show.
        _game.StepSeconds(0.5f);

        Login.Reconnect();
        _game.LogIn().StepSeconds(2);

        Assert.Single(_game.Sent<PlayerLogin_CS>());
        Assert.True(_game.IsInLobby);
    }

    [Fact]
    public void Login_replies_that_nobody_asked_for_change_nothing()
    {
        _game.LogIn();
        var asked = _game.Requests.Count;

        // Taken at their word, this address and the refusal below would end the session. Each of
        // the five replies must instead leave one log line, no request and the lobby as it was.
        _game.Faults.Push(new AccountCheck_SC { Ip = "127.0.0.2", Port = 1 });
        _game.Faults.Push(new PlayerLogin_SC { Result = eErrCode.eErrCode_Param });
        _game.Faults.Push(new LoginFinish_SC());
        _game.Faults.Push(new LoginFinish_MainUI_SC());
        _game.Faults.Push(new ClientReady_SC());
        _game.StepSeconds(2);

        Assert.True(_game.IsInLobby);
        Assert.Equal(asked, _game.Requests.Count);
        Assert.Equal(5, _game.LogLines.Count(line => line.Text.Contains("was not asked for")));
    }

    [Fact]
    public void An_account_checks_reply_counts_only_from_the_connection_that_asked()
    {
        // Holds back the real reply, so the client is still waiting when the forged one arrives
        // under another connection's number. The forged body is empty and gives no gate address,
        // so accepting it would spoil the login.
        _game.Faults.Delay(eMsg_AccountCheck_SC);
        _game.StepUntil(() => _game.Requests.Count > 0);

        NetManager.RevSockectEven((int)eMsg_AccountCheck_SC, new ByteBuffer([]), NetConnecterFactory.GUIID - 1);
        _game.Step();
        _game.Faults.Resume();

        _game.LogIn();
    }

    [Fact]
    public void A_ping_reply_sets_the_clock_and_tells_once_of_each_newer_content()
    {
        _game.LogIn();
        var own = GameDataManager.GetData<CDatasetVersionData>(999)!.Value.IntVersion;

        // The hint appears when a version is reported for the first time: not for the game's own,
        // once for own + 1, not on its repetition, and again for own + 2.
        foreach (var (reported, asks) in new[] { (own, false), (own + 1, true), (own + 1, false), (own + 2, true) })
        {
            _game.Faults.Push(new ClientPing_SC { TimeStamp = 5000, ClientHotNo = reported });
            _game.Step(10);

            Assert.InRange(MainSystem.Instance!.GetServerTime(), 5000, 5001);
            // CloseUIPanel tells whether a hint was open and removes it as well, so that each
            // round starts without one.
            Assert.Equal(asks, UIManager.CloseUIPanel<UIHint>());
        }
    }

    [Fact]
    public void A_second_start_finds_the_same_player()
    {
        _game.LogIn();
        var account = LoginInfo.korrid;
        // Changed on the server between the two starts, so the name seen afterwards must come from
        // the stored player and not from one newly made.
        _game.Server.ChangePlayer(player => player.Name = "Came back");

        _game.Restart();
        _game.LogIn();

        Assert.Equal(account, LoginInfo.korrid);
        Assert.Equal("Came back", LogicPlayer.Instance.PlayerInfo!.Name);
    }

    [Fact]
    public void A_call_that_waits_for_a_login_does_not_run_for_another_account()
    {
        _game.LogIn();
        var calls = 0;
        Login.Reconnect(() => calls++);

        // Starts a login for another account before the reconnect has finished. The waiting
        // callback belongs to the former account and must be dropped, so the count stays at 0.
        Login.SendLogin(LocalServer.Host, "4711", _game.Server.Port);
        _game.LogIn();

        Assert.Equal((4711ul, 0), (_game.Sent<PlayerLogin_CS>()[^1].KorrId, calls));
    }

    [Fact]
    public void Malformed_messages_of_every_id_leave_the_session_standing()
    {
        _game.LogIn();
        _game.ExpectError("is malformed and skipped");
        _game.ExpectError("[NativeDebug]");
        _game.ExpectError("[message 301]");
        var random = new Random(1);

        // Takes in each declared id, those that the client itself sends included, and 65,535, the
        // highest that a header can carry.
        foreach (var id in Enum.GetValues<eMsgID>().Select(id => (int)id).Append(65_535))
        {
            // Begins with a tag that no message can have.
            var body = new byte[random.Next(1, 200)];
            random.NextBytes(body.AsSpan(1));
            _game.Faults.PushBytes(NetRun.Frame(id, body));
        }

        // A sound message behind the malformed ones. Its time arrives only if the frames were
        // still cut at the right places and the connection was kept.
        _game.Faults.Push(new ClientPing_SC { TimeStamp = 5000 });
        _game.Step();

        Assert.Equal(5000, MainSystem.Instance!.GetServerTime());
        Assert.True(_game.IsInLobby);
    }
}
