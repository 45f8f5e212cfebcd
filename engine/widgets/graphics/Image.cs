using SkiaSharp;

namespace LanternDrift.Engine;

public enum ImageFit
{
    /// <summary>Stretches a picture that has margins for it, and a camera's; any other keeps its proportions.</summary>
    Auto,
    Contain,
    Cover,
    Stretch,
}

/// <summary>Shows a picture of any kind. Without one it shows nothing, but is still hit.</summary>
[Tag("image")]
public sealed class Image : Graphic, IBoxContent
{
    /// <summary>A late picture that took longer than this fades in.</summary>
    private const float SecondsUnnoticed = 0.1f;

    private const float SecondsToFadeIn = 0.2f;

    private HeldRaster _held;

    /// <summary>When the worker was asked whose picture is still missing.</summary>
    private double? _awaitedSince;

    private double _fadeEnd;

    /// <summary>Where the whole picture lies, in the stroke's pixels.</summary>
    private SKRect _place;

    [Bound] public Picture? Picture { get; set; }

    [Bound] public ImageFit Fit { get; set; }

    /// <summary>Where a contained picture stands, and which part of a covering one is kept.</summary>
    [Bound] public Alignment Align { get; set; } = Alignment.Center;

    /// <summary>A worker draws each new picture, and the image stays empty until then, in place of holding up a frame.</summary>
    [Bound] public bool Late { get; set; }

    /// <summary>Its corners keep their size, and only what lies between them is stretched.</summary>
    private bool IsSliced => Fit == ImageFit.Auto && Picture!.Margins != Vector4.Zero;

    private bool FillsBox => Fit switch
    {
        ImageFit.Stretch => true,
        ImageFit.Auto => IsSliced || Picture is LivePicture or BlurredPicture,
        _ => false,
    };

    float? IBoxContent.WidthWithin(float room)
    {
        if (Picture is null) return null;

        return IsSliced ? Picture.Size.X : Box.WidthInProportion(Picture.Size);
    }

    float? IBoxContent.HeightAt(float width)
    {
        if (Picture is null) return null;

        return IsSliced ? Picture.Size.Y : width * Picture.Size.Y / Picture.Size.X;
    }

    internal override int? Prepare(ref Stroke stroke, RasterCache rasters)
    {
        if (Picture is null || stroke.Color.Alpha == 0 || stroke.Ink.IsEmpty) return null;

        _place = PictureArea(stroke);
        return Picture is LivePicture live ? PrepareLive(ref stroke, live) : PrepareKept(ref stroke, Picture, rasters);
    }

    internal override void Paint(Brush brush, in Stroke stroke)
    {
        brush.Tint(stroke.Color);
        if (Picture is LivePicture live)
        {
            var pixels = live.Pixels!;
            PaintWhole(brush, stroke, pixels, origin: default, new SKSizeI(pixels.Width, pixels.Height));
            live.PaintOver(brush, _place);
            return;
        }

        var raster = _held.Raster;
        if (IsSliced) PaintSliced(brush, stroke, raster);
        else PaintWhole(brush, stroke, raster.Image!, raster.Origin, raster.Size);
    }

    /// <summary>The pixels that it will need when it shows at rest. It may be hidden now.</summary>
    internal SKSizeI RasterSizeAtRest()
    {
        var size = Vector2.Round(Box.Size * Canvas.WindowScale);
        var stroke = new Stroke { Scale = new(Canvas.WindowScale), Size = size, IsAligned = true };
        stroke.Ink = SKRect.Create(size.X, size.Y);
        return Picture!.RasterSizeFor(ShownSize(stroke, PictureArea(stroke)) / (1 << Application.TextureLimit));
    }

    private int? PrepareLive(ref Stroke stroke, LivePicture picture)
    {
        if (picture.Pixels is not { } pixels) return null;

        stroke.Ink = SKRect.Intersect(stroke.Ink, _place);
        stroke.IsOpaque = pixels.AlphaType == SKAlphaType.Opaque;
        return HashCode.Combine(picture, picture.Version, _place);
    }

    private int? PrepareKept(ref Stroke stroke, Picture picture, RasterCache rasters)
    {
        var shownSize = ShownSize(stroke, _place);
        if (Late && rasters.CanWait)
        {
            if (IsAwaited(picture, shownSize, stroke, rasters))
            {
                rasters.LacksPictures = true;

                // Behind a kept picture nobody sees it missing, and so it needn't fade in.
                if (!Canvas.KeepsPicture) _awaitedSince ??= Time.UnscaledNow;
                return null;
            }

            FadeInAfterWaiting(ref stroke);
        }

        var raster = _held.Choose(picture, shownSize, stroke, rasters);
        if (raster.Image is null) return null;

        if (!IsSliced)
        {
            stroke.Ink = SKRect.Intersect(stroke.Ink, InkOf(raster));
            stroke.IsOpaque = raster.IsOpaque;
        }

        return HashCode.Combine(picture, raster.Size, _place, Fit);
    }

    /// <summary>Whether there are no pixels of the picture to show, and a worker is still drawing them.</summary>
    private bool IsAwaited(Picture picture, Vector2 shownSize, in Stroke stroke, RasterCache rasters)
    {
        if (_held.Holds(picture, rasters)) return false;

        return _held.NewSize(picture, shownSize, stroke, rasters) is { } size && !rasters.Order(picture, size);
    }

    private void FadeInAfterWaiting(ref Stroke stroke)
    {
        if (_awaitedSince is { } since && Time.UnscaledNow - since > SecondsUnnoticed)
            _fadeEnd = Time.UnscaledNow + SecondsToFadeIn;
        _awaitedSince = null;

        var missing = (_fadeEnd - Time.UnscaledNow) / SecondsToFadeIn;
        if (missing > 0) stroke.Color = stroke.Color.WithAlpha((byte)(stroke.Color.Alpha * (1 - missing)));
    }

    /// <summary>The size that the kept pixels should have. Those of a sliced picture never grow with its middle.</summary>
    private Vector2 ShownSize(in Stroke stroke, SKRect place) =>
        IsSliced ? Picture!.Size * stroke.Scale : new Vector2(place.Width, place.Height);

    private SKRect PictureArea(in Stroke stroke)
    {
        if (FillsBox) return stroke.Ink;

        var natural = Picture!.Size * stroke.Scale;
        var ratio = stroke.Size / natural;
        var size = natural * (Fit == ImageFit.Cover ? Math.Max(ratio.X, ratio.Y) : Math.Min(ratio.X, ratio.Y));
        if (stroke.IsAligned) size = Vector2.Max(Vector2.One, Vector2.Round(size));

        var corner = (stroke.Size - size) * Align.Shares();
        if (stroke.IsAligned) corner = Vector2.Round(corner);

        return SKRect.Create(corner.X, corner.Y, size.X, size.Y);
    }

    /// <summary>What the raster's ink covers of the stroke.</summary>
    private SKRect InkOf(Raster raster)
    {
        var x = _place.Width / raster.Size.Width;
        var y = _place.Height / raster.Size.Height;
        var ink = raster.Ink;
        return new SKRect(
            _place.Left + ink.Left * x,
            _place.Top + ink.Top * y,
            _place.Left + ink.Right * x,
            _place.Top + ink.Bottom * y);
    }

    /// <param name="origin">Where in the image the picture's upper left corner lies.</param>
    /// <param name="size">Of the whole picture, of which the image may hold only the ink.</param>
    private void PaintWhole(Brush brush, in Stroke stroke, SKImage image, SKPoint origin, SKSizeI size)
    {
        var x = size.Width / _place.Width;
        var y = size.Height / _place.Height;
        var ink = stroke.Ink;
        var source = SKRect.Create(
            origin.X + (ink.Left - _place.Left) * x,
            origin.Y + (ink.Top - _place.Top) * y,
            ink.Width * x,
            ink.Height * y);
        brush.DrawImage(image, source, ink, exact: stroke.IsAligned && x == 1 && y == 1);
    }

    private void PaintSliced(Brush brush, in Stroke stroke, Raster raster)
    {
        var margins = Picture!.Margins;
        var natural = Picture.Size;
        var image = raster.Image!;
        var (fromX, toX) = Cuts(margins.X, margins.Z, natural.X, raster.Size.Width, stroke.Scale.X, stroke.Size.X);
        var (fromY, toY) = Cuts(margins.Y, margins.W, natural.Y, raster.Size.Height, stroke.Scale.Y, stroke.Size.Y);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var source = new SKRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]);
                source.Offset(raster.Origin);
                brush.DrawImage(image, source, new SKRect(toX[column], toY[row], toX[column + 1], toY[row + 1]), exact: false);
            }
        }
    }

    /// <summary>The four lines that cut one axis into three slices, in the raster and in the stroke.</summary>
    private static (Vector4 From, Vector4 To) Cuts(float first, float last, float natural, int pixels, float scale, float length)
    {
        // A pill's margins meet in the middle, and one pixel must be left between them to be stretched.
        var start = MathF.Floor(first * pixels / natural);
        var end = MathF.Floor(last * pixels / natural);
        if (start + end >= pixels) end = pixels - start - 1;

        var shrink = Math.Min(scale * natural / pixels, length / Math.Max(1, start + end));
        return (new Vector4(0, start, pixels - end, pixels),
            new Vector4(0, MathF.Round(start * shrink), length - MathF.Round(end * shrink), length));
    }
}
