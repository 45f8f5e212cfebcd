/*
 * Tests the log window, the hierarchy and the inspector on a live game. Log lines are written
 * through Log and read back from the rows on screen, while the Probe component supplies fields
 * with known values for the inspector. The windows catch up as frames pass, so the tests step the
 * game between a change and its check.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class ToolWindowTests
{
    /// <summary>
    /// Sorted by place on screen, since a list that recycles its rows need not keep them in order
    /// in the scene. The tests rely on the last entry being the newest line.
    /// </summary>
    private static string[] LogRows() =>
    [
        .. from row in Scenes.FindAll<LogRow>()
           orderby Hand.MiddleOf(row.SceneObject).Y descending
           select row.SceneObject.Find("Text")!.Get<Label>()!.Text,
    ];

    [Fact]
    public void The_log_window_keeps_the_newest_lines_of_any_thread_and_holds_still_while_it_is_scrolled_back()
    {
        using var game = new TestGame().EnterLobby();
        game.Debug("Show Log");
        // Search ignores case, so this finds "line" and keeps the game's own messages out of the
        // count.
        game.TypeOver("LogWindow/Search", "LINE");
        Parallel.For(0, 2000, i => Log.Info($"line {i}"));
        Log.Warn("<color=#00857A>line <b>last</b></color>\nand more");
        game.Step(2);
        // Of the 2001 matching lines at most 500 are kept. The lower bound leaves room for other
        // messages that take up some of the 500 without matching the search.
        Assert.InRange(Hand.Find<RecyclingList>("LogWindow/Lines").Count, 490, 500);
        // The colour tag around the line is removed, while the b tag inside is shown as plain
        // characters.
        Assert.Equal("line <b>last</b>\nand more", LogRows()[^1]);

        game.Click(Hand.FindText(LogRows()[^1]));
        Assert.Equal(["line <b>last</b>", "and more"], Hand.Find<Label>("LogWindow/Detail/Text").ShownLines);

        game.Scroll(Hand.Find("LogWindow/Lines"), notches: -3);
        var seen = LogRows();
        Log.Info("line new");
        game.Step(2);
        Assert.Equal(seen, LogRows());

        game.Scroll(Hand.Find("LogWindow/Lines"), notches: 10);
        Assert.Equal("line new", LogRows()[^1]);
    }

    [Fact]
    public void The_hierarchy_finds_the_chests_hidden_test_button_and_switches_it_on()
    {
        using var game = new TestGame().EnterLobby().StartBattle();
        Reports.Raise(World.EventType.eOpenBox, 1);
        game.StepUntil(UIManager.IsOpen<UIBox>);
        game.StepSeconds(0.5f);

        // The button is inactive at first, so the click can only reach it after the switch.
        game.SwitchInHierarchy("ButtonCheatOpen");
        game.Click("UIBox/ButtonCheatOpen");
        game.Click("ButtonArrowAdd");
    }

    [Fact]
    public void The_tree_unfolds_and_bears_the_end_of_the_object_that_is_inspected()
    {
        using var game = new TestGame().EnterLobby();
        // Outer begins folded, so Inner has no row until Fold is clicked.
        var probe = new SceneObject("Inner", new SceneObject("Outer")).Add<Probe>();
        game.Debug("Hierarchy");
        game.StepSeconds(0.3f);
        Assert.DoesNotContain("Inner", Hand.Texts());
        Assert.False(RowOf("MainSystem").Find("Active")!.Get<Toggle>()!.Interactable);

        game.Click(RowOf("Outer").Find("Fold")!);
        game.Click(Hand.FindText("Inner"));
        // Changed after the object was picked, so the number shows only if the inspector reads
        // again.
        probe.Count = 12345;
        game.StepSeconds(0.3f);
        Assert.Contains("12345", Hand.Texts());

        probe.SceneObject.Destroy();
        game.StepSeconds(0.3f);
        Assert.DoesNotContain("12345", Hand.Texts());

        static SceneObject RowOf(string name) => Hand.FindText(name).SceneObject.Parent!;
    }

    [Fact]
    public void The_inspector_reads_every_component_of_a_battle_and_shows_no_secret()
    {
        using var game = new TestGame().EnterLobby().StartBattle();
        new SceneObject("Probe").Add<Probe>();
        var fields = Scenes.Roots.SelectMany(root => root.Tree()).SelectMany(each => each.Components)
            .SelectMany(FieldReader.Read).Select(field => $"{field.Name}={field.Value}").ToHashSet();

        // Text is quoted with its line break escaped, and AppSecret keeps its name but shows
        // "(hidden)" for its value.
        Assert.Superset(new HashSet<string> { "Place=(X 1.5, Y 2)", "Note=\"a\\nb\"", "AppSecret=(hidden)" }, fields);
        string[] secrets =
        [
            Settings.Get("login.session-key"), Settings.Get("sdk.app-secret"), Settings.Get("sdk.gateway-key"),
            UDIDManager.SharedInstance().GetUDID()!, Probe.Shared,
        ];
        Assert.All(secrets, secret => Assert.DoesNotContain(fields, field => field.Contains(secret)));
    }

    private sealed class Probe : Component
    {
        /// <summary>
        /// Static, so its value must not turn up among the fields that are read from an instance.
        /// </summary>
        public static readonly string Shared = "a static";

        public int Count;
        public Vector2 Place = new(1.5f, 2);
        public string AppSecret = "hush";

        public string Note { get; } = "a\nb";

        /// <summary>
        /// The initializer fills the backing field without running the getter, so a reader that
        /// called getters would meet this exception.
        /// </summary>
        public int Lazy { get => throw new InvalidOperationException($"A getter ran: {field}"); } = 3;
    }
}
