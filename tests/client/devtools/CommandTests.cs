/*
 * Types lines into the developer console of a running test game and looks at what follows: the
 * Pm_CS codes that reached the server, the log, the status label and the popups. A line that a
 * client command handles stays in the client, and any other is sent on. The later tests call the
 * pieces below the console directly, namely the parameter reader and the event harness.
 */
namespace LanternDrift.Tests;

public sealed class CommandTests
{
    private static string[] Codes(TestGame game) => [.. game.Sent<Pm_CS>().Select(code => code.StrParam)];

    [Fact]
    public void A_line_runs_as_a_command_or_else_goes_to_the_server_as_it_was_typed()
    {
        using var game = new TestGame().EnterLobby();
        // Seven lines, the last one empty after the closing line break. Matching minds case and
        // leading spaces, so " test" and "Test" go to the server. So does "testParams 1,2", with
        // two pieces where five were accepted, while "testReward 1001" is neither sent nor opens a
        // popup.
        const string input = "test\n test\nTest\ntestParams a b,-1,9000000000,3.5,x\ntestParams 1,2\ntestReward 1001\n";
        game.Send(input);

        Assert.Equal([" test", "Test", "testParams 1,2", ""], Codes(game));
        Assert.Contains((LogLevel.Info, "test"), game.LogLines);
        // Spaces inside a piece are dropped, which makes "a b" into "ab"; "x" is no number and
        // reads as 0.
        Assert.True(game.Logged("testParams ab,-1,9000000000,3.5,0"));
        Assert.True(game.Logged("Send GMCode:testParams 1,2"));
        Assert.Equal($"send OK!({input})", Developer.Status);
        Assert.False(UIManager.IsOpen<UIReward>());
        Assert.False(UIScreenBlock.IsLock());
    }

    [Fact]
    public void Odd_and_endless_lines_give_a_status_and_leave_the_session_whole()
    {
        using var game = new TestGame().EnterLobby();
        // Holds markup tags and half of a surrogate pair. The status must show the tags as typed
        // instead of obeying them.
        game.Send("</b><color=#FF0000>\ud800 灯");
        Assert.StartsWith("send OK!(</b><color=#FF0000>", Hand.Find<Label>("UICmd/Status").ShownLines[0]);

        game.Send(new string('w', 60_000));
        Assert.Equal(60_000, Codes(game)[^1].Length);

        // One line that is too long rejects the whole input: "first" is not sent either, so the
        // count stays at the 2 codes from before.
        game.Send($"first\n{new string('w', 100_000)}");
        Assert.Equal("Line too long!!!", Developer.Status);
        Assert.Equal(2, Codes(game).Length);
        Assert.True(LogicLogin.Instance.IsLoggedIn);
    }

    [Fact]
    public void Without_a_connection_not_even_a_command_of_the_client_runs()
    {
        using var game = new TestGame().EnterLobby();
        NetManager.Instance.DisConnect();
        // This command needs no server, yet the connection is checked first, so its log line must
        // not appear.
        game.Send("test");

        Assert.Equal("No connect!!!", Developer.Status);
        Assert.DoesNotContain((LogLevel.Info, "test"), game.LogLines);
    }

    [Fact]
    public void A_marked_method_of_the_wrong_shape_is_skipped_and_one_that_throws_is_logged()
    {
        using var game = new TestGame().EnterLobby();
        game.ExpectError("RegisterAllClientCmd parameter error OddCommands TakesText");
        game.ExpectError("RegisterAllClientCmd parameter error OddCommands ReturnsNothing");
        game.ExpectError("got 1 piece");
        // Both methods of the wrong shape are reported here and left out, so their words are sent
        // like unknown ones. The third takes over "test"; when it throws, the line still goes to
        // the server.
        Developer.Console.RegisterClientCmdsOf(typeof(OddCommands));
        game.Send("text\nnothing\ntest");

        Assert.Equal(["text", "nothing", "test"], Codes(game));
    }

    [Theory]
    [InlineData("testHint", "TestHint msg")]
    [InlineData("testConfirm", "TestConfirm title")]
    [InlineData("testReward 1001,57,1002", "57")]
    [InlineData("testRewardPreview 1001, 57,x,3", "test reward")]
    public void The_built_in_commands_open_their_popups(string line, string seen)
    {
        using var game = new TestGame().EnterLobby();
        game.Send(line);
        game.StepSeconds(1);

        Assert.Contains(UIManager.GetTopPanel()!.Texts(), text => text.Contains(seen));
        Assert.Empty(Codes(game));
    }

    [Fact]
    public void The_boss_command_shows_for_a_number_and_hides_without_one()
    {
        using var game = new TestGame().EnterLobby();
        var listener = new BossListener();
        UIManager.UIMsgReg(listener);
        game.Send("testUIBoss 5\ntestUIBoss\ntestUIBoss 1,2");

        // A missing second number arrives as 0, as in "5 0", and a command without any number
        // hides the bar.
        Assert.Equal(["5 0", "hide", "1 2"], listener.Heard);
    }

    [Fact]
    public void A_piece_that_is_missing_or_no_number_reads_as_nothing()
    {
        var none = new CmdParams();
        Assert.Equal((0, ""), (none.Length, none.Get(0)));
        Assert.Equal((0, 0L, 0f, 0d), (none.ToInt(0), none.ToLong(1), none.ToFloat(2), none.ToDouble(3)));

        // Tabs, spaces and a plus sign are accepted around a whole number. 1.5 is not rounded, and
        // 9000000000 is beyond the int limit of 2147483647, so both read as 0.
        var some = new CmdParams(["\t+7 ", "1.5", "9000000000"]);
        Assert.Equal((7, 0, 0, ""), (some.ToInt(0), some.ToInt(1), some.ToInt(2), some.Get(-1)));
    }

    [Fact]
    public void The_event_harness_hears_each_key_with_its_values()
    {
        using var run = new TestRun(typeof(UICmd).Assembly);
        var harness = new TestEventDispatcher();
        harness.Test();

        // Two rounds of five messages, whose numbers double in the second: 99 becomes 198 and 0.5
        // becomes 1. The order counts too.
        string[] expected =
        [
            "V0: 1", "V00: 1", "V1: 1, aaa1", "V2: 1, aaa1, 99, 999", "V3: 1, aaa1, 99, 999, 0.5",
            "V0: 2", "V00: 2", "V1: 2, aaa2", "V2: 2, aaa2, 198, 1998", "V3: 2, aaa2, 198, 1998, 1",
        ];
        Assert.Equal(expected.Select(line => $"TestMsgBox.Test{line}"), run.LogLines.Select(line => line.Text));
        Assert.Equal(4, harness.param);
    }

    private static class OddCommands
    {
        [ClientCmdFunc("text")]
        public static bool TakesText(string text) => true;

        [ClientCmdFunc("nothing")]
        public static void ReturnsNothing(CmdParams cmdParams) { }

        /// <summary>
        /// A bare "test" arrives as one piece, hence the "got 1 piece" that the test expects.
        /// </summary>
        [ClientCmdFunc("test")]
        public static bool ReplacesAndThrows(CmdParams cmdParams) => throw new FormatException($"got {cmdParams.Length} piece");
    }

    private sealed class BossListener
    {
        public List<string> Heard { get; } = [];

        /// <summary>
        /// Found through its attribute although it is private. A payload of another type is noted
        /// as "?", which fails the comparison.
        /// </summary>
        [RegistUIMsg(UIMsgId.TestShowBossHP)]
        private void OnShow(EventParamBase para) => Heard.Add(para is EventParam<int, int> pair ? $"{pair.v0} {pair.v1}" : "?");

        [RegistUIMsg(UIMsgId.TestHideBossHP)]
        private void OnHide(EventParamBase para) => Heard.Add("hide");
    }
}
