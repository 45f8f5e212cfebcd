/*
 * Weighs frames of the engine's widgets against a cheaper or fuller way of getting a picture,
 * mostly as ratios, so that the speed of the machine largely cancels out. TextsAndPictures and
 * StillScreen run inside OnTheGraphicsCard, which sets up a hidden window, a test run, a surface
 * and a painter and tears them down afterwards. LongList does without a window and paints into
 * plain memory. Each builds its screen first and measures only after that.
 */
using LanternDrift.Engine;
using SkiaSharp;

namespace LanternDrift.Tests;

public static class WidgetBenchmarks
{
    /// <summary>
    /// 300 cells in 20 columns make 15 rows: 20 * 96 = 1920 wide and 15 * 72 = 1080 high, just the
    /// size of the hidden window.
    /// </summary>
    private const int Cells = 300;
    private const int Columns = 20;
    private const int CellWidth = 96;
    private const int CellHeight = 72;
    private const int IconSide = 40;

    private static readonly string[] _icons = ["gold", "energy", "diamond", "mail", "bag", "map", "team", "ship"];

    /// <summary>
    /// Ours is a whole frame with layout, painted afresh in every pixel. The bare twin makes the same draws from plain
    /// arrays, out of one ready atlas.
    /// </summary>
    [Benchmark]
    public static void TextsAndPictures() => OnTheGraphicsCard((context, surface, painter) =>
    {
        var cells = Enumerable.Range(0, Cells).Select(i => $"""
            <object>
              <image picture="{IconOf(i)}" size="{IconSide}" left="0" top="0"/>
              <text text="{TextOf(i)}" font-size="20" left="0" top="40"/>
            </object>
            """);
        Template.Parse($"<canvas><grid cell='{CellWidth} {CellHeight}'>{string.Concat(cells)}</grid></canvas>").Instantiate();

        using var atlas = DrawAtlas(context);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        var font = Font.Default.GlyphOf('a', bold: false).Face.AtSize(20);
        // Made ahead, so that the bare twin's time holds only the drawing of its texts.
        var blobs = Enumerable.Range(0, Cells).Select(i => SKTextBlob.Create(TextOf(i), font)).ToArray();
        var canvas = surface.Canvas;

        void Bare()
        {
            canvas.Clear();
            for (var i = 0; i < Cells; i++)
            {
                // Must land where the grid puts the same cell. Cell 45 is in column 5 of row 2, so
                // x = 480 and y = 144, and its icon, 45 % 8 = 5, starts at 200 in the atlas.
                var x = i % Columns * CellWidth;
                var y = i / Columns * CellHeight;
                var source = SKRect.Create(i % _icons.Length * IconSide, 0, IconSide, IconSide);
                canvas.DrawImage(atlas, source, SKRect.Create(x, y, IconSide, IconSide), SKSamplingOptions.Default);
                canvas.DrawText(blobs[i], x, y + 62, paint);
            }

            // Waits until the card is done, so its work counts in the time and none of it spills
            // into the other twin's.
            context.Flush(submit: true, synchronous: true);
        }

        void Ours()
        {
            GameLoop.Step(TestRun.FrameSeconds);
            canvas.Clear();
            painter.PaintEverything(canvas);
            context.Flush(submit: true, synchronous: true);
        }

        Figure.AtMost($"{Cells} texts and {Cells} pictures against a bare canvas", Figure.Ratio(Ours, Bare, calls: 3), 1.25,
            "times");
        // Comes after the ratio, whose frames have already made what only a first frame allocates.
        Figure.AtMost("allocated in such a frame", Figure.AllocatedBytes(Ours), 0, "bytes");
    });

    [Benchmark]
    public static void StillScreen() => OnTheGraphicsCard((context, surface, painter) =>
    {
        Scenes.Open(Assets.Get<Template>("Scenes/Gallery.scene"));
        for (var i = 0; i < 30; i++)
            GameLoop.Step(TestRun.FrameSeconds);

        // Takes no step of the game loop, so nothing on the screen changes between two paintings.
        void Frame(Action<SKCanvas> paint)
        {
            paint(surface.Canvas);
            context.Flush(submit: true, synchronous: true);
        }

        var ratio = Figure.Ratio(() => Frame(painter.Paint), () => Frame(painter.PaintEverything));
        Figure.AtMost("the gallery standing still against painting all of it", ratio, 0.5, "times");
    });

    /// <summary>
    /// Both lists keep scrolling, a row in every fifth frame. A tenth is left for the noise between two equals.
    /// </summary>
    [Benchmark]
    public static void LongList()
    {
        using var run = new TestRun(typeof(WidgetBenchmarks).Assembly);
        using var painter = new Painter();
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        var list = Template.Parse("""
            <canvas>
              <list style="scrolls" size="800 900" gap="8"><button style="secondary" fill="width" height="92" text="Row"/></list>
            </canvas>
            """).Instantiate().GetInChildren<RecyclingList>()!;
        list.SetFill((cell, index) => cell.GetInChildren<Label>()!.Text = $"Row {index}");

        void Scroll(int rows)
        {
            // Lies within the measured time, so what a change of the count costs is part of the
            // ratio too.
            list.Count = rows;
            for (var frame = 0; frame < 20; frame++)
            {
                // Starts a quarter of the way down and moves 20 a frame; a row with its gap takes
                // 100. For 1000 rows that is 25,000 to 25,380, for 20 rows 500 to 880, which still
                // leaves rows below the 900 in sight.
                list.Offset = new(0, (rows / 4 * 5 + frame) * 20);
                GameLoop.Step(TestRun.FrameSeconds);
                painter.Paint(surface.Canvas);
            }
        }

        Figure.AtMost("a list of 1,000 rows against one of 20",
            Figure.Ratio(() => Scroll(1000), () => Scroll(20), rounds: 10), 1.1, "times");
    }

    private static string IconOf(int cell) => $"Kit/icon-{_icons[cell % _icons.Length]}.png";

    private static string TextOf(int cell) => $"灯 {cell * 37}";

    private static SKImage DrawAtlas(GRContext context)
    {
        using var surface = SKSurface.Create(new SKImageInfo(_icons.Length * IconSide, IconSide));
        for (var i = 0; i < _icons.Length; i++)
        {
            var picture = Assets.Get<Picture>(IconOf(i));
            // Shrinks or stretches each picture to a square of 40 and shifts it to its place: icon
            // 3 covers 120 to 160. SetMatrix replaces the matrix before it, so the shifts do not
            // add up.
            surface.Canvas.SetMatrix(SKMatrix.CreateScaleTranslation(IconSide / picture.Size.X, IconSide / picture.Size.Y,
                i * IconSide, 0));
            picture.Draw(surface.Canvas);
        }

        using var pixels = surface.Snapshot();
        // Moves the pixels to the card, so the bare twin does not upload them in its frames. The
        // caller owns the image.
        return pixels.ToTextureImage(context);
    }

    private static void OnTheGraphicsCard(Action<GRContext, SKSurface, Painter> measure)
    {
        using var window = new Window();
        using var run = new TestRun(typeof(WidgetBenchmarks).Assembly);
        // Has to come before CreateGl, which takes up the window's OpenGL context. Disposal runs
        // backwards, so painter, surface and context go while the window is still there.
        window.OpenHidden(1920, 1080);
        using var context = GRContext.CreateGl();
        using var surface = SKSurface.Create(context, false, new SKImageInfo(Screen.Width, Screen.Height));
        using var painter = new Painter(context);
        measure(context, surface, painter);
    }
}
