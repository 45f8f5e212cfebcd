namespace LanternDrift.Engine;

/// <summary>A value from 0 to 1, shown by a fill that grows to the right and a knob at its end.</summary>
[Tag("slider")]
public class Slider : Control
{
    [Bound("value")] private float _value;
    private float _shown;
    private float _speed;

    /// <summary>Only for a real change.</summary>
    public event Action<float>? Changed;

    public float Value
    {
        get => _value;
        set
        {
            var before = _value;
            SetSilently(value);
            if (_value != before) Changed?.Invoke(_value);
        }
    }

    /// <summary>Takes the value's share of its parent.</summary>
    [Bound] public Box? FillBox { get; set; }

    /// <summary>Travels from its parent's left edge to its right one.</summary>
    [Bound] public Box? Knob { get; set; }

    /// <summary>The seconds in which what is shown catches up with the value.</summary>
    [Bound] public float Glide { get; set; }

    public override PointerEvent Handles => base.Handles | PointerEvent.Dragging;

    /// <summary>A ratio that is no number counts as 0.</summary>
    public void SetSilently(float value)
    {
        value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
        if (value != _value && Glide > 0) _speed = Math.Abs(value - _shown) / Glide;
        _value = value;
    }

    /// <summary>Shows the value at once, as for a bar that now stands for something else.</summary>
    public void SkipGlide() => Show(_value);

    protected override void OnEnable()
    {
        base.OnEnable();
        Show(_value);
    }

    protected internal override void OnLateUpdate()
    {
        base.OnLateUpdate();
        var step = IsFresh || _speed == 0 ? 1 : _speed * Time.UnscaledDelta;
        Show(Math.Clamp(_value, _shown - step, _shown + step));
    }

    private protected override void Operate(PointerEvent kind, Pointer pointer)
    {
        if (kind == PointerEvent.Release) Play(Sound);
        if (kind is not (PointerEvent.Press or PointerEvent.Drag)) return;

        pointer.DragsAtOnce = true;
        var track = (Knob ?? FillBox)?.SceneObject.Parent?.Get<Box>() ?? Box;
        if (track.TryToLocal(pointer.Position, out var local)) Value = (local.X - track.Rect.X) / track.Rect.Width;
    }

    private void Show(float share)
    {
        _shown = share;
        FillBox?.SetAnchors(FillBox.AnchorMin with { X = 0 }, FillBox.AnchorMax with { X = share });
        Knob?.SetAnchors(Knob.AnchorMin with { X = share }, Knob.AnchorMax with { X = share });
    }
}

/// <summary>A slider that only shows its value.</summary>
[Tag("bar")]
public sealed class Bar : Slider
{
    public override PointerEvent Handles => 0;
}
