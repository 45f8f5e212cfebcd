namespace LanternDrift.Engine;

/// <summary>A band of light across the graphic on its object, within that graphic's own outline.</summary>
public sealed class Shine : Component
{
    /// <summary>From 0, just before the graphic, to 1, just behind it.</summary>
    [Bound("shine")] public float Position { get; set; }

    /// <summary>As a share of the way.</summary>
    [Bound("shine-width")] public float Width { get; set; } = 0.2f;

    [Bound("shine-color")] public Color Color { get; set; } = Color.White;

    /// <summary>The direction in which the band travels, in degrees anticlockwise from the right.</summary>
    [Bound("shine-angle")] public float Angle { get; set; }

    internal bool IsVisible => Position is > 0 and < 1 && Width > 0;

    internal int Fingerprint => IsVisible ? HashCode.Combine(Position, Width, Color, Angle) : 0;

    protected override void OnEnable() => SceneObject.Get<Graphic>()?.Shine = this;

    protected override void OnDisable() => SceneObject.Get<Graphic>()?.Shine = null;
}
