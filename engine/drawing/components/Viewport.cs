namespace LanternDrift.Engine.Drawing;

/// <summary>Lets the image on its object show what a camera sees, in as many pixels as box and quality ask.</summary>
public sealed class Viewport : Component
{
    [Bound("camera")] private Camera _camera = null!;
    private RenderTarget? _target;

    protected internal override void OnLateUpdate()
    {
        var image = SceneObject.GetOrAdd<Image>();

        // Not as it is scaled now: a popup that grows would get a new target in every frame.
        _target = RenderTarget.Fit(_target, image.Box.Size * Canvas.WindowScale);
        _camera.Target = _target;
        image.Picture = _target;
    }

    // The camera keeps the disposed target, so that it rests instead of drawing into the window.
    protected override void OnDisable() => _target?.Dispose();
}
