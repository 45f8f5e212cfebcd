/*
 * Drives the touch widgets, an animation and an icon through simulated input and frames on the
 * real canvas. The helpers Cell and Pressable build a widget and attach listeners that write to
 * _heard, so a test can compare the exact order of the callbacks. xUnit creates the class anew for
 * each test case, so the run and the list start fresh, and Dispose ends the run.
 */
namespace LanternDrift.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly UIRun _run = UIRun.WithGameContent();
    private readonly List<string> _heard = [];

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(true, -300)]
    [InlineData(false, 300)]
    public void A_dragged_cell_drops_on_the_slot_under_it(bool returns, float endsAt)
    {
        Screen.Resize(960, 540);
        var cell = Cell($"size='200' x='-300' _resetPositionEndDrag='{returns}'");
        var slot = _run.Show("<touch component='DropSlot' size='200' x='300'/>").Get<DropSlot>()!;
        // The cell carries 1 and the slot 2, so "drop 2" shows that onDrop is handed the slot's
        // own data.
        slot.userData = new DropUserData(2);
        slot.onDrop = data => _heard.Add($"drop {data.userDataInt}");

        _run.Drag(cell.SceneObject, slot.SceneObject);

        Assert.Equal(["begin 1", "drop 2", "end 1"], _heard);
        Assert.Equal(endsAt, cell.Box.AnchoredPosition.X, tolerance: 0.1);
        // The cell must take touches again after the drag, and also lie above the slot when it
        // stays there.
        Assert.Same(cell.SceneObject, Input.HitAt(Hand.MiddleOf(cell.SceneObject)));
    }

    /// <summary>
    /// At 960 by 540 a canvas unit is half a pixel, so size 200 covers 100 pixels and the largest
    /// lower left corner is 860, 440. Size 3000 covers 1500 pixels and cannot fit, so its lower
    /// left corner is held at 0, 0.
    /// </summary>
    [Theory]
    [InlineData(200, -900, -900, 0, 0)]
    [InlineData(200, 900, 900, 860, 440)]
    [InlineData(3000, 30, 30, 0, 0)]
    public void A_dragged_cell_stays_on_the_screen_at_any_scale(int size, float x, float y, float left, float bottom)
    {
        Screen.Resize(960, 540);
        var cell = Cell($"size='{size}'");

        _run.Press(cell.SceneObject);
        // The cell is not released, so its place is measured in the middle of the drag.
        _run.MoveTo(Screen.Size / 2 + new Vector2(x, y));

        Assert.Equal(0, Vector2.Distance(new Vector2(left, bottom), cell.Box.ScreenRect.Min), tolerance: 0.1);
    }

    [Fact]
    public void A_cell_that_was_hidden_without_a_drag_can_still_be_touched()
    {
        var cell = Cell("size='200'");

        // Hiding calls the end listener even though no drag began, and must not leave the cell
        // deaf to touches.
        cell.SetActive(false);
        cell.SetActive(true);

        Assert.Equal(["end 1"], _heard);
        Assert.Same(cell.SceneObject, Input.HitAt(Screen.Size / 2));
    }

    [Fact]
    public void A_long_press_repeats_faster_after_a_while_and_is_no_click()
    {
        var effect = Pressable();
        List<double> times = [];
        effect.OnHoldingTrigger += () => times.Add(Time.Now);

        _run.Press(effect.SceneObject);
        // Press has already used up a frame, which is subtracted to get the moment of the touch.
        var pressed = Time.Now - TestRun.FrameSeconds;
        // Steps of a millisecond keep the times exact enough for one decimal. The 2.25 seconds end
        // before the call due at 2.3, after calls 0.3 apart up to 2.0 and 0.1 apart from there.
        _run.Step(2250, seconds: 0.001f);
        _run.Release();
        // Leaves time for a late click to show up, since a release after a long hold must not
        // count as one.
        _run.StepSeconds(1);

        Assert.Equal([0.5, 0.8, 1.1, 1.4, 1.7, 2.0, 2.1, 2.2], times.Select(time => Math.Round(time - pressed, 1)));
        Assert.Equal(["start", "end"], _heard);

        _run.Click(effect);
        _run.StepSeconds(1);
        Assert.Equal(["start", "end", "click"], _heard);
    }

    [Fact]
    public void A_listener_that_hides_the_object_ends_the_hold_and_leaves_it_touchable()
    {
        var effect = Pressable();
        // Added after the recording listener, so "start" is written before hiding the object
        // brings the "end". The later Release must add neither a second end nor a click.
        effect.OnLongPressStart.AddListener(_ => effect.SetActive(false));
        _run.Press(effect.SceneObject);
        _run.StepSeconds(1);
        _run.Release();

        effect.SetActive(true);
        _run.Click(effect);

        Assert.Equal(["start", "end", "click"], _heard);
    }

    [Fact]
    public void An_animation_moves_the_shine_and_calls_back()
    {
        var shown = _run.Show("""
            <shape component="Shine FX_UIShinyController AnimateEventCallback">
              <Animator>
                <state name="Run"><track member="_Pos" keys="0: 0; 0.1: 0.7"/><event call="OnEventTrigger2"/></state>
              </Animator>
            </shape>
            """);
        shown.Get<AnimateEventCallback>()!.TriggerCallback2 = () => _heard.Add("second");

        // Settling outlasts the track of 0.1 seconds, so the shine rests on its last key, and
        // Single demands that the event fired just once.
        _run.Settle();

        Assert.Equal((0.7f, "second"), (shown.Get<Shine>()!.Position, _heard.Single()));
    }

    [Fact]
    public void An_icon_shows_what_it_has_parts_for_and_leaves_the_rest()
    {
        // The parts are uneven on purpose: three rarity images but two frames, one element icon,
        // and nothing for a weapon type.
        var icon = _run.Show("""
            <image name="Frame" component="UIIconBase" bind="_imgFrame"
                   _RarityIcon="Kit/item-frame-1.png Kit/item-frame-2.png"
                   _ElementIcons="Kit/element-1.png" _evoOn="Kit/star.png" _evoOff="Kit/star-off.png">
              <image name="A" bind="_imgRarityList"/><image name="B" bind="_imgRarityList"/>
              <image name="C" bind="_imgRarityList"/>
              <image name="Element" bind="_elementIcon"/>
              <shape name="Plate" bind="_bgLV"><text bind="_textLv"/></shape>
              <image name="Evo1" bind="_imgEvoList"/><image name="Evo2" bind="_imgEvoList"/>
            </image>
            """).Get<UIIconBase>()!;

        icon.SetRarity(2);
        icon.SetElement(1);
        icon.SetWeaponType(1);
        icon.SetLV(12);
        icon.SetEvoLV(1);
        Assert.Equal("Frame:item-frame-2 A: B: Element:element-1 Evo1:star Evo2:star-off", Seen());
        Assert.Contains("12", Hand.Texts().Single());

        // Rarity 3 has no frame, so the second one stays while all three images show. Element 2
        // has no icon, so its image is hidden.
        icon.SetRarity(3);
        icon.SetElement(2);
        icon.SetEnableEvo(false);
        Assert.Equal("Frame:item-frame-2 A: B: C:", Seen());

        icon.SetRarity(0);
        icon.SetLV(0);
        Assert.Equal(("Frame:item-frame-2", false), (Seen(), Hand.Texts().Any()));

        // Lists only the active images, in template order; one without a picture leaves nothing
        // after the colon.
        string Seen() => string.Join(' ', icon.SceneObject.GetAllInChildren<Image>()
            .Select(image => $"{image.SceneObject.Name}:{Path.GetFileNameWithoutExtension(image.Picture?.Address)}"));
    }

    private DropDrag Cell(string attributes)
    {
        var cell = _run.Show($"<touch component='DropDrag' {attributes}/>").Get<DropDrag>()!;
        cell.userData = new DropUserData(1);
        cell.onBeginDrag = data => _heard.Add($"begin {data.userDataInt}");
        cell.onEndDrag = data => _heard.Add($"end {data.userDataInt}");
        return cell;
    }

    private LongPressEffect Pressable()
    {
        var effect = _run.Show("<button component='LongPressEffect' size='200'/>").Get<LongPressEffect>()!;
        effect.OnLongPressStart.AddListener(_ => _heard.Add("start"));
        effect.OnLongPressEnd.AddListener(_ => _heard.Add("end"));
        effect.SceneObject.Get<Button>()!.Clicked += () => _heard.Add("click");
        return effect;
    }
}
