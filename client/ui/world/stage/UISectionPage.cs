namespace LanternDrift.Client;

/// <summary>Lays a page's columns out as a voyage: spread over the sea beside the panel, and up and down in turn.</summary>
[Needs(typeof(ScrollView))]
public sealed class UISectionPage : Component
{
    /// <summary>The width that the columns share, in the narrowest window.</summary>
    [Bound] private float _seaWidth = 1200;

    /// <summary>The least and the most from one column's middle to the next one's.</summary>
    [Bound] private Vector2 _columnWidths = new(200, 440);

    /// <summary>The width of the chosen island, which steps forward. The first has that much room at the window's edge.</summary>
    [Bound] private float _islandWidth = 300;

    /// <summary>How far a column lies above or below the middle. Forks and their neighbours stay level.</summary>
    [Bound] private float _swell = 120;

    private ScrollView _view = null!;
    private Row _row = null!;
    private Vector4 _ownPadding;
    private Vector4 _leastPadding;

    /// <summary>Afterwards the positions of all columns and nodes can be read.</summary>
    public void Arrange(IReadOnlyList<SceneObject> columns)
    {
        var width = Math.Clamp(_seaWidth / columns.Count, _columnWidths.X, _columnWidths.Y);
        for (var i = 0; i < columns.Count; i++)
        {
            var nearFork = IsFork(i - 1) || IsFork(i) || IsFork(i + 1);
            var side = i % 2 == 0 ? -1 : 1;
            var column = columns[i].Get<Box>()!;
            column.Width = width;
            column.Y = nearFork || columns.Count == 1 ? 0 : side * _swell;
        }

        _leastPadding = _ownPadding with { X = _ownPadding.X + Math.Max(0, (_islandWidth - width) / 2) };
        Centre();
        _row.Box.LayOutNow();

        bool IsFork(int index) => columns.ElementAtOrDefault(index)?.Children.Count > 1;
    }

    protected override void OnCreate()
    {
        _view = SceneObject.Get<ScrollView>()!;
        _row = _view.Content.SceneObject.Get<Row>()!;
        _ownPadding = _row.Padding;
        _leastPadding = _ownPadding;
        Screen.Resized += Centre;
    }

    protected override void OnDestroy() => Screen.Resized -= Centre;

    private void Centre()
    {
        _row.Padding = _leastPadding;
        var spare = Math.Max(0, Canvas.Size.X - _row.Box.Width);
        _row.Padding = _leastPadding with { X = _leastPadding.X + spare / 2 };
    }
}
