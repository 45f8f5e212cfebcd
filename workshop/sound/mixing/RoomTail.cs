namespace LanternDrift.Workshop;

/// <summary>The ringing of a hall: eight paths on which sound goes round, mixes and fades (a feedback delay network).</summary>
public sealed class RoomTail
{
    /// <summary>How much of the high notes each crossing leaves, from 0 to 1. More is stone, less is wood and cloth.</summary>
    private const double Hardness = 0.62;

    /// <summary>Samples that each path is long. They share no factor, so their echoes seldom fall together.</summary>
    private static readonly int[] _lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2647, 2909];

    private readonly Delay[] _paths = [.. _lengths.Select(length => new Delay(length))];
    private readonly LowPass[] _walls = [.. _lengths.Select(_ => new LowPass(Hardness))];
    private readonly double[] _kept;
    private readonly double[] _arrived = new double[_lengths.Length];

    public RoomTail(double seconds) =>
        _kept = [.. _lengths.Select(length => Acoustics.Fade(length, seconds * Instrument.Rate))];

    public (double Left, double Right) Pass(double left, double right)
    {
        double sum = 0;
        for (var i = 0; i < _paths.Length; i++)
        {
            _arrived[i] = _walls[i].Pass(_paths[i].Oldest) * _kept[i];
            sum += _arrived[i];
        }

        // Each path gets back its own sound less a share of all: so they mix, and nothing is lost or gained.
        var crossing = sum * 2 / _paths.Length;
        for (var i = 0; i < _paths.Length; i++)
        {
            var entering = i % 2 == 0 ? left : right;
            _paths[i].Add(_arrived[i] - crossing + entering * 0.5);
        }

        return (Heard(first: 0), Heard(first: 1));
    }

    /// <summary>Every second path, by turns with its sign reversed, so that the two sides differ.</summary>
    private double Heard(int first) =>
        _arrived[first] - _arrived[first + 2] + _arrived[first + 4] - _arrived[first + 6];
}
