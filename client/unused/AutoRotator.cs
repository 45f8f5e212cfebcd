namespace LanternDrift.Client;

/// <summary>Turns its object about the world's axes.</summary>
public sealed class AutoRotator : Component
{
    [Bound] private Vector3 _axis = Vector3.UnitY;

    /// <summary>Turns a second.</summary>
    [Bound] private float _rps;

    protected override void OnUpdate()
    {
        var turn = Angles.ToRotation(_axis * _rps * 360 * Time.WorldDelta);
        SceneObject.Rotation = Quaternion.Normalize(turn * SceneObject.Rotation);
    }
}
