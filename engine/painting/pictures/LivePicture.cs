using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A picture that something else keeps drawing, such as a camera. It is shown as it is, never cached.</summary>
public abstract class LivePicture : Picture
{
    /// <summary>Null until there is something to show, and always without a window.</summary>
    internal abstract SKImage? Pixels { get; }

    /// <summary>Changes whenever the pixels do.</summary>
    internal abstract int Version { get; }

    /// <summary>Adds what belongs to the picture but should be as sharp as the window, such as floating numbers.</summary>
    internal virtual void PaintOver(Brush brush, SKRect place) { }

    internal override void Draw(SKCanvas canvas)
    {
        if (Pixels is { } image)
            canvas.DrawImage(image, SKRect.Create(Size.X, Size.Y), new SKSamplingOptions(SKFilterMode.Linear));
    }
}
