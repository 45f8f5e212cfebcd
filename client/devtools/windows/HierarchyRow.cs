namespace LanternDrift.Client;

/// <summary>One object of the tree: an arrow that unfolds it, its own switch, and its name.</summary>
public sealed class HierarchyRow : Component
{
    [Bound] private Button _button = null!;
    [Bound] private SceneObject _chosenMark = null!;
    [Bound] private Box _indent = null!;
    [Bound] private Button _fold = null!;
    [Bound] private SceneObject _foldedSign = null!;
    [Bound] private SceneObject _unfoldedSign = null!;
    [Bound] private Toggle _active = null!;
    [Bound] private Label _name = null!;

    /// <summary>Says where the object lies, while a search has taken it out of the tree.</summary>
    [Bound] private Label _parent = null!;

    /// <summary>Units for each level.</summary>
    [Bound] private float _indentStep = 20;

    /// <summary>The opacity of the name of an object that doesn't show.</summary>
    [Bound] private float _hiddenAlpha = 0.45f;

    private SceneObject _shown = null!;
    private HierarchyView _view = null!;

    public void Show(SceneObject shown, int depth, HierarchyView view)
    {
        _shown = shown;
        _view = view;

        _chosenMark.Active = shown == view.ChosenObject;
        _indent.Width = depth * _indentStep;
        _name.Text = shown.Name;
        _name.Alpha = shown.IsActiveInHierarchy ? 1 : _hiddenAlpha;
        _parent.Text = view.IsSearching && shown.Parent is { } parent ? $"in {parent.Name}" : "";

        var canFold = shown.Children.Count > 0 && !view.IsSearching;
        _fold.Interactable = canFold;
        _foldedSign.Active = canFold && !view.IsUnfolded(shown);
        _unfoldedSign.Active = canFold && view.IsUnfolded(shown);

        // What holds this window can't be switched off: nothing could switch it on again.
        _active.Interactable = !view.SceneObject.IsInside(shown);
        _active.SetSilently(shown.Active);
    }

    protected override void OnCreate()
    {
        _button.Clicked += () => _view.Choose(_shown);
        _fold.Clicked += () => _view.ToggleFold(_shown);
        _active.Changed += Switch;
    }

    private void Switch(bool on)
    {
        if (_shown.IsNotNull()) _shown.Active = on;
        _view.Refresh();
    }
}
