using LanternDrift.Engine.Drawing;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Paints a frame on the graphics card: first what the cameras see, then the interface, in the same context.</summary>
internal sealed class FramePainter : IDisposable
{
    private readonly GRContext _context;
    private readonly CameraPainter _cameras;
    private readonly Painter _interface;
    private readonly Brush _brush = new();
    private readonly FrameSwap _swap;
    private SKSurface? _window;
    private Vector2 _windowSize;

    public FramePainter(FrameSwap swap)
    {
        _context = GRContext.CreateGl()
            ?? throw new PlatformNotSupportedException("The graphics driver can't paint the interface.");
        _swap = swap;
        _cameras = new(_context, afterGround: swap.CatchUp);
        _interface = new(_context);
    }

    public void PaintWindow()
    {
        if (_window is null || _windowSize != Screen.Size)
        {
            _window?.Dispose();
            using GRBackendRenderTarget backBuffer = new(Screen.Width, Screen.Height, 0, 8, new GRGlFramebufferInfo(0, Gl.Rgba8));
            _window = SKSurface.Create(_context, backBuffer, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
            _windowSize = Screen.Size;
        }

        PaintWorld(_window.Canvas);
        _interface.Paint(_window.Canvas);
        _context.Flush();
    }

    public void SavePng(string path)
    {
        using var surface = SKSurface.Create(_context, false, new SKImageInfo(Screen.Width, Screen.Height))
            ?? throw new ArgumentException($"The graphics card makes no picture of {Screen.Width} x {Screen.Height}.");
        PaintWorld(surface.Canvas);
        _interface.PaintEverything(surface.Canvas);
        using var image = surface.Snapshot();
        using var pixels = image.ToRasterImage();
        using var data = pixels.Encode(SKEncodedImageFormat.Png, 100);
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

    private void PaintWorld(SKCanvas canvas)
    {
        var behind = _cameras.Draw();
        _swap.CatchUp();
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
