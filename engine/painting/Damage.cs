using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>The few rectangles of the window in which a frame differs from the one before.</summary>
internal sealed class Damage
{
    private const int MostAreas = 12;

    private readonly List<(Graphic? Graphic, int Look, SKRectI Bounds)> _before = [];

    public List<SKRectI> Areas { get; } = [];

    public long Pixels { get; private set; }

    public void Compare(ReadOnlySpan<Stroke> strokes)
    {
        Areas.Clear();
        var highest = -1;
        foreach (ref readonly var stroke in strokes)
        {
            // A graphic that has changed places with another one counts as changed.
            var place = stroke.Graphic.PlaceInLastFrame;
            if (place > highest && place < _before.Count && _before[place] == (stroke.Graphic, stroke.Look, stroke.Bounds))
                (_before[place], highest) = (default, place);
            else
                Add(stroke.Bounds);
        }

        foreach (var (graphic, _, bounds) in _before)
            if (graphic is not null) Add(bounds);

        _before.Clear();
        foreach (ref readonly var stroke in strokes)
        {
            stroke.Graphic.PlaceInLastFrame = _before.Count;
            _before.Add((stroke.Graphic, stroke.Look, stroke.Bounds));
        }

        Pixels = 0;
        foreach (var area in Areas)
            Pixels += PixelsOf(area);
    }

    private void Add(SKRectI area)
    {
        var nearest = -1;
        var leastWaste = long.MaxValue;
        for (var i = 0; i < Areas.Count; i++)
        {
            var waste = PixelsOf(SKRectI.Union(Areas[i], area)) - PixelsOf(Areas[i]) - PixelsOf(area);
            if (waste < leastWaste)
            {
                nearest = i;
                leastWaste = waste;
            }
        }

        if (leastWaste <= 0 || Areas.Count == MostAreas) Areas[nearest] = SKRectI.Union(Areas[nearest], area);
        else Areas.Add(area);
    }

    private static long PixelsOf(SKRectI area) => (long)area.Width * area.Height;
}
