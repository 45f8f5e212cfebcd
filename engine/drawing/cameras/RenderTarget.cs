using SkiaSharp;

namespace LanternDrift.Engine.Drawing;

/// <summary>
/// A picture that a camera draws and an <see cref="Image"/> shows. It keeps the last one while no camera draws into it;
/// <see cref="Picture.Blurred"/> makes a soft still of that.
/// </summary>
/// <param name="highRange">Light may add up beyond white, which makes for richer bloom.</param>
public sealed class RenderTarget(int width, int height, bool highRange = false) : LivePicture, IDisposable
{
    /// <summary>
    /// A picture at such an address is a target that cameras and images share. Its file holds width and height.
    /// </summary>
    public const string Extension = ".renderTexture";

    private const int LongestSide = 4096;

    private int _version;

    public int Width { get; } = Math.Max(width, 1);

    public int Height { get; } = Math.Max(height, 1);

    public override Vector2 Size => new(Width, Height);

    public bool HighRange => highRange;

    public bool IsDisposed { get; private set; }

    /// <summary>Null until a camera has drawn, which without a window is never.</summary>
    internal TargetBuffers? Buffers { get; set; }

    internal FloatingTexts Texts { get; } = new();

    internal override SKImage? Pixels => Buffers?.Image;

    internal override int Version => _version;

    /// <summary>Gives its memory on the graphics card back. A camera that still points to it draws nothing.</summary>
    public void Dispose() => IsDisposed = true;

    internal static RenderTarget OfSizeIn(AssetFile file)
    {
        var sides = TextLines.Words(file.Text.Trim()).Select(word => int.TryParse(word, out var side) ? side : 0).ToArray();
        if (sides.Length != 2 || sides.Any(side => side is < 1 or > LongestSide))
            throw new ContentException(file.Path, 1, $"it needs a width and a height from 1 to {LongestSide}");

        return new(sides[0], sides[1]);
    }

    /// <summary>The target for an area of the window at the current quality: this one if it fits, else a new one.</summary>
    internal static RenderTarget Fit(RenderTarget? target, Vector2 pixels)
    {
        // A small view costs little, so it only shrinks where it would have more lines than the whole window gets.
        var scale = MathF.Min(1, RenderQuality.Current.Scale * Screen.Height / MathF.Max(pixels.Y, 1));
        var size = Vector2.Max(Vector2.Round(pixels * scale), Vector2.One);
        if (target is { IsDisposed: false } && size == target.Size) return target;
        target?.Dispose();
        return new((int)size.X, (int)size.Y);
    }

    internal void TakeOver(DrawList drawn)
    {
        Texts.Replace(drawn.Texts);
        _version++;
    }

    internal override void PaintOver(Brush brush, SKRect place) => Texts.Paint(brush, place);
}
