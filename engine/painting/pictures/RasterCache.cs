using System.Runtime.InteropServices;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Draws each picture once for each size at which it shows, and keeps the pixels while they are in use.</summary>
/// <param name="context">The graphics card, or null to paint on the processor.</param>
internal sealed class RasterCache(GRContext? context) : IDisposable
{
    public const int LongestSide = 8192;
    private const int LongestSideInAtlas = 320;
    private const int MostPages = 4;
    private const long MostIdleBytes = 96 << 20;

    /// <summary>By then the player has let go of the window's edge, and the pictures have taken their new sizes.</summary>
    private const int FramesAfterResize = 30;

    /// <summary>By what share of its size a moving picture may be stretched, to spare drawing it again.</summary>
    private const float MostStretch = 0.1f;

    /// <summary>Handing pixels to the graphics card takes time too. Beyond so many, large ones wait for the next frame.</summary>
    private const long MostNewPixelsInFrame = 1 << 20;

    private readonly Dictionary<(Picture Picture, SKSizeI Size), Raster> _rasters = [];
    private readonly Dictionary<(Picture Picture, SKSizeI Size), PictureOrder> _ordered = [];
    private readonly List<AtlasPage> _pages = [];
    private HeapRoom? _roomForPage;
    private long _newPixels;
    private Vector2 _screenSize = Screen.Size;
    private int _frameToRelease = -1;

    public int Frame { get; private set; }

    public bool HasOrders => _ordered.Count > 0;

    /// <summary>Whether another frame will follow, in which a picture that isn't ready yet can still show.</summary>
    public bool CanWait { get; set; }

    /// <summary>Pixels are given back only here, so that a raster handed out during a frame lasts until it is drawn.</summary>
    public void BeginFrame()
    {
        if (_screenSize != Screen.Size) _frameToRelease = Frame + FramesAfterResize;
        _screenSize = Screen.Size;

        if (Frame == _frameToRelease) ReleaseOldSizes();
        else if (_newPixels > 0) Tidy(MostIdleBytes);
        _newPixels = 0;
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
        if (!_ordered.TryGetValue((picture, size), out var order)) _ordered[(picture, size)] = order = vector.DrawAhead(size);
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

    public Raster Get(Picture picture, SKSizeI size)
    {
        if (!_rasters.TryGetValue((picture, size), out var raster))
        {
            using var order = _ordered.Remove((picture, size), out var found) ? found : null;
            raster = order?.Collect() is { } pixels ? Keep(pixels) : picture.Rasterise(this, size);
            _rasters[(picture, size)] = raster;
            raster.LastUse = Frame;
            _newPixels += (long)size.Width * size.Height;
        }

        return raster;
    }

    public SKSurface CreateSurface(int width, int height)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var surface = context is null ? SKSurface.Create(info) : SKSurface.Create(context, true, info);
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
        var raster = new Raster(this, pixels.Info.Size);
        (raster.Ink, var isOpaque) = Examine(pixels);
        if (FitsAtlas(raster.Size))
        {
            using var small = SKImage.FromBitmap(pixels);
            AddToAtlas(raster, small);
            return raster;
        }

        raster.IsOpaque = isOpaque;
        if (raster.Ink.IsEmpty) return raster;

        using var whole = pixels.PeekPixels();
        using var ink = whole.ExtractSubset(raster.Ink)!;
        using var typed = ink.WithAlphaType(raster.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
        raster.Origin = new SKPoint(-raster.Ink.Left, -raster.Ink.Top);
        raster.OwnImage = Upload(typed) ?? SKImage.FromPixelCopy(typed);
        return raster;
    }

    public void Dispose()
    {
        foreach (var order in _ordered.Values)
            order.Dispose();

        _ordered.Clear();
        _roomForPage?.Dispose();
        foreach (var key in _rasters.Keys)
            Drop(key);

        DropPages();
    }

    private static bool FitsAtlas(SKSizeI size) => Math.Max(size.Width, size.Height) <= LongestSideInAtlas;

    private bool TryCollect(Picture picture, SKSizeI size, PictureOrder order)
    {
        if (!order.IsDone) return false;
        if (_newPixels >= MostNewPixelsInFrame && !FitsAtlas(size)) return false;

        Get(picture, size);
        return true;
    }

    /// <summary>Straight from the pixels: a copy of a large picture into fresh memory takes as long as the upload.</summary>
    private SKImage? Upload(SKPixmap pixels)
    {
        if (context is null) return null;

        using var borrowed = SKImage.FromPixels(pixels);
        return borrowed.ToTextureImage(context);
    }

    private void AddToAtlas(Raster raster, SKImage image)
    {
        for (var i = 0; raster.Page is null; i++)
        {
            if (i == _pages.Count) AddPage();
            if (_pages[i].TryAdd(image, out var place))
            {
                raster.Page = _pages[i];
                raster.Origin = place;
            }
        }

        if (_pages[^1].IsNearlyFull) PrepareNextPage();
    }

    private void PrepareNextPage()
    {
        if (_roomForPage is not null) return;

        _roomForPage = HeapRoom.ForTexture(AtlasPage.Side, AtlasPage.Side);
        if (_roomForPage is { } room) Task.Run(room.Touch);
    }

    private void AddPage()
    {
        _roomForPage?.Dispose();
        _roomForPage = null;
        _pages.Add(new AtlasPage(CreateSurface(AtlasPage.Side, AtlasPage.Side)));
    }

    private static (SKRectI Ink, bool IsOpaque) Examine(SKBitmap bitmap)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var left = bitmap.Width;
        var top = bitmap.Height;
        var right = 0;
        var bottom = 0;
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * bitmap.Width, bitmap.Width);
            if (row.IndexOfAnyExcept(0u) is not (>= 0 and var first)) continue;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }

        if (bottom == 0) return (SKRectI.Empty, false);

        // One empty pixel stays around the ink, so that a turned picture keeps its soft edge.
        var ink = SKRectI.Intersect(new SKRectI(left - 1, top - 1, right + 1, bottom + 1), bitmap.Info.Rect);
        return (ink, !pixels.ContainsAnyInRange(0u, 0xFEFFFFFFu));
    }

    /// <summary>The graphics library and the heap keep what is given back, for sizes that will not come again.</summary>
    private void ReleaseOldSizes()
    {
        Tidy(mostIdleBytes: 0);
        context?.PurgeUnlockedResources(scratchResourcesOnly: true);
        NativeHeap.Trim();
    }

    private void Tidy(long mostIdleBytes)
    {
        if (_pages.Count > MostPages)
        {
            foreach (var (key, raster) in _rasters)
                if (raster.Page is not null) Drop(key);
            DropPages();
        }

        var idleBytes = 0L;
        var idle = _rasters.Where(entry => entry.Value.OwnImage is not null && entry.Value.LastUse < Frame);
        foreach (var (key, raster) in idle.OrderByDescending(entry => entry.Value.LastUse).ToList())
        {
            idleBytes += raster.OwnImage!.Info.BytesSize;

            // A still is made for one showing. Each pause of a battle would leave another.
            if (idleBytes > mostIdleBytes || key.Picture is BlurredPicture) Drop(key);
        }
    }

    private void Drop((Picture, SKSizeI) key)
    {
        _rasters.Remove(key, out var raster);
        raster!.OwnImage?.Dispose();
        raster.Cache = null;
        raster.Page = null;
        raster.OwnImage = null;
    }

    private void DropPages()
    {
        foreach (var page in _pages)
            page.Dispose();

        _pages.Clear();
    }
}
