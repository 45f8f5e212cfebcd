namespace LanternDrift.Client;

/// <summary>
/// A screen around a sorted list. "SortBar.include" fills the fields of the bar: the direction, and beside it either a
/// button that opens a filter or a dropdown of sort choices.
/// </summary>
public abstract class UIListPanel : UIPanelBase
{
    [Bound] protected Button _btnReturn = null!;
    [Bound] protected RecyclingList _scrollView = null!;

    /// <summary>On for ascending order.</summary>
    [Bound] protected Toggle _toggleSortPower = null!;

    [Bound] protected Button? _btnFilter;
    [Bound] protected Label? _textFilter;
    [Bound] protected Dropdown? _dropdownFilter;

    /// <summary>What stands in the place of a list without rows.</summary>
    [Bound] private SceneObject? _bgEmpty;

    /// <summary>What to pass to <see cref="SortedRows{TKey}.Resort"/>.</summary>
    public bool IsReverse => !_toggleSortPower.IsOn;

    /// <summary>For a bar with a filter button.</summary>
    public virtual void ShowFilter() { }

    /// <summary>An override calls this one first.</summary>
    protected override void OnCreate()
    {
        _btnReturn.Clicked += Close;
        _toggleSortPower.Changed += _ => OnDirectionChanged();
        _btnFilter?.Clicked += ShowFilter;
    }

    /// <summary>Sorts the rows again and shows them.</summary>
    protected abstract void OnDirectionChanged();

    /// <summary>Fills the cells in sight anew. The list stays where it is, as far as it still reaches.</summary>
    protected void ShowRows(int count)
    {
        _scrollView.Count = count;
        _bgEmpty?.Active = count == 0;
    }
}
