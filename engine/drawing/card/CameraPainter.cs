using SkiaSharp;

namespace LanternDrift.Engine.Drawing;

/// <summary>What a render target has on the graphics card.</summary>
internal sealed class TargetBuffers
{
    public Framebuffer? Picture, Scene, Bloom, Spare;
}

/// <summary>Draws what each camera sees into its target, and hands the pictures to the interface's painter as images.</summary>
internal sealed class CameraPainter(GRContext context) : IDisposable
{
    private const uint GlTexture2D = 0x0DE1, GlRgba8 = 0x8058;

    private readonly Dictionary<RenderTarget, TargetBuffers> _targets = [];
    private readonly DrawList _list = new();
    private readonly ScenePainter _scene = new();
    private readonly Filters _filters = new();
    private RenderTarget? _window;

    /// <summary>Returns what belongs behind the interface: the picture of the last camera without a target, if any.</summary>
    public RenderTarget? Draw()
    {
        RenderTarget? behind = null;
        while (RenderTarget.TakeBlur(out var blur)) Blur(blur.From, blur.To);
        for (var i = 0; i < Camera.Running.Count; i++)
        {
            var camera = Camera.Running[i];
            try
            {
                camera.Fill(_list);
                var target = camera.Target ?? (_list.IsEmpty ? null : behind = FitWindow());
                if (target is { IsDisposed: false }) Draw(target, camera.SmoothEdges);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, camera);
            }
        }

        ReleaseDisposed();
        context.ResetContext();
        return behind;
    }

    public void Dispose()
    {
        foreach (var target in _targets.Keys) target.Dispose();
        ReleaseDisposed();
    }

    private RenderTarget FitWindow() => _window = RenderTarget.Fit(_window, Screen.Size);

    private void Draw(RenderTarget target, bool smooth)
    {
        var (buffers, quality) = (BuffersOf(target), RenderQuality.Current);
        var size = new Vector2(target.Width, target.Height) * (smooth ? quality.Oversample : 1);
        Framebuffer.Fit(ref buffers.Scene, (int)size.X, (int)size.Y, depth: true, target.HighRange).DrawInto();
        _scene.Draw(_list, quality);
        _filters.Finish(buffers, smooth, _list.Light);
        target.Texts.Clear();
        target.Texts.AddRange(_list.Texts);
        target.Version++;
    }

    private void Blur(RenderTarget from, RenderTarget to)
    {
        if (to.IsDisposed || !_targets.TryGetValue(from, out var source)) return;
        var buffers = BuffersOf(to);
        _filters.Blur(source.Picture!, buffers.Picture!, Framebuffer.Fit(ref buffers.Spare, to.Width, to.Height));
        to.Version++;
    }

    private TargetBuffers BuffersOf(RenderTarget target)
    {
        if (_targets.TryGetValue(target, out var buffers)) return buffers;
        _targets[target] = buffers = new();
        var texture = Framebuffer.Fit(ref buffers.Picture, target.Width, target.Height).Texture;
        using GRBackendTexture shared = new(target.Width, target.Height, false, new GRGlTextureInfo(GlTexture2D, texture, GlRgba8));
        target.Image = SKImage.FromTexture(context, shared, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, SKAlphaType.Opaque);
        return buffers;
    }

    private void ReleaseDisposed()
    {
        foreach (var (target, buffers) in _targets)
        {
            if (!target.IsDisposed) continue;
            target.Image?.Dispose();
            target.Image = null;
            foreach (var buffer in (Framebuffer?[])[buffers.Picture, buffers.Scene, buffers.Bloom, buffers.Spare]) buffer?.Release();
            _targets.Remove(target);
        }
    }
}
