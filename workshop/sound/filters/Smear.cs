namespace LanternDrift.Workshop;

/// <summary>Makes a quick row of echoes of each sample, and keeps the sound's colour: an all-pass filter.</summary>
/// <param name="samples">From one echo to the next.</param>
public sealed class Smear(int samples)
{
    /// <summary>What each echo has of the one before it.</summary>
    private const double Echo = 0.6;

    private readonly Delay _delay = new(samples);

    public double Pass(double sample)
    {
        var old = _delay.Oldest;
        var kept = sample + Echo * old;
        _delay.Add(kept);
        return old - Echo * kept;
    }
}
