namespace LanternDrift.Engine;

/// <summary>Turns what a pointer does into events for the objects that it concerns.</summary>
internal sealed class PointerDelivery
{
    /// <summary>Units of the canvas that a pressed pointer may stray before it drags.</summary>
    private const float DragThreshold = 10;

    /// <summary>A second click within this time, at the same place, belongs to the first.</summary>
    private const float DoubleClickSeconds = 0.3f;

    private readonly WidgetWalk _widgets = new();

    public SceneObject? HitAt(Vector2 position, out Vector3 worldPoint)
    {
        worldPoint = new Vector3(position, 0);
        if (_widgets.HitAt(position) is { } widget) return widget;
        foreach (var rays in Input.WorldRays)
        {
            if (rays.Cast(position, out worldPoint) is { } thing) return thing;
        }

        return null;
    }

    /// <summary>Finds what lies under the pointer now.</summary>
    public void FindUnder(Pointer pointer)
    {
        var point = pointer.WorldPoint;
        pointer.Over = pointer.IsInWindow ? HitAt(pointer.Position, out point) : null;
        pointer.WorldPoint = point;

        var before = pointer.Hovered;
        var now = HandlerOf(pointer.Over, PointerEvent.Hovering);
        if (now == before) return;
        pointer.Hovered = now;
        Send(before, PointerEvent.Leave, pointer);
        Send(now, PointerEvent.Enter, pointer);
    }

    public void Move(Pointer pointer, Vector2 position)
    {
        pointer.Delta = pointer.IsInWindow || pointer.IsDown ? position - pointer.Position : Vector2.Zero;
        pointer.Position = position;
        pointer.IsInWindow = true;
        if (pointer.ToDrag is null || pointer.Delta == Vector2.Zero) return;

        FindUnder(pointer);
        if (pointer.Dragged is null)
        {
            if (!pointer.DragsAtOnce && Vector2.Distance(position, pointer.PressPosition) < DragThreshold * Canvas.WindowScale)
                return;
            BeginDrag(pointer);
        }

        Send(pointer.Dragged, PointerEvent.Drag, pointer);
    }

    public void Press(Pointer pointer)
    {
        Release(pointer, cancelled: true);
        FindUnder(pointer);
        pointer.IsDown = true;
        pointer.DragsAtOnce = false;
        pointer.PressPosition = pointer.Position;
        pointer.Delta = Vector2.Zero;
        pointer.Pressed = HandlerOf(pointer.Over, PointerEvent.Pressing);
        pointer.ToClick = HandlerOf(pointer.Over, PointerEvent.Click);
        pointer.ToDrag = HandlerOf(pointer.Over, PointerEvent.Dragging);
        Send(pointer.Pressed, PointerEvent.Press, pointer);
    }

    public void Release(Pointer pointer, bool cancelled)
    {
        if (!pointer.IsDown) return;

        // What lies under the pointer is settled first: the release may bring the pressed object back into hit testing.
        FindUnder(pointer);
        var isClick = !cancelled && HandlerOf(pointer.Over, PointerEvent.Click) == pointer.ToClick;
        pointer.IsDown = false;
        Send(pointer.Pressed, PointerEvent.Release, pointer);
        if (isClick && pointer.ToClick is { } clicked && !IsMeantForAnother(clicked, pointer)) Click(clicked, pointer);
        if (!cancelled && pointer.Dragged is not null)
            Send(HandlerOf(pointer.Over, PointerEvent.Drop), PointerEvent.Drop, pointer);
        Send(pointer.Dragged, PointerEvent.DragEnd, pointer);
        pointer.Pressed = null;
        pointer.ToClick = null;
        pointer.ToDrag = null;
        pointer.Dragged = null;
    }

    public void TurnWheel(Pointer pointer, Vector2 notches)
    {
        FindUnder(pointer);
        pointer.Wheel = notches;
        Send(HandlerOf(pointer.Over, PointerEvent.Wheel), PointerEvent.Wheel, pointer);
    }

    /// <summary>
    /// The first half of a double click may have opened a screen, and what came to lie under the pointer must not take the second.
    /// </summary>
    private static bool IsMeantForAnother(SceneObject clicked, Pointer pointer) =>
        pointer.LastClicked is { } last && last != clicked
        && Input.HeardSince - pointer.LastClickTime < DoubleClickSeconds
        && Vector2.Distance(pointer.Position, pointer.LastClickPosition) < DragThreshold * Canvas.WindowScale;

    private static void Click(SceneObject clicked, Pointer pointer)
    {
        pointer.LastClicked = clicked;
        pointer.LastClickTime = Time.UnscaledNow;
        pointer.LastClickPosition = pointer.Position;
        Send(clicked, PointerEvent.Click, pointer);
    }

    // A list that begins to scroll takes the press away from the button in it.
    private static void BeginDrag(Pointer pointer)
    {
        pointer.Dragged = pointer.ToDrag;
        if (pointer.ToClick != pointer.Dragged) pointer.ToClick = null;
        if (pointer.Pressed != pointer.Dragged)
        {
            Send(pointer.Pressed, PointerEvent.Release, pointer);
            pointer.Pressed = null;
        }

        // The way up to the threshold counts too, or a dragged thing would lag behind the pointer.
        pointer.Delta = pointer.Position - pointer.PressPosition;
        Send(pointer.Dragged, PointerEvent.DragBegin, pointer);
    }

    private static SceneObject? HandlerOf(SceneObject? hit, PointerEvent kinds)
    {
        for (var candidate = hit; candidate is not null; candidate = candidate.Parent)
        {
            for (var i = 0; i < candidate.Components.Count; i++)
            {
                if (Listens(candidate.Components[i], kinds)) return candidate;
            }
        }

        return null;
    }

    private static bool Listens(Component component, PointerEvent kinds) =>
        component.IsRunning && component is IPointerHandler handler && (handler.Handles & kinds) != 0;

    private static void Send(SceneObject? target, PointerEvent kind, Pointer pointer)
    {
        for (var i = 0; i < target?.Components.Count; i++)
        {
            var component = target.Components[i];
            try
            {
                if (Listens(component, kind)) ((IPointerHandler)component).OnPointer(kind, pointer);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, component);
            }
        }
    }
}
