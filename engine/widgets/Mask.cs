namespace LanternDrift.Engine;

/// <summary>What lies below this object shows, and is hit, only inside its box.</summary>
[Implied]
public sealed class Mask : Widget
{
    [Bound("clip")] public float Radius { get; set; }
}
