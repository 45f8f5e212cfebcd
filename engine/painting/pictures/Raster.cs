using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A picture as pixels, at one size.</summary>
internal sealed class Raster(RasterCache cache, SKSizeI size)
{
    /// <summary>Null once the pixels have been given back.</summary>
    public RasterCache? Cache { get; set; } = cache;

    public SKSizeI Size { get; } = size;

    /// <summary>The part of the picture that is not empty. Only this is kept and drawn.</summary>
    public SKRectI Ink { get; set; } = SKRectI.Create(size);

    /// <summary>Where in <see cref="Image"/> the picture's upper left corner lies.</summary>
    public SKPoint Origin { get; set; }

    public bool IsOpaque { get; set; }

    public int LastUse { get; set; }

    public AtlasPage? Page { get; set; }

    public SKImage? OwnImage { get; set; }

    public SKImage? Image => Page?.Image ?? OwnImage;
}
