namespace LanternDrift.Workshop;

/// <summary>Gives back each sample so many samples later.</summary>
public sealed class Delay(int samples)
{
    private readonly double[] _line = new double[samples];
    private int _at;

    /// <summary>What comes out next.</summary>
    public double Oldest => _line[_at];

    public void Add(double sample)
    {
        _line[_at] = sample;
        _at = (_at + 1) % _line.Length;
    }

    public double Pass(double sample)
    {
        var oldest = Oldest;
        Add(sample);
        return oldest;
    }
}
