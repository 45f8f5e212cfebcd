/*
 * Draw takes the running cameras in order, has each fill one shared draw list, and paints that
 * list into the camera's own target or into a window-sized one kept here. The list is reused, so
 * one picture must be finished before the next camera fills it. A target gets its buffers when it
 * is first drawn into. Disposing a target only marks it; its buffers go at the end of the next
 * Draw, or in Dispose.
 */
using SkiaSharp;

namespace LanternDrift.Engine.Drawing;

/// <summary>Draws what each camera sees into its target.</summary>
/// <param name="afterGround">Runs in each picture when the ground has been handed to the driver.</param>
internal sealed class CameraPainter(GRContext context, Action afterGround) : IDisposable
{
    private readonly List<RenderTarget> _targets = [];
    private readonly HashSet<(bool FineLamps, bool HighRange)> _rehearsed = [];
    private readonly DrawList _list = new();
    private readonly DrawList _rehearsal = new();
    private readonly ScenePainter _scene = new();
    private readonly Filters _filters = new();
    private RenderTarget? _window;

    public bool HasDrawnPlace => _rehearsed.Count > 0;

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
                // Cameras without a target share one picture, so the last with something to show
                // wins; an empty one leaves the earlier result standing.
                if (camera.Target is { } target) Draw(target, camera.SmoothEdges);
                else if (!_list.IsEmpty) behind = DrawForWindow(camera.SmoothEdges);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, camera);
            }
        }

        ReleaseDisposed();
        // Skia remembers the OpenGL state it set, and the drawing above changed that state without
        // its knowledge.
        context.ResetContext();
        return behind;
    }

    public void Dispose()
    {
        foreach (var target in _targets)
            target.Dispose();

        ReleaseDisposed();
        _scene.Sea.Release();
    }

    private RenderTarget DrawForWindow(bool smooth)
    {
        _window = RenderTarget.Fit(_window, Screen.Size);
        Draw(_window, smooth);
        return _window;
    }

    private void Draw(RenderTarget target, bool smooth)
    {
        var quality = RenderQuality.Current;
        var buffers = BuffersOf(target);
        // With an oversample of 1.5, a smoothed 1280 by 720 target gets a scene of 1920 by 1080.
        var size = target.Size * (smooth ? quality.Oversample : 1);
        var scene = Framebuffer.Fit(ref buffers.Scene, (int)size.X, (int)size.Y, depth: true, target.HighRange);

        _scene.Sea.Prepare(_list);
        scene.DrawInto();
        RehearseOnce(quality, target.HighRange);
        _scene.DrawGround(_list);
        afterGround();
        _scene.DrawRest(_list, quality);
        _filters.Finish(buffers, smooth, _list.Light);
        Gl.HandOver();
        // Reached only if nothing above threw, so a failed picture brings neither new texts nor a
        // new version.
        target.TakeOver(_list);
    }

    /// <summary>Before the first picture of a place, which is loaded behind a loading screen anyway.</summary>
    private void RehearseOnce(RenderQuality quality, bool highRange)
    {
        if (_list.Place is null) return;
        // The pair is noted before the rehearsal runs, so one that throws is not repeated.
        if (!_rehearsed.Add((quality.FineLamps, highRange))) return;

        Rehearsal.Fill(_rehearsal, _list.View);
        _scene.Draw(_rehearsal, quality);
    }

    private TargetBuffers BuffersOf(RenderTarget target)
    {
        if (target.Buffers is { } known) return known;

        _targets.Add(target);
        target.Buffers = new(context, target.Width, target.Height);
        return target.Buffers;
    }

    private void ReleaseDisposed()
    {
        // Backwards, because RemoveAt shifts the later entries down.
        for (var i = _targets.Count - 1; i >= 0; i--)
        {
            if (_targets[i] is not { IsDisposed: true } target) continue;

            target.Buffers?.Release();
            target.Buffers = null;
            _targets.RemoveAt(i);
        }
    }
}
