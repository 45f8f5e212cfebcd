namespace LanternDrift.Client;

/// <summary>Hands its values to the <see cref="Shine"/> on its object in every frame. Without one it does nothing.</summary>
public sealed class FX_UIShinyController : Component
{
    [Bound] public float _Pos;
    [Bound] public float _Width = 0.2f;
    [Bound] public float _Rotate;
    [Bound] public Color _Color = Color.White;

    private Shine? _shine;

    protected override void OnCreate() => _shine = SceneObject.Get<Shine>();

    protected override void OnUpdate()
    {
        if (_shine is not null)
        {
            _shine.Position = _Pos;
            _shine.Width = _Width;
            _shine.Color = _Color;
            _shine.Angle = _Rotate;
        }
    }
}
