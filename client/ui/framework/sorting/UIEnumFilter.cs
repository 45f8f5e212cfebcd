/*
 * Builds and holds the toggles that the derived filters share, keyed by value, so that a choice is
 * read back from the toggles themselves.
 */
namespace LanternDrift.Client;

/// <summary>A toggle for each value of an enumeration, in ascending order.</summary>
public abstract class UIEnumFilter<T> where T : struct, Enum
{
    public delegate string GetToggleText(T value);

    protected OrderedDictionary<T, Toggle> _toggles { get; } = [];

    protected IEnumerable<T> ValuesOn => _toggles.Where(entry => entry.Value.IsOn).Select(entry => entry.Key);

    protected void AddToggles(SceneObject background, Toggle template, GetToggleText getText)
    {
        // Two names for one number would otherwise clone two toggles, the first lost from the
        // dictionary.
        foreach (var value in Enum.GetValues<T>().Distinct().Order())
        {
            _toggles[value] = background.AddCloneChild(template);
            _toggles[value].SetCaption(getText(value));
        }
    }
}
