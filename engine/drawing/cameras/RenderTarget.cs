using SkiaSharp;

namespace LanternDrift.Engine.Drawing;

/// <summary>A picture that a camera draws and the interface shows. It keeps the last one while no camera draws into it.</summary>
/// <param name="highRange">Light may add up beyond white, which makes for richer bloom.</param>
public sealed class RenderTarget(int width, int height, bool highRange = false) : IDisposable
{
    private static readonly Queue<(RenderTarget From, RenderTarget To)> _blurs = [];

    public int Width { get; } = Math.Max(width, 1);

    public int Height { get; } = Math.Max(height, 1);

    public bool HighRange => highRange;

    public bool IsDisposed { get; private set; }

    /// <summary>Null until something is drawn, which without a window is never.</summary>
    internal SKImage? Image { get; set; }

    /// <summary>Grows with every new picture.</summary>
    internal int Version { get; set; }

    internal List<FloatingText> Texts { get; } = [];

    /// <summary>Makes this a blurred still of the other's last picture, before the cameras draw in this frame.</summary>
    public void BlurFrom(RenderTarget source) => _blurs.Enqueue((source, this));

    /// <summary>Gives its memory on the graphics card back. A camera that still points to it draws nothing.</summary>
    public void Dispose() => IsDisposed = true;

    /// <summary>The target for an area of the window at the current quality: this one if it fits, else a new one.</summary>
    internal static RenderTarget Fit(RenderTarget? target, Vector2 pixels)
    {
        var size = Vector2.Max(Vector2.Round(pixels * RenderQuality.Current.Scale), Vector2.One);
        if (target is { IsDisposed: false } && size == new Vector2(target.Width, target.Height)) return target;
        target?.Dispose();
        return new((int)size.X, (int)size.Y);
    }

    internal static bool TakeBlur(out (RenderTarget From, RenderTarget To) blur) => _blurs.TryDequeue(out blur);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _blurs.Clear();
}
