namespace LanternDrift.Workshop;

/// <summary>One of the tones that a thing rings with. Together they tell the ear what it is made of.</summary>
/// <param name="Ratio">Its pitch as a multiple of the note's.</param>
/// <param name="Gain">How loud it is beside the others.</param>
/// <param name="Life">How long it rings, as a multiple of the instrument's "ring".</param>
public sealed record Partial(double Ratio, double Gain, double Life);
