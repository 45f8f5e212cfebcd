namespace LanternDrift.Engine;

/// <summary>Children in cells of one size, row after row.</summary>
[Tag("grid")]
public sealed class Grid : Stack
{
    private const int MostColumns = 9999;

    /// <summary>In units. Rounding must not cost a column that fits exactly.</summary>
    private const float Slack = 0.01f;

    /// <summary>Without it, the size of the first child.</summary>
    [Bound] public Vector2? Cell { get; set; }

    /// <summary>0 for as many as there is room for.</summary>
    [Bound] public int Columns { get; set; }

    private Vector2 CellSize
    {
        get
        {
            if (Cell is { } cell) return cell;
            if (Items.Count == 0) return default;

            var first = Items[0].Box;
            return new Vector2(first.Horizontal.Length ?? 0, first.Vertical.Length ?? 0);
        }
    }

    /// <summary>How many cells stand side by side in a width; at least one.</summary>
    internal static int CellsIn(float width, float cell, float gap) =>
        Math.Clamp((int)((width + gap + Slack) / Math.Max(1, cell + gap)), 1, MostColumns);

    private protected override float MeasureWidth(float room) => Span(Math.Min(ColumnsIn(room), Items.Count), CellSize.X, Gap.X);

    private protected override float MeasureHeight(float width)
    {
        var columns = ColumnsIn(width);
        var rows = (Items.Count + columns - 1) / columns;
        return Span(rows, CellSize.Y, Gap.Y);
    }

    private protected override void PlaceChildren(Rect inner, Rect own)
    {
        var cell = CellSize;
        var columns = ColumnsIn(inner.Width);
        var used = new Vector2(MeasureWidth(inner.Width), MeasureHeight(inner.Width));
        var start = (inner.Size - used) * Align.Shares();
        for (var i = 0; i < Items.Count; i++)
        {
            var offset = start + new Vector2(i % columns, i / columns) * (cell + Gap);
            Items[i].Box.PlaceAt(new Rect(inner.X + offset.X, inner.Top - offset.Y - cell.Y, cell.X, cell.Y), own);
        }
    }

    /// <summary>The length of so many cells with the gaps between them.</summary>
    private static float Span(int cells, float cell, float gap) => Math.Max(0, cells * (cell + gap) - gap);

    private int ColumnsIn(float width) => Columns > 0 ? Columns : CellsIn(width, CellSize.X, Gap.X);
}
