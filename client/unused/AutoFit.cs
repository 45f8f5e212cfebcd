using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Scales a backdrop plane so that it fills a camera's view, anew for each size of the window.</summary>
public sealed class AutoFit : Component
{
    private const float PlaneSide = 10;

    [Bound] private Camera? cacheCamera;
    [Bound] private SceneObject? cacheTransform;

    private Vector2 screenResolution;

    protected override void OnUpdate()
    {
        if (Screen.Size == screenResolution) return;

        Fit();
        screenResolution = Screen.Size;
    }

    private void Fit()
    {
        if (cacheCamera.IsNull()) return;

        cacheTransform ??= SceneObject;
        var distance = Vector3.Distance(cacheCamera.SceneObject.Position, cacheTransform.Position);
        var height = distance * 2 * MathF.Tan(float.DegreesToRadians(cacheCamera.FieldOfView) / 2) / PlaneSide;
        cacheTransform.LocalScale = new Vector3(height * cacheCamera.Aspect, 1, height);
    }
}
