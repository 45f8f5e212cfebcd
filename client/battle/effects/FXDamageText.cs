using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>A number that rises from a unit.</summary>
public sealed class FXDamageText : Component
{
    /// <summary>The most by which it begins beside its place, along each axis of the screen.</summary>
    private const float Scatter = 0.3f;

    /// <summary>It stands this much nearer to the camera. A text's <c>behind</c> takes that back on the screen.</summary>
    private const float InFront = 5;

    [Bound] public float _TimeMax = 1;

    [Bound] private WorldText _text = null!;

    /// <summary>The way that it covers in its time, as the camera sees it.</summary>
    [Bound] private Vector3 _moveDir = Vector3.UnitY;

    private float _time;
    private Vector3 _startPos;

    public float _Damage { get; private set; }

    public void Setup(float damage)
    {
        _Damage = damage;
        _text.Text = ((long)MathF.Floor(damage + 0.5f)).ToString();
    }

    protected override void OnStart() => _startPos = _text.SceneObject.LocalPosition + new Vector3(Aside(), Aside(), 0);

    protected override void OnUpdate()
    {
        _time = MathF.Min(_time + Time.WorldDelta, _TimeMax);
        if (CameraController._Camera is not { } camera) return;

        SceneObject.Rotation = camera.SceneObject.Rotation;
        _text.SceneObject.LocalPosition = _startPos + _moveDir * (_time / _TimeMax);
        _text.SceneObject.Position -= camera.SceneObject.Forward * InFront;
    }

    private static float Aside() => float.Lerp(-Scatter, Scatter, Random.Shared.NextSingle());
}
