namespace LanternDrift.Client;

/// <summary>An invisible target for the pointer.</summary>
public sealed class ImageEmpty : TouchArea;
