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

    /// <summary>The library reads one drawing at a time. A frame that needs one at once passes those that wait in line.</summary>
    private static readonly Lock _interpreter = new();

    private static Task? _lastInLine;

    private Lazy<SKSvg>? _drawing;
    private Task _interpreted = Task.CompletedTask;

    public override Vector2 Size => part.Size;

    internal override Vector4 Margins => part.Margins;

    public static XElement Parse(AssetFile file)
    {
        var isKnown = _files.TryGetValue(file.Path, out var known) && known.Bytes.AsSpan().SequenceEqual(file.Bytes);
        if (isKnown && known.Root.TryGetTarget(out var root)) return root;

        root = ContentXml.Read(file.Text);

        // The check takes longer than the reading, and a file that has passed is read again whenever its memory was needed.
        if (!isKnown) DrawingCheck.Run(root);
        _files[file.Path] = (file.Bytes, new WeakReference<XElement>(root));
        return root;
    }

    /// <summary>The first drawing of a process takes some tenths of a second, which can pass while the window opens.</summary>
    public static void WarmUp() => _lastInLine ??= Task.Run(() =>
    {
        using var drawing = Interpreted("""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9">
              <radialGradient id="light"><stop stop-color="#FFF"/></radialGradient>
              <clipPath id="edge"><circle r="9"/></clipPath>
              <path id="line" d="M0 0H9C1 2 3 4 5 6Z" stroke="#FFF" fill="url(#light)" clip-path="url(#edge)"/>
              <g transform="scale(2)"><use href="#line"/><rect width="9" height="9" rx="1"/></g>
            </svg>
            """).Value;
    });

    /// <summary>
    /// Where a window will paint it, interprets it on the worker that has warmed up, one drawing after the other.
    /// </summary>
    public void InterpretAhead()
    {
        if (_lastInLine is not null && _drawing is null) QueueInterpreting();
    }

    public PictureOrder DrawAhead(SKSizeI size)
    {
        if (_drawing is null) QueueInterpreting();

        return new PictureOrder(size, () => DrawPixels(size), after: _interpreted);
    }

    internal override void Draw(SKCanvas canvas)
    {
        _drawing ??= Interpreted(part.ToDocument());
        if (_drawing.Value.Picture is { } picture) canvas.DrawPicture(picture);
    }

    private static Lazy<SKSvg> Interpreted(string document) => new(() =>
    {
        var drawing = new SKSvg();
        lock (_interpreter) Log.Guarded(() => drawing.FromSvg(document));
        return drawing;
    });

    private void QueueInterpreting()
    {
        var drawing = Interpreted(part.ToDocument());
        _drawing = drawing;
        _interpreted = (_lastInLine ?? Task.CompletedTask).ContinueWith(_ => drawing.Value, TaskScheduler.Default);
        _lastInLine = _interpreted;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetFiles() => _files.Clear();
}
