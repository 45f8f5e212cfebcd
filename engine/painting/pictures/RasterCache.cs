using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Draws each picture once for each size at which it shows, and keeps the pixels while they are in use.</summary>
internal sealed class RasterCache : IDisposable
{
    /// <summary>Of any picture, in pixels.</summary>
    public const int LongestSide = 8192;

    /// <summary>What large pictures may take up that no longer show.</summary>
    private const long MostIdleBytes = 96 << 20;

    /// <summary>By then the player has let go of the window's edge, and the pictures have taken their new sizes.</summary>
    private const int FramesAfterResize = 30;

    /// <summary>By what share of its size a moving picture may be stretched, to spare drawing it again.</summary>
    private const float MostStretch = 0.1f;

    /// <summary>Handing pixels to the graphics card takes time too. Beyond so many, large ones wait for the next frame.</summary>
    private const long MostNewPixelsInFrame = 1 << 20;

    private readonly Dictionary<(Picture Picture, SKSizeI Size), Raster> _rasters = [];
    private readonly Dictionary<(Picture Picture, SKSizeI Size), PictureOrder> _ordered = [];
    private readonly GRContext? _context;
    private readonly Atlas _atlas;

    /// <summary>Of the rasters that this frame has added.</summary>
    private long _newPixels;

    private Vector2 _screenSize = Screen.Size;
    private int _frameToRelease = -1;

    /// <param name="context">The graphics card, or null to paint on the processor.</param>
    public RasterCache(GRContext? context)
    {
        _context = context;
        _atlas = new Atlas(() => CreateSurface(AtlasPage.Side, AtlasPage.Side));
    }

    public int Frame { get; private set; }

    public bool HasOrders => _ordered.Count > 0;

    /// <summary>Whether another frame will follow, in which a picture that isn't ready yet can still show.</summary>
    public bool CanWait { get; set; }

    /// <summary>Whether something was left out of this frame because a worker is still drawing it.</summary>
    public bool LacksPictures { get; set; }

    /// <summary>Pixels are given back only here, so that a raster handed out during a frame lasts until it is drawn.</summary>
    public void BeginFrame()
    {
        if (_screenSize != Screen.Size) _frameToRelease = Frame + FramesAfterResize;
        _screenSize = Screen.Size;

        if (Frame == _frameToRelease) ReleaseOldSizes();
        else if (_newPixels > 0) Tidy(MostIdleBytes);
        _newPixels = 0;
        LacksPictures = false;
        Frame++;
    }

    /// <summary>Has a worker draw the picture, unless its pixels are there. True when <see cref="Get"/> needn't wait.</summary>
    public bool Order(Picture picture, SKSizeI size)
    {
        if (_rasters.TryGetValue((picture, size), out var raster))
        {
            raster.LastUse = Frame;
            return true;
        }

        if (picture is not VectorPicture vector) return true;

        if (!_ordered.TryGetValue((picture, size), out var order))
        {
            order = vector.DrawAhead(size);
            _ordered[(picture, size)] = order;
        }

        return TryCollect(picture, size, order);
    }

    /// <summary>Comes last in a frame, so that what is waited for goes first. Also takes what nobody asks for any more.</summary>
    public void CollectOrders()
    {
        foreach (var ((picture, size), order) in _ordered)
            TryCollect(picture, size, order);
    }

    /// <summary>A size close to this one at which the picture is drawn or ordered already; else the size itself.</summary>
    public SKSizeI SizeAtHand(Picture picture, SKSizeI size)
    {
        if (_rasters.ContainsKey((picture, size))) return size;

        foreach (var key in _rasters.Keys)
        {
            if (IsClose(key)) return key.Size;
        }

        foreach (var key in _ordered.Keys)
        {
            if (IsClose(key)) return key.Size;
        }

        return size;

        bool IsClose((Picture Picture, SKSizeI Size) other) => other.Picture == picture
            && Math.Abs(other.Size.Width - size.Width) <= size.Width * MostStretch
            && Math.Abs(other.Size.Height - size.Height) <= size.Height * MostStretch;
    }

    /// <summary>The picture at this size, which is drawn on the spot unless it is at hand.</summary>
    public Raster Get(Picture picture, SKSizeI size)
    {
        if (_rasters.TryGetValue((picture, size), out var known)) return known;

        var raster = Draw(picture, size);
        raster.LastUse = Frame;
        _rasters[(picture, size)] = raster;
        _newPixels += (long)size.Width * size.Height;
        return raster;
    }

    public SKSurface CreateSurface(int width, int height)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var surface = _context is null ? SKSurface.Create(info) : SKSurface.Create(_context, true, info);
        surface.Canvas.Clear();
        return surface;
    }

    /// <summary>
    /// Keeps pixels that were drawn on the processor: small ones in the atlas, large ones without their empty rim.
    /// The rim of neither is painted.
    /// </summary>
    public Raster Keep(SKBitmap pixels)
    {
        pixels.SetImmutable();
        var ink = Ink.Of(pixels);
        var raster = new Raster(this, pixels.Info.Size) { Ink = ink.Bounds };
        if (Atlas.Fits(raster.Size))
        {
            using var small = SKImage.FromBitmap(pixels);
            (raster.Page, raster.Origin) = _atlas.Add(small);
            return raster;
        }

        raster.IsOpaque = ink.IsOpaque;
        if (raster.Ink.IsEmpty) return raster;

        using var whole = pixels.PeekPixels();
        using var cut = whole.ExtractSubset(raster.Ink)!;
        using var typed = cut.WithAlphaType(raster.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
        raster.Origin = new SKPoint(-raster.Ink.Left, -raster.Ink.Top);
        raster.OwnImage = Upload(typed) ?? SKImage.FromPixelCopy(typed);
        return raster;
    }

    public void Dispose()
    {
        foreach (var order in _ordered.Values)
            order.Dispose();

        _ordered.Clear();
        foreach (var key in _rasters.Keys)
            Drop(key);

        _atlas.Dispose();
    }

    /// <summary>Takes over what a worker has drawn or is drawing; else draws the picture here.</summary>
    private Raster Draw(Picture picture, SKSizeI size)
    {
        using var order = _ordered.Remove((picture, size), out var found) ? found : null;
        return order?.Collect() is { } pixels ? Keep(pixels) : picture.Rasterise(this, size);
    }

    private bool TryCollect(Picture picture, SKSizeI size, PictureOrder order)
    {
        if (!order.IsDone) return false;
        if (_newPixels >= MostNewPixelsInFrame && !Atlas.Fits(size)) return false;

        Get(picture, size);
        return true;
    }

    /// <summary>Straight from the pixels: a copy of a large picture into fresh memory takes as long as the upload.</summary>
    private SKImage? Upload(SKPixmap pixels)
    {
        if (_context is null) return null;

        using var borrowed = SKImage.FromPixels(pixels);
        return borrowed.ToTextureImage(_context);
    }

    /// <summary>The graphics library and the heap keep what is given back, for sizes that will not come again.</summary>
    private void ReleaseOldSizes()
    {
        Tidy(mostIdleBytes: 0);
        _context?.PurgeUnlockedResources(scratchResourcesOnly: true);
        NativeHeap.Trim();
    }

    private void Tidy(long mostIdleBytes)
    {
        if (_atlas.IsOvergrown) ClearAtlas();

        var idleBytes = 0L;
        var idle = _rasters.Where(entry => entry.Value.OwnImage is not null && entry.Value.LastUse < Frame);
        foreach (var (key, raster) in idle.OrderByDescending(entry => entry.Value.LastUse).ToList())
        {
            idleBytes += raster.OwnImage!.Info.BytesSize;

            // A still is made for one showing. Each pause of a battle would leave another.
            if (idleBytes > mostIdleBytes || key.Picture is BlurredPicture) Drop(key);
        }
    }

    private void ClearAtlas()
    {
        foreach (var (key, raster) in _rasters)
        {
            if (raster.Page is not null) Drop(key);
        }

        _atlas.Clear();
    }

    private void Drop((Picture, SKSizeI) key)
    {
        _rasters.Remove(key, out var raster);
        raster!.OwnImage?.Dispose();
        raster.Cache = null;
        raster.Page = null;
        raster.OwnImage = null;
    }
}
