/*
 * Checks what the painter puts on a canvas and how little work it does for it: addresses of
 * pictures, fills, fading, kept pictures, partial repaints, and rasters drawn ahead by workers. A
 * typical test shows a template, changes a widget, steps the run so that the change arrives, and
 * reads single points through ColorAt, which paints with the shared _painter. Since that painter
 * remembers what it painted before, the order of changes, steps and readings matters. Tests of
 * reading, caching and orders work on those classes directly, without a window.
 */
using System.Text;
using SkiaSharp;

namespace LanternDrift.Tests;

public sealed class PainterTests : WidgetRun
{
    /// <summary>
    /// The parts are told apart by colour: the corner is red, the badge green, and whatever names
    /// no fill inherits blue from the root. The rest of the drawing is empty and lets the black of
    /// the test canvas through.
    /// </summary>
    private const string Drawing = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" fill="#0000FF">
          <view id="corner" viewBox="0 0 10 10"/>
          <defs>
            <linearGradient id="green"><stop stop-color="#00FF00"/></linearGradient>
            <rect id="square" width="10" height="10" fill="url(#green)"/>
            <symbol id="badge" viewBox="0 0 10 10"><use href="#square"/></symbol>
            <symbol id="frame" viewBox="0 0 30 30" data-stretch="10 10 10 10">
              <rect width="30" height="30" fill="#FF0000"/><rect x="8" y="8" width="14" height="14"/>
            </symbol>
          </defs>
          <rect width="10" height="10" fill="#FF0000"/>
          <g transform="translate(40 40)"><g id="layer" display="none"><rect width="20" height="20"/></g></g>
        </svg>
        """;

    private readonly Painter _painter = new();

    /// <summary>A small window, in which a pixel is two units wide: most tests here read a few points of it.</summary>
    public PainterTests() => Screen.Resize(960, 540);

    /// <summary>
    /// The painter goes before the run on whose screen it paints.
    /// </summary>
    public override void Dispose()
    {
        _painter.Dispose();
        base.Dispose();
    }

    // The points are measured in units from the middle of the window, y up.
    [Theory]
    [InlineData("", "", -90, 90, "FF0000")]
    [InlineData("", "", 0, 0, "000000")]
    [InlineData("corner", "", 90, -90, "FF0000")]
    [InlineData("5,0,10,10", "", -10, 0, "FF0000")]
    [InlineData("5,0,10,10", "", 10, 0, "000000")]
    [InlineData("badge", "", 0, 0, "00FF00")]
    [InlineData("layer", "size='800'", 0, 0, "0000FF")]
    [InlineData("layer", "size='800'", -390, 390, "000000")]
    [InlineData("frame", "", -95, 0, "FF0000")]
    [InlineData("frame", "", -88, 0, "0000FF")]
    [InlineData("badge", "size='400 100'", 60, 0, "000000")]
    [InlineData("badge", "size='400 100' fit='cover'", 190, 0, "00FF00")]
    [InlineData("badge", "size='400 100' fit='cover'", 0, 60, "000000")]
    [InlineData("badge", "color='#808080'", 0, 0, "008000")]
    [InlineData("badge", "alpha='0.5'", 0, 0, "008000")]
    [InlineData("badge", "amount='0.25' sweep='up'", 0, -60, "00FF00")]
    [InlineData("badge", "amount='0.25' sweep='up'", 0, -40, "000000")]
    [InlineData("badge", "amount='0.625' sweep='clockwise'", -20, -60, "00FF00")]
    [InlineData("badge", "amount='0.625' sweep='clockwise'", -60, -20, "000000")]
    [InlineData("badge", "amount='0.125' sweep='anticlockwise'", -20, 60, "00FF00")]
    [InlineData("badge", "amount='0.125' sweep='anticlockwise'", 20, 60, "000000")]
    [InlineData("", "rotation='90'", -90, -90, "FF0000")]
    [InlineData("", "scale='-1 1 1'", 90, 90, "FF0000")]
    public void A_picture_shows_as_its_address_and_its_image_say(string part, string attributes, int x, int y, string color)
    {
        // Without a size of its own the image is 200 units wide and reaches from -100 to 100. The
        // frame keeps borders of 10 units, so its blue starts 8 units from the left edge, at -92;
        // scaled as a whole it would start at about -47. A fill of 0.625 clockwise covers 225
        // degrees from the top: the point -20,-60 lies at 198 and is filled, -60,-20 lies at 252
        // and is not.
        Show($"<image name='A' {(attributes.Contains("size") ? "" : "size='200'")} {attributes}/>");
        Hand.Find<Image>("A").Picture = Read(Drawing, part);
        Step();
        // The hidden layer shows when it is addressed by name, and it keeps its place in the whole
        // drawing: 40 to 60 of 100 becomes -80 to 80 at a size of 800.
        Assert.Equal(SKColor.Parse(color), ColorAt(x, y));
    }

    [Fact]
    public void A_drawing_that_would_never_end_is_refused()
    {
        // Each group uses the one before it ten times, so drawing g9 would mean 10 to the power of
        // 9 uses of g0, although the file is short.
        var tenfold = string.Concat(Enumerable.Range(1, 9).Select(i =>
            $"<g id='g{i}'>{string.Concat(Enumerable.Repeat($"<use href='#g{i - 1}'/>", 10))}</g>"));
        // The second drawing is not wide but deep: 30,000 groups inside each other, which would
        // strain any reader that calls itself for each level.
        string[] endless = [tenfold, string.Concat(Enumerable.Repeat("<g>", 30_000)) + string.Concat(Enumerable.Repeat("</g>", 30_000))];

        Assert.All(endless, body =>
            Assert.Throws<ContentException>(() => Read($"<svg viewBox='0 0 1 1'><g id='g0'/>{body}</svg>", "")));
    }

    /// <summary>
    /// Reading, not painting, reports the fault, so nobody has to show a picture to learn that it
    /// is broken. A syntax error also carries its line, here 2. References that lead out of the
    /// drawing, to the web or to another file, are refused just as those to a missing part, and so
    /// is a group that uses itself.
    /// </summary>
    [Theory]
    [InlineData("<svg viewBox='0 0 1 1'>\n<g></svg>", "", "art.svg:2:")]
    [InlineData("<svg viewBox='0 0 1 1'/>", "ghost", "ghost")]
    [InlineData("<svg viewBox='0 0 1 1'/>", "1,2,3", "four numbers")]
    [InlineData("<svg viewBox='0 0 0 1'/>", "", "no width")]
    [InlineData("<!DOCTYPE svg [<!ENTITY a 'b'>]><svg viewBox='0 0 1 1'/>", "", "DTD")]
    [InlineData("<svg viewBox='0 0 1 1'><image href='http://127.0.0.1/a.png'/></svg>", "", "no part")]
    [InlineData("<svg viewBox='0 0 1 1' xmlns:x='x'><use x:href='file:///a.svg#b'/></svg>", "", "no part")]
    [InlineData("<svg viewBox='0 0 1 1'><style>@font-face { src: url(http://127.0.0.1/a) }</style></svg>", "", "style")]
    [InlineData("<svg viewBox='0 0 1 1'><g id='a'><use href='#a'/></g></svg>", "", "references")]
    public void A_broken_picture_names_its_file_and_the_reason(string svg, string part, string message) =>
        Assert.Contains(message, Assert.Throws<ContentException>(() => Read(svg, part)).Message);

    [Fact]
    public void A_blurred_still_softens_edges_and_a_shine_stays_within_its_graphic()
    {
        Show("<image name='A' size='800'/><shape size='200' radius='100' color='#000000' component='Shine' shine='0.5' shine-width='1'/>");
        Hand.Find<Image>("A").Picture = Read(Drawing, "").Blurred(2);
        Step();
        // The red square covers 10 of 100 units, so at a size of 800 it ends at -400 + 80 = -320.
        // The blur turns that hard edge into a value somewhere between none and full red.
        Assert.InRange(ColorAt(-320, 390).Red, 40, 215);
        Assert.InRange(ColorAt(0, 0).Red, 245, 255);
        // The distance of this point from the middle is about 108, outside the circle of radius
        // 100 but inside its square box, so a shine that filled the box would be caught here.
        Assert.Equal(SKColors.Black, ColorAt(-45, 98));
    }

    [Fact]
    public void A_blurred_still_gives_its_pixels_back_when_the_next_one_has_come()
    {
        using var cache = new RasterCache(null);
        var picture = Read(Drawing, "");
        var stills = new Raster[2];
        for (var i = 0; i < stills.Length; i++)
        {
            stills[i] = cache.Get(picture.Blurred(2), new SKSizeI(8, 8));
            // A still has to outlive the change of frame that follows it, and may go only once the
            // next one has been fetched and another frame begins.
            cache.BeginFrame();
        }

        // A raster that was given back no longer names a cache.
        Assert.Equal([null, cache], stills.Select(still => still.Cache));
    }

    /// <summary>
    /// The same must hold for a small shape and for one that covers the whole window.
    /// </summary>
    [Theory]
    [InlineData(200)]
    [InlineData(4000)]
    public void The_last_picture_stays_while_a_screen_gathers_its_own(int size)
    {
        Show($"<shape name='A' size='{size}' color='#FF0000'/>");
        // Sets the colour, lets a frame take it up and reads the middle, so the calls below must
        // stay in this order.
        SKColor With(Color color)
        {
            Hand.Find<Shape>("A").Color = color;
            Step();
            return ColorAt(0, 0);
        }

        Color blue = new(0, 0, 1);
        Assert.Equal([SKColors.Red, SKColors.White], [ColorAt(0, 0), With(Color.White)]);

        Canvas.KeepsPicture = true;
        // Both changes are made while the picture is held, so the white from before must still be
        // seen.
        Assert.Equal([SKColors.White, SKColors.White], [With(Color.Black), With(blue)]);

        Canvas.KeepsPicture = false;
        // No step is needed: the next painting after the hold shows the colour that was set last.
        Assert.Equal(SKColors.Blue, ColorAt(0, 0));
    }

    [Fact]
    public void A_window_of_another_size_is_painted_anew_also_while_a_screen_gathers_its_pictures()
    {
        Show("<shape size='4000' color='#FF0000'/>");
        Canvas.KeepsPicture = true;
        // The first two sizes differ from the one before, the last two repeat it. As ColorAt
        // brings a black bitmap each time, red must come from the painter in both situations, also
        // with the hold still on.
        foreach (var width in new[] { 960, 640, 640, 640 })
        {
            Screen.Resize(width, 360);
            Step();
            Assert.Equal(SKColors.Red, ColorAt(0, 0));
        }
    }

    [Fact]
    public void A_group_that_fades_as_one_lets_no_part_show_through_another()
    {
        Show("""
            <object name="Fade" alpha="1">
              <shape size="200" color="#FF0000" fades-as-one="true" clip="0"><shape size="400 100" color="#0000FF"/></shape>
            </object>
            <shape size="20" color="#00FF00"/>
            """);
        // The level is alpha * 255, as in 0.6 * 255 = 153. Going back to 1 at the end shows that
        // nothing of the fading stays behind.
        foreach (var (alpha, level) in new[] { (1, 255), (0.6f, 153), (0.2f, 51), (1, 255) })
        {
            Hand.Find<WidgetGroup>("Fade").Alpha = alpha;
            Step();
            // At 50,0 blue lies over red and must hold no red. The blue shape is 400 wide, but the
            // clip of its parent cuts it at 100, so 150,0 stays black. The green shape stands
            // outside the group and keeps its full colour.
            Assert.Equal(
                [new SKColor(0, 0, (byte)level), new SKColor((byte)level, 0, 0), SKColors.Black, SKColors.Lime],
                [ColorAt(50, 0), ColorAt(0, 80), ColorAt(150, 0), ColorAt(0, 0)]);
        }
    }

    [Fact]
    public void A_filter_that_is_on_looks_the_same_when_it_takes_no_tap()
    {
        // At this size a unit is a pixel, so the points read below are neighbouring pixels.
        Screen.Resize(1920, 1080);
        Show("<toggle name='A' style='filter' text='All' on='true'/>");
        var chosen = RowThroughIt();
        Hand.Find<Toggle>("A").Interactable = false;
        Assert.Equal(chosen, RowThroughIt());

        SKColor[] RowThroughIt()
        {
            // The wait lets a change of colour run out before the row is read.
            StepSeconds(0.2f);
            using var pixels = Paint();
            // One painting serves all 21 points: -10 to 9 across the middle, and -99 further out.
            return [.. Enumerable.Range(-10, 20).Append(-99).Select(x => ColorAt(x, 0, pixels))];
        }
    }

    [Fact]
    public void A_button_shows_hover_press_and_refusal()
    {
        // The colours differ in blue alone, so that one channel tells the state.
        Show("<button name='A' color='#000010' hover='#000020' pressed='#000030' disabled='#000040' size='100'/>");
        var seen = new List<int>();
        // The fourth step leaves the button with the pointer still down, which must bring the
        // plain colour back. The last one refuses presses altogether.
        Action[] steps =
        [
            () => { }, () => this.MoveTo(Screen.Size / 2), () => Input.PressPointer(), () => this.MoveTo(Vector2.Zero),
            () => Hand.Find<Button>("A").Interactable = false,
        ];
        foreach (var step in steps)
        {
            step();
            StepSeconds(0.2f);
            seen.Add(ColorAt(0, 0).Blue);
        }

        Assert.Equal([0x10, 0x20, 0x30, 0x10, 0x40], seen);
    }

    /// <summary>
    /// The changes build on one another, and so does the kept bitmap: a region that one painting
    /// forgets stays wrong in it, while the fresh bitmap is painted in full after each change.
    /// </summary>
    [Fact]
    public void Painting_only_what_changed_gives_the_same_picture_as_painting_everything()
    {
        Screen.Resize(1280, 720);
        Scenes.Open(Assets.Get<Template>("Scenes/Gallery.scene"));
        StepSeconds(0.5f);
        Action[] changes =
        [
            () => { },
            () => this.Press(Hand.FindText("Danger").SceneObject),
            () => this.Release(),
            () => this.Click("Order"),
            () => this.Click(Hand.FindText("By name")),
            () => this.Scroll(Hand.FindText("Carried 12").SceneObject, notches: 1),
            () => Hand.FindText("Leave the battle?").Text = "Jump?",
            () => Hand.Find("Dialog").LocalAngles = new Vector3(0, 0, 10),
            () => Hand.Find("Dialog").MoveToLast(),
            () => Hand.Find("Fills").Destroy(),
        ];

        using SKBitmap kept = new(1280, 720);
        using SKBitmap fresh = new(1280, 720);
        using SKCanvas keptCanvas = new(kept);
        using SKCanvas freshCanvas = new(fresh);
        // Round 0 changes nothing and compares the very first painting, before any partial one.
        for (var i = 0; i < changes.Length; i++)
        {
            changes[i]();
            Step();
            _painter.Paint(keptCanvas);
            _painter.PaintEverything(freshCanvas);

            // A few soft edges come out differently under another clip; a missed change is far more than that.
            var wrong = CountUnlike(kept.GetPixelSpan(), fresh.GetPixelSpan(), leeway: 8);
            Assert.True(wrong < 20, $"After change {i}, {wrong} values differ.");
        }
    }

    /// <summary>
    /// Guards the cost of an idle screen, with text, a field, a list and a bar on it and the
    /// pointer resting in the middle.
    /// </summary>
    [Fact]
    public void A_still_screen_paints_no_pixel_and_allocates_nothing()
    {
        Screen.Resize(1920, 1080);
        Show("""
            <shape style="ground"/>
            <column style="dialog" width="600" padding="32">
              <text name="Clock" style="title" text="10"/>
              <text style="body" text="A text that is long enough to be broken into more lines than one, 还有中文。"/>
              <button style="primary" text="Stay"/>
              <field style="field" text="Marlow"/>
              <dropdown style="dropdown" entries="One Two"/>
              <list style="scrolls" height="200" count="50"><bar style="health" value="0.5"/></list>
            </column>
            """);
        using SKBitmap pixels = new(Screen.Width, Screen.Height);
        using SKCanvas canvas = new(pixels);
        this.MoveTo(Screen.Size / 2);
        // The first frames fill caches and let the hover settle, so they are not measured.
        for (var i = 0; i < 20; i++)
            Frame();

        // The tuple is evaluated from left to right, so the pixel count belongs to the last frame
        // that was measured.
        Assert.Equal((0, 0), (Allocation.LeastBytes(Frame), _painter.PaintedPixels));

        Hand.Find<Label>("Clock").Text = "9";
        Frame();
        // The window has over two million pixels; a changed clock may cost only a small patch of
        // them, but must cost something.
        Assert.InRange(_painter.PaintedPixels, 1, 20_000);

        void Frame()
        {
            GameLoop.Step(FrameSeconds);
            _painter.Paint(canvas);
        }
    }

    /// <summary>
    /// Odd sizes, a negative margin and a scale make the size in pixels hard to guess. A wrong
    /// guess would need a second drawing when the image appears.
    /// </summary>
    [Theory]
    [InlineData("size='333 217' fit='contain'")]
    [InlineData("fill='parent' fit='cover' margin='-51 7'")]
    [InlineData("size='401' scale='0.3'")]
    public void A_hidden_image_is_drawn_ahead_at_the_size_at_which_it_will_show(string look)
    {
        Screen.Resize(1366, 768);
        var image = Show($"<object component='DrawsAhead'><image late='true' active='false' {look}/></object>")
            .GetInChildren<Image>(includeInactive: true)!;
        image.Picture = Read(Drawing, "badge");
        // The image is still inactive here, so its raster can be ready only because DrawsAhead has
        // it prepared.
        PaintUntilWorkersAreDone();

        image.SceneObject.Active = true;
        Step();

        Assert.Equal(new SKColor(0, 255, 0), ColorAt(0, 0));
        // Had the prepared size been wrong, the painting just made would have ordered another
        // raster.
        Assert.False(_painter.IsDrawingAhead);
    }

    [Fact]
    public void A_late_image_never_shows_its_former_picture_and_is_never_missing_from_a_still()
    {
        var image = Show("<image late='true' size='400'/>").GetInChildren<Image>()!;
        image.Picture = Read(Drawing, "corner");
        PaintUntilWorkersAreDone();
        Assert.Equal(SKColors.Red, ColorAt(0, 0));

        image.Picture = Read(Drawing, "badge");
        // While the new picture is being drawn, the place may be empty or already green, but must
        // not show the old red.
        Assert.NotEqual(SKColors.Red, ColorAt(0, 0));

        image.Picture = Read(Drawing, "frame");
        using SKBitmap still = new(Screen.Width, Screen.Height);
        using SKCanvas canvas = new(still);
        // Painting everything may not leave out a late image, so it has to have the picture at
        // hand although no worker was waited for.
        _painter.PaintEverything(canvas);
        Assert.Equal(SKColors.Blue, still.GetPixel(Screen.Width / 2, Screen.Height / 2));
    }

    /// <summary>
    /// Order returns true once a raster has been taken over. Spreading large ones over frames keeps
    /// one frame from paying for them all.
    /// </summary>
    [Fact]
    public void Large_pictures_that_are_ready_together_are_taken_over_in_different_frames()
    {
        using RasterCache rasters = new(context: null);
        SKSizeI large = new(1200, 1200);
        Picture[] pictures = [Read(Drawing, "badge"), Read(Drawing, "corner")];

        Assert.True(SpinWait.SpinUntil(() => pictures.Any(picture => rasters.Order(picture, large)), TimeSpan.FromMinutes(1)));
        // The 0.3 seconds give the second raster time to be finished; it still has to wait,
        // because this frame has already taken one.
        Assert.False(SpinWait.SpinUntil(() => pictures.All(picture => rasters.Order(picture, large)), TimeSpan.FromSeconds(0.3)));

        // A new frame allows the next takeover.
        rasters.BeginFrame();
        Assert.True(SpinWait.SpinUntil(() => pictures.All(picture => rasters.Order(picture, large)), TimeSpan.FromMinutes(1)));
    }

    [Fact]
    public void An_order_that_was_called_off_is_never_drawn()
    {
        TaskCompletionSource turn = new();
        var drawings = 0;
        // The order waits for the task of turn, so the test decides when drawing could start. The
        // counter is also the bitmap's height.
        PictureOrder order = new(new SKSizeI(1, 1), () => new SKBitmap(1, ++drawings), after: turn.Task);

        // Disposing must come before the turn is given, or the drawing could already have run.
        order.Dispose();
        turn.SetResult();

        Assert.Null(order.Collect());
        Assert.Equal(0, drawings);
    }

    /// <summary>
    /// Compares byte by byte, so one pixel can count several times. With a leeway of 8, 100 and 108
    /// pass as alike and 100 and 109 do not. The lengths must be equal.
    /// </summary>
    private static int CountUnlike(ReadOnlySpan<byte> some, ReadOnlySpan<byte> others, int leeway)
    {
        Assert.Equal(some.Length, others.Length);
        var count = 0;
        for (var i = 0; i < some.Length; i++)
        {
            if (Math.Abs(some[i] - others[i]) > leeway) count++;
        }

        return count;
    }

    /// <summary>
    /// Painting is what places and collects the orders, so it comes before the question in each
    /// round; the colour itself is not needed. A minute without an end fails the test.
    /// </summary>
    private void PaintUntilWorkersAreDone() => Assert.True(SpinWait.SpinUntil(() =>
    {
        ColorAt(0, 0);
        return !_painter.IsDrawingAhead;
    }, TimeSpan.FromMinutes(1)));

    /// <summary>
    /// The second name is the one that messages carry, as in art.svg:2:, and part picks the view,
    /// group or rectangle to show.
    /// </summary>
    private static Picture Read(string svg, string part) =>
        Picture.Read(new AssetFile("art.png", "art.svg", part, Encoding.UTF8.GetBytes(svg)));

    private SKColor ColorAt(int x, int y)
    {
        using var pixels = Paint();
        return ColorAt(x, y, pixels);
    }

    /// <summary>
    /// Each call brings a new black bitmap, so no colour can be left over from an earlier painting.
    /// The caller disposes of it.
    /// </summary>
    private SKBitmap Paint()
    {
        SKBitmap pixels = new(Screen.Width, Screen.Height);
        using SKCanvas canvas = new(pixels);
        canvas.Clear(SKColors.Black);
        _painter.Paint(canvas);
        return pixels;
    }

    private static SKColor ColorAt(int x, int y, SKBitmap pixels)
    {
        // Units become pixels and y is turned to point down: in the window of 960 by 540, where
        // the scale is 0.5, the point -90,90 is read at pixel 435,225.
        var pixel = Screen.Size / 2 + new Vector2(x, -y) * Canvas.WindowScale;
        return pixels.GetPixel((int)pixel.X, (int)pixel.Y);
    }
}
