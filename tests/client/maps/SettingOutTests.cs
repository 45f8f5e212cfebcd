/*
 * Drives the stage map through its ways of starting a stage, by battle or by sweep, and then
 * checks both the screen and the messages that were sent. Small helpers carry the longer
 * sequences: Fight builds on SetOut, and Lose or Leave then ends the battle that Fight began. A
 * run that has started binds its block until it is finished or the player turns back, and many
 * tests turn on that rule. Network faults are set just before the button that should meet them.
 */
using LanternDrift.Server;
using static LanternDrift.Tests.Voyages;

namespace LanternDrift.Tests;

/// <summary>Starting, sweeping and giving up from the stage map, and what the map shows afterwards.</summary>
public sealed class SettingOutTests
{
    private static readonly Color _red = new(1, 0, 0, 1);

    private static void AwaitBattle(TestGame game) => game.StepUntil(() => ShootGameMain.Instance is not null);

    /// <summary>
    /// Starts a battle even when a warning comes up first. The dialog's cancel button is the one
    /// that sails anyway, so pressing it goes on to the battle instead of stopping it.
    /// </summary>
    private static void SetOut(TestGame game)
    {
        game.Choose("ButtonSetOut");
        if (UIManager.IsOpen<UIConfirm>()) game.Click("UIConfirm/ButtonCancel");
        AwaitBattle(game);
    }

    private static void Fight(TestGame game)
    {
        SetOut(game);
        // Fixing the seed makes the battle play out alike each time; it can be set only now,
        // because the world exists once the battle has begun.
        World.Instance!.SetNativeInt("Seed", 1);
        game.StepUntil(() => UIManager.IsOpen<UIBattle>() && !UIManager.IsOpen<UILoading>());
    }

    /// <summary>
    /// Needs a battle that the team cannot win, since it waits for the retreat button of the
    /// result.
    /// </summary>
    private static void Lose(TestGame game)
    {
        game.AutoPlayToResult();
        game.StepUntil(() => Shows("ButtonRetreat"));
        game.StepSeconds(1);
        game.Click("ButtonRetreat");
    }

    /// <summary>
    /// Only gives the order to leave; the caller has to wait for the screen that follows.
    /// </summary>
    private static void Leave(TestGame game)
    {
        game.Escape();
        game.Choose("ButtonLeave");
        game.Click("UIConfirm/ButtonSubmit");
    }

    private static void ChooseTeam(TestGame game, string name)
    {
        game.Choose("UISection/ButtonTeam");
        game.Click(Hand.FindText(name));
        game.Rest();
    }

    [Fact]
    public void A_team_edited_from_the_map_sails_also_from_other_pages_and_then_the_team_screen_says_that_it_is_at_sea()
    {
        using var game = After([101]).OnMapOf(101);
        game.Choose("ButtonEditTeam");
        game.Choose("Team/ButtonNext");
        Assert.False(Shows("AtSea"));
        game.Choose("ButtonRecommend");
        game.Escape();
        // Turning to the next page and back shows that the chosen team belongs to the map and not
        // to a single page.
        game.Choose("UISection/ButtonNext");
        game.Choose("UISection/ButtonPrevious");

        game.Sweep();
        Assert.Equal(2u, Assert.Single(game.Sent<Stage_Start_CS>()).TeamId);
        UITeamActor.Open(2);
        game.Rest();
        Assert.True(Shows("AtSea"));
    }

    [Fact]
    public void The_chosen_team_sets_out_and_stays_together_until_the_player_turns_back()
    {
        using var game = After([101]).OnMapOf(101);
        ChooseTeam(game, "Night watch");
        Assert.Equal([105, 107], Hand.Find<UIWorld_Team>("UISection/ButtonTeam")._TeamMemberID);
        game.Choose("UISection/ButtonTeam");
        Assert.Equal(2u, Hand.Find("TeamChooser/Chosen").GetInParents<UIWorld_Team>()!._TeamID);
        game.Escape();
        game.Sweep();
        var start = Assert.Single(game.Sent<Stage_Start_CS>());
        // The whole message is compared, so a wrong block, leg or team fails here as well as a
        // wrong stage.
        Assert.Equal(new Stage_Start_CS { BlockId = 1001, StageId = 101, OrderId = 1, TeamId = 2 }, start);

        game.Choose("UISection/ButtonTeam");
        game.Choose("ButtonEditTeam");
        Assert.Contains(Text("ui_general_54"), Hand.Texts());
        // While the run lasts, neither the chooser nor the team screen may open, because the team
        // at sea must stay as it is.
        Assert.False(Shows("TeamChooser") || UIManager.IsOpen<UITeamActor>());

        // The next page belongs to the same block, whose run is on stage 101, so neither way of
        // starting is offered there.
        game.Choose("ButtonNext");
        Assert.False(Hand.Find<Button>("ButtonSetOut").Interactable || Hand.Find<Button>("ButtonSweep").Interactable);
        Assert.Contains(Text("label_stage_elsewhere", Text("stage_101_name")), Hand.Texts());

        game.Choose("ButtonTurnBack");
        game.Choose("UIConfirm/ButtonSubmit");
        Assert.Null(game.Server.Player.Blocks[1001].Run);
        Assert.True(Hand.Find<Button>("ButtonSetOut").Interactable && !Shows("ButtonTurnBack"));
        game.Choose("ButtonEditTeam");
        Assert.True(UIManager.IsOpen<UITeamActor>());
    }

    [Fact]
    public void A_slow_double_click_that_opens_the_map_does_not_set_out_as_well()
    {
        using var game = After([]);
        var place = Hand.MiddleOf(Hand.Find("ButtonExpedition"));
        game.Click(place);
        // The second click comes 0.45 seconds after the first, when the map may already lie under
        // the pointer, and must not count.
        game.StepSeconds(0.45f);
        game.Click(place);
        game.Rest();
        Assert.IsType<UISection>(UIManager.GetTopPanel());
        Assert.Empty(game.Sent<Stage_Start_CS>());

        // The same place does start a stage once the map has settled, which proves that the
        // earlier click was ignored and did not merely miss.
        game.Click(place);
        game.Rest();
        Assert.Single(game.Sent<Stage_Start_CS>());
    }

    [Fact]
    public void The_back_key_goes_on_from_a_sweeps_rewards_and_leaves_the_map_under_them()
    {
        using var game = After([301]).OnMapOf(301);
        game.Choose("ButtonSweep");
        game.Escape();
        Assert.Contains(Text("label_result_cleared"), Hand.Texts());

        game.Escape();
        game.ClosePopups();
        Assert.IsType<UISection>(UIManager.GetTopPanel());
    }

    /// <summary>
    /// For stage 101 an energy of 4 is too little and 5 is enough, so the rows with 5 fail because
    /// of the team alone. Stages 301 and 303 have energy to spare and refuse only the sweep, each
    /// for its own reason.
    /// </summary>
    [Theory]
    [InlineData(101, 4, "Team 1", "ButtonSetOut", "ui_general_37")]
    [InlineData(101, 4, "Team 1", "ButtonSweep", "ui_general_37")]
    [InlineData(101, 5, "Team 3", "ButtonSetOut", "ui_section_12")]
    [InlineData(101, 5, "Team 3", "ButtonSweep", "ui_section_12")]
    [InlineData(301, 99, "Team 1", "ButtonSweep", "ui_section_4")]
    [InlineData(303, 99, "Team 1", "ButtonSweep", "ui_section_5")]
    public void What_cannot_start_says_why_and_sends_nothing(int stage, int energy, string team, string button, string reason)
    {
        using var game = After(NormalStory, player => player.SetAmount(AttributeIds.Energy, energy)).OnMapOf(stage);
        ChooseTeam(game, team);
        // The cost is red exactly when energy is the reason for the refusal.
        Assert.Equal(reason == "ui_general_37", Hand.Find<Label>("Cost/Amount").Color == _red);

        game.Choose(button);
        Assert.Contains(Text(reason), Hand.Texts());
        Assert.Empty(game.Sent<Stage_Start_CS>());
    }

    [Fact]
    public void The_cost_stops_being_red_when_enough_energy_has_come_back()
    {
        using var game = After([101], player => player.SetAmount(AttributeIds.Energy, 4)).OnMapOf(101);
        var cost = Hand.Find<Label>("Cost/Amount");
        Assert.Equal(_red, cost.Color);

        // The label found earlier is read again without reopening the map, so it has to recolour
        // itself as the energy returns.
        game.Pass(3600);
        Assert.NotEqual(_red, cost.Color);
    }

    [Fact]
    public void A_weak_team_is_warned_and_only_the_button_that_says_so_starts()
    {
        using var game = After(NormalStory, player => player.Teams[0].Seats = [103, 0, 0]).OnMapOf(205);
        var section = GameDataManager.GetData<CDatasetStage_sectionData>(20501)!.Value;
        game.Choose("ButtonSetOut");
        Assert.Equal(
            $"{Text("ui_section_8")}\n{Text("ui_section_9", Text($"ui_type_{section.FavorableType[0]}"))}",
            Hand.Find<Label>("UIConfirm/Message").Text);

        // Closing the warning and pressing its other button must both leave the player on the map
        // with nothing sent; only the third answer starts.
        game.Escape();
        game.Choose("ButtonSetOut");
        game.Click(Hand.FindText(Text("ui_section_11")));
        game.Rest();
        Assert.Empty(game.Sent<Stage_Start_CS>());

        game.Choose("ButtonSetOut");
        game.Click(Hand.FindText(Text("ui_section_10")));
        AwaitBattle(game);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_battle_that_was_lost_or_left_the_map_knows_the_run_and_offers_to_turn_back(bool lost)
    {
        // One untrained keeper has no chance in the last of the hard stages.
        using var game = After(NormalStory, player =>
        {
            player.Teams[0].Seats = [103, 0, 0];
            player.ActorOf(103)!.Level = 1;
        }).OnMapOf(205);
        // Kept for comparison, because a leg that was lost or left does not count as travelled and
        // the graph must look as it did before.
        var untouched = Graph();
        Fight(game);
        if (lost) Lose(game);
        else Leave(game);

        game.Await<UISection>();
        AssertStage(205);
        Assert.Equal(untouched, Graph());

        // The previous page is stage 204 of the same block. It is closed while the run on 205
        // lasts, and turning back there frees it, so the new run carries 204.
        game.Choose("ButtonPrevious");
        Assert.False(Hand.Find<Button>("ButtonSetOut").Interactable);
        game.Choose("ButtonTurnBack");
        game.Choose("UIConfirm/ButtonSubmit");
        SetOut(game);
        Assert.Equal(204, game.Server.Player.Blocks[2001].Run!.StageId);
    }

    [Fact]
    public void The_back_key_does_not_close_the_map_that_the_loading_screen_waits_for()
    {
        using var game = After([]).StartBattle();
        Leave(game);
        // The map is already open here but still covered by the loading screen, which is the
        // moment when the key could close the wrong panel.
        game.StepUntil(UIManager.IsOpen<UISection>);
        game.Step(2);
        game.PressKeys(Key.Escape);

        game.StepUntil(() => !UIManager.IsOpen<UILoading>());
        Assert.IsType<UISection>(UIManager.GetTopPanel());
    }

    [Fact]
    public void A_restart_between_two_legs_goes_on_where_the_player_was()
    {
        using var game = After([101, 102, 103, 104]).OnMapOf(104);
        game.Sweep();
        game.Restart();
        // The map opens on 104 because the run is there; "#O..." is the first of five legs done
        // and the second chosen.
        game.EnterLobby().Choose("ButtonExpedition");

        AssertStage(104);
        Assert.Equal("#O...", Graph());
    }

    /// <summary>
    /// The answer is cut and not the request, so the server has already accepted the start. After
    /// the new login the energy reads 5 again, and a second start has to go through.
    /// </summary>
    [Theory]
    [InlineData("ButtonSetOut")]
    [InlineData("ButtonSweep")]
    public void A_start_whose_answer_is_lost_can_be_made_again_even_if_it_took_the_last_energy(string button)
    {
        using var game = After([101], player => player.SetAmount(AttributeIds.Energy, 5)).OnMapOf(101);
        game.Faults.CutAt(eMsgID.eMsg_Stage_Start_SC);
        game.Choose(button, "UIConfirm/ButtonSubmit");
        game.AwaitLogin();
        game.Rest();
        Assert.Equal(5u, LogicPlayer.Instance.GetEnergy());

        game.Choose(button);
        game.StepUntil(() => ShootGameMain.Instance is not null || UIManager.IsOpen<UISweepResult>());
    }

    /// <summary>
    /// If the request is lost, the server knows of no run; if only the answer is lost, the run
    /// exists and the map must offer to turn back.
    /// </summary>
    [Theory]
    [InlineData(eMsgID.eMsg_Stage_Start_CS, false)]
    [InlineData(eMsgID.eMsg_Stage_Start_SC, true)]
    public void A_sweep_without_an_answer_leaves_no_mark_and_a_map_that_is_true(eMsgID lost, bool hasRun)
    {
        using var game = After([301]).OnMapOf(301);
        game.Faults.Drop(lost);
        game.Choose("ButtonSweep");
        game.Pass(LockTimeOut);
        game.AwaitLogin();
        game.Rest();

        Assert.False(LogicWorld.Instance._Sweep);
        Assert.Equal(hasRun, Shows("ButtonTurnBack"));
        // A sweep mark left behind would turn this start into a sweep. A real battle that has only
        // just begun sends no completion.
        SetOut(game);
        Assert.Empty(game.Sent<Stage_Complete_CS>());
    }
}
