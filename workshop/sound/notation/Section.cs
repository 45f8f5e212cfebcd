namespace LanternDrift.Workshop;

/// <param name="Start">Its first bar, from 0.</param>
/// <param name="Louder">In decibels.</param>
public sealed record Section(string Name, int Start, int Bars, double Louder);
