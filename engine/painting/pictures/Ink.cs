using System.Runtime.InteropServices;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>The part of a drawn picture that is not empty, and whether nothing of the picture lets light through.</summary>
internal readonly record struct Ink(SKRectI Bounds, bool IsOpaque)
{
    private const uint Empty = 0;

    /// <summary>The highest pixel whose alpha, its uppermost byte, is not full.</summary>
    private const uint LastSeeThrough = 0xFEFFFFFF;

    public static Ink Of(SKBitmap bitmap)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var left = bitmap.Width;
        var top = bitmap.Height;
        var right = 0;
        var bottom = 0;
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * bitmap.Width, bitmap.Width);
            var first = row.IndexOfAnyExcept(Empty);
            if (first < 0) continue;

            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(Empty) + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }

        if (bottom == 0) return default;

        // One empty pixel stays around the ink, so that a turned picture keeps its soft edge.
        var bounds = SKRectI.Intersect(new SKRectI(left - 1, top - 1, right + 1, bottom + 1), bitmap.Info.Rect);
        return new Ink(bounds, IsOpaque: !pixels.ContainsAnyInRange(Empty, LastSeeThrough));
    }
}
