using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A small, soft still of another picture, for what lies behind a dialog.</summary>
/// <param name="shrink">How many times narrower it is.</param>
internal sealed class BlurredPicture(Picture source, int shrink) : Picture
{
    /// <summary>In pixels of the still.</summary>
    private const float Softness = 1.2f;

    private readonly SKSizeI _small = source.RasterSizeFor(source.Size / Math.Max(shrink, 1));

    public override Vector2 Size { get; } = source.Size;

    public static void Soften(SKSurface sharp, SKSurface soft, SKSizeI size)
    {
        using var blur = SKImageFilter.CreateBlur(Softness, Softness, SKShaderTileMode.Clamp, null, SKRect.Create(size));
        using var paint = new SKPaint { ImageFilter = blur };
        sharp.Draw(soft.Canvas, 0, 0, SKSamplingOptions.Default, paint);
    }

    internal override SKSizeI RasterSizeFor(Vector2 pixels) => _small;

    internal override void Draw(SKCanvas canvas) => source.Draw(canvas);

    // On the cache's own kind of surface: a camera's picture then never has to leave the graphics card.
    internal override Raster Rasterise(RasterCache cache, SKSizeI size)
    {
        using var sharp = cache.CreateSurface(size.Width, size.Height);
        sharp.Canvas.Scale(size.Width / Size.X, size.Height / Size.Y);
        Draw(sharp.Canvas);

        using var soft = cache.CreateSurface(size.Width, size.Height);
        Soften(sharp, soft, size);
        return new Raster(cache, size) { OwnImage = soft.Snapshot() };
    }
}
