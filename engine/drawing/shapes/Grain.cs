namespace LanternDrift.Engine.Drawing;

/// <summary>A value that wanders over a plane, from its least to so much more.</summary>
/// <param name="Frequency">How many times it changes within a length of 1.</param>
internal readonly record struct Grain(float Frequency, float Least = 0, float Span = 1)
{
    /// <summary>Means nothing. It only keeps two grains from rising and falling together.</summary>
    public Vector2 Shift { get; init; }

    public float At(Vector2 point) => Least + Span * Noise.At(point.X * Frequency + Shift.X, point.Y * Frequency + Shift.Y);
}
