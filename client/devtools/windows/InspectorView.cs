/*
 * Flattens the chosen object into name and value rows: first its placement, then a heading and the
 * fields of each component. Inspect sets the object, and Refresh reads everything anew, so
 * repeated calls keep the values current. The list's fill callback only reads the finished rows.
 */
namespace LanternDrift.Client;

/// <summary>Lists the fields of one object and of each of its components. It changes nothing.</summary>
public sealed class InspectorView : Component
{
    /// <summary>A row without a value is a heading.</summary>
    private readonly List<(string Name, string? Value)> _rows = [];

    [Bound] private Label _path = null!;
    [Bound] private RecyclingList _list = null!;

    private SceneObject? _inspected;

    public void Inspect(SceneObject inspected)
    {
        _inspected = inspected;
        Refresh();
        // Only a new choice returns to the top; Refresh alone leaves the scroll position, so
        // periodic updates don't disturb reading.
        _list.VerticalPosition = 1;
    }

    public void Refresh()
    {
        _rows.Clear();
        if (_inspected.IsNull())
        {
            // Lets go of an object that IsNull rejects, so the view doesn't hold on to it.
            _inspected = null;
            _path.Text = "Choose an object.";
        }
        else
        {
            _path.Text = _inspected.ToString();
            AddPlacement(_inspected);
            foreach (var component in _inspected.Components)
                AddComponent(component);
        }

        _list.Count = _rows.Count;
    }

    protected override void OnCreate() =>
        _list.SetFill<InspectorRow>((row, index) => row.Show(_rows[index].Name, _rows[index].Value));

    private void AddPlacement(SceneObject inspected)
    {
        _rows.Add((nameof(SceneObject), null));
        _rows.Add(("layer", FieldReader.Describe(inspected.Layer)));
        _rows.Add(("position", FieldReader.Describe(inspected.LocalPosition)));
        _rows.Add(("rotation", FieldReader.Describe(inspected.LocalRotation)));
        _rows.Add(("scale", FieldReader.Describe(inspected.LocalScale)));
    }

    private void AddComponent(Component component)
    {
        var name = component.GetType().Name;
        // A disabled component named Door gets the heading "Door (off)".
        _rows.Add((component.Enabled ? name : $"{name} (off)", null));
        foreach (var field in FieldReader.Read(component))
            _rows.Add(field);
    }
}
