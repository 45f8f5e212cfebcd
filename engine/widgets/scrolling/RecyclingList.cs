namespace LanternDrift.Engine;

/// <summary>
/// An upright list or grid of any length that has objects only for the cells in sight. They are copies of its one
/// child, whose height is fixed; one with a fixed width makes a grid.
/// </summary>
[Tag("list")]
public sealed class RecyclingList : ScrollView
{
    private readonly List<(Box Box, int Index)> _cells = [];
    private Action<SceneObject, int>? _fill;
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

    public void RefreshAll()
    {
        for (var i = 0; i < _cells.Count; i++) _cells[i] = (_cells[i].Box, -1);
        ShowCells();
    }

    /// <summary>Fills one cell anew, if it is in sight.</summary>
    public void Refresh(int index)
    {
        if (CellAt(index) is { } cell) Fill(cell, index);
    }

    /// <summary>The object that shows an entry; null while that is out of sight.</summary>
    public SceneObject? CellAt(int index) => index < 0 ? null : _cells.Find(cell => cell.Index == index).Box?.SceneObject;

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
        var columns = Columns > 0 ? Columns : CellWidth is { } cell ? Grid.CellsIn(width, cell, Gap.X) : 1;
        _arrangement = (columns, width);
        content.Height = Math.Max(0, (_count + columns - 1) / columns * RowStep - Gap.Y) + Padding.Y + Padding.W;
    }

    private void ShowCells()
    {
        // Cells are filled only once they have had their creation steps.
        if (!SceneObject.IsActiveInHierarchy) return;
        Arrange();
        var columns = _arrangement.Columns;
        var top = Offset.Y - Padding.Y;
        var first = Math.Max(0, (int)((top + Gap.Y) / RowStep)) * columns;
        var end = Math.Min(_count, (int)MathF.Ceiling((top + Box.Height) / RowStep) * columns);

        for (var i = 0; i < _cells.Count; i++)
            if (_cells[i].Index < first || _cells[i].Index >= end) _cells[i] = (_cells[i].Box, -1);

        for (var index = first; index < end; index++)
        {
            var slot = SlotOf(index);
            var isNew = slot < 0;
            if (isNew) slot = Take(index);
            Place(_cells[slot].Box, index);
            if (isNew) Fill(_cells[slot].Box.SceneObject, index);
        }

        foreach (var (box, index) in _cells)
            if (index < 0) box.SceneObject.Active = false;
    }

    private int SlotOf(int index)
    {
        var slot = _cells.Count - 1;
        while (slot >= 0 && _cells[slot].Index != index)
            slot--;

        return slot;
    }

    private int Take(int index)
    {
        if (SlotOf(-1) < 0) _cells.Add((Cell!.Copy(Content.SceneObject), -1));
        var slot = SlotOf(-1);
        _cells[slot] = (_cells[slot].Box, index);
        _cells[slot].Box.SceneObject.Active = true;
        return slot;
    }

    private void Place(Box cell, int index)
    {
        var (columns, room) = _arrangement;
        var width = CellWidth ?? (room + Gap.X) / columns - Gap.X;
        var left = Padding.X + (room + Gap.X - columns * (width + Gap.X)) * Align.Shares().X + index % columns * (width + Gap.X);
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
}
