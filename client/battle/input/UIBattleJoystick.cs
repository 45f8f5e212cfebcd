using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>The HUD's two sticks: the left one walks, the right one aims. Up on a stick is where the camera looks.</summary>
public sealed class UIBattleJoystick : Component
{
    /// <summary>A camera whose forward direction has no more than this on the ground looks straight down.</summary>
    private const float ShortestForward = 1e-5f;

    [Bound] private UIDirectInput? _directInputL;
    [Bound] private UIDirectInput? _directInputR;

    private Action<Vector3, bool>? _directInputLEvent;
    private Action<Vector3, bool>? _directInputREvent;

    /// <summary>What the right stick has reported last; null while it is let go.</summary>
    private Vector2? _aim;

    /// <summary>The turn about the vertical axis that takes +z to where the camera looks.</summary>
    public static Quaternion CameraRotateY(Camera camera)
    {
        var forward = camera.SceneObject.Forward with { Y = 0 };
        var yaw = forward.Length() > ShortestForward ? MathF.Atan2(forward.X, forward.Z) : MathF.PI;
        return Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw);
    }

    /// <param name="callback">Gets a direction on the ground, and whether the stick is held.</param>
    public void SetDirectInputL(Action<Vector3, bool>? callback) => _directInputLEvent = callback;

    /// <summary>
    /// As for the left stick. One that is held still says nothing, so its aim is passed on to the new listener.
    /// </summary>
    public void SetDirectInputR(Action<Vector3, bool>? callback)
    {
        _directInputREvent = callback;
        if (_aim is { } aim) PassOn(callback, aim, held: true);
    }

    /// <summary>The world's step comes before the sticks' own, and would hear of a key a frame late.</summary>
    internal void ReadKeys() => _directInputL?.ReadKeys();

    /// <summary>Hands a stick's direction to the listener as one on the ground. Nothing without a battle camera.</summary>
    internal static void PassOn(Action<Vector3, bool>? listener, Vector2 stick, bool held)
    {
        var camera = CameraController._Camera;
        if (camera.IsNull()) return;

        listener?.Invoke(Vector3.Transform(new Vector3(stick.X, 0, stick.Y), CameraRotateY(camera)), held);
    }

    protected override void OnStart()
    {
        _directInputL?._Callback = (stick, held) => PassOn(_directInputLEvent, stick, held);
        _directInputR?._Callback = Aim;
    }

    private void Aim(Vector2 stick, bool held)
    {
        _aim = held ? stick : null;
        PassOn(_directInputREvent, stick, held);
    }
}
