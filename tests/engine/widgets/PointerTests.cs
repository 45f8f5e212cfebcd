/*
 * Checks which widget a pointer reaches and which events it gets there, from presses, clicks and
 * drags to lost focus and rays into the world. Listen puts a relay on a named object that writes
 * "name kind" into _heard, and a test compares that list, or a count of payments, with what its
 * gestures should cause. Gestures come either from helpers such as Click and Drag or straight from
 * Input, where they wait for the next Step. Several tests turn on time, as a button with
 * notice-seconds refuses clicks until it has been in view for long enough.
 */
namespace LanternDrift.Tests;

public sealed class PointerTests : WidgetRun
{
    /// <summary>
    /// Hover events are left out, since they would mix entries into the lists that come from mere
    /// movement.
    /// </summary>
    private const PointerEvent AllButHover =
        PointerEvent.Pressing | PointerEvent.Click | PointerEvent.Dragging | PointerEvent.Drop;
    private static readonly Vector2 _middle = new(960, 540);

    private readonly List<string> _heard = [];

    [Theory]
    [InlineData("<shape name='Over'/>", "Over")]
    [InlineData("<touch name='Over'/>", "Over")]
    [InlineData("<button name='Over' interactable='false'/>", "Over")]
    [InlineData("<shape name='Over' alpha='0'/>", "Over")]
    [InlineData("<text fill='parent' text='words'/>", "Under")]
    [InlineData("<shape active='false'/>", "Under")]
    [InlineData("<shape enabled='false'/>", "Under")]
    [InlineData("<object blocks-pointer='false'><button/></object>", "Under")]
    [InlineData("<object size='100' left='0' clip='0'><shape size='4000'/></object>", "Under")]
    [InlineData("<object size='100' left='0' clip='0'><shape name='Over' size='4000' masked='false'/></object>", "Over")]
    [InlineData("<shape name='Over' size='10 400' x='100' rotation='90'/>", "Over")]
    [InlineData("<canvas order='30'><shape name='Over'/></canvas><canvas order='20'><shape/></canvas><shape/>", "Over")]
    [InlineData("<canvas><shape/></canvas><shape name='Over'/>", "Over")]
    public void The_topmost_thing_that_stops_pointers_is_hit(string above, string hit)
    {
        Show($"<shape name='Under'/>{above}");
        // Under fills the canvas, so it is hit whenever nothing above it stops the pointer. The
        // bar of 10 by 400 at x 100 reaches the middle only because it is turned: it then spans
        // -100 to 300.
        Assert.Equal(hit, Input.HitAt(_middle)?.Name);
    }

    [Fact]
    public void An_event_climbs_to_its_handler_and_a_release_elsewhere_is_no_click()
    {
        Show("<object name='A' size='200'><shape/></object>");
        Listen("A", PointerEvent.Pressing | PointerEvent.Click);
        this.Click("A");
        // A is 200 wide and reaches 100 from the middle, so a release 300 further on lies outside
        // it. The shape inside is what is hit; A hears of it as its parent.
        this.Drag(Hand.Find("A"), new Vector2(300, 0));
        Assert.Equal(["A Press", "A Release", "A Click", "A Press", "A Release"], _heard);
    }

    [Fact]
    public void The_second_half_of_a_double_click_does_not_reach_what_the_first_half_has_brought_there()
    {
        Show("<button name='SetOut' size='200'/><button name='Open' size='200'/>");
        Listen("SetOut", PointerEvent.Click);
        var open = Hand.Find("Open");
        // The relay's own entry is written first, so the count already includes the present click,
        // and Open vanishes at its second one.
        Listen("Open", PointerEvent.Click).Add(PointerEvent.Click, _ => open.Active = _heard.Count < 2);

        this.Click(_middle);
        this.Click(_middle);
        // This click falls on SetOut, which Open has just uncovered, and must go unheard.
        this.Click(_middle);
        Assert.Equal(["Open Click", "Open Click"], _heard);

        // A click 50 units away is not taken for part of the same series, and at the old place a
        // pause of 0.3 seconds is enough.
        this.Click(_middle + new Vector2(50, 0));
        StepSeconds(0.3f);
        this.Click(_middle);
        Assert.Equal(["Open Click", "Open Click", "SetOut Click", "SetOut Click"], _heard);
    }

    [Fact]
    public void What_spends_takes_no_click_before_it_can_have_been_seen_and_none_right_after_it_was_covered()
    {
        Show("<button name='Pay' size='200' notice-seconds='0.6'><text text='5'/></button><shape name='Cover' size='200'/>");
        var cover = Hand.Find("Cover");
        var paid = 0;
        Hand.Find<Button>("Pay").Clicked += () => paid++;

        // The second round shows that being covered starts the wait anew, even for a button that
        // was seen and used before.
        foreach (var timesSeen in new[] { 1, 2 })
        {
            cover.Active = true;
            StepSeconds(1);
            cover.Active = false;
            Step();
            // One frame after the cover has gone is too soon, so only the payments of earlier
            // rounds count.
            this.Click(_middle);
            Assert.Equal(timesSeen - 1, paid);

            StepSeconds(0.6f);
            this.Click(_middle);
            Assert.Equal(timesSeen, paid);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_slow_frame_has_built_or_uncovered_is_seen_only_when_that_frame_is_over(bool wasCovered)
    {
        Show("<button name='Pay' size='200' notice-seconds='0.6'/><shape name='Cover' size='200'/>");
        var paid = 0;
        Hand.Find<Button>("Pay").Clicked += () => paid++;
        var pay = Hand.Find("Pay");
        var cover = Hand.Find("Cover");
        // Either Pay is there from the start but covered, or it is absent and comes into being
        // below; both must be treated alike.
        pay.Active = wasCovered;
        cover.Active = wasCovered;
        StepSeconds(1);

        pay.Active = true;
        cover.Active = false;
        Step();
        // If these 0.9 seconds counted as time in view, the wait of 0.6 would be over by the
        // click. Only the 0.3 after them count.
        Step(seconds: 0.9f);
        StepSeconds(0.3f);
        this.Click(_middle);
        Assert.Equal(0, paid);
    }

    /// <summary>
    /// A row that begins at once is still refused at its fourth click, though more than 0.6 seconds
    /// have gone by, and is believed by the seventh. One that begins after 0.5 seconds pays by its
    /// second.
    /// </summary>
    [Theory]
    [InlineData(0, 4, 0)]
    [InlineData(0, 7, 1)]
    [InlineData(0.5f, 2, 1)]
    public void Clicks_in_a_row_spend_nothing_if_they_began_in_haste_until_so_many_must_be_meant(
        float firstAfter, int clicks, int expected)
    {
        const float betweenClicks = 0.4f;
        Show("<button name='Pay' size='200' notice-seconds='0.6'><text text='5'/></button>");
        var paid = 0;
        Hand.Find<Button>("Pay").Clicked += () => paid++;
        StepSeconds(firstAfter);

        // The loop ends with the first payment, so expected tells whether the row paid, not how
        // often.
        for (var i = 0; i < clicks && paid == 0; i++)
        {
            this.Click(_middle);
            StepSeconds(betweenClicks);
        }

        Assert.Equal(expected, paid);
    }

    [Fact]
    public void A_drag_takes_the_press_from_a_button_but_a_trembling_hand_does_not()
    {
        Show("<object name='List'><shape name='Row' size='600'/></object>");
        Listen("List", PointerEvent.DragBegin | PointerEvent.DragEnd);
        Listen("Row", PointerEvent.Pressing | PointerEvent.Click);

        // A movement of 4 by 4 stays a click. The longer one goes to List, and Row is released
        // without a click before the drag begins.
        this.Drag(Hand.Find("Row"), new Vector2(4, 4));
        this.Drag(Hand.Find("Row"), new Vector2(0, 100));
        Assert.Equal(["Row Press", "Row Release", "Row Click", "Row Press", "Row Release", "List DragBegin", "List DragEnd"],
            _heard);
    }

    [Fact]
    public void A_dragged_card_follows_the_pointer_exactly_and_is_dropped_on_what_lies_under_it()
    {
        Show("<shape name='Slot' size='100' x='300'/><shape name='Card' size='100' alpha='1'/>");
        var card = Hand.Find("Card");
        Listen("Slot", PointerEvent.Drop);
        var relay = Listen("Card", PointerEvent.DragEnd);
        // Otherwise the card, which lies on top under the pointer, would be hit itself and Slot
        // would get no drop. The alpha in the template is what gives the card its WidgetGroup.
        relay.Add(PointerEvent.DragBegin, _ => card.Get<WidgetGroup>()!.BlocksPointer = false);
        relay.Add(PointerEvent.Drag, pointer => card.Get<Box>()!.AnchoredPosition += pointer.Delta);

        this.Press(_middle);
        // The first moves are small, and their way must not be lost when the drag starts: the
        // deltas have to add up to exactly 300.
        foreach (var x in new[] { 6, 12, 300 })
            this.MoveTo(_middle + new Vector2(x, 0));

        this.Release();
        Assert.Equal(["Slot Drop", "Card DragEnd"], _heard);
        AssertNear(RectOf("Slot"), RectOf("Card"));
    }

    [Fact]
    public void Losing_the_focus_lets_go_of_keys_and_pointers_without_a_click()
    {
        Show("<shape name='A'/>");
        Listen("A", AllButHover);
        Input.PressKey(Key.W);
        this.Press(_middle);
        Assert.True(Input.IsHeld(Key.W) && Input.WasPressed(Key.W));

        // A second press of a key that is still held, as a keyboard repeats it, is no new press.
        Input.PressKey(Key.W);
        Step();
        Assert.False(Input.WasPressed(Key.W));

        Application.SetFocus(false);
        Step();
        // The pointer was let go when the focus went, so this release must add neither another
        // entry nor a click.
        this.Release();
        Assert.False(Input.IsHeld(Key.W));
        Assert.Equal(["A Press", "A Release"], _heard);
    }

    [Fact]
    public void A_click_that_waited_for_a_slow_frame_is_no_click_on_what_that_frame_has_brought()
    {
        Show("<button name='Open'/><object name='Opened'><button name='Pay' notice-seconds='0.6'/></object>");
        Hand.Find<Button>("Pay").Clicked += () => _heard.Add("paid");
        var opened = Hand.Find("Opened");
        opened.Active = false;
        Hand.Find<Button>("Open").Clicked += () => opened.Active = true;

        this.Click(_middle);
        // The tap is made before a step of two seconds, which must not count as time in which Pay
        // was already seen. The second tap tests the same once Pay has stood for a moment.
        Input.Tap(_middle);
        Step(seconds: 2);
        Step(3);
        Input.Tap(_middle);
        Step(seconds: 2);
        Assert.Empty(_heard);

        this.Click(_middle);
        Assert.Equal(["paid"], _heard);
    }

    [Fact]
    public void What_a_click_opens_for_the_first_time_stops_the_next_click_of_the_same_frame()
    {
        Show("<button name='Claim'/><object name='Popup' active='false'><shape/></object>");
        // Popup is inactive from the start, so it is reached through the parent that it shares
        // with Claim.
        var popup = Hand.Find("Claim").Parent!.Find("Popup")!;
        Hand.Find<Button>("Claim").Clicked += () =>
        {
            _heard.Add("claimed");
            popup.Active = true;
        };

        // Both taps wait for the same step. The second must meet the popup that the first has
        // opened, although no frame has passed since.
        Input.Tap(_middle);
        Input.Tap(_middle);
        Step();
        Assert.Equal(["claimed"], _heard);
    }

    [Fact]
    public void A_simulated_tap_leaves_the_mouse_holding_what_it_holds()
    {
        Show("<shape name='Stick' size='100' left='0'/><shape name='Chest' size='100'/>");
        Listen("Stick", AllButHover);
        Listen("Chest", PointerEvent.Click);
        this.Press(Hand.Find("Stick"));
        Input.Tap(_middle);
        Step();
        // Stick listens for releases and clicks too, so their absence shows that the tap did not
        // end the press of the mouse.
        Assert.Equal(["Stick Press", "Chest Click"], _heard);
        Assert.Equal(1, Input.PointersDown);
    }

    [Fact]
    public void The_world_is_asked_only_where_no_widget_is_in_the_way()
    {
        Show("<shape size='100'/>");
        var ground = new SceneObject("Ground");
        Input.WorldRays.Add(new FlatWorld(ground));
        ground.Add<PointerRelay>().Add(PointerEvent.Click,
            pointer => _heard.Add($"{pointer.WorldPoint.X} {pointer.WorldPoint.Z}"));
        // The shape in the middle takes this click, so no ray is cast; the next one, in a corner,
        // goes through to the ground.
        this.Click(_middle);
        this.Click(new Vector2(10, 20));
        Assert.Equal(["10 20"], _heard);
    }

    [Fact]
    public void A_handler_that_throws_or_is_destroyed_does_not_jam_the_pointer()
    {
        Show("<shape name='B'/><shape name='A'/>");
        Listen("B", PointerEvent.Click);
        // The press removes A and then fails. The release finds no A to tell, and B gets no click
        // from it, as the press did not begin there. The second click reaches B in full.
        Listen("A", PointerEvent.Release).Add(PointerEvent.Press, pointer =>
        {
            pointer.Over!.Destroy();
            throw new InvalidOperationException("clumsy");
        });
        ExpectError("clumsy");
        this.Click(_middle);
        this.Click(_middle);
        Assert.Equal(["B Click"], _heard);
    }

    /// <summary>
    /// Adds a relay that records the given kinds, and returns it so that a test can add handlers
    /// that run after the recording ones.
    /// </summary>
    private PointerRelay Listen(string name, PointerEvent kinds)
    {
        var relay = Hand.Find(name).Add<PointerRelay>();
        // The enum also names combinations such as Pressing. Keeping powers of two leaves the
        // single kinds, so one event is not written down twice.
        foreach (var kind in Enum.GetValues<PointerEvent>().Where(kind => int.IsPow2((int)kind) && kinds.HasFlag(kind)))
            relay.Add(kind, _ => _heard.Add($"{name} {kind}"));

        return relay;
    }

    private sealed class FlatWorld(SceneObject ground) : IWorldRays
    {
        public SceneObject Cast(Vector2 position, out Vector3 worldPoint)
        {
            // The ground lies flat at height 0, and the pointer's y becomes z: a click at 10,20
            // lands on 10,0,20.
            worldPoint = new Vector3(position.X, 0, position.Y);
            return ground;
        }
    }
}
