namespace LanternDrift.Engine;

/// <summary>
/// An upright list or grid of any length that has objects only for the cells in sight. They are copies of its one
/// child, whose height is fixed; one with a fixed width makes a grid.
/// </summary>
[Tag("list")]
public sealed class RecyclingList : ScrollView
{
    private readonly List<ShownCell> _cells = [];
    private Action<SceneObject, int>? _fill;

    /// <summary>The width is the room for all columns.</summary>
    private (int Columns, float Width) _arrangement;

    [Bound("count")] private int _count;

    /// <summary>The hidden original of all cells. Without a binding, the first child that is no scroll bar.</summary>
    [Bound] public Box? Cell { get; set; }

    [Bound] public Vector2 Gap { get; set; }

    /// <summary>Left, top, right, bottom.</summary>
    [Bound] public Vector4 Padding { get; set; }

    /// <summary>0 for as many as there is room for.</summary>
    [Bound] public int Columns { get; set; }

    /// <summary>Where the columns stand when there is width to spare.</summary>
    [Bound] public Alignment Align { get; set; }

    /// <summary>Setting it fills all cells in sight anew. The list stays where it is, as far as it still reaches.</summary>
    public int Count
    {
        get => _count;
        set
        {
            _count = Math.Max(0, value);
            Arrange();
            Offset = Vector2.Min(Offset, Range);
            RefreshAll();
        }
    }

    private float? CellWidth => Cell!.Horizontal.Stretches ? null : Cell.Horizontal.Length;

    private float RowStep => Math.Max(1, (Cell!.Vertical.Length ?? Cell.Height) + Gap.Y);

    /// <summary>Says how a cell shows the entry at an index. It replaces the callback given before.</summary>
    public void SetFill(Action<SceneObject, int> fill) => _fill = fill;

    /// <summary>The same for cells with a component that does the showing.</summary>
    public void SetFill<T>(Action<T, int> fill) where T : Component =>
        _fill = (cell, index) =>
            fill(cell.Get<T>() ?? throw new InvalidOperationException($"{cell} has no {typeof(T).Name}."), index);

    /// <summary>Fills all cells anew. Each keeps its entry, so that no picture changes its place.</summary>
    public void RefreshAll()
    {
        foreach (var cell in _cells)
            cell.IsFilled = false;

        ShowCells();
    }

    /// <summary>Fills one cell anew, if it is in sight.</summary>
    public void Refresh(int index)
    {
        if (CellAt(index) is { } cell) Fill(cell, index);
    }

    /// <summary>The object that shows an entry; null while that is out of sight.</summary>
    public SceneObject? CellAt(int index) => index < 0 ? null : FindCell(index)?.Box.SceneObject;

    /// <summary>Brings an entry's row to the top, as far as the list reaches. An index outside the list does nothing.</summary>
    public void ScrollTo(int index)
    {
        if (index < 0 || index >= _count) return;

        Arrange();
        Offset = new Vector2(0, index / _arrangement.Columns * RowStep);
        ShowCells();
    }

    protected override void OnCreate()
    {
        // A copy of a list that is in use brings the original's cells along.
        foreach (var stale in Content.SceneObject.Children.Except(_cells.Select(cell => cell.Box.SceneObject)).ToArray())
            stale.DestroyNow();
    }

    protected internal override void OnLateUpdate()
    {
        base.OnLateUpdate();
        ShowCells();
    }

    private protected override Box FindContent()
    {
        Cell ??= base.FindContent();
        Cell.SceneObject.Active = false;
        var content = new SceneObject("Cells", SceneObject) { SiblingIndex = 0 }.Add<Box>();
        content.Fill = FillAxes.Width;
        return content;
    }

    private void Arrange()
    {
        var content = Content;
        var width = Box.Width - Padding.X - Padding.Z;
        var columns = ColumnsIn(width);
        var rows = (_count + columns - 1) / columns;
        _arrangement = (columns, width);
        content.Height = Math.Max(0, rows * RowStep - Gap.Y) + Padding.Y + Padding.W;
    }

    private int ColumnsIn(float width)
    {
        if (Columns > 0) return Columns;

        return CellWidth is { } cell ? Grid.CellsIn(width, cell, Gap.X) : 1;
    }

    private void ShowCells()
    {
        // Cells are filled only once they have had their creation steps.
        if (!SceneObject.IsActiveInHierarchy) return;

        Arrange();
        var (first, end) = IndicesInSight();
        foreach (var cell in _cells)
        {
            if (cell.Index < first || cell.Index >= end) cell.Index = ShownCell.Free;
        }

        for (var index = first; index < end; index++)
            Show(index);

        foreach (var cell in _cells)
        {
            if (cell.Index == ShownCell.Free) cell.Box.SceneObject.Active = false;
        }
    }

    private (int First, int End) IndicesInSight()
    {
        var top = Offset.Y - Padding.Y;
        var firstRow = Math.Max(0, (int)((top + Gap.Y) / RowStep));
        var endRow = (int)MathF.Ceiling((top + Box.Height) / RowStep);
        return (firstRow * _arrangement.Columns, Math.Min(_count, endRow * _arrangement.Columns));
    }

    /// <summary>Places the entry's cell, and fills it unless it shows the entry as it is.</summary>
    private void Show(int index)
    {
        var cell = FindCell(index) ?? Take(index);
        Place(cell.Box, index);
        if (cell.IsFilled) return;

        cell.IsFilled = true;
        Fill(cell.Box.SceneObject, index);
    }

    /// <summary>The cell that shows an entry, or a free one; null if there is none.</summary>
    private ShownCell? FindCell(int index)
    {
        foreach (var cell in _cells)
        {
            if (cell.Index == index) return cell;
        }

        return null;
    }

    private ShownCell Take(int index)
    {
        var cell = FindCell(ShownCell.Free);
        if (cell is null)
        {
            cell = new ShownCell(Cell!.Copy(Content.SceneObject));
            _cells.Add(cell);
        }

        cell.Index = index;
        cell.IsFilled = false;
        cell.Box.SceneObject.Active = true;
        return cell;
    }

    private void Place(Box cell, int index)
    {
        var (columns, room) = _arrangement;
        var width = CellWidth ?? (room + Gap.X) / columns - Gap.X;
        var columnStep = width + Gap.X;
        var spare = room + Gap.X - columns * columnStep;
        var left = Padding.X + spare * Align.Shares().X + index % columns * columnStep;
        cell.PinAt(left, Padding.Y + index / columns * RowStep, width);
    }

    private void Fill(SceneObject cell, int index)
    {
        try
        {
            _fill?.Invoke(cell, index);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }

    private sealed class ShownCell(Box box)
    {
        /// <summary>The index of a cell that any entry may take.</summary>
        public const int Free = -1;

        public Box Box => box;

        public int Index { get; set; } = Free;

        /// <summary>Whether it shows what the list's owner last said of its entry.</summary>
        public bool IsFilled { get; set; }
    }
}
