using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>The pixels with which a graphic shows a picture from frame to frame.</summary>
internal struct HeldRaster
{
    // While the size keeps changing, the pixels at hand are stretched instead of being drawn anew in each frame.
    private const int FramesToSettle = 6;
    private const int MostStretch = 2;

    private Raster? _raster;
    private Picture? _rasterOf;
    private SKSizeI _wanted;
    private int _wantedSince;

    /// <summary>What was chosen for this frame.</summary>
    public readonly Raster Raster => _raster!;

    public readonly bool Holds(Picture picture, RasterCache rasters) => _rasterOf == picture && _raster?.Cache == rasters;

    /// <param name="pixels">The size at which the picture shows in this frame.</param>
    public Raster Choose(Picture picture, Vector2 pixels, in Stroke stroke, RasterCache rasters)
    {
        if (NewSize(picture, pixels, stroke, rasters) is { } size)
        {
            _raster = rasters.Get(picture, size);
            _rasterOf = picture;
        }

        _raster!.LastUse = rasters.Frame;
        return _raster;
    }

    /// <summary>The size that <see cref="Choose"/> will take in this frame, or null while the pixels at hand serve.</summary>
    public SKSizeI? NewSize(Picture picture, Vector2 pixels, in Stroke stroke, RasterCache rasters)
    {
        pixels /= 1 << Application.TextureLimit;
        var wanted = picture.RasterSizeFor(pixels);
        if (wanted != _wanted)
        {
            _wanted = wanted;
            _wantedSince = rasters.Frame;
        }

        if (!Holds(picture, rasters)) return FirstSize(picture, pixels, stroke, rasters);
        if (wanted == _raster!.Size) return null;

        var hasSettled = rasters.Frame - _wantedSince >= FramesToSettle;
        var isFarTooSmall = wanted.Width > MostStretch * _raster.Size.Width;
        return hasSettled || isFarTooSmall ? wanted : null;
    }

    private static SKSizeI FirstSize(Picture picture, Vector2 pixels, in Stroke stroke, RasterCache rasters)
    {
        // What first shows shrunk is probably about to grow.
        var growth = Vector2.Max(Vector2.One, new Vector2(Canvas.WindowScale) / stroke.Scale);
        var grown = picture.RasterSizeFor(pixels * growth);
        return stroke.IsAligned ? grown : rasters.SizeAtHand(picture, grown);
    }
}
