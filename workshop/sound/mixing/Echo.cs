namespace LanternDrift.Workshop;

/// <summary>How a wall answers.</summary>
/// <param name="Samples">How long the sound takes there and back. 129 are a metre of way.</param>
public sealed record Echo(int Samples, double Gain);
