/*
 * Checks how UIManager opens, stacks, closes and informs panels, using small panel classes at the
 * bottom and prefab texts that name them. A test opens panels by address, lets UIRun move the
 * frames on, and compares the canvas children, the top panel or the lines in _heard. The panels
 * write to _heard themselves, when they are initialised, gain or lose the top, or receive a
 * message. Later tests cover atlases, which panels hold while open, and the back key.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class PanelTests : IDisposable
{
    /// <summary>
    /// Static because the engine creates the panels from prefabs and they have no reference to the
    /// test. The constructor empties it, or lines from an earlier test would remain.
    /// </summary>
    private static readonly List<string> _heard = [];

    /// <summary>
    /// Each panel class gets a prefab under its own name. The extra ones cover special cases:
    /// Sorted brings its own canvas, WithAtlas and WithGap both hold a ScreenA, and WithGap lists
    /// an atlas that has no file.
    /// </summary>
    private readonly UIRun _run = UIRun.WithFiles(
        Panel<ScreenA>(), Panel<ScreenB>(), Panel<Overlay>(), Panel<Cover>(), Panel<Careless>(),
        ("Sorted.prefab", "<canvas component='Cover' order='5'/>"),
        ("WithAtlas.prefab", "<object component='ScreenA' _usedAtlas='Icons.atlas'/>"),
        ("WithGap.prefab", "<object component='ScreenA' _usedAtlas='none Icons.atlas'/>"),
        ("Icons.atlas", ""));

    public PanelTests() => _heard.Clear();

    private string Stack => string.Join(' ', _run.Canvas.Children.Select(child => child.Name));

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Opens_before_the_canvas_run_in_order_once_it_is_there()
    {
        UIManager.OpenUIPanel<ScreenB>("ScreenB.prefab", _ => _heard.Add("callback"), args: [1, "two"]);
        UIManager.OpenUIPanel("ScreenA.prefab");
        _run.Settle();

        // The first open runs to its end, top event included, before the second begins. Within an
        // open, Init comes before the callback and the callback before the top event; the old top
        // hears False before the new one hears True.
        Assert.Equal(
            ["ScreenB init 1,two", "callback", "ScreenB top True", "ScreenA init ", "ScreenB top False", "ScreenA top True"],
            _heard);
    }

    [Fact]
    public void Opening_an_open_panel_reuses_it_where_it_stands()
    {
        var first = Open<ScreenA>();
        var top = Open<ScreenB>();
        _heard.Clear();

        UIManager.OpenUIPanel<ScreenA>("ScreenA.prefab", panel => _heard.Add($"same {panel == first}"), args: 7);
        _run.Settle();

        // Init runs again with the new arguments, but there is no top event, because ScreenA stays
        // below ScreenB.
        Assert.Equal(["ScreenA init 7", "same True"], _heard);
        Assert.Equal(("Layer3D ScreenA ScreenB", top), (Stack, UIManager.GetTopPanel()));
    }

    [Fact]
    public void Two_quick_opens_give_two_panels_and_each_closes_itself()
    {
        List<ScreenA> opened = [];
        UIManager.OpenUIPanel<ScreenA>("ScreenA.prefab", opened.Add);
        UIManager.OpenUIPanel<ScreenA>("ScreenA.prefab", opened.Add);
        _run.Settle();
        // Neither open finds a finished panel to reuse, so two are made, and a lookup by type
        // gives the later one.
        Assert.Same(opened[1], UIManager.GetUIPanel<ScreenA>());

        opened[0].Close();
        _run.Step();

        // Close must go by instance. Closing by type would hit the later panel, the one that has
        // to stay.
        Assert.Equal([opened[1]], UIPanelBase._Panels);
    }

    [Fact]
    public void A_cancelled_open_never_serves_the_next_one()
    {
        // Brings the canvas up first, so the open below is really under way and not just waiting
        // for the canvas.
        _run.Settle();
        UIManager.OpenUIPanel<ScreenA>("ScreenA.prefab", _ => _heard.Add("old"), () => _heard.Add("dropped"));
        Assert.True(UIManager.IsOpening<ScreenA>());
        // False, because no open panel was closed; the pending open is cancelled all the same, and
        // its drop callback runs.
        Assert.False(UIManager.CloseUIPanel<ScreenA>());
        UIManager.OpenUIPanel<ScreenA>("ScreenA.prefab", _ => _heard.Add("new"));
        _run.Settle();

        Assert.Equal(["dropped", "ScreenA init ", "new", "ScreenA top True"], _heard);
        Assert.Equal("Layer3D ScreenA", Stack);
    }

    [Theory]
    [InlineData("Missing.prefab")]
    [InlineData("ScreenB.prefab")]
    public void An_open_that_brings_no_such_panel_is_dropped(string address)
    {
        UIManager.OpenUIPanel<ScreenA>(address, _ => _heard.Add("opened"), () => _heard.Add("dropped"));
        _run.Settle();

        // One address has no file, the other holds a ScreenB where a ScreenA is asked for. Both
        // must end in the drop callback, with nothing left on the canvas or marked as opening.
        Assert.Equal(["dropped"], _heard);
        Assert.Equal(("Layer3D", false), (Stack, UIManager.IsOpening<ScreenA>()));
    }

    [Fact]
    public void The_screen_below_is_on_top_before_the_closed_one_has_gone()
    {
        var below = Open<ScreenA>();
        var closing = Open<ScreenB>();
        Open<Overlay>();

        Assert.True(UIManager.CloseUIPanel<ScreenB>());
        // Overlay stands highest but has a higher sort priority and does not count as the top
        // panel. ScreenB is still open until a frame has run, yet the top has already passed to
        // ScreenA.
        Assert.Equal((below, true), (UIManager.GetTopPanel(), UIManager.IsOpen<ScreenB>()));

        // Opened while the old ScreenB is still going, so it must be a new instance and not the
        // closing one.
        Assert.NotSame(closing, Open<ScreenB>());
        Assert.Equal("Layer3D ScreenA ScreenB Overlay", Stack);
    }

    [Fact]
    public void A_screen_that_closes_another_when_it_loses_the_top_leaves_the_right_one_on_top()
    {
        var below = Open<ScreenA>();
        // Runs in the middle of the top change: ScreenA hears that it loses the top and closes the
        // panel that was about to take it. The top has to be worked out again, so ScreenB is never
        // told that it has it.
        below.LosesTop = () => UIManager.CloseUIPanel<ScreenB>();

        UIManager.OpenUIPanel("ScreenB.prefab");
        _run.Settle();

        Assert.Same(below, UIManager.GetTopPanel());
        Assert.DoesNotContain("ScreenB top True", _heard);
    }

    [Fact]
    public void Bulk_closes_spare_what_is_kept_and_what_cannot_be_closed()
    {
        Place<UILobbyMain>();
        Open<Cover>();
        Open<ScreenA>();
        Open<ScreenB>();

        UIManager.OpenUIPanel("Overlay.prefab");
        // Overlay is still opening here, so its open is cancelled. ScreenB is closed, the two
        // listed types stay, and Cover stays without being listed because of _DontDestroy.
        UIManager.CloseUIPanelAll(new HashSet<Type> { typeof(ScreenA), typeof(UILobbyMain) });
        _run.Settle();
        Assert.Equal("Layer3D UILobbyMain ScreenA Cover", Stack);

        UIManager.CloseUIPanelLobby();
        // Returns true although Cover stays on the canvas: _DontDestroy holds against a direct
        // close too.
        Assert.True(UIManager.CloseUIPanel<Cover>());
        _run.Step();
        Assert.Equal("Layer3D UILobbyMain Cover", Stack);
    }

    [Fact]
    public void Panels_move_within_their_layer_only()
    {
        var cover = Open<Cover>();
        Open<Overlay>();
        var first = Open<ScreenA>();
        Open<ScreenB>();
        // Sorted by _SortPriority first (0 for the screens, 1 for Overlay, 2 for Cover) and only
        // then by order of opening, so Cover is last although it was opened first.
        Assert.Equal("Layer3D ScreenA ScreenB Overlay Cover", Stack);

        first.BringToFront();
        Assert.Equal("Layer3D ScreenB ScreenA Overlay Cover", Stack);

        first.BringToBack();
        // Cover is alone in its layer, so sending it back moves nothing; it must not slip below
        // Overlay.
        cover.BringToBack();
        Assert.Equal("Layer3D ScreenA ScreenB Overlay Cover", Stack);
    }

    [Theory]
    [InlineData("Cover.prefab", 20)]
    [InlineData("Sorted.prefab", 5)]
    public void A_high_layer_gets_a_canvas_unless_it_has_one(string address, int order)
    {
        var cover = Open<Cover>(address);
        var particles = new SceneObject("Sparks", cover.SceneObject) { Active = false }.Add<Particles>();
        // Hands the canvas order on to the particles, even inactive ones. Cover.prefab has no
        // canvas and gets one with order 20; Sorted.prefab keeps its own 5.
        cover.UpdateFXs();

        Assert.Equal((order, order), (cover.SceneObject.Get<Canvas>()!.Order, particles.SortingOrder));
    }

    [Fact]
    public void A_hidden_panel_stays_on_top_and_lets_the_pointer_through()
    {
        var below = Open<ScreenA>();
        var top = Open<ScreenB>();

        top.Hide();
        // Hiding does not change who is on top; only the pointer passes through to the screen
        // below.
        Assert.Equal((top, below.SceneObject), (UIManager.GetTopPanel(), Input.HitAt(Screen.Size / 2)));

        top.Show();
        Assert.Same(top.SceneObject, Input.HitAt(Screen.Size / 2));
    }

    [Fact]
    public void A_screen_takes_only_its_own_tutorial_group_from_the_queue()
    {
        UIPanelBase._GuideGroupEX.AddRange([22, 21]);
        Place<UISection>();

        // UISection takes 21 although it is second in the queue, and leaves 22 for another screen.
        Assert.Equal([22], UIPanelBase._GuideGroupEX);
    }

    [Fact]
    public void Messages_reach_panels_and_parts_in_order_for_as_long_as_they_live()
    {
        ProtoEventManager.AddHandlers([typeof(Part), typeof(ScreenA)]);
        var part = new SceneObject("Part").Add<Part>();
        var panel = Open<ScreenA>();
        _heard.Clear();

        Send();
        panel.Close();
        part.Destroy();
        _run.Step();
        // Sent when both receivers are gone, so it must add nothing; the four lines below all come
        // from the first Send.
        Send();

        // Opening and closing also write top lines, which are filtered out. The part hears the UI
        // message first, while the panel hears the server reply first.
        Assert.Equal(["part 3", "ScreenA 3", "ScreenA reply", "part reply"], _heard.Where(line => !line.Contains("top")));

        static void Send()
        {
            UIManager.SendUIMsg(UIMsgId.UpdateRedDot, EventParam<int>.Set(3));
            ProtoEventManager.OnDoEvent(eMsgID.eMsg_GetItems_SC, new ByteBuffer([]));
        }
    }

    [Fact]
    public void A_handler_may_add_and_remove_handlers_while_a_message_is_sent()
    {
        var first = new SceneObject("First").Add<Part>();
        var second = new SceneObject("Second").Add<Part>();
        // Changes the list of handlers from inside a handler. Three Parts have existed by the end
        // but only two lines are expected: the one added during the send must not hear that
        // message.
        first.Hears = () =>
        {
            first.SceneObject.DestroyNow();
            second.SceneObject.Add<Part>();
        };

        UIManager.SendUIMsg(UIMsgId.UpdateRedDot, EventParam<int>.Set(1));

        Assert.Equal(["part 1", "part 1"], _heard);
    }

    [Fact]
    public void A_malformed_handler_is_reported_and_the_others_are_bound()
    {
        // TakesTwo has one parameter too many. The error names class and method, and the handler
        // that Careless inherits from Listening must still be bound.
        _run.ExpectError("RegistUIMsgAttribute parameter error Careless TakesTwo");
        Open<Careless>();

        UIManager.SendUIMsg(UIMsgId.UpdateRedDot, EventParam<int>.Set(5));

        Assert.Equal("Careless 5", _heard[^1]);
        Assert.DoesNotContain("two", _heard);
    }

    [Fact]
    public void An_atlas_is_given_out_while_any_panel_holds_it()
    {
        _run.ExpectError("Atlas Missing ScreenA 0");
        UIPanelBase.Initial();
        var answers = 0;
        // Asked twice before any panel holds the atlas. Both requests wait and are answered once
        // it has loaded, hence 2.
        Ask();
        Ask();
        UIManager.OpenUIPanel("WithAtlas.prefab");
        UIManager.OpenUIPanel("WithGap.prefab");
        _run.Settle();
        Assert.Equal(2, answers);

        // Both prefabs hold a ScreenA with the atlas. After the first close the other still holds
        // it, so Ask is answered and gives 3; after the second nobody does, so the count stays at
        // 3.
        foreach (var expected in (int[])[3, 3])
        {
            UIManager.CloseUIPanel<ScreenA>();
            _run.Step();
            Ask();
            Assert.Equal(expected, answers);
        }

        void Ask() => SpriteAtlas.Request("Icons", _ => answers++);
    }

    [Fact]
    public void The_back_key_clicks_one_button_of_the_highest_panel_that_shows_one()
    {
        var below = BackButton(Open<ScreenA>());
        var top = BackButton(Open<ScreenB>());
        top.Interactable = false;
        _run.Step();
        _heard.Clear();

        // Held for five frames, which must give one click only. The button is not interactable but
        // is clicked all the same: what counts is that it shows.
        Input.PressKey(Key.Escape);
        _run.Step(5);
        Input.ReleaseKey(Key.Escape);
        top.SetActive(false);
        _run.PressKeys(Key.Escape);
        below.SetActive(false);
        // No back button shows any more, so this press adds nothing.
        _run.PressKeys(Key.Escape);

        Assert.Equal(["ScreenB back", "ScreenA back"], _heard);
    }

    [Fact]
    public void The_back_key_does_nothing_under_the_lock_or_a_tutorial_and_is_not_remembered()
    {
        BackButton(Open<ScreenA>());
        _run.Step();
        _heard.Clear();

        UIScreenBlock.SetBlock(true);
        _run.PressKeys(Key.Escape);
        UIScreenBlock.SetBlock(false);
        // Frames after the lock has gone give a remembered key press the chance to act; none may.
        _run.Settle();
        _run.Show("""
            <object component="UIGuide UIPanelSetup" bind="_light _uiPrefabRoot _goesOn">
              <button bind="_buttonBG _buttonEmptyArea"/><image bind="_actorIcon"/><text bind="_msgRoot _msgText"/>
            </object>
            """);
        _run.PressKeys(Key.Escape);

        Assert.Empty(_heard);
    }

    private static (string, string) Panel<T>() => ($"{typeof(T).Name}.prefab", $"<touch component='{typeof(T).Name}'/>");

    private static Button BackButton(UIPanelBase panel)
    {
        // Adding EscBack brings a Button along, which is why Get can be relied on here.
        var button = new SceneObject("Back", panel.SceneObject).Add<EscBack>().SceneObject.Get<Button>()!;
        button.Clicked += () => _heard.Add($"{panel.SceneObject.Name} back");
        return button;
    }

    private T Open<T>(string? address = null) where T : UIPanelBase
    {
        T? opened = null;
        UIManager.OpenUIPanel<T>(address ?? $"{typeof(T).Name}.prefab", panel => opened = panel);
        // Stops at the callback, which comes before the top event, so a test that clears _heard
        // steps once more first.
        _run.StepUntil(() => opened is not null);
        return opened!;
    }

    /// <summary>For a stand-in that is named like a real screen, which a template would get in its place.</summary>
    private void Place<T>() where T : UIPanelBase
    {
        _run.Settle();
        new SceneObject(typeof(T).Name, _run.Canvas).Add<T>().SceneObject.Add<UIPanelSetup>();
        // A placed panel does not go through OpenUIPanel, so the top has to be worked out by hand.
        UIManager.UpdateOnTop();
    }

    private sealed class UISection : UIPanelBase;

    private sealed class UILobbyMain : UIPanelBase;

    /// <summary>
    /// Writes under the name of the concrete class, so ScreenA and ScreenB can share this code and
    /// still be told apart in _heard.
    /// </summary>
    private abstract class Listening : UIPanelBase
    {
        public Action? LosesTop { get; set; }

        public override void Init(object?[] args) => Note($"init {string.Join(',', args)}");

        public override void OnTopEvent(bool onTop)
        {
            Note($"top {onTop}");
            // Called after the line is written, so _heard keeps the true order even if the action
            // closes panels.
            if (!onTop) LosesTop?.Invoke();
        }

        [RegistUIMsg(UIMsgId.UpdateRedDot)]
        protected void OnMessage(EventParamBase para) => Note($"{((EventParam<int>)para).v0}");

        protected void Note(string what) => _heard.Add($"{GetType().Name} {what}");
    }

    private sealed class ScreenA : Listening
    {
        [RegistProtoEvent(eMsgID.eMsg_GetItems_SC)]
        private void OnReply(GetItems_SC reply) => Note("reply");
    }

    private sealed class ScreenB : Listening;

    private sealed class Overlay : UIPanelBase
    {
        public override int _SortPriority => 1;
    }

    private sealed class Cover : UIPanelBase
    {
        public override int _SortPriority => 2;

        public override bool _DontDestroy => true;
    }

    private sealed class Careless : Listening
    {
        [RegistUIMsg(UIMsgId.UpdateRedDot)]
        private void TakesTwo(EventParamBase first, int second) => _heard.Add("two");
    }

    /// <summary>
    /// A part that is not a panel, to show that messages reach it too. Hears runs after its line is
    /// written, so it may destroy the part.
    /// </summary>
    private sealed class Part : UICommonBase
    {
        public Action? Hears { get; set; }

        [RegistUIMsg(UIMsgId.UpdateRedDot)]
        private void OnMessage(EventParamBase para)
        {
            _heard.Add($"part {((EventParam<int>)para).v0}");
            Hears?.Invoke();
        }

        [RegistProtoEvent(eMsgID.eMsg_GetItems_SC)]
        private void OnReply(GetItems_SC reply) => _heard.Add("part reply");
    }
}
