namespace LanternDrift.Engine;

/// <summary>The way in which a scroll bar's value grows from 0 to 1.</summary>
public enum BarDirection { BottomToTop, TopToBottom, LeftToRight, RightToLeft }

/// <summary>Shows which part of a scroll view is in sight, and moves it. It fades out while there is nothing to scroll.</summary>
[Tag("scrollbar"), Needs(typeof(WidgetGroup))]
public sealed class ScrollBar : Control
{
    // In units.
    private const float ShortestThumb = 48;
    private const float LeastRange = 0.5f;

    /// <summary>Of the bar's length.</summary>
    private float _thumbShare = 1;

    /// <summary>Where the player holds the thumb: the same share, from the thumb's start.</summary>
    private float _grip;

    [Bound] public BarDirection Direction { get; set; }

    /// <summary>Its anchors are set along the bar.</summary>
    [Bound] public Box? Thumb { get; set; }

    /// <summary>Where the view stands, from 0 to 1 in the bar's direction.</summary>
    public float Value
    {
        get => IsReversed ? 1 - FromStart : FromStart;
        set => FromStart = IsReversed ? 1 - value : value;
    }

    public override PointerEvent Handles => base.Handles | PointerEvent.Dragging;

    internal ScrollView? View { get; set; }

    private bool IsReversed => Direction is BarDirection.BottomToTop or BarDirection.RightToLeft;

    private bool IsUpright => Direction is BarDirection.BottomToTop or BarDirection.TopToBottom;

    /// <summary>0 at the top or the left.</summary>
    private float FromStart
    {
        get => (IsUpright ? 1 - View?.VerticalPosition : View?.HorizontalPosition) ?? 0;
        set
        {
            if (IsUpright) View?.VerticalPosition = 1 - value;
            else View?.HorizontalPosition = value;
        }
    }

    /// <param name="offset">How far the view has moved along the bar.</param>
    /// <param name="range">How far it can move.</param>
    internal void Show(float offset, float range, float viewLength)
    {
        var isNeeded = range > LeastRange;
        var group = SceneObject.Get<WidgetGroup>()!;
        group.Alpha = isNeeded ? 1 : 0;
        group.BlocksPointer = isNeeded;
        if (!isNeeded || Thumb is null) return;

        var visibleShare = viewLength / (viewLength + range);
        _thumbShare = Math.Min(1, Math.Max(visibleShare, ShortestThumb / viewLength));
        var start = Math.Clamp(offset / range, 0, 1) * (1 - _thumbShare);
        var end = start + _thumbShare;
        if (IsUpright) Thumb.SetAnchors(Thumb.AnchorMin with { Y = 1 - end }, Thumb.AnchorMax with { Y = 1 - start });
        else Thumb.SetAnchors(Thumb.AnchorMin with { X = start }, Thumb.AnchorMax with { X = end });
    }

    private protected override void Operate(PointerEvent kind, Pointer pointer)
    {
        if (kind is not (PointerEvent.Press or PointerEvent.Drag)) return;
        if (!Box.TryToLocal(pointer.Position, out var local)) return;

        var rect = Box.Rect;
        var at = IsUpright ? (rect.Top - local.Y) / rect.Height : (local.X - rect.X) / rect.Width;
        if (kind == PointerEvent.Press)
        {
            // A press beside the thumb brings its middle there.
            pointer.DragsAtOnce = true;
            _grip = at - FromStart * (1 - _thumbShare);
            if (_grip < 0 || _grip > _thumbShare) _grip = _thumbShare / 2;
        }

        FromStart = (at - _grip) / (1 - _thumbShare);
    }
}
