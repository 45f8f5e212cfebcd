/*
 * Lays children out from left to right, settling widths before heights because a content's height
 * depends on its width. Measuring the width writes each item's length, which both the height and
 * the placing then read, so each of them runs it first. Children without a width of their own
 * share what is left.
 */
using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>Children from left to right.</summary>
[Tag("row")]
public sealed class Row : Stack
{
    public Row() => Align = Alignment.Left;

    /// <summary>Gives each child its width. Fixed ones come first, so that it is the texts that yield in a narrow row.</summary>
    private protected override float MeasureWidth(float room)
    {
        var used = Gaps(Gap.X);
        foreach (var item in Items)
            used += item.Box.Horizontal.Spacing + (FixedWidth(item.Box) ?? 0);

        foreach (ref var item in CollectionsMarshal.AsSpan(Items))
        {
            var box = item.Box;
            var width = FixedWidth(box);
            if (width is null && box.Grow == 0)
            {
                // The child's own spacing is already in the used width and WidthOf takes it off
                // again, so it is added back here. With room 300, used 120 and spacing 10, it
                // passes 190 and the content gets 180.
                width = WidthOf(box, room - used + box.Horizontal.Spacing);
                used += width ?? 0;
            }

            item.TakesShare = width is null;
            item.Length = width ?? 0;
        }

        // Endless room has no spare to divide, so children that take a share keep a width of 0.
        if (!float.IsFinite(room)) return used;

        var spare = Math.Max(0, room - used);
        return TryShareOut(spare) ? used + spare : used;
    }

    private protected override float MeasureHeight(float width)
    {
        // Called for the lengths it stores, not for its result.
        MeasureWidth(width);
        var tallest = 0f;
        foreach (var item in Items)
            tallest = Math.Max(tallest, (HeightOf(item.Box, item.Length) ?? 0) + item.Box.Vertical.Spacing);

        return tallest;
    }

    private protected override void PlaceChildren(Rect inner, Rect own)
    {
        var room = Box.HasEndlessRoom ? float.PositiveInfinity : inner.Width;
        var spare = inner.Width - MeasureWidth(room);
        var align = Align.Shares();
        var x = inner.X + spare * align.X;
        foreach (var item in Items)
        {
            var box = item.Box;
            var width = item.Length;
            var mostHeight = inner.Height - box.Vertical.Spacing;
            var height = HeightOf(box, width) ?? mostHeight;
            // Here y grows upwards while the share counts from the top, hence the reversal: a
            // share of 0 puts the child at the upper end.
            var y = inner.Y + box.Vertical.SpaceLow + (mostHeight - height) * (1 - align.Y);
            box.PlaceAt(new Rect(x + box.Horizontal.SpaceLow, y, width, height), own);
            x += width + box.Horizontal.Spacing + Gap.X;
        }
    }

    /// <summary>Null for a child whose width depends on its content or on the others.</summary>
    private static float? FixedWidth(Box box) => box.Grow > 0 || box.Horizontal.Stretches ? null : box.Horizontal.Length;
}
