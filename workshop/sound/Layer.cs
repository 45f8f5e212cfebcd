namespace LanternDrift.Workshop;

/// <summary>One note in a sound.</summary>
/// <param name="At">Seconds from the sound's start.</param>
/// <param name="Loudness">From 0 to 1.</param>
public sealed record Layer(double At, Instrument Instrument, double Hertz, double Seconds, double Loudness);
