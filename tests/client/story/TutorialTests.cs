using LanternDrift.Server;
using static LanternDrift.Tests.StagedBattle;

namespace LanternDrift.Tests;

/// <summary>Plays the shipped tutorials on their real screens, in windows of three shapes.</summary>
public sealed class TutorialTests
{
    public static TheoryData<int, int> Windows => new() { { 1024, 768 }, { 1920, 1080 }, { 3840, 1080 } };

    [Theory]
    [MemberData(nameof(Windows))]
    public void A_new_player_is_led_from_the_lobby_to_the_first_move_and_card_in_eight_steps(int width, int height)
    {
        using var game = new TestGame(FirstState.Beginning, tutorials: true);
        Screen.Resize(width, height);
        var steps = Play(game, 8) + Play(game, 16);

        game.StepUntil(() => UIManager.IsOpen<UIDialogue>() && UILoading._state == UILoading.eState.None);
        game.AwaitMove();
        game.SkipStory();
        steps += Play(game, 9);
        Assert.False(World.IsPause());

        game.AutoPlayUntil(() => UIGuide.Instance is not null);
        steps += Play(game, 10);
        game.Click("WeaponItem1");
        game.StepUntil(() => !World.IsPause());
        Assert.Equal(8, steps);
    }

    [Theory]
    [MemberData(nameof(Windows))]
    public void The_tutorials_of_the_lobbys_screens_point_at_their_controls(int width, int height)
    {
        using var game = new TestGame();
        Screen.Resize(width, height);
        game.EnterLobby();

        (int Group, Action Cause)[] tutorials =
        [
            (1, () => game.Click("ButtonMap")),
            (2, () => game.Click("ButtonKeepers")),
            (3, () => game.Click("ButtonTeam")),
            (4, () => game.Click("ButtonWeapons")),
            (5, UIRecycle.OpenOverWeapons),
            (6, () => game.Click("ButtonRanking")),
            (7, () => game.Click("ButtonDraw")),
            (13, () => UIActor.Open(Emri)),
            (14, () => UIActorLvUp.Open(Emri)),
            (15, () => UIWorld.Open(world => world.ShowBlockInfo(1001))),
            (17, () => game.Click("ButtonTasks")),
            (18, () => ReturnToHub(game, 18)),
            (24, () => ReturnToHub(game, 24)),
            (21, () => Queue(21, () => UISection.OpenStage(102))),
            (22, () => Queue(22, () => game.Click("ButtonMap"))),
        ];
        foreach (var (group, cause) in tutorials)
        {
            Play(game, group, cause);
            game.AwaitMove();
            UIManager.CloseUIPanelLobby();
            UIManager.UpdateOnTop();
            game.AwaitMove();
        }
    }

    [Theory]
    [MemberData(nameof(Windows))]
    public void The_tutorials_of_a_battle_stop_it_and_point_at_their_controls(int width, int height)
    {
        using var game = new StagedBattle(enter: false);
        Screen.Resize(width, height);
        game.Play(101, 1);
        game.Enter(101, 2);

        Play(game, 23, () => Map.AddActorArsenalLV(Fenlo, 12, 0, 1));
        Assert.Equal((Fenlo, false), (game.Leader, World.IsPause()));

        Play(game, 20, Hud._UIBattleSelection.SetupSupportItem);
        game.Wait();
        game.Click("WeaponItem1");
        game.Wait();

        game[Fenlo, UnitAttribute.EnergyMax] = 100;
        Play(game, 19, () => game[Fenlo, UnitAttribute.Energy] = 100);
        Assert.Equal((1, false), (game.Bursts, World.IsPause()));

        game[Emri, UnitAttribute.Energy] = game[Emri, UnitAttribute.EnergyMax] = 100;
        Play(game, 26, () => game[Emri, UnitAttribute.HP] = 70);

        Play(game, 11, () => UIBattle.ShowResult(UIBattleResult.State.eFailed, World.eFailType.eOther));
    }

    [Fact]
    public void A_queued_tutorial_plays_once_in_place_of_the_screens_own()
    {
        using var game = new TestGame().EnterLobby();
        Unfinish(16);
        Play(game, 21, () => Queue(21, () => UISection.OpenStage(101)));
        Assert.False(game.Logged("event Tutorial step=16"));

        UIHint.Open(null, "Ahoy");
        game.AwaitMove();
        game.PressKeys(Key.Escape);
        Assert.True(game.Logged("event Tutorial step=16"));

        // A screen that comes on top ends it, unfinished.
        game.AwaitMove();
        UIHint.Open(null, "Ahoy");
        game.AwaitMove();
        Assert.False(UIManager.IsOpen<UIGuide>() || LogicPlayer.Instance.CheckGuide(16));
    }

    [Fact]
    public void No_key_closes_a_tutorial_that_still_lies_behind_the_loading_screen()
    {
        const int sweep = 21;
        using var game = new TestGame().LogIn();
        game.EnterBattle(101, 1);
        Unfinish(sweep);
        UIBattle.LeaveBattle(() => Queue(sweep, () => UISection.OpenStage(101)), UIManager.IsOpen<UISection>);
        game.StepUntil(UIManager.IsOpen<UIGuide>);
        while (UIManager.IsOpen<UILoading>())
            game.PressKeys(Key.Space);

        Assert.True(UIManager.IsOpen<UIGuide>());
        game.StepSeconds(1);
        game.PressKeys(Key.Space);
        Assert.False(UIManager.IsOpen<UIGuide>());
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void The_tutorial_of_the_draws_waits_for_the_tickets_that_it_asks_for(int tickets, bool shows)
    {
        using var game = Voyages.After([], player => player.SetAmount(Draws.Tickets, tickets));
        Unfinish(7);
        game.Choose("ButtonDraw");
        Assert.Equal(shows, UIManager.IsOpen<UIGuide>());
    }

    /// <summary>
    /// Makes the tutorial due, brings it about, and follows it. Each step must lie on the control that it names.
    /// </summary>
    /// <returns>How many steps it had.</returns>
    private static int Play(TestGame game, int group, Action? cause = null)
    {
        if (cause is not null)
        {
            Unfinish(group);
            cause();
        }

        var zones = game.FollowGuide();
        var id = UIGuide.GetGuideID(group);
        foreach (var items in zones)
        {
            var step = GameDataManager.GetData<CDatasetGuidanceData>(id)!.Value;
            Assert.True(step.FocusObjectName.IsEmpty || items.Contains(step.FocusObjectName), $"Step {id} misses its control.");
            id = step.Next;
        }

        game.Settle();
        Assert.True(LogicPlayer.Instance.CheckGuide(group), $"Group {group} is not finished.");
        return zones.Count;
    }

    private static void Unfinish(int group) => LogicPlayer.Instance.PlayerInfo!.Guide[0] &= ~(1UL << group);

    private static void Queue(int group, Action open)
    {
        UIPanelBase._GuideGroupEX.Add(group);
        open();
    }

    private static void ReturnToHub(TestGame game, int group)
    {
        game.Click("ButtonKeepers");
        game.AwaitMove();
        UILobbyMain._NextGuideGroup = group;
        game.PressKeys(Key.Escape);
    }
}
