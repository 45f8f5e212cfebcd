namespace LanternDrift.Engine;

[Flags]
public enum PointerEvent
{
    Press = 1,

    /// <summary>
    /// Reaches what was pressed, wherever the pointer is; also when something else takes the press over as a drag.
    /// </summary>
    Release = 2,

    /// <summary>Press and release on the same object.</summary>
    Click = 4,
    DragBegin = 8,
    Drag = 16,
    DragEnd = 32,

    /// <summary>Reaches what lies under the pointer when a drag ends, before the dragged object hears of the end.</summary>
    Drop = 64,
    Enter = 128,
    Leave = 256,
    Wheel = 512,

    Pressing = Press | Release,
    Dragging = DragBegin | Drag | DragEnd,
    Hovering = Enter | Leave,
}

/// <summary>
/// A component that hears pointers. An event climbs from the object that was hit to the nearest one with an enabled
/// handler for it, and reaches all such handlers on that object.
/// </summary>
public interface IPointerHandler
{
    PointerEvent Handles { get; }

    void OnPointer(PointerEvent kind, Pointer pointer);
}

/// <summary>Finds what a pointer hits in the world where no widget is in the way. See <see cref="Input.WorldRays"/>.</summary>
public interface IWorldRays
{
    /// <param name="position">In the window's pixels, from the lower left corner.</param>
    SceneObject? Cast(Vector2 position, out Vector3 worldPoint);
}

/// <summary>The mouse (id 0) or a finger. Positions are the window's pixels, from the lower left corner.</summary>
public sealed class Pointer(int id)
{
    public int Id { get; } = id;

    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>Notches of the wheel in a wheel event; y is positive away from the player.</summary>
    public Vector2 Wheel { get; internal set; }

    public bool IsDown { get; internal set; }

    /// <summary>The topmost object under the pointer now.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>Where <see cref="Over"/> was hit. For a widget that is the position itself.</summary>
    public Vector3 WorldPoint { get; internal set; }

    /// <summary>The object that is being dragged, from the drag's beginning to its end.</summary>
    public SceneObject? Dragged { get; internal set; }

    /// <summary>A stick or slider sets this when pressed: the drag then begins with the first pixel of movement.</summary>
    public bool DragsAtOnce { get; set; }

    internal bool IsInWindow { get; set; }

    internal SceneObject? Hovered { get; set; }

    internal SceneObject? Pressed { get; set; }

    internal SceneObject? ToClick { get; set; }

    internal SceneObject? ToDrag { get; set; }

    internal SceneObject? LastClicked { get; set; }

    internal double LastClickTime { get; set; }

    internal Vector2 LastClickPosition { get; set; }
}
