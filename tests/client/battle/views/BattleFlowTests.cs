/*
 * Follows battles from the request to start up to the victory, the defeat or the way back. Tests
 * that need an event at a certain time raise it through Reports, which needs a running World,
 * instead of playing up to it. They then step frames and read the client's static state, the log
 * and the requests that reached the server. That state is shared by whatever runs in the process,
 * so each test's game is disposed at its end.
 */
using LanternDrift.Engine.Drawing;
using static LanternDrift.Client.World.EventType;

namespace LanternDrift.Tests;

/// <summary>From the start of a real battle to its end.</summary>
public sealed class BattleFlowTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so every case starts with a
    /// fresh login.
    /// </summary>
    private readonly TestGame _game = new TestGame().LogIn();

    /// <summary>
    /// Bears the name of its type, so World.SetPause still finds the static member and
    /// World.SceneObject the one of the running battle. It needs a battle that has begun.
    /// </summary>
    private static World World => World.Instance!;

    /// <summary>
    /// Counts what has arrived at the server, so frames must be stepped after an event before this
    /// can change.
    /// </summary>
    private int Completions => _game.Sent<Stage_Complete_CS>().Count;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_battle_is_played_to_its_victory_and_reports_its_start_and_its_frame_rate()
    {
        _game.StartBattle();
        // Waits for a hit to show its number while the fight is still going on.
        _game.StepUntil(() => Scenes.Find<FXDamageText>() is not null);
        _game.AutoPlayToResult();

        var report = Assert.Single(_game.Sent<Stage_Complete_CS>());
        Assert.True(report.KillCount > 0 && report.BattleLv > 1);
        Assert.Equal(report.BattleLv, (uint)UIBattle.Instance!._BattleLevel);

        _game.ReturnToLobby();
        Assert.Equal((1, 1, 1), (Events("Battle_Start"), Events("battle_start_team"), Events("average_fps")));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_key_moves_the_leader_by_the_next_frame_and_the_island_stops_it(int framesIntoTheTick)
    {
        _game.StartBattle();
        // Shifts the key press by one frame in the second case, so that the answer to it doesn't
        // depend on where in a tick it falls.
        _game.Step(framesIntoTheTick);
        // Keeps the leader from dying while the test walks it to the edge.
        Actor.SetGodModeC.Do(Actor.MyActor!, 1);
        var leader = Actor.MyActor!.SceneObject;
        var from = leader.Position;

        Input.PressKey(Key.D);
        _game.Step(2);
        Assert.True(leader.Position.X < from.X, "Right on the screen is -x.");

        _game.StepSeconds(3);
        // Three seconds of running end between -10 and -8, on a free place, so it was the edge
        // that stopped the leader.
        Assert.InRange(leader.Position.X, -10, -8);
        Assert.True(Scenes.Find<PlaceView>()!.IsFree(leader.Position));
    }

    [Fact]
    public void The_victory_is_sent_once_when_no_orb_flies_and_nothing_holds_the_pause()
    {
        _game.StartBattle();
        var orb = new SceneObject("Orb").Add<FXFlyToPlayer>();
        orb.SetState(FXFlyToPlayer.Status.eFly);
        // A disabled orb isn't updated, so it stays in flight until the test destroys it.
        orb.Enabled = false;
        Reports.Raise(eSuccessEnd);
        _game.Step(5);
        Assert.Equal(0, Completions);

        // The pause is set before the orb goes, so there is no moment at which nothing holds the
        // victory back. From here on only the pause does.
        World.SetPause(true, true);
        orb.SceneObject.Destroy();
        _game.Step(5);
        Assert.Equal(0, Completions);

        World.SetPause(false, false);
        _game.StepSeconds(1);
        Assert.Equal(1, Completions);
    }

    [Fact]
    public void Chests_that_come_with_the_victory_are_all_opened_before_it_is_sent()
    {
        _game.StartBattle();
        Reports.Raise(eOpenBox, 1);
        // The second chest and the victory arrive before the first chest has been opened, with no
        // frame between the three events.
        Reports.Raise(eOpenBox, 1);
        Reports.Raise(eSuccessEnd);
        _game.AutoPlayToResult();

        var report = Assert.Single(_game.Sent<Stage_Complete_CS>());
        Assert.True(Assert.Single(report.ArsenalLv) >= 3);
    }

    [Fact]
    public void The_fight_waits_for_the_loading_screen()
    {
        Playing.AskToStart(101, 1);
        _game.StepUntil(() => UILoading._state == UILoading.eState.Loading);
        // A check that never passes keeps the loading screen up for the rest of the test.
        UILoading.AddEndCheck(static () => false);
        _game.StepUntil(UIManager.IsOpen<UIDialogue>);
        UIDialogue.CloseDialogue();
        _game.StepSeconds(3);

        // Rules out the pause as the reason why the battle's time stands still.
        Assert.False(World.IsPause());
        Assert.InRange(UIBattle.BattleSeconds, 0, 0.1f);
    }

    [Fact]
    public void A_defeat_shows_its_panel_and_tells_the_server_nothing()
    {
        _game.StartBattle();
        Reports.Raise(eFailEnd, (int)World.eFailType.eTimeout);
        _game.StepUntil(() => UIBattle.Instance!._UIBattleResult.IsActive());

        Assert.Equal((0, 0), (Completions, World._CompleteState));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void A_won_section_still_offers_a_support_unless_it_is_the_last(int node, bool offered)
    {
        // The second section is started only after the first has been played.
        if (node == 2) _game.Play(101, 1);
        _game.StartBattle(101, node);
        Reports.Raise(eReadySuccessEnd);
        Reports.Raise(eSelectSupport);

        // No frame is stepped after the events, so the panel must open, or stay closed, while the
        // event is handled.
        Assert.Equal(offered, UIBattle.Instance!._UIBattleSelection.IsActive());
    }

    [Fact]
    public void A_story_battle_waits_for_its_dialogue_and_its_tutorial_and_a_loss_ends_it_like_a_win()
    {
        LogicWorld.Instance.EnterStageActor(1);
        _game.StepUntil(UIManager.IsOpen<UIDialogue>);
        _game.StepSeconds(2);
        // Two seconds later the dialogue is still unanswered, and the pause must have held all
        // that time.
        Assert.True(World.IsPause());

        _game.SkipStory();
        _game.StepUntil(UIManager.IsOpen<UIGuide>);
        Assert.True(World.IsPause());
        // The figures must already stand there while the guide holds the fight.
        Assert.All(Actor._Actors.Values, actor => Assert.NotNull(actor.SceneObject.GetInChildren<FigureView>()));

        _game.FollowGuide();
        Assert.False(World.IsPause());

        Reports.Raise(eFailEnd);
        _game.Step(5);
        UIDialogue.CloseDialogue();
        _game.StepUntil(UIManager.IsOpen<UILobbyMain>);
        // The loss sends no completion, yet it logs newbe_passed once. A story battle logs no
        // Battle_Start either.
        Assert.Equal((0, 1, 0), (Completions, Events("newbe_passed"), Events("Battle_Start")));
    }

    [Fact]
    public void A_dialogue_section_hides_the_HUD_is_won_at_once_and_leads_back_to_the_map()
    {
        Playing.AskToStart(102, 1);
        _game.StepUntil(UIManager.IsOpen<UIDialogue>);
        // The win has been sent while the dialogue is still open, and no mob has appeared.
        Assert.Equal((1, 0), (Completions, Mob._Mobs.Count));
        Assert.Equal(0, UIBattle.Instance!.SceneObject.Get<WidgetGroup>()!.Alpha);

        UIDialogue.CloseDialogue();
        _game.StepUntil(UIManager.IsOpen<UISection>);
    }

    [Fact]
    public void A_test_scene_takes_its_id_once_and_sends_no_event()
    {
        // Must be set before the scene loads, since the load moves the id to World._TempSceneID
        // and leaves 0 here.
        ShootGameMain._NextTempSceneID = 2;
        SceneManager.Instance!.LoadScene(GameDataManager.GetData<CDatasetTemp_sceneData>(2)!.Value.Scene);
        _game.StepUntil(() => Mob._Mobs.Count > 0);
        Assert.Equal((2, 0, 591), (World._TempSceneID, ShootGameMain._NextTempSceneID, Mob._Mobs[0].mob._ID));

        _game.ReturnToLobby();
        Assert.Equal((0, 0), (Events("Battle_Start"), Events("average_fps")));
    }

    [Fact]
    public void A_bought_building_stands_in_view_and_is_dragged_over_free_cells_only()
    {
        _game.StartBattle();
        World.SetPause(true, false);
        World.CreateBuildingOnCenter(1, 1, new Vector3(3, 0, 3), 0);
        World.CreateBuildingOnCenter(1, 1, new Vector3(-3, 0, 3), 0);
        _game.Step(3);
        var buildings = Scenes.FindAll<Building>();
        Assert.Equal([1ul, 2ul], buildings.Select(building => building._UID));
        var model = buildings[0]._Model!;
        Assert.Equal(new Vector3(3, 0, 3), model.Position);

        _game.Press(PixelOf(model.Position));
        // The building snaps to whole cells: 0.2 and -3.8 become 0 and -4.
        _game.MoveTo(PixelOf(new Vector3(0.2f, 0, -3.8f)));
        _game.Step();
        Assert.Equal(new Vector3(0, 0, -4), model.Position);

        // This point would snap to (-3, 0, 3), where the second building stands. The move is
        // refused, and the model stays on the last free cell, even after the release.
        _game.MoveTo(PixelOf(new Vector3(-2.8f, 0, 3.2f)));
        _game.Release();
        Assert.Equal(new Vector3(0, 0, -4), model.Position);
        Assert.True(_game.Logged("CheckBuildingPlace fail 6 12") && GodViewCameraEvent.Enable);

        // A viewport point runs from 0 to 1, so 0.5 on a screen 1920 wide gives pixel 960.
        static Vector2 PixelOf(Vector3 point) => CameraController._Camera!.ToViewport(point).AsVector2() * Screen.Size;
    }

    [Fact]
    public void The_preview_of_heights_has_a_column_for_each_tile_and_goes_with_the_second_call()
    {
        _game.StartBattle();
        World.PreviewHeight(Vector3.Zero);
        // Waits for 1600 active cubes, one for each tile of a field of 40 by 40.
        _game.StepUntil(() => World.SceneObject.Find("PreviewHeightRoot")!.Children.Count(cube => cube.Active) == 40 * 40);

        World.PreviewHeight(Vector3.Zero);
        // The second call takes the preview away, and the frame gives the destruction time to
        // happen.
        _game.Step();
        Assert.Null(World.SceneObject.Find("PreviewHeightRoot"));
    }

    [Fact]
    public void The_ground_of_a_new_battle_follows_the_graphics_level()
    {
        // Set before the battle starts, so the ground must read the level as it is made.
        MainSystem.Instance!._URP_LV = MainSystem.eURP_LV.eLow;
        _game.StartBattle();
        Assert.Equal(GroundShading.Simple, Scenes.Find<PlaceView>()!.Shading);

        MainSystem.Instance._URP_LV = MainSystem.eURP_LV.eHigh;
        // Changed during the battle and read without a step, so the ground must follow at once.
        Assert.Equal(GroundShading.Fine, Scenes.Find<PlaceView>()!.Shading);
    }

    /// <summary>
    /// Matches the beginning of a line, with case: Battle_Start doesn't count battle_start_team,
    /// but a longer name that begins with the given one would count.
    /// </summary>
    private int Events(string name) =>
        _game.LogLines.Count(line => line.Text.StartsWith(SdkRun.Analytics + name, StringComparison.Ordinal));
}
