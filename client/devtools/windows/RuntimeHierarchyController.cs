namespace LanternDrift.Client;

/// <summary>The window with the tree of all objects and the fields of the chosen one. Both stay up to date.</summary>
public sealed class RuntimeHierarchyController : Component
{
    private const float RefreshSeconds = 0.25f;

    [Bound] private HierarchyView _rh = null!;
    [Bound] private InspectorView _ri = null!;
    [Bound] private Button _exit = null!;

    private double _nextRefresh;

    public static RuntimeHierarchyController? Instance { get; private set; }

    public static void Show(bool show)
    {
        if (Instance.IsNotNull()) Instance.SceneObject.Active = show;
    }

    protected override void OnStart()
    {
        Instance = this;
        SceneObject.SurvivesScenes = true;
        _rh.SetActive(true);
        _ri.SetActive(true);
        _rh.Chosen += _ri.Inspect;
        _exit.Clicked += () => SceneObject.Active = false;

        // The template's window is unseen, or it would flash up in the frame before this.
        SceneObject.Get<WidgetGroup>()?.SetVisible(true);
        SceneObject.Active = false;
    }

    protected override void OnUpdate()
    {
        // A row that moved away between press and release would lose its click.
        if (Time.UnscaledNow < _nextRefresh || Input.PointersDown > 0) return;

        _nextRefresh = Time.UnscaledNow + RefreshSeconds;
        _rh.Refresh();
        _ri.Refresh();
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }
}
