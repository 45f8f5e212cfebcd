namespace LanternDrift.Client;

/// <summary>
/// Lets the player choose any set of values. With the toggle for "all", that stands for every value and for none.
/// </summary>
public sealed class UIMultiFilter<T> : UIEnumFilter<T> where T : struct, Enum
{
    private Toggle _toggleAll = null!;

    public delegate string GetToggleAllText();

    /// <param name="template">The original of all toggles, and itself the one for "all". Its style is "filter".</param>
    public void Init(
        bool enableAllBtn, SceneObject background, Toggle template, GetToggleText getToggleText,
        GetToggleAllText? getToggleAllText = null)
    {
        _toggleAll = template;
        AddToggles(background, template, getToggleText);
        if (enableAllBtn)
        {
            foreach (var toggle in _toggles.Values)
                toggle.Changed += OnValueChanged;

            template.SetCaption(getToggleAllText?.Invoke() ?? "ALL");
            template.Interactable = !template.IsOn;
            template.Changed += OnAllChanged;
        }
        else
        {
            template.SetActive(false);
        }

        ResetToggles();
    }

    /// <summary>Switches these on, and leaves the others as they are. An empty set resets.</summary>
    public void PreSelect(IReadOnlyCollection<T> selected)
    {
        if (selected.Count == 0) ResetToggles();
        else _toggleAll.IsOn = false;
        foreach (var value in selected)
            _toggles[value].IsOn = true;
    }

    public void ResetToggles()
    {
        _toggleAll.IsOn = true;
        foreach (var toggle in _toggles.Values)
            toggle.IsOn = false;
    }

    /// <summary>An empty set means no restriction.</summary>
    public HashSet<T> GetSelected() => [.. ValuesOn];

    private void OnValueChanged(bool on)
    {
        var count = ValuesOn.Count();
        if (on && count == _toggles.Count) ResetToggles();
        else if (on || count == 0) _toggleAll.IsOn = !on;
    }

    private void OnAllChanged(bool on)
    {
        if (on) ResetToggles();
        _toggleAll.Interactable = !on;
    }
}
