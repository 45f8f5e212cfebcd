namespace LanternDrift.Engine;

/// <summary>Shows a part of its content, which the player moves by dragging, with the wheel or with a bar.</summary>
[Tag("scroll"), Needs(typeof(Mask))]
public class ScrollView : Widget, IPointerHandler
{
    /// <summary>Units for each notch.</summary>
    private const float WheelStep = 140;

    // Rates: each second leaves e to the minus this of what is still to go, or of the speed.
    private const float Spring = 14;
    private const float Friction = 4;
    private const float FrictionBeyondEnds = 3 * Spring;
    private const float SpeedFollowsHand = 20;

    /// <summary>Of the way that the hand goes on beyond an end.</summary>
    private const float OverstretchShare = 0.35f;

    /// <summary>Units a second.</summary>
    private const float StillSpeed = 8;

    // In units. What is nearer to its goal has arrived, and what moved less has not moved.
    private const float Arrived = 0.5f;
    private const float Unmoved = 0.001f;

    [Bound("content")] private Box? _scrolled;

    /// <summary>Units a second.</summary>
    private Vector2 _velocity;

    /// <summary>What is left of the way that the wheel asked for.</summary>
    private Vector2 _wheelToGo;

    /// <summary>Where the hand has pulled the content, without regard to its ends.</summary>
    private Vector2 _dragOffset;

    private Vector2 _lastOffset;
    private Pointer? _dragging;

    /// <summary>The content has moved, for whatever reason.</summary>
    public event Action? Scrolled;

    [Bound] public bool Horizontal { get; set; }

    [Bound] public bool Vertical { get; set; } = true;

    /// <summary>Whether the content coasts on after a drag.</summary>
    [Bound] public bool Inertia { get; set; } = true;

    /// <summary>Whether a drag can pull the content a little beyond its ends.</summary>
    [Bound] public bool Elastic { get; set; } = true;

    [Bound]
    public ScrollBar? HorizontalBar
    {
        get;
        set
        {
            field = value;
            value?.View = this;
        }
    }

    [Bound]
    public ScrollBar? VerticalBar
    {
        get;
        set
        {
            field = value;
            value?.View = this;
        }
    }

    /// <summary>What moves. Without a binding, the first child that is no scroll bar.</summary>
    public Box Content
    {
        get
        {
            _scrolled ??= FindContent();
            _scrolled.PinToTopLeft();
            _scrolled.HasEndlessRoom = Horizontal;
            return _scrolled;
        }
    }

    /// <summary>How far the content has moved from its start, to the left and upwards. Setting it stops all motion.</summary>
    public Vector2 Offset
    {
        get
        {
            var content = Content.Rect;
            var view = Box.Rect;
            var position = Content.SceneObject.LocalPosition;
            return new Vector2(view.X - content.X - position.X, content.Top + position.Y - view.Top) * Axes;
        }
        set
        {
            StopCoasting();
            MoveTo(Vector2.Clamp(value, Vector2.Zero, Range));
        }
    }

    /// <summary>How much larger the content is than the view, along the axes that scroll.</summary>
    public Vector2 Range => Vector2.Max(Vector2.Zero, Content.Size - Box.Size) * Axes;

    /// <summary>0 at the left end, 1 at the right. Content that fits is at its start.</summary>
    public float HorizontalPosition
    {
        get => Range.X is > 0 and var range ? Offset.X / range : 0;
        set => Offset = Offset with { X = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1) * Range.X };
    }

    /// <summary>1 at the top, 0 at the lower end.</summary>
    public float VerticalPosition
    {
        get => Range.Y is > 0 and var range ? 1 - Offset.Y / range : 1;
        set => Offset = Offset with { Y = float.IsNaN(value) ? 0 : (1 - Math.Clamp(value, 0, 1)) * Range.Y };
    }

    public PointerEvent Handles => PointerEvent.Dragging | PointerEvent.Wheel;

    private Vector2 Axes => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    void IPointerHandler.OnPointer(PointerEvent kind, Pointer pointer)
    {
        switch (kind)
        {
            case PointerEvent.Wheel:
                TurnWheel(pointer.Wheel);
                break;
            case PointerEvent.DragBegin:
                StopCoasting();
                _dragging = pointer;
                _dragOffset = Offset;
                break;
            case PointerEvent.Drag when pointer == _dragging:
                Drag(pointer);
                break;
            case PointerEvent.DragEnd when pointer == _dragging:
                _dragging = null;
                break;
        }
    }

    protected override void OnDisable()
    {
        StopCoasting();
        _dragging = null;
    }

    protected internal override void OnLateUpdate()
    {
        var seconds = Time.UnscaledDelta;
        var offset = Offset;
        var range = Range;
        if (Input.PressInThisFrame.Over?.IsInside(SceneObject) == true) StopCoasting();

        if (_dragging is null)
        {
            offset = Coast(offset, range, seconds);
        }
        else if (Inertia && seconds > 0)
        {
            var speedOfHand = (offset - _lastOffset) / seconds;
            _velocity = Vector2.Lerp(_velocity, speedOfHand, Share(SpeedFollowsHand, seconds));
        }

        HorizontalBar?.Show(offset.X, range.X, Box.LaidOutRect.Width);
        VerticalBar?.Show(offset.Y, range.Y, Box.LaidOutRect.Height);
        if (Vector2.Distance(offset, _lastOffset) < Unmoved) return;

        _lastOffset = offset;
        Scrolled?.Invoke();
    }

    private protected virtual Box FindContent() =>
        (SceneObject.Children.FirstOrDefault(child => child.Get<ScrollBar>() is null)
            ?? new SceneObject("Content", SceneObject)).GetOrAdd<Box>();

    /// <summary>The part of a way that is covered in a frame, when each second leaves e to the minus rate of it.</summary>
    private static float Share(float rate, float seconds) => 1 - MathF.Exp(-rate * seconds);

    private void TurnWheel(Vector2 notches)
    {
        if (!Vertical) notches = new Vector2(notches.X + notches.Y, 0);

        var goal = Vector2.Clamp(Offset + _wheelToGo - notches * WheelStep, Vector2.Zero, Range);
        _wheelToGo = goal - Offset;
        _velocity = Vector2.Zero;
    }

    private void Drag(Pointer pointer)
    {
        if (!Box.TryToLocal(pointer.Position, out var to)) return;
        if (!Box.TryToLocal(pointer.Position - pointer.Delta, out var from)) return;

        _dragOffset += new Vector2(from.X - to.X, to.Y - from.Y) * Axes;
        var inside = Vector2.Clamp(_dragOffset, Vector2.Zero, Range);
        MoveTo(Elastic ? Vector2.Lerp(inside, _dragOffset, OverstretchShare) : inside);
    }

    /// <summary>What wheel, speed and the spring at the ends make of the offset in a frame without a hand on it.</summary>
    private Vector2 Coast(Vector2 from, Vector2 range, float seconds)
    {
        var turned = _wheelToGo.Length() < Arrived ? _wheelToGo : _wheelToGo * Share(Spring, seconds);
        _wheelToGo -= turned;
        var offset = from + turned + _velocity * seconds;
        var inside = Vector2.Clamp(offset, Vector2.Zero, range);
        var beyond = Vector2.Distance(offset, inside);

        _velocity *= 1 - Share(beyond > 0 ? FrictionBeyondEnds : Friction, seconds);
        if (_velocity.Length() < StillSpeed) _velocity = Vector2.Zero;

        offset = Elastic && beyond > Arrived ? Vector2.Lerp(offset, inside, Share(Spring, seconds)) : inside;
        if (Vector2.Distance(offset, from) > Unmoved) MoveTo(offset);
        return offset;
    }

    private void StopCoasting()
    {
        _velocity = Vector2.Zero;
        _wheelToGo = Vector2.Zero;
    }

    private void MoveTo(Vector2 offset) => Content.AnchoredPosition += (offset - Offset) * new Vector2(-1, 1);
}
