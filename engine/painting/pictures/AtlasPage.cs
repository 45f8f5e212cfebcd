using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Many small rasters in one image, on shelves, so that the graphics card draws them in one go.</summary>
internal sealed class AtlasPage(SKSurface surface) : IDisposable
{
    // All in pixels.
    public const int Side = 2048;
    private const int Gap = 2;

    /// <summary>Shelves are as high as a multiple of this, so that pictures of similar heights share them.</summary>
    private const int ShelfStep = 16;

    private readonly List<Shelf> _shelves = [];
    private int _bottom = Gap;
    private SKImage? _snapshot;

    public SKImage Image => _snapshot ??= surface.Snapshot();

    public bool IsNearlyFull => _bottom > Side * 2 / 3;

    public bool TryAdd(SKImage image, out SKPoint place)
    {
        place = default;
        var width = image.Width + Gap;
        var height = (image.Height + Gap + ShelfStep - 1) / ShelfStep * ShelfStep;
        var index = _shelves.FindIndex(shelf => shelf.Height == height && shelf.Used + width <= Side);
        if (index < 0)
        {
            if (_bottom + height > Side) return false;

            index = _shelves.Count;
            _shelves.Add(new Shelf(_bottom, height, Used: Gap));
            _bottom += height;
        }

        var shelf = _shelves[index];
        _shelves[index] = shelf with { Used = shelf.Used + width };
        place = new SKPoint(shelf.Used, shelf.Top);

        // Drawing on a surface whose snapshot still lives would copy the whole page.
        _snapshot?.Dispose();
        _snapshot = null;
        surface.Canvas.DrawImage(image, place, SKSamplingOptions.Default);
        return true;
    }

    public void Dispose()
    {
        _snapshot?.Dispose();
        surface.Dispose();
    }

    private readonly record struct Shelf(int Top, int Height, int Used);
}
