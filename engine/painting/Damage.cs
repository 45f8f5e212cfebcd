using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>The few rectangles of the window in which a frame differs from the one before.</summary>
internal sealed class Damage
{
    private const int MostAreas = 12;

    /// <summary>The strokes of the last frame.</summary>
    private readonly List<Trace> _before = [];

    public List<SKRectI> Areas { get; } = [];

    /// <summary>How many pixels all areas have together.</summary>
    public long Pixels { get; private set; }

    public void Compare(ReadOnlySpan<Stroke> strokes)
    {
        Areas.Clear();
        AddChanged(strokes);
        AddGone();
        Remember(strokes);

        Pixels = 0;
        foreach (var area in Areas)
            Pixels += PixelsOf(area);
    }

    private static long PixelsOf(SKRectI area) => (long)area.Width * area.Height;

    /// <summary>Takes each stroke that is still the same off the last frame's list. The others have changed.</summary>
    private void AddChanged(ReadOnlySpan<Stroke> strokes)
    {
        var highest = -1;
        foreach (ref readonly var stroke in strokes)
        {
            // A graphic that has changed places with another one counts as changed.
            var place = stroke.Graphic.PlaceInLastFrame;
            var isSame = place > highest && place < _before.Count && _before[place] == Trace.Of(stroke);
            if (!isSame)
            {
                Add(stroke.Bounds);
                continue;
            }

            _before[place] = default;
            highest = place;
        }
    }

    /// <summary>What is left on the last frame's list shows no more, or no longer as it did.</summary>
    private void AddGone()
    {
        foreach (var trace in _before)
        {
            if (trace.Graphic is not null) Add(trace.Bounds);
        }
    }

    private void Remember(ReadOnlySpan<Stroke> strokes)
    {
        _before.Clear();
        foreach (ref readonly var stroke in strokes)
        {
            stroke.Graphic.PlaceInLastFrame = _before.Count;
            _before.Add(Trace.Of(stroke));
        }
    }

    /// <summary>Unites the area with the one that wastes the fewest pixels by it, unless it is better off by itself.</summary>
    private void Add(SKRectI area)
    {
        var nearest = -1;
        var leastWaste = long.MaxValue;
        for (var i = 0; i < Areas.Count; i++)
        {
            var waste = PixelsOf(SKRectI.Union(Areas[i], area)) - PixelsOf(Areas[i]) - PixelsOf(area);
            if (waste >= leastWaste) continue;

            nearest = i;
            leastWaste = waste;
        }

        if (leastWaste <= 0 || Areas.Count == MostAreas) Areas[nearest] = SKRectI.Union(Areas[nearest], area);
        else Areas.Add(area);
    }

    private readonly record struct Trace(Graphic? Graphic, int Fingerprint, SKRectI Bounds)
    {
        public static Trace Of(in Stroke stroke) => new(stroke.Graphic, stroke.Fingerprint, stroke.Bounds);
    }
}
