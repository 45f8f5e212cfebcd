namespace LanternDrift.Workshop;

/// <summary>One side of a hall: the walls that answer first, and what goes on from there into the hall.</summary>
public sealed class RoomSide(Echo[] echoes, Smear first, Smear second)
{
    /// <summary>Keeps out what lies below some 240 hertz: it would only hum in so small a hall. More leaves it thinner.</summary>
    private const double LowCut = 0.034;

    /// <summary>Samples until the tail begins, some 18 ms. More keeps the notes clear of it.</summary>
    private const int TailBegins = 800;

    private readonly (Delay Wall, double Gain)[] _walls = [.. echoes.Select(echo => (new Delay(echo.Samples), echo.Gain))];
    private readonly LowPass _low = new(LowCut);
    private readonly Delay _beforeTail = new(TailBegins);

    /// <summary>What goes into the hall's tail, blurred so that nobody hears single echoes in it.</summary>
    public double Onward { get; private set; }

    /// <summary>Takes in a sample and gives the echoes of earlier ones.</summary>
    public double Pass(double sample)
    {
        var entering = sample - _low.Pass(sample);
        Onward = second.Pass(first.Pass(_beforeTail.Pass(entering)));
        return _walls.Sum(wall => wall.Gain * wall.Wall.Pass(entering));
    }
}
