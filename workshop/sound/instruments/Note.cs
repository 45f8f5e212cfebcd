namespace LanternDrift.Workshop;

/// <summary>One note to play.</summary>
/// <param name="Loudness">From 0 to 1.</param>
/// <param name="Chance">Gives the note small differences, the same in every run.</param>
public sealed record Note(double Hertz, double Seconds, double Loudness, Random Chance);
