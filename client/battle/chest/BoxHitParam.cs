namespace LanternDrift.Client;

/// <summary>Where an arrow is to stop: a sector, and its edges once the wheel is at rest. All zero is anywhere.</summary>
public readonly record struct BoxHitParam(int Index, float StartAngle, float EndAngle);
