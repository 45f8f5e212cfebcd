using System.Runtime.InteropServices;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>
/// Paints all canvases, on the graphics card or on the processor. It keeps the last picture and paints again only where
/// something has changed, since without a graphics card a frame costs what its pixels cost.
/// </summary>
public sealed class Painter : IDisposable
{
    private readonly RasterCache _rasters;
    private readonly StrokeList _strokes = new();
    private readonly StrokePainter _painter = new();
    private readonly Damage _damage = new();
    private readonly SKPaint _blit = new();

    /// <summary>The interface as the last frames have left it.</summary>
    private SKSurface? _kept;

    private SKRectI _keptArea;
    private bool _keptIsCurrent;
    private bool _keptHidesAll;

    /// <summary>Whether the kept picture stands for those of the canvases as they are now.</summary>
    private bool _isHeld;

    /// <param name="context">The graphics card that will be painted on, or null for the processor.</param>
    internal Painter(GRContext? context = null) => _rasters = new RasterCache(context);

    /// <summary>How many pixels the last frame painted afresh.</summary>
    internal long PaintedPixels { get; private set; }

    /// <summary>Whether workers have pictures in hand that no frame has taken over yet.</summary>
    internal bool IsDrawingAhead => _rasters.HasOrders;

    /// <summary>Paints all canvases as they stand, at the screen's size and without a window, into a PNG file.</summary>
    public static void SavePng(string path, Color background)
    {
        using var painter = new Painter();
        using var surface = painter._rasters.CreateSurface(Screen.Width, Screen.Height);
        surface.Canvas.Clear(Brush.Convert(background));
        painter.PaintEverything(surface.Canvas);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, quality: 100);
        File.WriteAllBytes(path, data.AsSpan());
    }

    /// <summary>Whether a saved picture has so few colours that nothing can have been drawn on its background.</summary>
    public static bool IsBlank(string path)
    {
        const int coloursOfSomething = 3;
        using var picture = SKBitmap.Decode(path);
        return picture.Pixels.Distinct().Take(coloursOfSomething).Count() < coloursOfSomething;
    }

    /// <summary>Paints all canvases over what the target holds. The target has the screen's size and no matrix.</summary>
    internal void Paint(SKCanvas target)
    {
        _isHeld = Canvas.KeepsPicture && (_isHeld || TryHold());
        var screen = Prepare(isStill: false);
        Canvas.LacksPictures = _rasters.LacksPictures;

        // A window of another size needs another picture.
        _isHeld = _isHeld && screen == _keptArea;
        if (_isHeld)
        {
            BlitKept(target);
            return;
        }

        _damage.Compare(CollectionsMarshal.AsSpan(_strokes.Strokes));

        // Also where this frame does without it: the first pause of a battle has enough else to do.
        var kept = KeptPictureFor(screen);

        // Where most of the picture moves, as in a battle, the detour over the kept picture would only add a copy.
        if (_damage.Pixels * 2 > (long)screen.Width * screen.Height)
        {
            _keptIsCurrent = false;
            PaintArea(target, screen, clear: false);
            return;
        }

        Refresh(kept.Canvas, screen);
        if (_strokes.Strokes.Count == 0) return;

        _keptHidesAll = _strokes.LastCovering(screen) >= 0;
        BlitKept(target);
    }

    /// <summary>Paints every pixel afresh and keeps nothing.</summary>
    internal void PaintEverything(SKCanvas target) => PaintArea(target, Prepare(isStill: true), clear: false);

    public void Dispose()
    {
        _kept?.Dispose();
        _blit.Dispose();
        _painter.Dispose();
        _rasters.Dispose();
    }

    /// <param name="isStill">No other frame will follow, so nothing may be left for later.</param>
    private SKRectI Prepare(bool isStill)
    {
        var screen = new SKRectI(0, 0, Screen.Width, Screen.Height);
        PaintedPixels = 0;
        _rasters.BeginFrame();
        _rasters.CanWait = !isStill;
        if (!isStill) DrawsAhead.OrderAll(_rasters);
        _strokes.Collect(_rasters, screen);
        _rasters.CollectOrders();
        return screen;
    }

    /// <summary>Finishes the kept picture with the strokes of the last frame, which are still at hand.</summary>
    private bool TryHold()
    {
        if (_kept is null) return false;

        if (!_keptIsCurrent) PaintArea(_kept.Canvas, _keptArea, clear: true);
        _keptHidesAll = _strokes.LastCovering(_keptArea) >= 0;

        // It lacks the changes of the frames that pass meanwhile.
        _keptIsCurrent = false;
        return true;
    }

    private void BlitKept(SKCanvas target)
    {
        _blit.BlendMode = _keptHidesAll ? SKBlendMode.Src : SKBlendMode.SrcOver;
        _kept!.Draw(target, 0, 0, SKSamplingOptions.Default, _blit);
    }

    private SKSurface KeptPictureFor(SKRectI screen)
    {
        if (_kept is not null && _keptArea == screen) return _kept;

        _kept?.Dispose();
        _kept = _rasters.CreateSurface(screen.Width, screen.Height);
        _keptArea = screen;
        _keptIsCurrent = false;
        return _kept;
    }

    /// <summary>Brings the kept picture up to this frame.</summary>
    private void Refresh(SKCanvas kept, SKRectI screen)
    {
        if (_keptIsCurrent)
        {
            foreach (var area in _damage.Areas)
                PaintArea(kept, area, clear: true);
        }
        else
        {
            PaintArea(kept, screen, clear: true);
            _keptIsCurrent = true;
        }
    }

    private void PaintArea(SKCanvas canvas, SKRectI area, bool clear)
    {
        PaintedPixels += (long)area.Width * area.Height;
        var covering = _strokes.LastCovering(area);
        var saved = canvas.Save();
        canvas.ClipRect(area);
        if (clear && covering < 0) canvas.Clear();
        _painter.Paint(canvas, _strokes, Math.Max(covering, 0), area);
        canvas.RestoreToCount(saved);
    }
}
