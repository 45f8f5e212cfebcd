using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>
/// Sends a stroke of each kind through the painter, under the masks and partial fills that it meets in a battle. Every pair is
/// a shader of its own, and a software renderer compiles it anew for each kind of surface: a panel that brings five new ones
/// would stall for half a second.
/// </summary>
internal sealed class PaintingRehearsal : IDisposable
{
    private const int Side = 61;
    private const int PowerOfTwo = 64;
    private const float Radius = 8;
    private const float Degrees = 30;
    private const int NoClip = -1;

    private static readonly SKColor _faint = SKColors.Gray.WithAlpha(byte.MaxValue / 2);
    private static readonly SKRect _box = SKRect.Create(Side, Side);

    /// <summary>Off the whole pixels, or no soft edge would be needed.</summary>
    private static readonly SKRect _cutOut = new(10.5f, 10.5f, 50.5f, 50.5f);

    // Each pair costs the very first loading screen a tenth of a second. One that is missing shows in ./bench RealBattle.
    private static readonly (Cut Cut, Sample[] Samples)[] _pairs =
    [
        (new Cut(), Enum.GetValues<Sample>()),
        (new Cut { MaskRadius = Radius },
            [Sample.Image, Sample.FadedImage, Sample.TintedImage, Sample.RoundFace, Sample.TurnedFace]),
        (new Cut { MaskRadius = _cutOut.Width / 2 }, [Sample.Image, Sample.FadedImage]),
        (new Cut { Fill = 0.675f, Direction = FillDirection.Right }, [Sample.RoundFace, Sample.RoundEdge]),
        (new Cut { Fill = 0.6f, Direction = FillDirection.Clockwise }, [Sample.Image, Sample.RoundFace, Sample.RoundEdge]),
        (new Cut { Fill = 0.3f, Direction = FillDirection.Clockwise },
            [Sample.Image, Sample.FadedImage, Sample.RoundFace, Sample.RoundEdge]),
    ];

    private readonly GRContext _context;
    private readonly StrokePainter _painter = new();
    private readonly StrokeList _list = new();
    private readonly SampleGraphic _graphic;

    private PaintingRehearsal(GRContext context)
    {
        _context = context;
        _graphic = new SampleGraphic(context, NewImage(Side), NewImage(PowerOfTwo));
    }

    private enum Sample { Image, FadedImage, TintedImage, Veil, RoundFace, TurnedFace, RoundEdge, Text }

    /// <summary>It leaves marks in the window, which the frame has to paint over.</summary>
    public static void Play(GRContext context, SKCanvas window)
    {
        using PaintingRehearsal rehearsal = new(context);
        using var kept = rehearsal.NewSurface(Side);
        using var soft = rehearsal.NewSurface(Side);

        rehearsal.PaintAll(window);
        rehearsal.PaintAll(kept.Canvas);
        BlurredPicture.Soften(kept, soft, new(Side, Side));
        soft.Flush();
        CopyToWindow(kept, window);
    }

    public void Dispose()
    {
        _painter.Dispose();
        _graphic.Dispose();
    }

    /// <summary>As <see cref="Painter"/> shows the picture that it keeps, when nothing shines through it.</summary>
    private static void CopyToWindow(SKSurface kept, SKCanvas window)
    {
        using SKPaint replacing = new() { BlendMode = SKBlendMode.Src };
        kept.Draw(window, 0, 0, SKSamplingOptions.Default, replacing);
        window.Flush();
    }

    private SKSurface NewSurface(int side) =>
        SKSurface.Create(_context, true, new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul));

    private SKImage NewImage(int side)
    {
        using var surface = NewSurface(side);
        surface.Canvas.Clear(SKColors.White);
        return surface.Snapshot();
    }

    private void PaintAll(SKCanvas canvas)
    {
        foreach (var (cut, samples) in _pairs)
        {
            foreach (var sample in samples)
                Paint(canvas, cut, sample);
        }
    }

    private void Paint(SKCanvas canvas, Cut cut, Sample sample)
    {
        _graphic.Sample = sample;
        _graphic.HasLargePictures = cut is { Fill: 1, MaskRadius: null or Radius };
        _graphic.FillAmount = cut.Fill;
        _graphic.FillDirection = cut.Direction;

        _list.Clips.Clear();
        if (cut.MaskRadius is { } radius)
        {
            var corner = Matrix3x2.CreateTranslation(_cutOut.Left, _cutOut.Top);
            _list.Clips.Add(new Clip(corner, new(_cutOut.Width), radius, NoClip, SKRectI.Ceiling(_cutOut), Fingerprint: 0));
        }

        // A real stroke always has a matrix, and its shader differs by that.
        var matrix = Matrix3x2.CreateTranslation(1, 1);
        if (sample == Sample.TurnedFace)
            matrix = Matrix3x2.CreateRotation(float.DegreesToRadians(Degrees), new(Side / 2f)) * matrix;

        _list.Strokes.Clear();
        _list.Strokes.Add(new Stroke
        {
            Graphic = _graphic,
            Matrix = matrix,
            Size = new Vector2(Side),
            Clip = _list.Clips.Count - 1,
            Bounds = SKRectI.Ceiling(_box),
        });
        _painter.Paint(canvas, _list, first: 0, SKRectI.Ceiling(_box));

        // Or neighbours would be joined into one call, with one shader.
        _context.Flush();
    }

    /// <summary>What cuts a stroke: a mask with this radius, or a fill that isn't complete.</summary>
    private readonly record struct Cut()
    {
        public float? MaskRadius { get; init; }

        public float Fill { get; init; } = 1;

        public FillDirection Direction { get; init; }
    }

    /// <summary>Paints with the brush what images, shapes and labels do.</summary>
    /// <param name="page">Its sides are powers of two, as an atlas page's are, which takes other shaders again.</param>
    private sealed class SampleGraphic(GRContext context, SKImage image, SKImage page) : Graphic, IDisposable
    {
        public Sample Sample { get; set; }

        /// <summary>Partly filled and round pictures are icons, which come from an atlas.</summary>
        public bool HasLargePictures { get; set; }

        public void Dispose()
        {
            image.Dispose();
            page.Dispose();
        }

        internal override int? Prepare(ref Stroke stroke, RasterCache rasters) => null;

        internal override void Paint(Brush brush, in Stroke stroke)
        {
            switch (Sample)
            {
                case Sample.Image: PaintImage(brush, SKColors.White); break;
                case Sample.FadedImage: PaintImage(brush, SKColors.White.WithAlpha(_faint.Alpha)); break;
                case Sample.TintedImage: PaintImage(brush, _faint); break;
                case Sample.Veil: brush.Canvas.DrawRect(_box, brush.Fill(_faint)); break;
                case Sample.RoundFace or Sample.TurnedFace:
                    brush.Canvas.DrawRoundRect(_box, Radius, Radius, brush.Fill(_faint));
                    break;
                case Sample.RoundEdge: brush.Canvas.DrawRoundRect(_box, Radius, Radius, brush.Line(_faint, Radius)); break;
                case Sample.Text: PaintText(brush); break;
            }
        }

        /// <summary>Small pictures and large ones, pixel for pixel and stretched.</summary>
        private void PaintImage(Brush brush, SKColor tint)
        {
            brush.Tint(tint);
            brush.DrawImage(page, _box, _box, exact: true);
            context.Flush();
            brush.DrawImage(page, _cutOut, _box, exact: false);
            brush.DrawImage(image, _cutOut, _box, exact: false);

            if (!HasLargePictures) return;

            context.Flush();
            brush.DrawImage(image, _box, _box, exact: true);
        }

        private static void PaintText(Brush brush)
        {
            using SKFont font = new(SKTypeface.Default) { Edging = SKFontEdging.Antialias };
            brush.Canvas.DrawText("0", _box.MidX, _box.MidY, SKTextAlign.Left, font, brush.Fill(_faint));
        }
    }
}
