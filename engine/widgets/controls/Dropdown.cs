namespace LanternDrift.Engine;

/// <summary>Shows one of several entries, and opens a list of all of them. It is "on" while that is open.</summary>
[Tag("dropdown")]
public sealed class Dropdown : Control
{
    private const float ListGap = 8;

    [Bound("entries")] private List<string> _entries = [];
    [Bound("index")] private int _index;

    /// <summary>Only for a real change of the index.</summary>
    public event Action<int>? Changed;

    /// <summary>Held within the entries; 0 while there are none.</summary>
    public int Index
    {
        get => Math.Clamp(_index, 0, Math.Max(0, _entries.Count - 1));
        set
        {
            var before = Index;
            SetSilently(value);
            if (Index != before) Changed?.Invoke(Index);
        }
    }

    public string ChosenText => _entries.Count > 0 ? _entries[Index] : "";

    public bool IsOpen => Popup is { Active: true };

    [Bound] public Label? Caption { get; set; }

    /// <summary>Inactive until the list opens. A button on it closes the list; it should reach over the whole window.</summary>
    [Bound] public SceneObject? Popup { get; set; }

    [Bound] public ScrollView? List { get; set; }

    /// <summary>The inactive original of the list's rows, with a label below it.</summary>
    [Bound] public Toggle? Entry { get; set; }

    [Bound] public float MaxListHeight { get; set; } = 436;

    private protected override bool IsChosen => IsOpen;

    /// <summary>Replaces all entries and goes to the first, without telling the listeners.</summary>
    public void SetEntries(IEnumerable<string> entries)
    {
        Close();
        _entries = [.. entries];
        _index = 0;
    }

    public void SetSilently(int index) => _index = Math.Clamp(index, 0, Math.Max(0, _entries.Count - 1));

    public void Open()
    {
        if (Popup is null || List is null || Entry is null || _entries.Count == 0) return;

        var rows = MakeRows(List.Content.SceneObject, Entry);
        Popup.Active = true;
        PlaceList(List, rows[Index].Box);
    }

    public void Close() => Popup?.Active = false;

    protected override void OnCreate() => Popup?.GetInChildren<Button>(includeInactive: true)?.Clicked += Close;

    protected override void OnDisable() => Close();

    protected internal override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Caption?.Text = ChosenText;
    }

    private protected override void Operate(PointerEvent kind, Pointer pointer)
    {
        if (kind != PointerEvent.Click || IsOpen) return;
        Play(Sound);
        Open();
    }

    private Toggle[] MakeRows(SceneObject list, Toggle original)
    {
        foreach (var old in list.Children.Where(row => row != original.SceneObject).ToArray())
            old.DestroyNow();

        return [.. _entries.Select((text, index) => AddRow(list, original, text, index))];
    }

    private Toggle AddRow(SceneObject list, Toggle original, string text, int index)
    {
        var row = original.Copy(list);
        row.SceneObject.GetInChildren<Label>()?.Text = text;
        row.SceneObject.Active = true;
        row.SetSilently(index == Index);
        row.Changed += _ =>
        {
            Close();
            Index = index;
        };
        return row;
    }

    /// <summary>Opens the list upwards when it doesn't fit below and there is more room above.</summary>
    private void PlaceList(ScrollView list, Box chosen)
    {
        var height = Math.Min(list.Content.Height, MaxListHeight);
        var own = Box.ScreenRect;
        var roomBelow = own.Y;
        var roomAbove = Screen.Height - own.Top;
        var opensUp = roomBelow < (height + ListGap) * Canvas.WindowScale && roomAbove > roomBelow;

        list.Box.Top = opensUp ? -height - ListGap : Box.Height + ListGap;
        list.Box.Height = height;

        var middleOfChosen = list.Content.Height / 2 - chosen.AnchoredPosition.Y;
        list.Offset = new Vector2(0, middleOfChosen - height / 2);
    }
}
