namespace LanternDrift.Engine;

/// <summary>
/// The root of an interface. It covers the window, scaled so that at least 1920 by 1080 units show: a wider window has
/// more units across, a taller one more upwards. Later children are drawn above earlier ones and are hit first.
/// </summary>
[Tag("canvas")]
public sealed class Canvas : Widget
{
    public static readonly Vector2 ReferenceSize = new(1920, 1080);

    private static readonly List<Canvas> _running = [];

    /// <summary>Pixels to a unit.</summary>
    public static float WindowScale => Math.Min(Screen.Width / ReferenceSize.X, Screen.Height / ReferenceSize.Y);

    /// <summary>The window in units.</summary>
    public static Vector2 Size => Screen.Size / WindowScale;

    /// <summary>
    /// Canvases are drawn from the lowest order up. One inside another that has an order is lifted out of its place:
    /// above all of its parent and free of its masks. Without one it is drawn where it stands.
    /// </summary>
    [Bound] public int? Order { get; set; }

    public bool IsRoot => SceneObject.Parent?.GetInParents<Canvas>() is null;

    /// <summary>While it is set, the window shows all canvases as they were last painted before.</summary>
    public static bool KeepsPicture { get; set; }

    /// <summary>Whether the last frame left out pictures that workers were still drawing.</summary>
    public static bool LacksPictures { get; internal set; }

    internal static List<Canvas> Running => _running;

    /// <summary>Runs before every frame is drawn.</summary>
    public static void LayOutAll()
    {
        for (var i = 0; i < _running.Count; i++)
        {
            if (_running[i].IsRoot) _running[i].Box.LayOutNow();
        }
    }

    internal Vector2 FitToScreen()
    {
        var middle = new Vector3(Screen.Size / 2, 0);
        var scale = new Vector3(WindowScale);
        if (SceneObject.LocalScale != scale) SceneObject.LocalScale = scale;
        if (SceneObject.Position != middle) SceneObject.Position = middle;
        return Size;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        KeepsPicture = false;
        LacksPictures = false;
    }

    protected override void OnEnable()
    {
        if (_running.Count == 0) GameLoop.BeforeDraw += LayOutAll;
        _running.Add(this);
    }

    protected override void OnDisable()
    {
        _running.Remove(this);
        if (_running.Count == 0) GameLoop.BeforeDraw -= LayOutAll;
    }
}
