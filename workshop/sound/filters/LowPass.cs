namespace LanternDrift.Workshop;

/// <summary>Follows a sound slowly, so that low notes come through and high ones don't.</summary>
/// <param name="follows">
/// The share of the way to the next sample that it goes: 0.034 lets through what lies below 240 hertz, 0.19 below 1500.
/// </param>
public sealed class LowPass(double follows, double start = 0)
{
    private double _now = start;

    public double Pass(double sample)
    {
        _now += follows * (sample - _now);
        return _now;
    }
}
