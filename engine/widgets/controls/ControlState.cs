namespace LanternDrift.Engine;

/// <summary>How far a control has gone into each of its states, from 0 to 1. "On" is chosen, focused or open.</summary>
internal readonly record struct ControlState(float Hover, float Pressed, float On, float Disabled)
{
    private const float HoverSeconds = 0.1f;
    private const float PressSeconds = 0.08f;
    private const float ReleaseSeconds = 0.12f;

    private static readonly Color _restTint = Grey(0.93f);
    private static readonly Color _pressedTint = Grey(0.75f);
    private static readonly Color _disabledTint = Grey(0.5f);

    /// <summary>The look of the states for a picture that has no colours of its own for them.</summary>
    public Color Tint => Blend(_restTint, hover: Color.White, _pressedTint, chosen: null, _disabledTint);

    public ControlState Towards(ControlState target, float seconds) => new(
        Move(Hover, target.Hover, seconds / HoverSeconds),
        Move(Pressed, target.Pressed, seconds / (target.Pressed > 0 ? PressSeconds : ReleaseSeconds)),
        Move(On, target.On, seconds / ReleaseSeconds),
        Move(Disabled, target.Disabled, seconds / ReleaseSeconds));

    public float Share(ShownWhen when) => when switch
    {
        ShownWhen.On => On,
        ShownWhen.Off => 1 - On,
        ShownWhen.Hover => Hover,
        ShownWhen.Pressed => Pressed,
        ShownWhen.Enabled => 1 - Disabled,
        ShownWhen.Disabled => Disabled,
        _ => 1,
    };

    /// <summary>A later state holds over an earlier one: a chosen tab stays as it is under the pointer.</summary>
    public Color Blend(Color rest, Color? hover, Color? pressed, Color? chosen, Color? disabled)
    {
        var color = Mix(rest, hover, Hover);
        color = Mix(color, pressed, Pressed);
        color = Mix(color, chosen, On);
        return Mix(color, disabled, Disabled);
    }

    private static Color Grey(float brightness) => new(brightness, brightness, brightness);

    private static float Move(float from, float to, float step) => Math.Clamp(to, from - step, from + step);

    private static Color Mix(Color start, Color? end, float share)
    {
        if (end is not { } target || share == 0) return start;

        // A colour that can't be seen has no hue to give, or a fade from nothing would pass through grey.
        if (start.A == 0) start = target with { A = 0 };
        if (target.A == 0) target = start with { A = 0 };
        return Color.Lerp(start, target, share);
    }
}
