/*
 * Turns what the widget walk finds into clips and strokes in window pixels. Collect refills both
 * lists: masks become clips first, then items become strokes that name their clip by its number.
 * What can't show on the screen or through its masks is dropped on the way, unless it is a mask.
 * LastCovering reads the finished strokes from the front backwards.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>What a frame draws, from back to front, in the window's pixels.</summary>
internal sealed class StrokeList
{
    private readonly WidgetWalk _walk = new();

    public List<Stroke> Strokes { get; } = [];

    public List<Clip> Clips { get; } = [];

    public void Collect(RasterCache rasters, SKRectI screen)
    {
        _walk.Collect(forPainting: true);
        CollectClips(screen);
        CollectStrokes(rasters, screen);
    }

    /// <summary>The last stroke that hides everything behind it in an area, or -1.</summary>
    public int LastCovering(SKRectI area)
    {
        var strokes = CollectionsMarshal.AsSpan(Strokes);
        for (var i = strokes.Length - 1; i >= 0; i--)
        {
            if (strokes[i].IsOpaque && strokes[i].Bounds.Contains(area)) return i;
        }

        return -1;
    }

    private void CollectClips(SKRectI screen)
    {
        Clips.Clear();
        // No mask may be skipped, even one with nothing left to see: strokes find their clip by
        // the mask's number. Parents must come before their children, as OpeningOf reads the
        // parent's finished clip.
        foreach (var (mask, offset, parent) in _walk.Masks)
        {
            var place = Stroke.Of(mask.Box, offset, screen.Height, keepsSize: false);
            var (outerBounds, outerFingerprint) = OpeningOf(parent, screen);
            var bounds = SKRectI.Intersect(outerBounds, place.InkInWindow());
            var radius = mask.Radius * place.Scale.X;
            var fingerprint = HashCode.Combine(place.Matrix, place.Size, radius, outerFingerprint);
            Clips.Add(new Clip(place.Matrix, place.Size, radius, parent, bounds, fingerprint));
        }
    }

    private void CollectStrokes(RasterCache rasters, SKRectI screen)
    {
        Strokes.Clear();
        foreach (var (box, found, context) in _walk.Items)
        {
            var graphic = found!;
            // An upright shape rounds both its edges: from 0.4 and 10.3 wide it ends at 10.7 and
            // becomes 11 pixels, where other graphics round the width itself to 10.
            var stroke = Stroke.Of(box, context.Offset, screen.Height, keepsSize: graphic is not Shape);
            var (opening, clipFingerprint) = OpeningOf(context.Mask, screen);
            if (stroke.Scale.X <= 0 || stroke.Scale.Y <= 0 || graphic.FillAmount <= 0) continue;
            // An overflowing graphic may widen its ink in Prepare, so it is left to the test of
            // its Bounds below.
            if (!graphic.MayOverflow && !stroke.InkInWindow().IntersectsWith(opening)) continue;

            stroke.Graphic = graphic;
            stroke.Color = Brush.Convert(graphic.ColorUnder(context.Control), context.Opacity);
            stroke.Opacity = context.Opacity;
            stroke.Control = context.Control;
            stroke.Clip = context.Mask;
            stroke.Sheet = context.Sheet;
            if (graphic.Prepare(ref stroke, rasters) is not { } fingerprint) continue;

            stroke.Bounds = SKRectI.Intersect(stroke.InkInWindow(), opening);
            if (stroke.Bounds.Width <= 0 || stroke.Bounds.Height <= 0) continue;

            // Prepare may claim that the ink is opaque; this can only take the claim back.
            stroke.IsOpaque &= LetsNothingThrough(stroke);
            // The clip's fingerprint takes in its outer masks, so a change to one of them shows
            // here too. HashCode is seeded anew in each process: compare only within one run.
            stroke.Fingerprint = HashCode.Combine(
                fingerprint, graphic.EffectsFingerprint, clipFingerprint,
                stroke.Matrix, stroke.Size, stroke.Scale, stroke.Color, stroke.Sheet.Opacity);
            Strokes.Add(stroke);
        }
    }

    /// <summary>What a clip leaves to be seen, and a number that changes with its outline. Without one it is all.</summary>
    private (SKRectI Bounds, int Fingerprint) OpeningOf(int clip, SKRectI screen) =>
        clip < 0 ? (screen, 0) : (Clips[clip].Bounds, Clips[clip].Fingerprint);

    /// <summary>Whether an opaque ink stays opaque with all that is done to its stroke.</summary>
    private static bool LetsNothingThrough(in Stroke stroke) =>
        stroke is { IsAligned: true, Clip: < 0, Color.Alpha: byte.MaxValue, Sheet.Group: null }
        && stroke.Graphic is { FillAmount: >= 1, Additive: false };
}
