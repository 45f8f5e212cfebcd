/*
 * Lays children out downwards, over items that the base class gathers anew before each measuring
 * or placing. Measuring the height stores breadth and length in the items, and placing repeats it
 * for the final width before it reads them. Spare height goes to children without a height of
 * their own, or else alignment shifts the whole column.
 */
using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>Children from top to bottom.</summary>
[Tag("column")]
public sealed class Column : Stack
{
    private protected override float MeasureWidth(float room)
    {
        var widest = 0f;
        // In endless room a child that takes what it is given counts as 0, or the result would be
        // infinite.
        var ofTakers = float.IsFinite(room) ? room : 0;
        foreach (var item in Items)
        {
            var width = WidthOf(item.Box, room) is { } own ? own + item.Box.Horizontal.Spacing : ofTakers;
            widest = Math.Max(widest, width);
        }

        return widest;
    }

    /// <summary>Gives each child its size; those that share the spare room are left without a height.</summary>
    private protected override float MeasureHeight(float width)
    {
        var used = Gaps(Gap.Y);
        foreach (ref var item in CollectionsMarshal.AsSpan(Items))
        {
            var box = item.Box;
            // The breadth comes first because the content's height depends on it.
            item.Breadth = WidthOf(box, width) ?? width - box.Horizontal.Spacing;

            var height = box.Grow > 0 ? null : HeightOf(box, item.Breadth);
            item.TakesShare = height is null;
            item.Length = height ?? 0;
            used += item.Length + box.Vertical.Spacing;
        }

        return used;
    }

    private protected override void PlaceChildren(Rect inner, Rect own)
    {
        var spare = inner.Height - MeasureHeight(inner.Width);
        var isShared = TryShareOut(Math.Max(0, spare));

        var align = Align.Shares();
        // With 100 spare and a share of 0.5 the first child starts 50 lower; a negative spare
        // raises it.
        var top = isShared ? inner.Top : inner.Top - spare * align.Y;
        foreach (var item in Items)
        {
            var box = item.Box;
            var width = item.Breadth;
            var height = item.Length;
            var x = inner.X + box.Horizontal.SpaceLow + (inner.Width - box.Horizontal.Spacing - width) * align.X;
            box.PlaceAt(new Rect(x, top - box.Vertical.SpaceHigh - height, width, height), own);
            top -= height + box.Vertical.Spacing + Gap.Y;
        }
    }
}
