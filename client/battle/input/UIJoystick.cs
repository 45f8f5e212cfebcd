using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>A panel with one stick, for a scene without the battle's HUD. It lies below all other screens.</summary>
public sealed class UIJoystick : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIBattle/UIJoystick" + Template.Extension;

    [Bound] private UIDirectInput _directInputL = null!;

    private Action<Vector3, bool>? _directInputLEvent;

    public static Quaternion CameraRotateY(Camera camera) => UIBattleJoystick.CameraRotateY(camera);

    public override void Init(object?[] args)
    {
        base.Init(args);
        BringToBack();
    }

    /// <inheritdoc cref="UIBattleJoystick.SetDirectInputL"/>
    public void SetDirectInputL(Action<Vector3, bool>? callback) => _directInputLEvent = callback;

    protected override void OnStart() =>
        _directInputL._Callback = (stick, held) => UIBattleJoystick.PassOn(_directInputLEvent, stick, held);
}
