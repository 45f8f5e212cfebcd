using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Stands upright and faces the way that the battle's camera looks.</summary>
public sealed class EasyBillboard : Component
{
    protected override void OnUpdate()
    {
        if (CameraController._Camera is not null) SceneObject.Rotation = Angles.LookAlong(CameraController.Forward.Level());
    }
}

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

/// <summary>Remembers how its heads were turned when it started.</summary>
public sealed class LookAtSun : Component
{
    [Bound] public SceneObject[] _heads = [];

    public Quaternion[] _originLocalRotation { get; private set; } = [];

    protected override void OnStart() => _originLocalRotation = Array.ConvertAll(_heads, head => head.LocalRotation);
}
