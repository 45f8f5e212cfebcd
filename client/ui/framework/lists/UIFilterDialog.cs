namespace LanternDrift.Client;

/// <summary>
/// The dialog in which the player chooses how a list is sorted and what it shows; its template includes
/// "FilterDialog.include". Nothing is stored before OK.
/// </summary>
public abstract class UIFilterDialog : UIPanelBase
{
    [Bound] protected SceneObject _bgSortby = null!;
    [Bound] protected Toggle _templateSortby = null!;
    [Bound] private Button _btnInit = null!;
    [Bound] private Button _btnCancel = null!;
    [Bound] private Button _btnOK = null!;

    /// <summary>Tells the lists that the choice has changed.</summary>
    protected abstract UIMsgId AppliedMessage { get; }

    /// <summary>An empty set limits nothing.</summary>
    protected static bool Allows<T>(HashSet<T> selected, T value) => selected.Count == 0 || selected.Contains(value);

    protected override void OnCreate()
    {
        BuildGroups();
        _btnCancel.Clicked += Close;
        _btnOK.Clicked += Apply;
    }

    /// <summary>Adds the groups, each showing what is stored.</summary>
    protected abstract void BuildGroups();

    /// <summary>Keeps what the groups show now.</summary>
    protected abstract void StoreChoice();

    /// <summary>A group with exactly one choice. The reset button puts it back to the enumeration's 0.</summary>
    protected UIUniqueFilter<T> AddUniqueGroup<T>(
        SceneObject background, Toggle template, T stored, UIEnumFilter<T>.GetToggleText getText)
        where T : struct, Enum
    {
        var group = new UIUniqueFilter<T>();
        group.Init(background, template, default, getText);
        group.PreSelect(stored);
        _btnInit.Clicked += group.ResetToggles;
        return group;
    }

    /// <summary>A group with any number of choices. The reset button puts it back to "all".</summary>
    protected UIMultiFilter<T> AddMultiGroup<T>(
        SceneObject background, Toggle template, IReadOnlyCollection<T> stored, UIEnumFilter<T>.GetToggleText getText)
        where T : struct, Enum
    {
        var group = new UIMultiFilter<T>();
        group.Init(enableAllBtn: true, background, template, getText, UITools.GetFilterName_All);
        group.PreSelect(stored);
        _btnInit.Clicked += group.ResetToggles;
        return group;
    }

    private void Apply()
    {
        StoreChoice();
        UIManager.SendUIMsg(AppliedMessage, EventParamBase.Data);
        Close();
    }
}
