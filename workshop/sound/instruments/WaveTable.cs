namespace LanternDrift.Workshop;

/// <summary>One turn of a tone with its overtones, reckoned once and then read at any speed.</summary>
public sealed class WaveTable
{
    /// <summary>Steps in a turn.</summary>
    public const int Length = 4096;

    private const int MostOvertones = 60;

    // In hertz: overtones grow softer around the first, and end at the second. More is sharper.
    private const double Softening = 3800;
    private const double HighestOvertone = 11000;

    private readonly float[] _steps = new float[Length + 1];

    /// <param name="slope">How steeply the overtones fall. More is duller.</param>
    public WaveTable(double hertz, double slope)
    {
        for (var nth = 1; nth * hertz < HighestOvertone && nth < MostOvertones; nth++)
        {
            var gain = Math.Pow(nth, -slope) / (1 + Math.Pow(nth * hertz / Softening, 2));
            for (var i = 0; i <= Length; i++)
                _steps[i] += (float)(gain * Math.Sin(2 * Math.PI * nth * i / Length + Start(nth)));
        }

        var peak = _steps.Max(Math.Abs);
        for (var i = 0; i <= Length; i++)
            _steps[i] /= peak;
    }

    /// <param name="at">Steps from the turn's start, from 0 to less than its length.</param>
    public double At(double at)
    {
        var step = (int)at;
        return _steps[step] + (at - step) * (_steps[step + 1] - _steps[step]);
    }

    /// <summary>Lets each overtone start at another place of its wave. Together they would make one sharp peak.</summary>
    private static double Start(int nth) => nth * nth * 0.7;
}
