using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>
/// Paints each kind of stroke once under each kind of cut. Every such pair is a shader of its own, and a software
/// renderer compiles it anew for each kind of surface: a panel that brings five new ones would stall for half a second.
/// </summary>
internal sealed class PaintingRehearsal : IDisposable
{
    private const int Side = 60;
    private const float Radius = 8;
    private const float Degrees = 30;

    private static readonly SKRect _box = SKRect.Create(Side, Side);

    /// <summary>Off the whole pixels, or no soft edge would be needed.</summary>
    private static readonly SKRect _cutOut = new(10.5f, 10.5f, 50.5f, 50.5f);

    private readonly GRContext _context;
    private readonly Brush _brush = new();
    private readonly SKImage _image;

    private PaintingRehearsal(GRContext context)
    {
        _context = context;
        using var surface = NewSurface();
        surface.Canvas.Clear(SKColors.White);
        _image = surface.Snapshot();
    }

    private enum Cut { None, Rounded, UnevenlyRounded, Disc, Bar, HalfTurn, Sector, SectorOfBar }

    private enum Look { Image, FadedImage, TintedImage, RoundShape }

    private SKCanvas Canvas => _brush.Canvas;

    /// <summary>It leaves marks in the window, which the frame has to paint over.</summary>
    public static void Play(GRContext context, SKCanvas window)
    {
        using PaintingRehearsal rehearsal = new(context);
        using var kept = rehearsal.NewSurface();
        using var soft = rehearsal.NewSurface();

        rehearsal.PaintAll(window);
        rehearsal.PaintAll(kept.Canvas);
        BlurredPicture.Soften(kept, soft, new(Side, Side));
        soft.Flush();
    }

    public void Dispose()
    {
        _brush.Dispose();
        _image.Dispose();
    }

    private SKSurface NewSurface() =>
        SKSurface.Create(_context, true, new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));

    private void PaintAll(SKCanvas canvas)
    {
        _brush.Canvas = canvas;
        foreach (var cut in Enum.GetValues<Cut>())
        {
            canvas.Save();
            Apply(cut);
            foreach (var look in Enum.GetValues<Look>()) Paint(look);

            canvas.Restore();
        }

        canvas.DrawRect(_box, _brush.Fill(SKColors.Black.WithAlpha(byte.MaxValue / 2)));
        _context.Flush();
    }

    /// <summary>As <see cref="StrokePainter"/> cuts for masks and partial fills.</summary>
    private void Apply(Cut cut)
    {
        if (cut == Cut.Rounded) CutRound(Radius, Radius);
        if (cut == Cut.UnevenlyRounded) CutRound(Radius, 2 * Radius);
        if (cut == Cut.Disc) CutRound(_cutOut.Width / 2, _cutOut.Height / 2);
        if (cut is Cut.Bar or Cut.SectorOfBar) Canvas.ClipRect(_cutOut, antialias: true);
        if (cut is Cut.HalfTurn or Cut.Sector or Cut.SectorOfBar) CutTurned(Degrees);
        if (cut == Cut.Sector) CutTurned(2 * Degrees);
    }

    private void CutRound(float across, float down)
    {
        using SKRoundRect outline = new(_cutOut, across, down);
        Canvas.ClipRoundRect(outline, antialias: true);
    }

    private void CutTurned(float degrees)
    {
        Canvas.RotateDegrees(degrees, _box.MidX, _box.MidY);
        Canvas.ClipRect(_cutOut, antialias: true);
        Canvas.ResetMatrix();
    }

    private void Paint(Look look)
    {
        if (look == Look.RoundShape)
        {
            Canvas.DrawRoundRect(_box, Radius, Radius, _brush.Fill(SKColors.Gray));
        }
        else
        {
            _brush.Tint(TintOf(look));
            _brush.DrawImage(_image, _box, _box, exact: true);
            _context.Flush();
            _brush.DrawImage(_image, _box, _cutOut with { Left = 0, Top = 0 }, exact: false);
        }

        // Or neighbours would be joined into one call, with one shader.
        _context.Flush();
    }

    private static SKColor TintOf(Look look) => look switch
    {
        Look.FadedImage => SKColors.White.WithAlpha(byte.MaxValue / 2),
        Look.TintedImage => SKColors.Gray.WithAlpha(byte.MaxValue / 2),
        _ => SKColors.White,
    };
}
