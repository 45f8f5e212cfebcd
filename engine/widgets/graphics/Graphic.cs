namespace LanternDrift.Engine;

/// <summary>The way in which a partly filled graphic grows. The round ones begin at the top.</summary>
public enum FillDirection { Right, Left, Up, Down, Clockwise, Anticlockwise }

/// <summary>What a box shows; one to an object. While it is not enabled it is neither drawn nor hit.</summary>
public abstract class Graphic : Widget
{
    /// <summary>A shape's or a text's colour; an image is multiplied by it.</summary>
    [Bound] public Color Color { get; set; } = Color.White;

    /// <summary>The colours that take its place as the nearest control changes its state.</summary>
    [Bound("hover")] public Color? HoverColor { get; set; }

    [Bound("pressed")] public Color? PressedColor { get; set; }

    [Bound("chosen")] public Color? ChosenColor { get; set; }

    [Bound("disabled")] public Color? DisabledColor { get; set; }

    /// <summary>Whether pointers stop here.</summary>
    [Bound] public bool Touchable { get; set; } = true;

    /// <summary>Adds its light to what lies behind.</summary>
    [Bound] public bool Additive { get; set; }

    [Bound("amount")] public float FillAmount { get; set; } = 1;

    [Bound("sweep")] public FillDirection FillDirection { get; set; }

    /// <summary>The colour's opacity by itself.</summary>
    public float Alpha
    {
        get => Color.A;
        set => Color = Color with { A = value };
    }

    internal Shine? Shine { get; set; }

    internal int PlaceInLastFrame { get; set; }

    /// <summary>Whether it may paint outside its box.</summary>
    internal virtual bool MayOverflow => false;

    internal int EffectsFingerprint => HashCode.Combine(Additive, FillAmount, FillDirection, Shine?.Fingerprint ?? 0);

    internal Color ColorUnder(Control? control)
    {
        if (control is null) return Color;
        var color = control.State.Blend(Color, HoverColor, PressedColor, ChosenColor, DisabledColor);
        return control.Tints && control.TargetGraphic == this ? color * control.State.Tint : color;
    }

    /// <summary>Gets ready to paint, and gives a number that changes with whatever the stroke itself doesn't tell.</summary>
    /// <returns>Null when there is nothing to paint.</returns>
    internal abstract int? Prepare(ref Stroke stroke, RasterCache rasters);

    internal abstract void Paint(Brush brush, in Stroke stroke);
}

/// <summary>Shows nothing, but is hit like any other graphic.</summary>
[Tag("touch")]
public class TouchArea : Graphic
{
    internal override int? Prepare(ref Stroke stroke, RasterCache rasters) => null;

    internal override void Paint(Brush brush, in Stroke stroke) { }
}
