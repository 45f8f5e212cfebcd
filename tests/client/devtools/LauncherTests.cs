/*
 * Tests the developers' panels that start something: the stage list, the scene list, the test
 * panel with its launcher, and the login. Battles are launched through AwaitBattle, which returns
 * once a World other than the one before is running and the loading panel is gone, so what is read
 * afterwards belongs to the new battle. The first test compares the server's player before and
 * after such a battle, as a test battle must leave no trace there.
 */
using System.Text.Json;

namespace LanternDrift.Tests;

public sealed class LauncherTests
{
    /// <summary>
    /// The serializer skips public fields by default; a change in one would then go unseen in the
    /// comparison.
    /// </summary>
    private static readonly JsonSerializerOptions _withFields = new() { IncludeFields = true };

    private static void OpenSceneList(TestGame game)
    {
        game.Debug("SceneList");
        game.StepUntil(UIManager.IsOpen<UITempSceneList>);
        game.Step(3);
    }

    private static UIStageListItem[] StageRows() => [.. Scenes.FindAll<UIStageListItem>()];

    /// <summary>
    /// Turns the server's player into text that can be compared. It clears SetOutIn in the live
    /// player and not in a copy, so calling it is itself a change to the server's state.
    /// </summary>
    private static string Saved(TestGame game)
    {
        var player = game.Server.Player;

        // The real battle's squad is back as soon as the lobby asks for the map.
        foreach (var block in player.Blocks.Values)
            block.Run?.SetOutIn = "";

        return JsonSerializer.Serialize(player, _withFields);
    }

    [Fact]
    public void A_test_battle_that_is_launched_from_a_real_one_reports_nothing_and_leaves_the_player_as_it_was()
    {
        using var game = new TestGame().EnterLobby().StartBattle();
        UIManager.OpenUIPanel(UIStageList.Address);
        game.StepSeconds(0.2f);

        // With every tutorial still to come, since to finish one would change the player too.
        game.Debug("ResetGuide");
        game.CloseConsole();
        game.Settle();
        // Shows that the reset has reached the server, so it is part of the snapshot taken next
        // and not a difference found later.
        Assert.Equal(0ul, game.Server.Player.Guide1);
        var before = Saved(game);

        var row = StageRows()[0];
        Assert.Equal("State:101(Wickhaven)Node:10101 Section:10101", row.SceneObject.Find("Id")!.Get<Label>()!.ShownLines[0]);
        var world = game.AwaitBattle(() => game.Click(row));
        game.Debug("GodMode");
        game.CloseConsole();
        // Stops at a won battle or at a guide, whichever comes first. With all tutorials
        // unfinished, a guide would turn up here if test battles started them.
        game.AutoPlayUntil(() => world._ReadySuccessEnd || UIManager.IsOpen<UIGuide>());
        Assert.False(UIManager.IsOpen<UIGuide>());
        // Leaves time for a report of the victory to go out before the button tries to complete
        // the section as well.
        game.StepSeconds(5);
        game.Debug("SectionComplete", "lobby");
        game.StepUntil(UIManager.IsOpen<UILobbyMain>);

        Assert.Empty(game.Sent<Stage_Complete_CS>());
        Assert.Equal(before, Saved(game));
    }

    [Fact]
    public void The_stage_list_opens_over_the_lobby_with_a_row_for_each_section_and_returns_after_a_battle()
    {
        using var game = Developer.Opening<UIStageList>(UIStageList.Address);
        // Gathers the sections of all nodes into a set, so one that several nodes name is expected
        // once.
        HashSet<int> sections = [.. GameDataManager.GetTableIntIDs<CDatasetStage_nodeData>()!
            .SelectMany(node => GameDataManager.GetData<CDatasetStage_nodeData>(node)!.Value.Section)];
        Assert.Equal(sections, StageRows().Select(row => row._SectionData!.Value.ID).ToHashSet());

        // Far more notches than needed, so that the list stands at its end and the last row can be
        // clicked.
        game.Scroll(Hand.Find("UIStageList/Rows"), notches: 1000);
        game.AwaitBattle(() => game.Click(StageRows()[^1]));
        Assert.NotNull(Actor.MyActor);
        var plates = UIBattle.Instance!.SceneObject.Tree().Where(each => each.Name is "Clock" or "Target");
        // Expects exactly two plates, both off, so a plate that is gone from the tree fails the
        // test as well.
        Assert.Equal([false, false], plates.Select(plate => plate.Active));

        game.Debug("lobby");
        game.StepUntil(UIManager.IsOpen<UIStageList>);
    }

    [Fact]
    public void A_typed_id_enters_its_test_scene_even_from_that_scene_and_is_remembered()
    {
        using var game = new TestGame().EnterLobby();
        OpenSceneList(game);
        var label = Hand.Find<Label>("UITempSceneList/Row/Id").ShownLines[0];
        Assert.Equal("ID:2(The Ferryman alone) Actor:104 Behaviors: EverBullets:", label);

        // None of these leads to a scene: no text, zero, a negative number, letters, an id without
        // a scene, and a number beyond the int limit of 2147483647.
        foreach (var nothing in (string[])["", "0", "-3", "abc", "99", "99999999999"])
        {
            game.TypeOver("FastEnterInput", nothing);
            game.Click("ButtonEnter");
            Assert.False(SceneManager.Instance!.IsLoading, nothing);
        }

        game.TypeOver("FastEnterInput", "2");
        Assert.Equal(2, game.AwaitBattle(() => game.PressKeys(Key.Enter))._TempSceneID);

        OpenSceneList(game);
        // Nothing is typed this time, so the 2 must have been remembered. Scene 2 is also the one
        // that is running, and entering it must still load a new world.
        Assert.Equal(2, game.AwaitBattle(() => game.Click("ButtonEnter"))._TempSceneID);
        Assert.Equal(104, Actor.MyActor!._ID);
    }

    [Fact]
    public void A_launch_during_a_load_leaves_that_loads_hand_over_alone()
    {
        using var game = new TestGame().EnterLobby();
        OpenSceneList(game);
        var rows = Scenes.FindAll<UITempSceneListItem>();
        // Clicks the rows with no step in between: the first click starts the load and the others
        // fall into it. The scene id handed over by the first must survive them.
        var world = game.AwaitBattle(() => rows.ForEach(row => row.SceneObject.Get<Button>()!.Click()));

        Assert.Equal(1, world._TempSceneID);
    }

    [Fact]
    public void The_test_panel_reaches_the_library_and_its_blank_launcher_gives_the_top_back()
    {
        using var game = Developer.Opening<UITest01>(UITest01.Address);
        game.Click("ButtonMath");
        Assert.True(game.Logged("Pow(A + B*C, 0.5) = "));

        game.Click("ButtonSwitchScene");
        game.StepSeconds(0.4f);
        var launcher = UIManager.GetUIPanel<UISwitchScene>()!;
        // The launcher starts out blank and its caller fills it. The field comes back through the
        // out parameter, so the button's action reads the text at the time of the click.
        launcher.AddLabel("Address", out _);
        launcher.AddInput("10.0.0.1", out var input);
        launcher.AddButton("Go", () => Log.Info($"Go to {input!.Get<TextField>()!.Text}"));
        game.Click(Hand.FindText("Go"));
        Assert.True(game.Logged("Go to 10.0.0.1"));
        Assert.Contains("Address", Hand.Texts());

        game.Click("UISwitchScene/ButtonExit");
        Assert.IsType<UITest01>(UIManager.GetTopPanel());
    }

    [Fact]
    public void The_developers_login_waits_for_an_id_and_finds_the_local_server()
    {
        using var game = Developer.Opening<UILogin>(UILogin.Address);
        // Three seconds without an id must not lead to a login.
        game.StepSeconds(3);
        Assert.False(LogicLogin.Instance.IsLoggedIn);

        game.TypeOver("AccountId", "4711");
        game.Click("ButtonLogin");
        game.StepUntil(UIManager.IsOpen<UILobbyMain>);
        game.StepSeconds(0.2f);

        Assert.Equal(4711ul, LoginInfo.korrid);
        Assert.False(UIManager.IsOpen<UILogin>());
    }
}
