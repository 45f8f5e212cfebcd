namespace LanternDrift.Client;

/// <summary>A tool window's title bar, by which the window is dragged out of the way.</summary>
public sealed class WindowHandle : Component, IPointerHandler
{
    public PointerEvent Handles => PointerEvent.Dragging;

    public void OnPointer(PointerEvent kind, Pointer pointer)
    {
        if (kind != PointerEvent.Drag || SceneObject.Parent?.Get<Box>() is not { } window) return;

        // The bar follows only as far as the screen reaches, so it can always be taken again.
        var from = Vector2.Clamp(pointer.Position - pointer.Delta, Vector2.Zero, Screen.Size);
        var to = Vector2.Clamp(pointer.Position, Vector2.Zero, Screen.Size);
        var way = (to - from) / Canvas.WindowScale;
        window.X += way.X;
        window.Y += way.Y;
    }
}
