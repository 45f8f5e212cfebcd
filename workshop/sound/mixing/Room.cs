namespace LanternDrift.Workshop;

/// <summary>A small wooden hall: first the echoes of its walls, then a tail that rings on.</summary>
/// <param name="seconds">How long it rings, until the sound has faded by 60 dB.</param>
public sealed class Room(double seconds)
{
    /// <summary>How loud the first echoes are. More brings the walls nearer.</summary>
    private const double WallsGain = 0.6;

    /// <summary>How loud the tail is. More makes the hall larger.</summary>
    private const double TailGain = 0.95;

    // More samples move the walls away and make the hall larger. Both sides differ, or all would come from the middle.
    private static readonly Echo[] _leftWalls = [new(397, 0.5), new(883, 0.36), new(1367, 0.27), new(2011, 0.2)];
    private static readonly Echo[] _rightWalls = [new(467, 0.5), new(787, 0.36), new(1511, 0.27), new(1873, 0.2)];

    private readonly RoomSide _left = new(_leftWalls, new Smear(142), new Smear(379));
    private readonly RoomSide _right = new(_rightWalls, new Smear(107), new Smear(277));
    private readonly RoomTail _tail = new(seconds);

    /// <summary>Adds the hall's answer to a loop. It goes round twice, so that the end already rings in the beginning.</summary>
    public void AddAnswer(float[][] sent, float[][] to)
    {
        var length = sent[0].Length;
        for (var i = 0; i < length; i++)
            Pass(sent[0][i], sent[1][i]);

        for (var i = 0; i < length; i++)
        {
            var (left, right) = Pass(sent[0][i], sent[1][i]);
            to[0][i] += (float)left;
            to[1][i] += (float)right;
        }
    }

    private (double Left, double Right) Pass(double left, double right)
    {
        var wallsLeft = _left.Pass(left);
        var wallsRight = _right.Pass(right);
        var (tailLeft, tailRight) = _tail.Pass(_left.Onward, _right.Onward);
        return (WallsGain * wallsLeft + TailGain * tailLeft, WallsGain * wallsRight + TailGain * tailRight);
    }
}
