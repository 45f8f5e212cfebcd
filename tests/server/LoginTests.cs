using Google.Protobuf;

namespace LanternDrift.Tests;

public sealed class LoginTests
{
    [Theory]
    [InlineData(FirstState.Beginning)]
    [InlineData(FirstState.Full)]
    public void A_login_sent_in_one_piece_is_answered_in_order(FirstState firstState)
    {
        using var server = new TestServer(firstState);
        var check = server.Connect().Ask<AccountCheck_SC>(TestServer.AccountCheck());
        Assert.Equal(("127.0.0.1", server.Server.Port), (check.Ip, check.Port));

        IMessage[] requests =
        [
            new PlayerLogin_CS { KorrId = TestServer.AccountId, CheckOutCode = check.CheckCode, GameId = TestServer.Keys.GameId },
            new LoginFinish_CS(), new ClientPing_CS(), new LoginFinish_MainUI_CS(), new PlayerInfo_CS(), new GetEnergyInfo_CS(),
            new Number_CS { Type = eNumberType.eNumberType_ChangeName }, new Actor_GetInfo_CS(), new Weapon_GetInfo_CS(),
            new Team_GetInfo_CS(), new Quel_Lottery_GetInfo_CS(), new GetItems_CS(), new GetActivityList_CS(),
            new Task4MainList_CS(),
            new TaskList_CS { BitsetType = 14 }, new MailList_CS { MailType = eMailType.eMailType_System, Count = 100 },
            new ClientReady_CS(), new Stage_GetUnlockBlock_CS(), new Stage_GetInfo_CS { BlockId = 1001 },
            new Stage_GetInfo_CS { BlockId = 2001 },
        ];
        var gate = server.Connect();
        gate.Send([.. requests.SelectMany(WireClient.Framed)]);
        var answers = gate.ReadAll();

        var expected = requests.Select(request => request.Descriptor.Name.Replace("_CS", "_SC")).ToList();
        expected.Insert(expected.IndexOf(nameof(GetEnergyInfo_SC)), nameof(PlayerInfoUpdate_SC));
        Assert.Equal(expected, answers.Select(answer => answer.Descriptor.Name));
        Assert.All(answers, answer => Assert.Equal(eErrCode_Success, WireClient.CodeOf(answer)));
        Assert.Equal((ulong)server.Now, answers.OfType<ClientPing_SC>().Single().TimeStamp);

        var info = answers.OfType<PlayerInfo_SC>().Single();
        Assert.Equal((TestServer.AccountId, true, 2), (info.Korrid, info.HasName, info.Guide.Count));
        Assert.DoesNotContain(server.Lines, line => line.Contains($"{TestServer.AccountId}"));
        Assert.Contains(server.Lines, line => line.Contains("…1234"));
    }

    [Theory]
    [InlineData("wrong", "1234567890", 7, eErrCode_Auth_Error)]
    [InlineData("wicket", "1", 7, eErrCode_Auth_Error)]
    [InlineData("wicket", "1234567890", 0, eErrCode_KORRID_Invalid)]
    public void A_bad_account_check_gets_no_code(string key, string gameId, ulong accountId, eErrCode code)
    {
        using var server = new TestServer();
        var login = server.Connect();
        login.Send(new AccountCheck_CS { SessionKey = key, GameId = gameId, KorrId = accountId });
        var reply = (AccountCheck_SC)login.Read();
        Assert.Equal((code, false), (reply.Result, reply.HasCheckCode));
    }

    [Fact]
    public void A_check_code_is_valid_once_and_for_its_account_only()
    {
        using var server = new TestServer();
        var mine = server.Ticket();
        var theirs = server.Ticket(42);
        theirs.CheckOutCode = mine.CheckOutCode;
        eErrCode Try(PlayerLogin_CS ticket)
        {
            var gate = server.Connect();
            gate.Send(ticket);
            return WireClient.CodeOf(gate.Read());
        }

        Assert.Equal([eErrCode_CheckCode_Error, eErrCode_Success, eErrCode_CheckCode_Error], [Try(theirs), Try(mine), Try(mine)]);
    }

    [Fact]
    public void Whoever_does_not_log_in_is_hung_up_on_and_fills_neither_the_log_nor_the_places()
    {
        using var server = new TestServer();
        var player = server.LogIn();
        for (var i = 0; i < 100; i++)
        {
            var stranger = server.Connect();
            stranger.Ask<AccountCheck_SC>(TestServer.AccountCheck());
            stranger.Send(new PlayerInfo_CS());
            Assert.Empty(stranger.ReadToEnd());

            stranger = server.Connect();
            stranger.Send(new AccountCheck_CS { SessionKey = "guessed", GameId = TestServer.Keys.GameId, KorrId = 7 });
            Assert.Equal(eErrCode_Auth_Error, WireClient.CodeOf(stranger.Read()));
            Assert.Empty(stranger.ReadToEnd());
        }

        var silent = Enumerable.Range(0, 100).Select(_ => server.Connect()).ToList();
        server.LogIn(42);
        Assert.Single(server.Lines, line => line.Contains("PlayerInfo"));
        Assert.InRange(server.Lines.Count, 0, 10);

        server.Clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Empty(silent[^1].ReadToEnd());
        player.Ask<PlayerInfo_SC>(new PlayerInfo_CS());
    }

    [Fact]
    public void What_the_server_does_not_know_is_not_answered()
    {
        using var server = new TestServer();
        var client = server.LogIn();
        client.Send(new Pm_CS { StrParam = "give all" });
        client.Send(new BuyItem_CS());
        Assert.Empty(client.ReadAll());
        Assert.Contains(server.Lines, line => line.Contains(nameof(BuyItem_CS)));
    }

    [Fact]
    public void A_new_login_closes_the_same_players_connection_and_no_other()
    {
        using var server = new TestServer();
        var first = server.LogIn();
        var other = server.LogIn(42);
        var second = server.LogIn();

        first.Send(new SetGuide_CS { Guide1 = 2 });
        Assert.Empty(first.ReadToEnd());
        Assert.Equal([0UL, 0UL], second.Ask<PlayerInfo_SC>(new PlayerInfo_CS()).Guide);
        Assert.Equal(42UL, other.Ask<PlayerInfo_SC>(new PlayerInfo_CS()).Korrid);
    }
}
