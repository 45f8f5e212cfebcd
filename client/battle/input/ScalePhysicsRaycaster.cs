using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Lets pointers hit colliders in the world, whose camera may draw at another size than the window's.</summary>
public sealed class ScalePhysicsRaycaster : Component, IWorldRays
{
    /// <summary>Pointers hit the layers whose bits are set.</summary>
    [Bound] public int EventMask { get; set; } = ~0;

    public SceneObject? Cast(Vector2 position, out Vector3 worldPoint)
    {
        worldPoint = default;
        var camera = CameraController._Camera.IsNull() ? Camera.Main : CameraController._Camera;
        if (camera is null) return null;

        var ray = camera.RayThrough(position * camera.PixelSize / Screen.Size);
        if (!Collider.Cast(ray, out var hit, EventMask)) return null;

        worldPoint = hit.Point;
        return hit.Collider.SceneObject;
    }

    protected override void OnEnable() => Input.WorldRays.Add(this);

    protected override void OnDisable() => Input.WorldRays.Remove(this);
}
