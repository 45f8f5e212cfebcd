/*
 * Turns its object towards a camera, once at start or in each update, as one flag decides. The
 * camera is settled in OnStart, so a main camera that changes later is not picked up.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Looks at a camera's position: the main one's unless it is given.</summary>
public sealed class LookAtCamera : Component
{
    [Bound] public Camera? lookAtCamera;
    [Bound] public bool lookOnlyOnAwake;

    protected override void OnStart()
    {
        lookAtCamera ??= Camera.Main;
        if (lookOnlyOnAwake) Face();
    }

    protected override void OnUpdate()
    {
        if (!lookOnlyOnAwake) Face();
    }

    private void Face()
    {
        if (lookAtCamera.IsNull()) return;
        SceneObject.Rotation = Angles.LookAlong(lookAtCamera.SceneObject.Position - SceneObject.Position);
    }
}
