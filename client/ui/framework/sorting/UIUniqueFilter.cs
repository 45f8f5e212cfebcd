/*
 * Builds one toggle per value, joins them in a set that keeps one on, and starts with the default;
 * Init must run before the other methods.
 */
namespace LanternDrift.Client;

/// <summary>Lets the player choose exactly one value.</summary>
public sealed class UIUniqueFilter<T> : UIEnumFilter<T> where T : struct, Enum
{
    private T _defaultValue;

    public void Init(SceneObject background, Toggle template, T defaultValue, GetToggleText getTextFunc)
    {
        var set = background.GetOrAdd<ToggleSet>();
        set.AlwaysOne = true;
        _defaultValue = defaultValue;
        AddToggles(background, template, getTextFunc);
        foreach (var toggle in _toggles.Values)
            toggle.Set = set;

        template.SetActive(false);
        ResetToggles();
    }

    /// <summary>
    /// Only switches on; the set turns the former choice off. A value without a toggle throws.
    /// </summary>
    public void PreSelect(T selected) => _toggles[selected].IsOn = true;

    public void ResetToggles() => PreSelect(_defaultValue);

    public T GetSelected() => ValuesOn.FirstOrDefault(_defaultValue);
}
