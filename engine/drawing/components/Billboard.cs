namespace LanternDrift.Engine.Drawing;

/// <summary>Turns its object with the main camera, late in each frame.</summary>
public sealed class Billboard : Component
{
    /// <summary>It stays upright and follows the camera's yaw only.</summary>
    [Bound] public bool Upright { get; set; }

    protected internal override void OnLateUpdate()
    {
        if (Camera.Main?.SceneObject.Rotation is not { } rotation) return;
        SceneObject.Rotation = Upright ? Angles.ToRotation(new(0, Angles.Of(rotation).Y, 0)) : rotation;
    }
}
