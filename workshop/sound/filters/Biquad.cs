namespace LanternDrift.Workshop;

/// <summary>The usual second-order filter. Its coefficients say what it does: b weigh what came in, a what went out.</summary>
public sealed class Biquad(double b0, double b1, double b2, double a1, double a2)
{
    private double _lastIn;
    private double _olderIn;
    private double _lastOut;
    private double _olderOut;

    public double Pass(double sample)
    {
        var passed = b0 * sample + b1 * _lastIn + b2 * _olderIn - a1 * _lastOut - a2 * _olderOut;
        _olderIn = _lastIn;
        _lastIn = sample;
        _olderOut = _lastOut;
        _lastOut = passed;
        return passed;
    }
}
