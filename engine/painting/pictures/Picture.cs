using System.Xml;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Whatever an <see cref="Image"/> can show: a vector file or a part of one, a bitmap, a camera's view.</summary>
public abstract class Picture : IAsset<Picture>
{
    /// <summary>The size it was made for, in units of the canvas.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>The address it was loaded from; empty for a picture that the game has made itself.</summary>
    public string Address { get; private init; } = "";

    /// <summary>Left, top, right and bottom margins that keep their size when the picture is stretched.</summary>
    internal virtual Vector4 Margins => Vector4.Zero;

    public static Picture Read(AssetFile file)
    {
        if (file.Path.EndsWith(Drawing.RenderTarget.Extension, StringComparison.Ordinal))
            return Drawing.RenderTarget.OfSizeIn(file);

        try
        {
            return file.Path.EndsWith(".svg", StringComparison.Ordinal)
                ? new VectorPicture(new VectorPart(VectorPicture.Parse(file), file.Fragment)) { Address = file.Address }
                : new BitmapPicture(file.Bytes) { Address = file.Address };
        }
        catch (Exception reason) when (reason is XmlException or InvalidDataException)
        {
            throw file.Broken(reason);
        }
    }

    /// <summary>A small, soft still of this picture, taken when it is first shown.</summary>
    /// <param name="shrink">How many times narrower the still is.</param>
    public Picture Blurred(int shrink) => new BlurredPicture(this, shrink);

    public override string ToString() => Address;

    /// <summary>Draws the picture from the origin to its <see cref="Size"/>.</summary>
    internal abstract void Draw(SKCanvas canvas);

    /// <summary>How many pixels are worth keeping when the picture shows at so many.</summary>
    internal virtual SKSizeI RasterSizeFor(Vector2 pixels) => new(Side(pixels.X), Side(pixels.Y));

    internal virtual Raster Rasterise(RasterCache cache, SKSizeI size)
    {
        using var pixels = DrawPixels(size);
        return cache.Keep(pixels);
    }

    private protected SKBitmap DrawPixels(SKSizeI size)
    {
        var pixels = new SKBitmap(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Scale(size.Width / Size.X, size.Height / Size.Y);
        Draw(canvas);
        return pixels;
    }

    private static int Side(float pixels) => Math.Clamp((int)MathF.Round(pixels), 1, RasterCache.LongestSide);
}
