using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Many small rasters in one image, on shelves, so that the graphics card draws them in one go.</summary>
internal sealed class AtlasPage(SKSurface surface) : IDisposable
{
    public const int Side = 2048;
    private const int Gap = 2;
    private const int ShelfStep = 16;

    private readonly List<(int Top, int Height, int Used)> _shelves = [];
    private int _bottom = Gap;
    private SKImage? _snapshot;

    public SKImage Image => _snapshot ??= surface.Snapshot();

    public bool IsNearlyFull => _bottom > Side * 2 / 3;

    public bool TryAdd(SKImage image, out SKPoint place)
    {
        place = default;
        var height = (image.Height + Gap + ShelfStep - 1) / ShelfStep * ShelfStep;
        var index = _shelves.FindIndex(shelf => shelf.Height == height && shelf.Used + image.Width + Gap <= Side);
        if (index < 0)
        {
            if (_bottom + height > Side) return false;
            index = _shelves.Count;
            _shelves.Add((_bottom, height, Gap));
            _bottom += height;
        }

        var (top, _, used) = _shelves[index];
        _shelves[index] = (top, height, used + image.Width + Gap);
        place = new SKPoint(used, top);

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
}
