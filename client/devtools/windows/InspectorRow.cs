namespace LanternDrift.Client;

/// <summary>A field with its value, or the heading above a component's fields.</summary>
public sealed class InspectorRow : Component
{
    [Bound] private SceneObject _band = null!;
    [Bound] private Label _heading = null!;
    [Bound] private Label _name = null!;
    [Bound] private Label _value = null!;

    public void Show(string name, string? value)
    {
        var isHeading = value is null;
        _band.Active = isHeading;
        _heading.Text = isHeading ? name : "";
        _name.Text = isHeading ? "" : name;
        _value.Text = value ?? "";
    }
}
