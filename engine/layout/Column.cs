using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>Children from top to bottom.</summary>
[Tag("column")]
public sealed class Column : Stack
{
    private protected override float MeasureWidth(float room)
    {
        var widest = 0f;
        foreach (var (box, _) in Items)
            widest = Math.Max(widest, WidthOf(box, room) + box.Horizontal.Spacing ?? (float.IsFinite(room) ? room : 0));
        return widest;
    }

    /// <summary>Gives each child its size; those that share the spare room are left without a height.</summary>
    private protected override float MeasureHeight(float width)
    {
        var used = Gaps(Gap.Y);
        foreach (ref var item in CollectionsMarshal.AsSpan(Items))
        {
            var box = item.Box;
            item.Size.X = WidthOf(box, width) ?? width - box.Horizontal.Spacing;
            var height = box.Grow > 0 ? null : HeightOf(box, item.Size.X);
            item.Size.Y = height ?? float.NaN;
            used += (height ?? 0) + box.Vertical.Spacing;
        }

        return used;
    }

    private protected override void Place(Rect inner, Rect own)
    {
        var spare = inner.Height - MeasureHeight(inner.Width);
        var shares = 0f;
        var align = Align.Shares();
        foreach (var (box, size) in Items)
            if (float.IsNaN(size.Y)) shares += ShareOf(box);

        var top = inner.Top - (shares > 0 ? 0 : spare * align.Y);
        foreach (var (box, size) in Items)
        {
            var height = float.IsNaN(size.Y) ? Math.Max(0, spare) * ShareOf(box) / shares : size.Y;
            var x = inner.X + box.Horizontal.SpaceLow + (inner.Width - box.Horizontal.Spacing - size.X) * align.X;
            box.PlaceAt(new Rect(x, top - box.Vertical.SpaceHigh - height, size.X, height), own);
            top -= height + box.Vertical.Spacing + Gap.Y;
        }
    }
}
