namespace LanternDrift.Client;

/// <summary>Stands upright and faces the way that the battle's camera looks.</summary>
public sealed class EasyBillboard : Component
{
    protected override void OnUpdate()
    {
        if (CameraController._Camera is not null) SceneObject.Rotation = Angles.LookAlong(CameraController.Forward.Level());
    }
}
