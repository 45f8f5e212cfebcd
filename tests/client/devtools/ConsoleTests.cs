/*
 * Presses the console's debug buttons in the lobby, in battles and in a players' build, and checks
 * the effect on the game itself: panels, World, camera, preferences and messages to the server.
 * Debug opens the console again whenever an earlier button has closed it, so a test can name
 * several buttons in a row. What needs time, such as a scene load or the overlay's figures, is
 * reached by stepping the game before the check.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class ConsoleTests
{
    private static string Figures => Hand.Find<Label>("UICmd/Figures").Text;

    [Fact]
    public void Buttons_that_need_a_battle_do_no_harm_in_the_lobby_and_only_some_close_the_console()
    {
        using var game = new TestGame().EnterLobby();
        // These leave the console open and the second list closes it. The loop presses both
        // without a battle, so buttons that act on a World have to cope with there being none.
        string[] staying =
        [
            "GodMode", "Pause", "ShowActor", "ShowBullet", "ShowBulletModel", "ShowParticle", "ShowBlock", "DamageSum", "Tilt+",
            "Tilt-", "ZoomIn", "ZoomOut", "ResetAnnouncement",
        ];
        string[] closing =
            ["lobby", "ShowCollision", "TerrainHigh", "TerrainLow", "SectionComplete", "FastToStage", "ForceSweep"];

        // The value only has to exist, so that the check after the loop can tell that
        // ResetAnnouncement removed it.
        Preferences.Set("UIAnnouncementOpenTime", "today");
        foreach (var button in staying.Concat(closing))
        {
            game.Debug(button);
            // Comparing pairs puts the button's name into the failure message.
            Assert.Equal((button, staying.Contains(button)), (button, Developer.IsConsoleOpen));
        }

        Assert.True(UISection._EnableFastToStage && UISection._ForceSweep);
        Assert.False(Preferences.Has("UIAnnouncementOpenTime"));
        Assert.True(UIManager.IsOpen<UILobbyMain>());
    }

    [Fact]
    public void It_shows_the_account_without_logging_it_and_each_login_scene_brings_one_new_console()
    {
        using var game = new TestGame().EnterLobby();
        var first = Developer.Console;
        game.Click("ButtonCmd");
        Assert.Contains($"KorrId:{LoginInfo.korrid} Server: 127.0.0.1:{game.Server.Port}", Hand.Texts());
        Assert.False(game.Logged($"{LoginInfo.korrid}"));

        // Escape must close the console alone; the lobby beneath it stays open and becomes the top
        // panel.
        game.PressKeys(Key.Escape);
        game.Step(2);
        Assert.False(Developer.IsConsoleOpen);
        Assert.IsType<UILobbyMain>(UIManager.GetTopPanel());

        game.Debug("ToLogin");
        // The old console's end is part of the condition because the lobby may still be open right
        // after the click, and waiting for the lobby alone could then return before the scene has
        // changed.
        game.StepUntil(() => first.IsDestroyed && UIManager.IsOpen<UILobbyMain>());
        Assert.Single(Scenes.FindAll<UICmd>());
        game.Debug("Hierarchy");
        Assert.True(RuntimeHierarchyController.Instance.IsActive());
    }

    [Fact]
    public void The_overlay_outlasts_the_body_and_sets_the_frame_rate()
    {
        using var game = new TestGame().EnterLobby();
        game.Debug("Show FPS");
        game.CloseConsole();
        game.StepSeconds(1.6f);
        // The pattern is anchored at both ends, which also proves that the tilt and zoom lines of
        // a battle are absent here.
        Assert.Matches(@"^FPS: 60\.00\nActorCount:0\nMobLimitCount:0\nMem:\d+M\d+K$", Figures);

        // The overlay is on at this point, so this click turns it off and sets the target to 30;
        // the next one turns it on again, with 60.
        game.Debug("Show FPS");
        Assert.Equal(30, Application.TargetFrameRate);
        game.Debug("Show FPS");
        Assert.Equal(60, Application.TargetFrameRate);
    }

    /// <summary>
    /// Remainders are cut and not rounded: 1023 bytes are 0K. The megabytes appear from 1048576
    /// bytes on, and 1572864 is one and a half times that, so 1M and 512K.
    /// </summary>
    [Theory]
    [InlineData(1023, "0K")]
    [InlineData(512_000, "500K")]
    [InlineData(1_048_576, "1M0K")]
    [InlineData(1_572_864, "1M512K")]
    public void Memory_reads_in_whole_megabytes_and_kilobytes(long bytes, string text) =>
        Assert.Equal(text, UICmd.MemSizeToString(bytes));

    [Fact]
    public void The_hidden_open_button_still_opens_and_a_guide_without_a_step_closes_at_a_tap()
    {
        using var game = new TestGame().EnterLobby();
        // HideDebug takes away the button's text but not its place: the last Debug call below
        // finds the console closed and opens it by clicking ButtonCmd.
        game.Debug("HideDebug", "UIGuide");
        game.StepUntil(UIManager.IsOpen<UIGuide>);
        game.CloseConsole();
        game.Rest();
        Assert.DoesNotContain("Cmd", Hand.Texts());

        game.Click("UIGuide/Background");
        Assert.False(UIManager.IsOpen<UIGuide>());
        game.Debug("HideDebug");
        Assert.Contains("Cmd", Hand.Texts());
    }

    [Fact]
    public void In_a_battle_the_buttons_reach_simulation_views_and_camera()
    {
        using var game = new TestGame().EnterLobby().StartBattle();
        var world = World.Instance!;
        var camera = CameraController._Instance!;
        // Waits for a bullet that carries an effect. Without one, the check after ShowParticle
        // would pass on an empty list.
        game.AutoPlayUntil(() => world._BulletRoot.GetAllInChildren<Bullet>().Exists(HasEffect));

        game.Debug("Pause", "ShowParticle");
        Assert.DoesNotContain(world._BulletRoot.GetAllInChildren<EffectView>(), effect => effect.Enabled);

        game.Debug("ShowBulletModel", "ShowBullet", "ShowActor", "DamageSum");
        Assert.Equal(1, World.IsPauseC.DoOut(world).v0);
        Assert.False(world._ActorRoot.Active || world._BulletRoot.Active);
        // The bullet root is off by now, so the first child of each bullet is judged by its own
        // flag to see what ShowBulletModel did.
        Assert.DoesNotContain(world._BulletRoot.Children, bullet => bullet.Children is [{ Active: true }, ..]);
        Assert.True(game.Logged($") Actor({Actor.MyActor!._ID}) ID("));

        // Fixed start values keep the result apart from where the battle left the camera. Two
        // clicks each take the tilt from 89 to 90 and the zoom from 0.2 to -0.2, so the zoom may
        // pass zero.
        camera._Tilt = 89;
        camera._Zoom = 0.2f;
        game.Debug("Tilt+", "Tilt+", "ZoomIn", "ZoomIn", "Show FPS");
        game.StepSeconds(1.1f);
        Assert.Contains("\nTilt:90.0\nZoom:-0.2\n", Figures);

        game.Debug("Pause", "ShowActor");
        Assert.Equal(0, World.IsPauseC.DoOut(world).v0);
        Assert.True(world._ActorRoot.Active);

        static bool HasEffect(Bullet bullet) => bullet.SceneObject.GetInChildren<EffectView>() is not null;
    }

    [Fact]
    public void Keys_that_are_typed_into_the_console_do_not_steer_the_squad()
    {
        using var game = new TestGame().EnterLobby().StartBattle();
        var leader = Actor.MyActor!.SceneObject;
        game.Click("ButtonCmd");
        // The click gives the field the focus, so D is typed text. The key is not released: once
        // the console is closed, the same press moves the leader.
        game.Click("UICmd/Input");
        var start = leader.Position;

        Input.PressKey(Key.D);
        game.StepSeconds(0.5f);
        Assert.Equal(start, leader.Position);

        game.CloseConsole();
        game.StepSeconds(0.5f);
        Assert.NotEqual(start, leader.Position);
    }

    [Fact]
    public void A_section_that_is_completed_by_the_button_is_reported_and_won()
    {
        using var game = new TestGame().EnterLobby().StartBattle();
        game.Debug("SectionComplete");
        game.Settle();

        Assert.Single(game.Sent<Stage_Complete_CS>());
        Assert.Equal(1, game.Victories());
    }

    [Fact]
    public void A_story_battle_that_is_completed_by_the_button_counts_as_passed_and_ends_in_the_lobby()
    {
        using var game = new TestGame().EnterLobby();
        // Clears the finished guides, so that the guide found passed at the end can only come from
        // this battle.
        game.Debug("ResetGuide");
        game.CloseConsole();
        game.AwaitBattle(() => LogicWorld.Instance.EnterStageActor(1));
        game.Debug("SectionComplete");
        game.StepUntil(() =>
        {
            // Dialogue may open on the way and would hold up the return to the lobby, so it is
            // closed at each step.
            UIDialogue.CloseDialogue();
            return UIManager.IsOpen<UILobbyMain>();
        });

        Assert.True(LogicPlayer.Instance.CheckGuide(LogicPlayer._NoobStageGuideID));
        Assert.Empty(game.Sent<Stage_Complete_CS>());
    }

    [Fact]
    public void In_a_players_build_a_tool_that_a_template_places_does_nothing()
    {
        using var game = new TestGame();
        // Has to be off before EnterLobby, on the way to which the console would otherwise open.
        DevTools.AreOn = false;
        game.EnterLobby();
        Assert.False(UIManager.IsOpen<UICmd>());

        // Both panels are opened by address, as a template would do it. Their buttons can then be
        // clicked, but nothing may come of it.
        UIManager.OpenUIPanel(UICmd.Address);
        UIManager.OpenUIPanel(UITempSceneList.Address);
        game.StepSeconds(0.2f);
        game.Send("anything");
        game.Debug("GodMode", "Hierarchy");
        game.CloseConsole();
        game.Click("UITempSceneList/Row");

        Assert.Empty(game.Sent<Pm_CS>());
        Assert.False(Actor._GodMode || RuntimeHierarchyController.Instance.IsActive() || SceneManager.Instance!.IsLoading);
        Assert.Throws<UsageException>(() => PlayChoices.Parse(["--open", UIStageList.Address]));
    }
}
