using System.Runtime.InteropServices;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>What a frame draws, from back to front, in the window's pixels.</summary>
internal sealed class StrokeList
{
    private readonly WidgetWalk _walk = new();

    /// <summary>A mask in pixels, in the same terms as a <see cref="Stroke"/>. Bounds and look take in its parents.</summary>
    public readonly record struct Clip(Matrix3x2 Matrix, Vector2 Size, float Radius, int Parent, SKRectI Bounds, int Look);

    public List<Stroke> Strokes { get; } = [];

    public List<Clip> Clips { get; } = [];

    public void Collect(RasterCache rasters, SKRectI screen)
    {
        _walk.Collect(forPainting: true);
        Strokes.Clear();
        Clips.Clear();
        foreach (var (mask, offset, parent) in _walk.Masks)
        {
            var place = Place(mask.Box, offset, screen.Height);
            var (outer, outerLook) = parent < 0 ? (screen, 0) : (Clips[parent].Bounds, Clips[parent].Look);
            var radius = mask.Radius * place.Scale.X;
            var look = HashCode.Combine(place.Matrix, place.Size, radius, outerLook);
            Clips.Add(new Clip(place.Matrix, place.Size, radius, parent, SKRectI.Intersect(outer, BoundsOf(place)), look));
        }

        foreach (var (box, found, item) in _walk.Items)
        {
            var graphic = found!;
            var stroke = Place(box, item.Offset, screen.Height, keepsSize: graphic is not Shape);
            var (visible, clipLook) = item.Mask < 0 ? (screen, 0) : (Clips[item.Mask].Bounds, Clips[item.Mask].Look);
            if (!graphic.MayOverflow && !BoundsOf(stroke).IntersectsWith(visible)) continue;

            stroke.Color = Brush.Convert(graphic.ColorUnder(item.Control), item.Opacity);
            stroke.Graphic = graphic;
            stroke.Opacity = item.Opacity;
            stroke.Control = item.Control;
            stroke.Clip = item.Mask;
            stroke.Sheet = item.Sheet;
            if (stroke.Scale.X <= 0 || stroke.Scale.Y <= 0 || graphic.FillAmount <= 0) continue;
            if (graphic.Prepare(ref stroke, rasters) is not { } look) continue;

            stroke.Bounds = SKRectI.Intersect(BoundsOf(stroke), visible);
            if (stroke.Bounds.Width <= 0 || stroke.Bounds.Height <= 0) continue;
            stroke.IsOpaque &= stroke is { IsAligned: true, Clip: < 0, Color.Alpha: 255, Sheet.Group: null }
                && graphic is { FillAmount: >= 1, Additive: false };
            stroke.Look = HashCode.Combine(
                look, stroke.Matrix, stroke.Size, stroke.Scale, stroke.Color, clipLook, graphic.EffectsLook, item.Sheet.Opacity);
            Strokes.Add(stroke);
        }
    }

    /// <summary>The last stroke that hides everything behind it in an area, or -1.</summary>
    public int LastCovering(SKRectI area)
    {
        var strokes = CollectionsMarshal.AsSpan(Strokes);
        var index = strokes.Length - 1;
        while (index >= 0 && !(strokes[index].IsOpaque && strokes[index].Bounds.Contains(area)))
            index--;

        return index;
    }

    private static Stroke Place(Box box, Vector2 offset, int screenHeight, bool keepsSize = false)
    {
        var rect = box.LaidOutRect;
        var world = box.ToScreen;
        var corner = Vector2.Transform(new Vector2(rect.X, rect.Y + rect.Height), world) + offset;
        corner.Y = screenHeight - corner.Y;
        var across = new Vector2(world.M11, -world.M12);
        var down = new Vector2(-world.M21, world.M22);
        var stroke = new Stroke { Scale = new Vector2(across.Length(), down.Length()) };
        stroke.Size = Vector2.Max(new Vector2(rect.Width, rect.Height), Vector2.Zero) * stroke.Scale;

        // Whole pixels make sharp edges, but would make a thing jitter that is being turned or scaled.
        stroke.IsAligned = across.Y == 0 && down.X == 0 && across.X == Canvas.WindowScale && down.Y == Canvas.WindowScale;
        if (stroke.IsAligned)
        {
            // Shapes must meet their neighbours; a picture must not change its size by a pixel as it scrolls.
            stroke.Size = keepsSize ? Round(stroke.Size) : Round(corner + stroke.Size) - Round(corner);
            stroke.Matrix = Matrix3x2.CreateTranslation(Round(corner));
        }
        else if (stroke.Scale is { X: > 0, Y: > 0 })
        {
            across = across / stroke.Scale.X;
            down = down / stroke.Scale.Y;
            stroke.Matrix = new Matrix3x2(across.X, across.Y, down.X, down.Y, corner.X, corner.Y);
        }

        stroke.Ink = SKRect.Create(stroke.Size.X, stroke.Size.Y);
        return stroke;
    }

    // Slightly off the half, where rounding noise would part two boxes that share an edge.
    private static Vector2 Round(Vector2 value) => new(MathF.Floor(value.X + 0.51f), MathF.Floor(value.Y + 0.51f));

    private static SKRectI BoundsOf(in Stroke stroke)
    {
        var ink = stroke.Ink;
        var m = stroke.Matrix;
        var middle = Vector2.Transform(new Vector2(ink.MidX, ink.MidY), m);
        var reach =
            (Vector2.Abs(new Vector2(m.M11, m.M12)) * ink.Width + Vector2.Abs(new Vector2(m.M21, m.M22)) * ink.Height) / 2;
        if (!stroke.IsAligned) reach += Vector2.One;
        var min = middle - reach;
        var max = middle + reach;
        return new SKRectI((int)MathF.Floor(min.X), (int)MathF.Floor(min.Y), (int)MathF.Ceiling(max.X),
            (int)MathF.Ceiling(max.Y));
    }
}
