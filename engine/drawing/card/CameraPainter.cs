using SkiaSharp;

namespace LanternDrift.Engine.Drawing;

/// <summary>Draws what each camera sees into its target.</summary>
internal sealed class CameraPainter(GRContext context) : IDisposable
{
    private readonly List<RenderTarget> _targets = [];
    private readonly DrawList _list = new();
    private readonly ScenePainter _scene = new();
    private readonly Filters _filters = new();
    private RenderTarget? _window;

    /// <summary>Returns what belongs behind the interface: the picture of the last camera without a target, if any.</summary>
    public RenderTarget? Draw()
    {
        RenderTarget? behind = null;
        for (var i = 0; i < Camera.Running.Count; i++)
        {
            var camera = Camera.Running[i];
            if (camera.Target is { IsDisposed: true }) continue;
            try
            {
                camera.Fill(_list);
                if (camera.Target is { } target) Draw(target, camera.SmoothEdges);
                else if (!_list.IsEmpty) Draw(behind = _window = RenderTarget.Fit(_window, Screen.Size), camera.SmoothEdges);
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
        foreach (var target in _targets) target.Dispose();
        ReleaseDisposed();
    }

    private void Draw(RenderTarget target, bool smooth)
    {
        if (target.Buffers is null) _targets.Add(target);
        var (buffers, quality) = (target.Buffers ??= new(context, target.Width, target.Height), RenderQuality.Current);
        var size = target.Size * (smooth ? quality.Oversample : 1);
        Framebuffer.Fit(ref buffers.Scene, (int)size.X, (int)size.Y, depth: true, target.HighRange).DrawInto();
        _scene.Draw(_list, quality);
        _filters.Finish(buffers, smooth, _list.Light);
        target.TakeOver(_list);
    }

    private void ReleaseDisposed()
    {
        for (var i = _targets.Count - 1; i >= 0; i--)
        {
            if (_targets[i] is not { IsDisposed: true } target) continue;
            target.Buffers?.Release();
            target.Buffers = null;
            _targets.RemoveAt(i);
        }
    }
}
