namespace LanternDrift.Workshop;

/// <summary>A small wooden hall: first echoes from the walls, then eight crossing paths that fade together.</summary>
public sealed class Room
{
    private static readonly int[] Paths = [1433, 1601, 1867, 2053, 2251, 2399, 2647, 2909];
    private static readonly (int Delay, double Gain)[] LeftWalls = [(397, 0.5), (883, 0.36), (1367, 0.27), (2011, 0.2)];
    private static readonly (int Delay, double Gain)[] RightWalls = [(467, 0.5), (787, 0.36), (1511, 0.27), (1873, 0.2)];

    private readonly double[][] _lines = [.. Paths.Select(length => new double[length])];
    private readonly double[] _keep;
    private readonly double[] _dark = new double[8];
    private readonly double[] _out = new double[8];
    private readonly double[] _pastLeft = new double[4096];
    private readonly double[] _pastRight = new double[4096];
    private readonly double[][] _smear = [new double[142], new double[379], new double[107], new double[277]];
    private double _boomLeft;
    private double _boomRight;
    private int _time;

    public Room(double seconds) =>
        _keep = [.. Paths.Select(length => Math.Pow(10, -3.0 * length / (seconds * Instrument.Rate)))];

    /// <summary>Adds the hall's answer to a loop. It goes round twice, so that the end already rings in the beginning.</summary>
    public void Answer(float[] left, float[] right, float[] toLeft, float[] toRight)
    {
        for (int round = 0; round < 2; round++)
            for (int i = 0; i < left.Length; i++)
            {
                (double l, double r) = Pass(left[i], right[i]);
                if (round == 0)
                    continue;
                toLeft[i] += (float)l;
                toRight[i] += (float)r;
            }
    }

    private (double Left, double Right) Pass(double left, double right)
    {
        // Low notes stay dry; in a hall of this size they would only hum.
        _boomLeft += 0.034 * (left - _boomLeft);
        _boomRight += 0.034 * (right - _boomRight);
        int now = _time & 4095;
        _pastLeft[now] = left -= _boomLeft;
        _pastRight[now] = right -= _boomRight;
        double wallsLeft = 0;
        double wallsRight = 0;
        foreach ((int delay, double gain) in LeftWalls)
            wallsLeft += gain * _pastLeft[(_time - delay) & 4095];
        foreach ((int delay, double gain) in RightWalls)
            wallsRight += gain * _pastRight[(_time - delay) & 4095];

        double inLeft = Smear(_smear[1], Smear(_smear[0], _pastLeft[(_time - 800) & 4095]));
        double inRight = Smear(_smear[3], Smear(_smear[2], _pastRight[(_time - 800) & 4095]));
        double sum = 0;
        for (int i = 0; i < 8; i++)
        {
            double old = _lines[i][_time % Paths[i]];
            _dark[i] += 0.62 * (old - _dark[i]); // wood swallows the high notes first
            _out[i] = _dark[i] * _keep[i];
            sum += _out[i];
        }
        for (int i = 0; i < 8; i++)
            _lines[i][_time % Paths[i]] = _out[i] - sum / 4 + (i % 2 == 0 ? inLeft : inRight) * 0.5;
        _time++;
        double tailLeft = _out[0] - _out[2] + _out[4] - _out[6];
        double tailRight = _out[1] - _out[3] + _out[5] - _out[7];
        return (0.6 * wallsLeft + 0.95 * tailLeft, 0.6 * wallsRight + 0.95 * tailRight);
    }

    private double Smear(double[] line, double sample)
    {
        int at = _time % line.Length;
        double old = line[at];
        double kept = sample + 0.6 * old;
        line[at] = kept;
        return old - 0.6 * kept;
    }
}
