namespace LanternDrift.Engine;

/// <summary>Toggles of which at most one is on: the children of its object, and those that name it.</summary>
[Implied]
public sealed class ToggleSet : Component
{
    private readonly List<Toggle> _members = [];

    /// <summary>Whether the one that is on stays on until another takes its place.</summary>
    [Bound] public bool AlwaysOne { get; set; }

    public Toggle? Chosen => Members.FirstOrDefault(toggle => toggle.IsOn);

    // Children count before they were ever active, since screens choose a tab before they show.
    private IEnumerable<Toggle> Members => SceneObject.Children.Select(child => child.Get<Toggle>()).OfType<Toggle>()
        .Union(_members).Where(toggle => toggle.IsNotNull() && toggle.Set == this);

    internal void Add(Toggle toggle)
    {
        _members.RemoveAll(member => member.IsNull() || member == toggle);
        _members.Add(toggle);
    }

    internal bool HasOtherOn(Toggle toggle) => Members.Any(other => other != toggle && other.IsOn);

    internal void SwitchOthersOff(Toggle staying, bool notify)
    {
        foreach (var other in Members.Where(other => other != staying).ToArray())
            other.Change(false, notify);
    }
}
