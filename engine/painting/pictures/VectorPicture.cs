using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace LanternDrift.Engine;

/// <summary>
/// A vector drawing. It is interpreted only when it is first painted, so a run without a window never pays for it.
/// </summary>
internal sealed class VectorPicture(VectorPart part) : Picture
{
    // The parts of one file come in bursts: the kit's symbols, a portrait's layers.
    private static readonly Dictionary<string, (byte[] Bytes, WeakReference<XElement> Root)> _files = [];

    private static Task? _warmingUp;

    private SKSvg? _drawing;
    private Task? _ahead;
    private Task<SKBitmap>? _pixelsAhead;

    public override Vector2 Size => part.Size;

    internal override Vector4 Margins => part.Margins;

    public static XElement Parse(AssetFile file)
    {
        if (_files.TryGetValue(file.Path, out var known) && known.Bytes.AsSpan().SequenceEqual(file.Bytes)
            && known.Root.TryGetTarget(out var root))
            return root;

        root = XElement.Parse(file.Text);
        _files[file.Path] = (file.Bytes, new WeakReference<XElement>(root));
        return root;
    }

    /// <summary>The first drawing of a process takes some tenths of a second, which can pass while the window opens.</summary>
    public static void WarmUp() => _warmingUp ??= Task.Run(() =>
    {
        using var drawing = new SKSvg();
        drawing.FromSvg("""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9">
              <radialGradient id="light"><stop stop-color="#FFF"/></radialGradient>
              <clipPath id="edge"><circle r="9"/></clipPath>
              <path id="line" d="M0 0H9C1 2 3 4 5 6Z" stroke="#FFF" fill="url(#light)" clip-path="url(#edge)"/>
              <g transform="scale(2)"><use href="#line"/><rect width="9" height="9" rx="1"/></g>
            </svg>
            """);
    });

    /// <summary>
    /// Where a window will paint it, interprets it on the worker that has warmed up, one drawing after the other.
    /// </summary>
    public void InterpretAhead()
    {
        if (_warmingUp is null || _drawing is not null) return;
        var (drawing, document) = (_drawing = new SKSvg(), part.ToDocument());
        _warmingUp = _ahead = _warmingUp.ContinueWith(_ => Log.Guarded(() => drawing.FromSvg(document)), TaskScheduler.Default);
    }

    /// <summary>
    /// Draws on a worker what is about to be rasterised, so that the layers of a picture are drawn side by side.
    /// </summary>
    public void DrawAhead(SKSizeI size) => _pixelsAhead = _ahead?.ContinueWith(_ => DrawPixels(size), TaskScheduler.Default);

    internal override Raster Rasterise(RasterCache cache, SKSizeI size)
    {
        using var pixels = _pixelsAhead?.Result;
        _pixelsAhead = null;
        return pixels?.Info.Size == size ? cache.Keep(pixels) : base.Rasterise(cache, size);
    }

    internal override void Draw(SKCanvas canvas)
    {
        _ahead?.Wait();
        if (_drawing is null)
        {
            _warmingUp?.Wait();
            _drawing = new SKSvg();
            Log.Guarded(() => _drawing.FromSvg(part.ToDocument()));
        }

        if (_drawing.Picture is { } picture) canvas.DrawPicture(picture);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetFiles() => _files.Clear();
}
