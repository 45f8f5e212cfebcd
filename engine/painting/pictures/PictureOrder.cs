using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Pixels that a worker is to draw. Whoever needs them before it has begun draws them at once, and only once.</summary>
internal sealed class PictureOrder : IDisposable
{
    /// <summary>One for the frames, and one for the workers that wait for sockets and files.</summary>
    private const int CoresLeftFree = 2;

    private static readonly TaskScheduler _workers = new ConcurrentExclusiveSchedulerPair(
        TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount - CoresLeftFree)).ConcurrentScheduler;

    private readonly Lock _drawing = new();
    private readonly Func<SKBitmap> _draw;
    private readonly HeapRoom? _room;

    private SKBitmap? _pixels;
    private volatile bool _isDone;

    public PictureOrder(SKSizeI size, Func<SKBitmap> draw, Task after)
    {
        _draw = draw;
        _room = HeapRoom.ForTexture(size.Width, size.Height);
        after.ContinueWith(_ => Log.Guarded(Draw), _workers);
    }

    /// <summary>Whether <see cref="Collect"/> needn't wait.</summary>
    public bool IsDone => _isDone;

    /// <summary>The pixels, which last until the order is disposed. Null when the worker has failed.</summary>
    public SKBitmap? Collect()
    {
        Draw();
        _room?.Dispose();
        return _pixels;
    }

    /// <summary>Waits for a worker that has begun, and calls off one that hasn't.</summary>
    public void Dispose()
    {
        lock (_drawing) _isDone = true;

        _room?.Dispose();
        _pixels?.Dispose();
    }

    private void Draw()
    {
        lock (_drawing)
        {
            if (_isDone) return;

            try
            {
                _pixels = _draw();
                _room?.Touch();
            }
            finally
            {
                _isDone = true;
            }
        }
    }
}
