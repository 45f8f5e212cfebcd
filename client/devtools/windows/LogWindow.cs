namespace LanternDrift.Client;

/// <summary>Shows the log. It follows new lines while it is scrolled to the end, and stands still while it is not.</summary>
public sealed class LogWindow : Component
{
    /// <summary>Units before the end of the list that still count as its end.</summary>
    private const float EndReach = 4;

    [Bound] private SceneObject _window = null!;
    [Bound] private Button _exit = null!;
    [Bound] private TextField _search = null!;
    [Bound] private RecyclingList _list = null!;

    /// <summary>Holds the whole of the chosen line, such as an exception with its stack.</summary>
    [Bound] private SceneObject _detailPane = null!;

    [Bound] private ScrollView _detailScroll = null!;
    [Bound] private Label _detail = null!;

    private LogHistory.Line[] _lines = [];
    private LogHistory.Line? _chosen;
    private int _writtenWhenRead;

    public static LogWindow? Instance { get; private set; }

    private bool IsAtEnd => _list.Offset.Y >= _list.Range.Y - EndReach;

    public static void Toggle() => Instance?.Show(!Instance._window.Active);

    protected override void OnStart()
    {
        Instance = this;
        _exit.Clicked += () => Show(false);
        _search.Changed += _ => ReadLines();
        _list.SetFill<LogRow>((row, index) => row.Show(_lines[index], isChosen: _lines[index] == _chosen, Choose));
    }

    protected override void OnUpdate()
    {
        if (!_window.Active || LogHistory.Written == _writtenWhenRead) return;

        // A row that moved away between press and release would lose its click.
        if (IsAtEnd && Input.PointersDown == 0) ReadLines();
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    private void Show(bool show)
    {
        _window.Active = show;
        if (!show) return;

        Choose(null);
        ReadLines();
    }

    private void ReadLines()
    {
        _writtenWhenRead = LogHistory.Written;
        _lines = Array.FindAll(LogHistory.Lines(), line => line.Text.Contains(_search.Text, StringComparison.OrdinalIgnoreCase));
        _list.Count = _lines.Length;
        _list.VerticalPosition = 0;
    }

    /// <summary>A second click on the same line puts it away.</summary>
    private void Choose(LogHistory.Line? line)
    {
        _chosen = line == _chosen ? null : line;
        _detailPane.Active = _chosen is not null;
        _detail.Text = _chosen?.Text ?? "";
        _detailScroll.VerticalPosition = 1;
        _list.RefreshAll();
    }
}
