using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>
/// Paints each kind of stroke once under the cuts that it meets in a battle. Every pair is a shader of its own, and a software
/// renderer compiles it anew for each kind of surface: a panel that brings five new ones would stall for half a second.
/// </summary>
internal sealed class PaintingRehearsal : IDisposable
{
    private const int Side = 60;
    private const int PowerOfTwo = 64;
    private const float Radius = 8;
    private const float Degrees = 30;

    private static readonly SKColor _faint = SKColors.Gray.WithAlpha(byte.MaxValue / 2);
    private static readonly SKRect _box = SKRect.Create(Side, Side);

    /// <summary>Off the whole pixels, or no soft edge would be needed.</summary>
    private static readonly SKRect _cutOut = new(10.5f, 10.5f, 50.5f, 50.5f);

    // Each pair costs the very first loading screen a tenth of a second. One that is missing shows in ./bench RealBattle.
    private static readonly (Cut Cut, Sample[] Samples)[] _pairs =
    [
        (Cut.None, Enum.GetValues<Sample>()),
        (Cut.Rounded, [Sample.Image, Sample.FadedImage, Sample.TintedImage, Sample.RoundFace, Sample.TurnedFace]),
        (Cut.Disc, [Sample.Image, Sample.FadedImage]),
        (Cut.Bar, [Sample.RoundFace, Sample.RoundEdge]),
        (Cut.HalfTurn, [Sample.Image, Sample.RoundFace, Sample.RoundEdge]),
        (Cut.Sector, [Sample.Image, Sample.FadedImage]),
        (Cut.SectorOfBar, [Sample.RoundFace, Sample.RoundEdge]),
    ];

    private readonly GRContext _context;
    private readonly Brush _brush = new();
    private readonly SKImage _image;

    /// <summary>Its sides are powers of two, as an atlas page's are, and for that there are other shaders again.</summary>
    private readonly SKImage _page;

    private PaintingRehearsal(GRContext context)
    {
        _context = context;
        _image = NewImage(Side);
        _page = NewImage(PowerOfTwo);
    }

    private enum Cut { None, Rounded, Disc, Bar, HalfTurn, Sector, SectorOfBar }

    private enum Sample { Image, FadedImage, TintedImage, Veil, RoundFace, TurnedFace, RoundEdge, Text }

    private SKCanvas Canvas => _brush.Canvas;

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
        _brush.Dispose();
        _image.Dispose();
        _page.Dispose();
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
        _brush.Canvas = canvas;
        foreach (var (cut, samples) in _pairs)
        {
            canvas.Save();
            Apply(cut);

            // A real stroke always has a matrix, and its shader differs by that.
            canvas.Translate(1, 1);
            foreach (var sample in samples)
                Paint(sample, cut);

            canvas.Restore();
        }
    }

    /// <summary>As <see cref="StrokePainter"/> cuts for masks and partial fills.</summary>
    private void Apply(Cut cut)
    {
        if (cut == Cut.Rounded) CutRound(Radius);
        if (cut == Cut.Disc) CutRound(_cutOut.Width / 2);
        if (cut is Cut.Bar or Cut.SectorOfBar) Canvas.ClipRect(_cutOut, antialias: true);
        if (cut is Cut.HalfTurn or Cut.Sector or Cut.SectorOfBar) CutTurned(Degrees);
        if (cut == Cut.Sector) CutTurned(2 * Degrees);
    }

    private void CutRound(float radius)
    {
        using SKRoundRect outline = new(_cutOut, radius);
        Canvas.ClipRoundRect(outline, antialias: true);
    }

    private void CutTurned(float degrees)
    {
        Canvas.RotateDegrees(degrees, _box.MidX, _box.MidY);
        Canvas.ClipRect(_cutOut, antialias: true);
        Canvas.ResetMatrix();
    }

    private void Paint(Sample sample, Cut cut)
    {
        switch (sample)
        {
            case Sample.Image: PaintImage(SKColors.White, cut); break;
            case Sample.FadedImage: PaintImage(SKColors.White.WithAlpha(_faint.Alpha), cut); break;
            case Sample.TintedImage: PaintImage(_faint, cut); break;
            case Sample.Veil: Canvas.DrawRect(_box, _brush.Fill(_faint)); break;
            case Sample.RoundFace: Canvas.DrawRoundRect(_box, Radius, Radius, _brush.Fill(_faint)); break;
            case Sample.TurnedFace: PaintTurnedFace(); break;
            case Sample.RoundEdge: Canvas.DrawRoundRect(_box, Radius, Radius, _brush.Line(_faint, Radius)); break;
            case Sample.Text: PaintText(); break;
        }

        // Or neighbours would be joined into one call, with one shader.
        _context.Flush();
    }

    /// <summary>Small pictures and large ones, pixel for pixel and stretched.</summary>
    private void PaintImage(SKColor tint, Cut cut)
    {
        _brush.Tint(tint);
        _brush.DrawImage(_page, _box, _box, exact: true);
        _context.Flush();
        _brush.DrawImage(_page, _cutOut, _box, exact: false);
        _brush.DrawImage(_image, _cutOut, _box, exact: false);

        // Under the other cuts no large picture stands still.
        if (cut is not (Cut.None or Cut.Rounded)) return;

        _context.Flush();
        _brush.DrawImage(_image, _box, _box, exact: true);
    }

    /// <summary>A face that is being scaled unevenly takes the same shader.</summary>
    private void PaintTurnedFace()
    {
        Canvas.Save();
        Canvas.RotateDegrees(Degrees, _box.MidX, _box.MidY);
        Canvas.DrawRoundRect(_box, Radius, Radius, _brush.Fill(_faint));
        Canvas.Restore();
    }

    private void PaintText()
    {
        using SKFont font = new(SKTypeface.Default) { Edging = SKFontEdging.Antialias };
        Canvas.DrawText("0", _box.MidX, _box.MidY, SKTextAlign.Left, font, _brush.Fill(_faint));
    }
}
