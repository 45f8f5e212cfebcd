/*
 * Turns the scene tree into a flat list of objects with depths, which the recycling list shows
 * through HierarchyRow.Show. Refresh rebuilds that list from the scene roots, and every change of
 * fold, choice or search ends in it. Rows report clicks through Choose and ToggleFold, and Chosen
 * passes the choice on to listeners.
 */
namespace LanternDrift.Client;

/// <summary>The tree of all objects, hidden ones too. A search goes by their names and those of their components.</summary>
public sealed class HierarchyView : Component
{
    private readonly HashSet<SceneObject> _unfolded = [];
    private readonly List<(SceneObject Object, int Depth)> _rows = [];

    [Bound] private TextField _search = null!;
    [Bound] private RecyclingList _list = null!;

    public event Action<SceneObject>? Chosen;

    public SceneObject? ChosenObject { get; private set; }

    public bool IsSearching => _search.Text != "";

    public bool IsUnfolded(SceneObject each) => _unfolded.Contains(each);

    public void ToggleFold(SceneObject each)
    {
        // Remove returns false when the object was not in the set, so one call both tests and
        // flips its state.
        if (!_unfolded.Remove(each)) _unfolded.Add(each);
        Refresh();
    }

    /// <summary>The way to it is unfolded too, so that what a search has found can be seen in its place afterwards.</summary>
    public void Choose(SceneObject each)
    {
        ChosenObject = each;
        for (var above = each.Parent; above is not null; above = above.Parent)
            _unfolded.Add(above);

        Chosen?.Invoke(each);
        Refresh();
    }

    public void Refresh()
    {
        if (!DevTools.AreOn) return;

        // The set would otherwise keep references to destroyed objects for as long as the window
        // lives.
        _unfolded.RemoveWhere(static each => each.IsDestroyed);
        _rows.Clear();
        foreach (var root in Scenes.Roots)
            AddRows(root, depth: 0);
        // Set last, because the fill callback reads _rows by index.
        _list.Count = _rows.Count;
    }

    protected override void OnCreate()
    {
        _list.SetFill<HierarchyRow>((row, index) => row.Show(_rows[index].Object, _rows[index].Depth, this));
        _search.Changed += _ => OnSearchChanged();
    }

    private void OnSearchChanged()
    {
        Refresh();
        _list.ScrollTo(IsSearching ? 0 : _rows.FindIndex(row => row.Object == ChosenObject));
    }

    private void AddRows(SceneObject each, int depth)
    {
        if (!IsSearching) _rows.Add((each, depth));
        else if (IsFound(each)) _rows.Add((each, 0));

        // A search also walks into folded branches, and its hits stand at depth 0 wherever they
        // lie.
        if (!IsSearching && !IsUnfolded(each)) return;

        foreach (var child in each.Children)
            AddRows(child, depth + 1);
    }

    private bool IsFound(SceneObject each) =>
        HoldsSearch(each.Name) || each.Components.Any(component => HoldsSearch(component.GetType().Name));

    private bool HoldsSearch(string name) => name.Contains(_search.Text, StringComparison.OrdinalIgnoreCase);
}
