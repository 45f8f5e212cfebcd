namespace LanternDrift.Engine.Drawing;

/// <summary>
/// Looks along its object's forward direction. Viewport points run from 0 to 1 and pixels from 0 to the picture's
/// size, both from the lower left; their z is the depth, which is below 0 behind the camera.
/// </summary>
[Tag("camera")]
public sealed class Camera : Component
{
    private static readonly List<Camera> _running = [];

    /// <summary>The running camera of the highest order, which is drawn last.</summary>
    public static Camera? Main => Running is [.., var last] ? last : null;

    /// <summary>From the picture's lower edge to its upper one, in degrees.</summary>
    [Bound]
    public float FieldOfView
    {
        get;
        set => field = Math.Clamp(value, 1, 179);
    } = 32;

    /// <summary>Above 0 there is no perspective, and this is half the height of what shows.</summary>
    [Bound] public float ParallelSize { get; set; }

    [Bound] public float Near { get; set; } = 0.5f;

    [Bound] public float Far { get; set; } = 140;

    /// <summary>It sees the layers whose bits are set.</summary>
    [Bound] public int Layers { get; set; } = ~0;

    [Bound]
    public int Order
    {
        get;
        set
        {
            field = value;
            if (_running.Remove(this)) Enter();
        }
    }

    [Bound] public bool SmoothEdges { get; set; } = true;

    /// <summary>Without one it draws into the window, behind the interface, unless it sees nothing at all.</summary>
    public RenderTarget? Target { get; set; }

    public Vector2 PixelSize => Target is { } target ? new(target.Width, target.Height) : Screen.Size;

    public float Aspect => PixelSize.X / PixelSize.Y;

    /// <summary>In the order in which they draw.</summary>
    internal static IReadOnlyList<Camera> Running => _running;

    internal View View => new(SceneObject.Position, SceneObject.Rotation, Aspect, FieldOfView, ParallelSize, Near, Far);

    /// <summary>Asked for as a picture, so that it is the very asset that an image gets for the same address.</summary>
    [Bound("target")]
    private Picture? TargetPicture
    {
        get => Target;
        set => Target = value is null ? null : value as RenderTarget ?? throw new ArgumentException("it is no render target");
    }

    public Vector3 ToViewport(Vector3 point) => View.ToViewport(point);

    public Vector3 ToPixels(Vector3 point) => ToViewport(point) * new Vector3(PixelSize, 1);

    /// <summary>The pixel is the camera's own: with a target, scale a point of the window by the two sizes first.</summary>
    public Ray RayThrough(Vector2 pixel) => View.RayThrough(pixel / PixelSize);

    internal void Fill(DrawList list)
    {
        list.Begin(View);
        Drawable.DrawAll(list, Layers);
        list.End();
    }

    protected override void OnEnable() => Enter();

    protected override void OnDisable() => _running.Remove(this);

    private void Enter() => _running.Insert(_running.FindLastIndex(other => other.Order <= Order) + 1, this);
}
