namespace LanternDrift.Engine;

/// <summary>Lists what the canvases hold, from back to front, for the painter or for the pointer.</summary>
internal sealed class WidgetWalk
{
    private const float Invisible = 0.002f;

    private readonly PriorityQueue<(Canvas Canvas, Context Context), (int Order, int Arrival)> _waiting = new();
    private int _arrivals;
    private bool _forPainting;

    /// <summary>What a box inherits from those above it.</summary>
    /// <param name="Offset">Pixels by which pressed controls move it. Only the painter minds them.</param>
    /// <param name="Sheet">What it fades as one with. The opacity then counts from there.</param>
    public readonly record struct Context(float Opacity, int Mask, Control? Control, Vector2 Offset, Sheet Sheet = default);

    /// <summary>When painting, the boxes with a graphic; else those that stop a pointer.</summary>
    public List<(Box Box, Graphic? Graphic, Context Context)> Items { get; } = [];

    public List<(Mask Mask, Vector2 Offset, int Parent)> Masks { get; } = [];

    public void Collect(bool forPainting)
    {
        _forPainting = forPainting;
        _arrivals = 0;
        Items.Clear();
        Masks.Clear();
        foreach (var canvas in Canvas.Running)
            if (canvas.IsRoot) Enqueue(canvas, new Context(1, -1, null, default));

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
            var isHit = Covers(box, point);
            for (var mask = context.Mask; isHit && mask >= 0; mask = Masks[mask].Parent)
                isHit = Covers(Masks[mask].Mask.Box, point);
            if (isHit) return box.SceneObject;
        }

        return null;
    }

    private static bool Covers(Box box, Vector2 point) =>
        box.TryToLaidOut(point, out var local) && box.LaidOutRect.Contains(local);

    private void Enqueue(Canvas canvas, Context context) => _waiting.Enqueue((canvas, context), (canvas.Order ?? 0, _arrivals++));

    private void Visit(SceneObject sceneObject, Context context, Canvas current)
    {
        Box? box = null;
        Graphic? graphic = null;
        Mask? mask = null;
        Control? control = null;
        WidgetGroup? group = null;
        var stopsPointer = false;
        var components = sceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            switch (components[i])
            {
                case Box found: box = found; break;
                case { IsRunning: false }: break;
                case Graphic found: (graphic, stopsPointer) = (found, stopsPointer || found.Touchable); break;
                case Control found: (control, stopsPointer) = (found, stopsPointer || found.Handles != 0); break;
                case ScrollView: stopsPointer = true; break;
                case Mask found: mask = found; break;
                case WidgetGroup found: group = found; break;
                case Canvas { Order: not null } lifted when lifted != current:
                    Enqueue(lifted, context with { Mask = -1 });
                    return;
            }
        }

        // An object that has come since the last layout has no place yet.
        if (box is null) return;
        var shown = context.Control?.State.Share(box.When) ?? 1;
        var opacity = context.Opacity * shown * (group?.Alpha ?? 1);
        if (_forPainting ? opacity < Invisible : shown < 0.5f || group is { BlocksPointer: false }) return;

        var sheet = context.Sheet;
        if (opacity < 1 && group is { FadesAsOne: true } && sheet.Group is null)
        {
            sheet = new(group, opacity);
            opacity = 1;
        }

        context = new Context(opacity, box.Masked ? context.Mask : -1, control ?? context.Control, context.Offset, sheet);
        if (_forPainting ? graphic is not null : stopsPointer) Items.Add((box, graphic, context));
        if (control is not null)
            context = context with { Offset = context.Offset - Vector2.UnitY * control.Sunk * Canvas.WindowScale };
        if (mask is not null)
        {
            Masks.Add((mask, context.Offset, context.Mask));
            context = context with { Mask = Masks.Count - 1 };
        }

        var children = sceneObject.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Active) Visit(children[i], context, current);
    }
}
