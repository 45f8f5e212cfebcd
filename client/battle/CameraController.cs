using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>The battle's camera rig.</summary>
public sealed class CameraController : Component
{
    private static CameraController? _instance;

    [Bound] private Camera? _camera;

    public static void UpdateAntialias() =>
        _instance?._camera?.SmoothEdges = ClientOptions.Instance._Antialias == ClientOptions.eAntialias.FXAA;

    /// <summary>Lets the camera draw into the root object's target, as soon as there is a root object.</summary>
    public static void UpdataCameraTarget() => MainSystem.AddOnLoadFinish(static () =>
    {
        _instance?._camera?.Target = MainSystem.Instance?._MainCameraRenderTarget;
        UIManager.UpdateCameraTarget();
    });

    protected override void OnCreate()
    {
        _instance = this;
        UpdateAntialias();
        UpdataCameraTarget();
    }

    protected override void OnDestroy()
    {
        if (_instance == this) _instance = null;
    }
}
