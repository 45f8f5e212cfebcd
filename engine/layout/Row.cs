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
        var items = CollectionsMarshal.AsSpan(Items);
        var used = Gaps(Gap.X);
        var shares = 0f;
        foreach (var (box, _) in items)
            used += box.Horizontal.Spacing + (FixedWidth(box) ?? 0);

        foreach (ref var item in items)
        {
            var box = item.Box;
            var width = FixedWidth(box);
            if (width is null && box.Grow == 0) used += (width = WidthOf(box, room - used + box.Horizontal.Spacing)) ?? 0;
            if (width is null) shares += ShareOf(box);
            item.Size.X = width ?? float.NaN;
        }

        var spare = shares > 0 && float.IsFinite(room) ? Math.Max(0, room - used) : 0;
        foreach (ref var item in items)
            if (float.IsNaN(item.Size.X)) item.Size.X = spare * ShareOf(item.Box) / shares;
        return used + spare;
    }

    private protected override float MeasureHeight(float width)
    {
        MeasureWidth(width);
        var tallest = 0f;
        foreach (var (box, size) in Items)
            tallest = Math.Max(tallest, (HeightOf(box, size.X) ?? 0) + box.Vertical.Spacing);

        return tallest;
    }

    private protected override void Place(Rect inner, Rect own)
    {
        var shares = Align.Shares();
        var x = inner.X + (inner.Width - MeasureWidth(Box.HasEndlessRoom ? float.PositiveInfinity : inner.Width)) * shares.X;
        foreach (var (box, size) in Items)
        {
            var room = inner.Height - box.Vertical.Spacing;
            var height = HeightOf(box, size.X) ?? room;
            var y = inner.Y + box.Vertical.SpaceLow + (room - height) * (1 - shares.Y);
            box.PlaceAt(new Rect(x + box.Horizontal.SpaceLow, y, size.X, height), own);
            x += size.X + box.Horizontal.Spacing + Gap.X;
        }
    }

    private static float? FixedWidth(Box box) => box.Grow > 0 || box.Horizontal.Stretches ? null : box.Horizontal.Length;
}
