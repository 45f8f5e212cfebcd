namespace LanternDrift.Engine;

/// <summary>Lists what the canvases hold, from back to front, for the painter or for the pointer.</summary>
internal sealed class WidgetWalk
{
    private const int NoMask = -1;

    /// <summary>Less opacity than this changes no pixel.</summary>
    private const float Invisible = 0.002f;

    /// <summary>A part that belongs to a control's state is hit from half-way into that state.</summary>
    private const float LeastShownToBeHit = 0.5f;

    private readonly PriorityQueue<(Canvas Canvas, Context Context), (int Order, int Arrival)> _waiting = new();
    private int _arrivals;
    private bool _forPainting;

    /// <summary>What a box inherits from those above it.</summary>
    /// <param name="Mask">The number of the innermost of the <see cref="Masks"/> that cut it, or -1.</param>
    /// <param name="Offset">Pixels by which pressed controls move it. Only the painter minds them.</param>
    /// <param name="Sheet">What it fades as one with. The opacity then counts from there.</param>
    public readonly record struct Context(float Opacity, int Mask, Control? Control, Vector2 Offset, Sheet Sheet);

    /// <summary>When painting, the boxes with a graphic; else those that stop a pointer.</summary>
    public List<(Box Box, Graphic? Graphic, Context Context)> Items { get; } = [];

    public List<(Mask Mask, Vector2 Offset, int Parent)> Masks { get; } = [];

    public void Collect(bool forPainting)
    {
        _forPainting = forPainting;
        _arrivals = 0;
        Items.Clear();
        Masks.Clear();

        var outermost = new Context(Opacity: 1, NoMask, Control: null, Offset: default, Sheet: default);
        foreach (var canvas in Canvas.Running)
        {
            if (canvas.IsRoot) Enqueue(canvas, outermost);
        }

        while (_waiting.TryDequeue(out var next, out _))
            Visit(next.Canvas.SceneObject, next.Context, next.Canvas);
    }

    /// <summary>The topmost object that stops a pointer at a pixel of the window.</summary>
    public SceneObject? HitAt(Vector2 point)
    {
        Collect(forPainting: false);
        for (var i = Items.Count - 1; i >= 0; i--)
        {
            var (box, _, context) = Items[i];
            if (Covers(box, point) && IsOpenAt(context.Mask, point)) return box.SceneObject;
        }

        return null;
    }

    private static bool Covers(Box box, Vector2 point) =>
        box.TryToLaidOut(point, out var local) && box.LaidOutRect.Contains(local);

    private static Box LaidOutBoxOf(SceneObject sceneObject)
    {
        var box = sceneObject.GetOrAdd<Box>();
        box.LayOutNow();
        return box;
    }

    /// <summary>Whether neither the mask nor those around it hide a point.</summary>
    private bool IsOpenAt(int mask, Vector2 point)
    {
        for (; mask != NoMask; mask = Masks[mask].Parent)
        {
            if (!Covers(Masks[mask].Mask.Box, point)) return false;
        }

        return true;
    }

    private void Enqueue(Canvas canvas, in Context context) =>
        _waiting.Enqueue((canvas, context), (canvas.Order ?? 0, _arrivals++));

    private void Visit(SceneObject sceneObject, in Context above, Canvas current)
    {
        var parts = Parts.Of(sceneObject);
        if (parts.Canvas is { Order: not null } lifted && lifted != current)
        {
            Enqueue(lifted, above with { Mask = NoMask });
            return;
        }

        // What one click has brought up must stop the next, even in the same frame. It isn't painted before it is laid out.
        if (!_forPainting && parts.Box is null or { AwaitsLayout: true }) parts.Box = LaidOutBoxOf(sceneObject);
        if (parts.Box is not { } box || !TryEnter(box, parts, above, out var own)) return;

        if (_forPainting ? parts.Graphic is not null : parts.StopsPointer) Items.Add((box, parts.Graphic, own));

        var below = ContextBelow(parts, own);
        var children = sceneObject.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Active) Visit(children[i], below, current);
        }
    }

    /// <summary>Adds the object's part to what it inherits. False where it is passed by, with all below it.</summary>
    private bool TryEnter(Box box, in Parts parts, in Context above, out Context own)
    {
        var shown = above.Control?.State.Share(box.When) ?? 1;
        var opacity = above.Opacity * shown * (parts.Group?.Alpha ?? 1);
        own = above with
        {
            Opacity = opacity,
            Mask = box.Masked ? above.Mask : NoMask,
            Control = parts.Control ?? above.Control,
        };

        if (!_forPainting) return shown >= LeastShownToBeHit && parts.Group is not { BlocksPointer: false };
        if (opacity < Invisible) return false;

        var startsSheet = opacity < 1 && parts.Group is { FadesAsOne: true } && above.Sheet.Group is null;
        if (startsSheet) own = own with { Opacity = 1, Sheet = new Sheet(parts.Group, opacity) };
        return true;
    }

    /// <summary>What a control and a mask do to the children of their object, but not to its own graphic.</summary>
    private Context ContextBelow(in Parts parts, Context own)
    {
        if (parts.Control is { } control)
            own = own with { Offset = own.Offset - Vector2.UnitY * control.Sunk * Canvas.WindowScale };

        if (parts.Mask is { } mask)
        {
            Masks.Add((mask, own.Offset, own.Mask));
            own = own with { Mask = Masks.Count - 1 };
        }

        return own;
    }

    /// <summary>The components of one object that the walk minds. All but the box have to be running.</summary>
    private struct Parts
    {
        public Box? Box;
        public Canvas? Canvas;
        public Graphic? Graphic;
        public Control? Control;
        public Mask? Mask;
        public WidgetGroup? Group;
        public bool StopsPointer;

        public static Parts Of(SceneObject sceneObject)
        {
            Parts parts = default;
            var components = sceneObject.Components;
            for (var i = 0; i < components.Count; i++)
                parts.Note(components[i]);

            return parts;
        }

        private void Note(Component component)
        {
            switch (component)
            {
                case Box box:
                    Box = box;
                    break;
                case { IsRunning: false }:
                    break;
                case Graphic graphic:
                    Graphic = graphic;
                    StopsPointer |= graphic.Touchable;
                    break;
                case Control control:
                    Control = control;
                    StopsPointer |= control.Handles != 0;
                    break;
                case ScrollView:
                    StopsPointer = true;
                    break;
                case Mask mask:
                    Mask = mask;
                    break;
                case WidgetGroup group:
                    Group = group;
                    break;
                case Canvas canvas:
                    Canvas = canvas;
                    break;
            }
        }
    }
}
