namespace LanternDrift.Engine;

/// <summary>Children in cells of one size, row after row.</summary>
[Tag("grid")]
public sealed class Grid : Stack
{
    /// <summary>Without it, the size of the first child.</summary>
    [Bound] public Vector2? Cell { get; set; }

    /// <summary>0 for as many as there is room for.</summary>
    [Bound] public int Columns { get; set; }

    private Vector2 CellSize =>
        Cell ?? (Items is [var (first, _), ..] ? new(first.Horizontal.Length ?? 0, first.Vertical.Length ?? 0) : default);

    /// <summary>How many cells stand side by side in a width; at least one.</summary>
    internal static int CellsIn(float width, float cell, float gap) =>
        (int)Math.Clamp((width + gap + 0.01f) / Math.Max(1, cell + gap), 1, 9999);

    private protected override float MeasureWidth(float room) => Span(Math.Min(ColumnsIn(room), Items.Count), CellSize.X, Gap.X);

    private protected override float MeasureHeight(float width) =>
        Span((Items.Count + ColumnsIn(width) - 1) / ColumnsIn(width), CellSize.Y, Gap.Y);

    private protected override void Place(Rect inner, Rect own)
    {
        var cell = CellSize;
        var columns = ColumnsIn(inner.Width);
        var spare = (inner.Size - new Vector2(MeasureWidth(inner.Width), MeasureHeight(inner.Width))) * Align.Shares();
        for (var i = 0; i < Items.Count; i++)
        {
            var offset = spare + new Vector2(i % columns, i / columns) * (cell + Gap);
            Items[i].Box.PlaceAt(new Rect(inner.X + offset.X, inner.Top - offset.Y - cell.Y, cell.X, cell.Y), own);
        }
    }

    private static float Span(int cells, float cell, float gap) => Math.Max(0, cells * (cell + gap) - gap);

    private int ColumnsIn(float width) => Columns > 0 ? Columns : CellsIn(width, CellSize.X, Gap.X);
}
