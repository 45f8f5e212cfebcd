using LanternDrift.Engine.Drawing;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Paints a frame on the graphics card: first what the cameras see, then the interface, in the same context.</summary>
internal sealed class FramePainter : IDisposable
{
    private const int StencilBits = 8;
    private const int PngQuality = 100;

    private readonly GRContext _context;
    private readonly CameraPainter _cameras;
    private readonly Painter _interface;
    private readonly Brush _brush = new();
    private readonly FrameSwap _swap;
    private SKSurface? _window;
    private Vector2 _windowSize;
    private bool _hasRehearsed;

    public FramePainter(FrameSwap swap)
    {
        _context = GRContext.CreateGl()
            ?? throw new PlatformNotSupportedException("it can't paint the interface");
        _swap = swap;
        _cameras = new(_context, afterGround: swap.CatchUp);
        _interface = new(_context);
    }

    public void PaintWindow()
    {
        var behind = _cameras.Draw();
        _swap.CatchUp();

        var canvas = WindowCanvas();
        RehearseOnce(canvas);
        PaintBehind(canvas, behind);
        _interface.Paint(canvas);
        _context.Flush();
    }

    public void SavePng(string path)
    {
        using var surface = SKSurface.Create(_context, false, new SKImageInfo(Screen.Width, Screen.Height))
            ?? throw new ArgumentException($"The graphics card makes no picture of {Screen.Width} x {Screen.Height}.");
        PaintBehind(surface.Canvas, _cameras.Draw());
        _interface.PaintEverything(surface.Canvas);

        using var image = surface.Snapshot();
        using var pixels = image.ToRasterImage();
        using var data = pixels.Encode(SKEncodedImageFormat.Png, PngQuality);
        File.WriteAllBytes(path, data.AsSpan());
    }

    public void Dispose()
    {
        _window?.Dispose();
        _brush.Dispose();
        _interface.Dispose();
        _cameras.Dispose();
        _context.Dispose();
    }

    private SKCanvas WindowCanvas()
    {
        if (_window is not null && _windowSize == Screen.Size) return _window.Canvas;

        GRGlFramebufferInfo ofWindow = new(fboId: 0, Gl.Rgba8);
        using GRBackendRenderTarget backBuffer = new(Screen.Width, Screen.Height, sampleCount: 0, StencilBits, ofWindow);
        _window?.Dispose();
        _window = SKSurface.Create(_context, backBuffer, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        _windowSize = Screen.Size;
        return _window.Canvas;
    }

    /// <summary>Together with the cameras' rehearsal, behind the first battle's loading screen.</summary>
    private void RehearseOnce(SKCanvas window)
    {
        if (_hasRehearsed || !_cameras.HasDrawnPlace || !Device.DrawsOnProcessor) return;

        _hasRehearsed = true;
        PaintingRehearsal.Play(_context, window);
    }

    private void PaintBehind(SKCanvas canvas, RenderTarget? behind)
    {
        if (behind is not { Pixels: { } pixels })
        {
            canvas.Clear(SKColors.Black);
            return;
        }

        var whole = SKRect.Create(Screen.Width, Screen.Height);
        _brush.Canvas = canvas;
        _brush.DrawImage(pixels, SKRect.Create(pixels.Width, pixels.Height), whole, exact: behind.Size == Screen.Size);
        behind.PaintOver(_brush, whole);
    }
}
