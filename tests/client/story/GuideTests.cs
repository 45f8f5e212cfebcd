using System.Numerics;

namespace LanternDrift.Tests;

public sealed class GuideTests
{
    private const int Group = 70;
    private const int Other = 71;
    private const int Broken = 72;
    private const string Keys = "AddressableBundle/UI/UIGuide/GuideMoveKeys.prefab";

    private const string Controls = """
        <object>
          <button name="Bell" component="UIGuideItem" size="200 80" left="100" top="100"/>
          <toggle name="Lamp" component="UIGuideItem" size="200 80" right="10" bottom="10"/>
        </object>
        """;

    private int _finishes;

    private static UILobbyMain Lobby => UIManager.GetUIPanel<UILobbyMain>()!;

    private static string Message => Hand.Find<Label>("UIGuide/Message/Text").Text;

    private static Vector2 Beside => Screen.Size / 2;

    [Fact]
    public void A_step_waits_for_its_zone_or_takes_any_click_and_operates_its_control_once()
    {
        using var game = Start(
            "'ID': 9, 'Next': 2, 'Type': 1, 'FocusObjectName': 'Bell', 'ClickButton': 'Bell', 'Content': 'ring'",
            "'ID': 2, 'Next': 3, 'Type': 2, 'FocusObjectName': 'Lamp', 'ClickButton': 'Lamp', 'Content': 'light'",
            "'ID': 3, 'Type': 1, 'FocusObjectName': 'Nowhere', 'Content': 'lost'");
        var screen = Show(game);
        var rings = 0;
        Hand.Find<Button>("Bell").Clicked += () => rings++;
        Open(game, screen);

        game.Click(Beside);
        Assert.Equal(("ring", 0), (Message, rings));
        game.Click(Hand.MiddleOf(Hand.Find("Bell")));
        Assert.Equal(("light", 1), (Message, rings));
        game.Click(Beside);
        Assert.True(Hand.Find<Toggle>("Lamp").IsOn);
        Assert.False(LogicPlayer.Instance.CheckGuide(Group));
        game.Click(Beside);
        game.Settle();

        Assert.Equal(1, _finishes);
        Assert.Single(game.Sent<SetGuide_CS>());
        Assert.True(game.Logged($"event Tutorial step={Group}"));
        Assert.False(UIGuide.OpenGuide(screen, Group, () => _finishes++));
        Assert.True(UIGuide.OpenGuide(screen, Group, forceOpen: true));
        game.AwaitMove();
        Assert.Equal(("ring", 1), (Message, _finishes));
    }

    [Theory]
    [InlineData("leaves the window")]
    [InlineData("is hidden")]
    [InlineData("is destroyed")]
    [InlineData("shows another entry")]
    public void The_zone_follows_its_control_and_holds_nobody_when_that(string fate)
    {
        using var game = Start("'ID': 1, 'Type': 1, 'FocusObjectName': 'Bell', 'ClickButton': 'Bell', 'Content': 'ring'");
        Open(game, Show(game));
        var bell = Hand.Find<Box>("Bell");
        bell.X = 1500;
        game.Step();
        Assert.True(Vector2.Distance(bell.ScreenRect.Min, Hand.Find<Box>("Zone").ScreenRect.Min) < 0.1f);
        Assert.Equal(bell.ScreenRect.Right, Hand.Find<Box>("Message").ScreenRect.Right, 0.1f);
        Assert.Equal(bell.ScreenRect.Y, Hand.Find<Box>("Message").ScreenRect.Top, 0.1f);

        if (fate == "leaves the window") bell.X = 5000;
        else if (fate == "is hidden") bell.SetActive(false);
        else if (fate == "shows another entry") bell.SceneObject.Name = "Gong";
        else bell.SceneObject.Destroy();
        game.Step(2);
        Assert.InRange(Hand.Find<Box>("Message").ScreenRect.Right, 0, Screen.Width + 0.1f);
        game.Click(Beside);

        Assert.Equal(1, _finishes);
    }

    [Fact]
    public void A_message_covers_no_part_of_a_control_as_tall_as_the_window()
    {
        using var game = Start("'ID': 1, 'Type': 2, 'FocusObjectName': 'Bell', 'Content': 'ring'");
        Open(game, Show(game));
        var bell = Hand.Find<Box>("Bell");
        bell.Height = Canvas.Size.Y;
        game.Step();

        Assert.True(Hand.Find<Box>("Message").ScreenRect.X > bell.ScreenRect.Right);
    }

    [Fact]
    public void However_a_request_dies_its_caller_hears_once_and_the_group_stays_unfinished()
    {
        using var game = Start("'ID': 1, 'Next': 404, 'Content': 'ring'");
        Dictionary<string, Action> deaths = new()
        {
            ["closed while it loads"] = () => Ask(then: () => UIGuide.CloseGuide(Group)),
            ["replaced while it loads"] = () => Ask(then: () => UIGuide.OpenGuide(Lobby, Other)),
            ["its load is cancelled"] = () => Ask(then: UIManager.CloseUIPanelLobby),
            ["no screen"] = () => UIGuide.OpenGuide(null, Group, () => _finishes++),
            ["no rows"] = () => UIGuide.OpenGuide(Lobby, Broken, () => _finishes++),
            ["a missing next row"] = () => Play(Lobby, then: () => game.Click(Beside)),
            ["replaced while it plays"] = () => Play(Lobby, then: () => UIGuide.OpenGuide(Lobby, Other)),
            ["its screen closes"] = () => Play(Show(game), then: () => UIManager.CloseUIPanel<BellScreen>()),
            ["the scene changes"] = () => Play(Lobby, then: () => UIManager.CloseUIPanelAll()),
        };

        foreach (var (death, cause) in deaths)
        {
            _finishes = 0;
            cause();
            game.AwaitMove();
            Assert.True(_finishes == 1, $"{death}: the caller heard {_finishes} times");
            Assert.False(UIManager.IsOpen<UIGuide>() || LogicPlayer.Instance.CheckGuide(Group), death);
        }

        void Ask(Action then)
        {
            Assert.True(UIGuide.OpenGuide(Lobby, Group, () => _finishes++));
            then();
        }

        void Play(UIPanelBase screen, Action then)
        {
            Open(game, screen);
            UIGuide.CloseGuide(Other);
            game.Step();
            Assert.Equal(0, _finishes);
            then();
        }
    }

    [Fact]
    public void A_click_for_the_page_before_takes_no_message_away()
    {
        using var game = Start("'ID': 1, 'Content': 'ring'");
        Assert.True(UIGuide.OpenGuide(Lobby, Group));
        game.StepUntil(() => UIGuide.Instance is not null);
        game.Click(Beside);
        game.AwaitMove();
        Assert.Equal("ring", Message);

        game.Click(Beside);
        game.AwaitMove();
        Assert.False(UIManager.IsOpen<UIGuide>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_covered_screen_takes_its_tutorial_along_and_brings_it_back_at_the_same_step(bool isPlaying)
    {
        using var game = Start("'ID': 1, 'Next': 2, 'Content': 'ring'", "'ID': 2, 'Content': 'light'");
        Assert.True(UIGuide.OpenGuide(Lobby, Group, () => _finishes++));
        if (isPlaying)
        {
            game.AwaitMove();
            game.Click(Beside);
        }

        UIConfirm.Open(null, null, "Reconnect?");
        game.AwaitMove();
        Assert.False(UIManager.IsOpen<UIGuide>());
        game.Choose("UIConfirm/ButtonSubmit");

        Assert.Equal((isPlaying ? "light" : "ring", 0), (Message, _finishes));
    }

    [Fact]
    public void A_panel_that_fails_to_load_ends_the_request()
    {
        using var game = StoryRun.With((UIGuide.Address, "<object/>"));
        Assert.True(UIGuide.OpenGuide(Lobby, 8, () => _finishes++, forceOpen: true));
        game.AwaitMove();
        Assert.Equal(1, _finishes);
    }

    [Fact]
    public void An_extra_template_goes_with_its_step_and_leaves_no_lock_even_when_it_is_missing()
    {
        using var game = Start(
            $"'ID': 1, 'Next': 2, 'UIPrefab': '{Keys}'", "'ID': 2, 'Next': 3, 'UIPrefab': 'Nowhere.prefab'",
            $"'ID': 3, 'UIPrefab': '{Keys}'");
        Open(game, Lobby);
        Assert.Contains("W", Hand.Texts());

        game.PressKeys(Key.W);
        game.AwaitMove();
        Assert.DoesNotContain("W", Hand.Texts());
        Assert.False(UIScreenBlock.IsLock());

        UIGuide.Instance!.ToNext();
        Assert.True(UIScreenBlock.IsLock());
        UIGuide.CloseGuide(Group);
        game.AwaitMove();
        Assert.False(UIScreenBlock.IsLock());
    }

    private static StoryRun Start(params string[] steps) => StoryRun.With(
        player => player.Guide2 = 0,
        StoryRun.Table("guidance", [.. steps.Select(step => $"{{'Group': {Group}, {step}}}")]));

    private static BellScreen Show(TestGame game)
    {
        var screen = Template.Parse(Controls).Instantiate(UIManager.GetCanvas()!.SceneObject).Add<BellScreen>();
        screen.SceneObject.Add<UIPanelSetup>();
        game.Step();
        return screen;
    }

    private void Open(TestGame game, UIPanelBase screen)
    {
        Assert.True(UIGuide.OpenGuide(screen, Group, () => _finishes++));
        game.AwaitMove();
    }

    private sealed class BellScreen : UIPanelBase;
}
