/*
 * Plays the sea chart from the lobby: tapping islands, choosing a team, being redirected, and
 * recovering when data, templates or answers fail to arrive. Most tests start from OnChart, act by
 * object name, and then ask AssertStage which stage the map shows. Opening a map holds a screen
 * lock, so many tests end by checking that UIScreenBlock has let go; a lock left behind would stop
 * the player from tapping anything. Block ids such as 1001 name islands, stage ids such as 101
 * name the stages on them.
 */
using System.Numerics;
using static LanternDrift.Records.GlobalEnum;
using static LanternDrift.Tests.Voyages;

namespace LanternDrift.Tests;

public sealed class SeaChartTests
{
    /// <summary>
    /// Hands over a running game with the chart open; the caller owns it and has to dispose it.
    /// </summary>
    private static TestGame OnChart(params int[] cleared)
    {
        var game = After(cleared);
        game.Choose("ButtonMap");
        return game;
    }

    /// <summary>
    /// Only the horizontal extent counts, and the whole plate must fit: one that starts at -1 or
    /// ends a pixel beyond the screen's width is not in view.
    /// </summary>
    private static bool IsInView(string name) =>
        Hand.Find<Box>($"{name}/Plate").ScreenRect is var plate && plate.X >= 0 && plate.X + plate.Width <= Screen.Size.X;

    [Fact]
    public void An_island_opens_its_stage_map_whose_exit_leads_back_to_that_island()
    {
        using var game = OnChart(301);
        game.Scroll(Hand.Find("Block_1001"), 10);
        game.Click("Block_3001");
        // A third of a second is still within the change of screens: input is locked already, but
        // the stage map is not open yet.
        game.StepSeconds(0.3f);
        Assert.True(UIScreenBlock.IsLock() && !UIManager.IsOpen<UISection>());

        game.Rest();
        AssertStage(302);
        Assert.False(UIManager.IsOpen<UIWorld>());

        game.Escape();
        Assert.True(IsInView("Block_3001") && !UIManager.IsOpen<UISection>());
        game.Escape();
        Assert.IsType<UILobbyMain>(UIManager.GetTopPanel());
    }

    /// <summary>
    /// The marks follow the order of the blocks array. In the first row 1001 is in progress, 2001
    /// and 3002 are locked, and 3001 carries no mark, hence the empty place between two commas.
    /// </summary>
    [Theory]
    [InlineData(new[] { 301, 302 }, "Doing, Lock, , Lock", false)]
    [InlineData(new[] { 101, 102, 103, 104, 105 }, "Passed, Doing, Doing, Doing", true)]
    public void Islands_are_locked_in_progress_or_passed_and_a_locked_one_takes_no_tap(
        int[] cleared, string marks, bool isMidnightOpen)
    {
        using var game = OnChart(cleared);
        int[] blocks = [1001, 2001, 3001, 3002];
        Assert.Equal(marks, string.Join(", ", blocks.Select(MarkOf)));

        game.Choose("Block_2001");
        Assert.Equal(isMidnightOpen, UIManager.IsOpen<UISection>());

        // Joins the names of all active marks, so an island that showed two at once would give
        // something like "DoingLock" and fail the comparison.
        static string MarkOf(int block) => string.Concat(Hand.Find($"Block_{block}").Tree()
            .Where(part => part is { Active: true, Name: "Doing" or "Lock" or "Passed" }).Select(part => part.Name));
    }

    [Fact]
    public void A_chart_that_closes_after_a_tap_leaves_no_lock()
    {
        using var game = OnChart();
        game.Click("Block_1001");
        UIManager.CloseUIPanel<UIWorld>();
        game.Step(2);
        Assert.False(UIScreenBlock.IsLock());
    }

    [Fact]
    public void A_map_shows_when_its_picture_has_come()
    {
        using var game = After([301]);
        game.Click("ButtonMap");
        // The panel opens before its background exists. In between, the earlier picture is kept
        // and input stays locked, so the player never sees or taps a half-built chart.
        game.StepUntil(() => UIManager.IsOpen<UIWorld>());
        Assert.Empty(Scenes.FindAll<UIWorldBG>());
        Assert.True(Canvas.KeepsPicture && UIScreenBlock.IsLock());

        game.StepUntil(() => Scenes.FindAll<UIWorldBG>().Count > 0);
        game.Settle();
        Assert.False(Canvas.KeepsPicture || UIScreenBlock.IsLock());
    }

    /// <summary>
    /// The replaced template parses but lacks the parts the screen needs. Opening must then fail
    /// cleanly: the lobby stays on top and the lock is released.
    /// </summary>
    [Theory]
    [InlineData(UIWorld.Address, "ButtonMap")]
    [InlineData(UISection.Address, "ButtonExpedition")]
    public void A_map_whose_template_is_broken_leaves_no_lock(string address, string button)
    {
        using var game = StoryRun.With((address, "<object/>"));
        game.Choose(button);
        Assert.False(UIScreenBlock.IsLock());
        Assert.IsType<UILobbyMain>(UIManager.GetTopPanel());
    }

    [Fact]
    public void The_first_tutorial_leads_through_its_island_to_the_stage_map()
    {
        // Clearing the bit of a guide group makes its tutorial due again; with bit 1 cleared, for
        // example, 0b0111 becomes 0b0101.
        using var game = After([], player => player.Guide1 &= ~(1ul << (int)eUIType.UIWorld));
        game.Click("ButtonMap");
        Assert.Contains("Block_1001", Assert.Single(game.FollowGuide()));
        game.Rest();
        AssertStage(101);
    }

    [Fact]
    public void An_island_whose_block_was_refused_can_be_tapped_again()
    {
        using var game = OnChart();
        // With the block's info forgotten, the tap has to ask the server, which gives the refusal
        // below something to hit.
        LogicWorld.Instance.RemoveInfo(1001);
        game.ExpectError("Proto error");
        game.Faults.Refuse(eMsgID.eMsg_Stage_GetInfo_CS, eErrCode.eErrCode_Fail);
        game.Click("Block_1001");
        game.ConfirmHint("fail error");

        game.Choose("Block_1001");
        AssertStage(101);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_island_whose_block_never_came_says_so_and_can_be_tapped_again(bool connectionIsCut)
    {
        using var game = OnChart();
        LogicWorld.Instance.RemoveInfo(1001);
        // The two failures are noticed differently: a cut connection brings up a dialog and needs
        // a new login, while a dropped request is noticed only when the lock times out.
        if (connectionIsCut) game.Faults.CutAt(eMsgID.eMsg_Stage_GetInfo_CS);
        else game.Faults.Drop(eMsgID.eMsg_Stage_GetInfo_CS);
        game.Choose("Block_1001");

        if (connectionIsCut)
        {
            game.Choose("UIConfirm/ButtonSubmit");
            game.LogIn().Rest();
        }
        else
        {
            game.Pass(LockTimeOut);
            game.ConfirmHint("fail error");
        }

        game.Choose("Block_1001");
        AssertStage(101);
    }

    [Fact]
    public void The_chart_asks_which_blocks_are_open_when_the_lobby_could_not_learn_it()
    {
        using var game = After([]);
        // Forgets what the lobby had learned, so the chart itself has to fetch the open blocks
        // before an island can be tapped.
        LogicWorld.Instance.ResetAccountData();
        game.Choose("ButtonMap");
        game.Choose("Block_1001");
        AssertStage(101);
    }

    /// <summary>
    /// The island passed to LookAt differs from the expected one in every row, so the view can be
    /// right only if the due tutorial takes precedence over it.
    /// </summary>
    [Theory]
    [InlineData(1440, 1080, 1, "Block_1001")]
    [InlineData(3840, 1080, 1, "Block_1001")]
    [InlineData(1440, 1080, 22, "Block_3001")]
    public void The_picture_covers_the_window_and_shows_the_island_of_a_due_tutorial(
        int width, int height, int group, string island)
    {
        using var game = After([], player => player.Guide1 &= ~(1ul << group));
        Screen.Resize(width, height);
        if (group == 22) UIPanelBase._GuideGroupEX.Add(group);
        UIWorld.Open(world => world.LookAt(group == 1 ? 3002 : 1001));
        game.Rest();

        Assert.True(IsInView(island));
        // The two points lie one pixel inside opposite corners. An upright rectangle that contains
        // both also covers everything between them.
        foreach (var layer in new[] { "Sea/Picture", "Sky/Depth" }.Select(name => Hand.Find<Box>(name).ScreenRect))
            Assert.True(layer.Contains(Vector2.One) && layer.Contains(Screen.Size - Vector2.One));
    }

    [Fact]
    public void A_team_chosen_on_the_chart_is_marked_follows_its_own_saves_and_goes_along()
    {
        using var game = OnChart();
        game.Choose("ButtonTeamList");
        game.Click(Hand.FindText("Night watch"));
        game.Rest();
        game.Choose("ButtonTeamList");
        Assert.Equal(2u, Hand.Find("TeamChooser/Chosen").GetInParents<UIWorld_Team>()!._TeamID);
        game.Escape();

        // Team 2 is the one on the chart, and its empty middle seat is left out, which gives [101,
        // 103]. The save of team 3 must not show there.
        LogicTeam.Instance.SendSetOne(2, 101, 0, 103);
        LogicTeam.Instance.SendSetOne(3, 102, 0, 0);
        game.Rest();
        Assert.Equal([101, 103], Hand.Find<UIWorld_Team>("ChartTeam")._TeamMemberID);

        game.Choose("ButtonEditTeam");
        Assert.Equal(2u, UIManager.GetUIPanel<UITeamActor>()!.TeamId);
        game.Escape();

        game.Choose("Block_1001");
        Assert.Equal("Night watch", Hand.Find<Label>("UISection/ButtonTeam/TeamName").Text);
    }

    /// <summary>
    /// Each row is a list of buttons pressed in turn, so the last one goes back to the lobby first
    /// and reaches the map from there.
    /// </summary>
    [Theory]
    [InlineData("Block_1001")]
    [InlineData("ButtonGo")]
    [InlineData("ButtonBack", "ButtonExpedition")]
    public void A_team_chosen_on_the_chart_sails_whichever_way_leads_to_the_map_and_the_chart_remembers_it(params string[] way)
    {
        using var game = OnChart();
        game.Choose("ButtonTeamList");
        game.Click(Hand.FindText("Night watch"));
        game.Rest();
        game.Choose(way);
        game.StepSeconds(1);
        game.Rest();
        Assert.Equal(2u, Hand.Find<UIWorld_Team>("UISection/ButtonTeam")._TeamID);

        UIWorld.Open();
        game.Rest();
        Assert.Equal(2u, Hand.Find<UIWorld_Team>("ChartTeam")._TeamID);
    }

    /// <summary>
    /// UIWorld takes a block and has to find the stage itself, 3001 leading to 301, while UISection
    /// takes the stage directly.
    /// </summary>
    [Theory]
    [InlineData(false, eUIType.UIWorld, 3001, 301)]
    [InlineData(true, eUIType.UIWorld, 3001, 301)]
    [InlineData(true, eUIType.UISection, 302, 302)]
    public void A_redirection_arrives_on_the_stage_map(bool fromChart, eUIType screen, int value, int stage)
    {
        using var game = fromChart ? OnChart() : After([]);
        RedirectionUI.Go(screen, [value]);
        game.Rest();
        AssertStage(stage);
        Assert.False(UIManager.IsOpen<UIWorld>() || UIScreenBlock.IsLock());
    }

    [Fact]
    public void A_listing_block_button_shows_stages_and_a_card_that_leads_to_the_map_and_skips_them_during_a_run()
    {
        using var game = OnChart(101);
        // Builds an extra block button by hand, bound to block 1001, because this one lists stages
        // instead of going straight to the map.
        Template.Parse("""
            <button name="Listing" component="UIWorldBlock" bind="_button" _worldBlockID="1001" size="200">
              <object bind="_mask1"/>
              <object bind="_mask2"/>
            </button>
            """).Instantiate(Hand.Find("UIWorld"));
        game.Step();
        UIWorld.PreselectBlockStage(0, 102);
        game.Choose("Listing");
        Assert.Contains(Text("stage_102_text"), Hand.Texts());

        game.Choose("StageButton_101");
        game.Choose("ButtonEnter");
        AssertStage(101);

        // The sweep leaves a run under way, so asking for the block's list now leads to the map;
        // "#O" is one leg done and the next one chosen.
        game.Sweep();
        UIWorld.Open(world => world.ShowBlockInfo(1001));
        game.Rest();
        Assert.Equal("#O", Graph());
    }
}
