namespace LanternDrift.Client;

/// <summary>Hands its values to the <see cref="Shine"/> on its object in every frame. Without one it does nothing.</summary>
public sealed class FX_UIShinyController : Component
{
    [Bound] public float _Pos, _Width = 0.2f, _Rotate;
    [Bound] public Color _Color = Color.White;

    private Shine? _shine;

    protected override void OnCreate() => _shine = SceneObject.Get<Shine>();

    protected override void OnUpdate()
    {
        if (_shine is not null) (_shine.Position, _shine.Width, _shine.Color, _shine.Angle) = (_Pos, _Width, _Color, _Rotate);
    }
}
