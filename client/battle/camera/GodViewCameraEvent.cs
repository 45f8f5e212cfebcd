namespace LanternDrift.Client;

/// <summary>Pans the camera when one pointer drags the ground. While the rig follows a leader, that wins.</summary>
public sealed class GodViewCameraEvent : Component
{
    /// <summary>Off while a building is dragged.</summary>
    public static bool Enable = true;

    /// <summary>By pointer id, the point of the world at which it went down.</summary>
    private readonly Dictionary<int, Vector3> _touchDownWorldPos = [];

    private PointerRelay _eventTrigger = null!;
    private bool _dragScene;

    protected override void OnStart()
    {
        _eventTrigger = SceneObject.GetOrAdd<PointerRelay>();
        _eventTrigger.AddEvent(PointerEvent.Press, OnPress);
        _eventTrigger.AddEvent(PointerEvent.DragBegin, OnDragBegin);
        _eventTrigger.AddEvent(PointerEvent.Drag, OnDrag);
        _eventTrigger.AddEvent(PointerEvent.Release, OnRelease);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Enable = true;

    private void OnPress(Pointer pointer)
    {
        if (!Enable) return;
        _touchDownWorldPos[pointer.Id] = pointer.WorldPoint;
        if (_touchDownWorldPos.Count > 1) _dragScene = false;
    }

    private void OnDragBegin(Pointer pointer)
    {
        if (Enable && _touchDownWorldPos.Count == 1 && _touchDownWorldPos.ContainsKey(pointer.Id)) _dragScene = true;
    }

    /// <summary>The point that was pressed stays under the pointer.</summary>
    private void OnDrag(Pointer pointer)
    {
        if (!Enable || !_dragScene || CameraController._Camera is not { } camera) return;
        if (!_touchDownWorldPos.TryGetValue(pointer.Id, out var held)) return;

        var ray = camera.RayThrough(pointer.Position * camera.PixelSize / Screen.Size);
        if (ray.MeetsLevel(held.Y, out var distance)) CameraController.SetCameraPos(held - ray.Direction * distance);
    }

    private void OnRelease(Pointer pointer)
    {
        _touchDownWorldPos.Remove(pointer.Id);
        _dragScene = false;
    }
}
