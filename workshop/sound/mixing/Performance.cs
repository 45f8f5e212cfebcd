namespace LanternDrift.Workshop;

/// <summary>Brings all players of a score together in one room, and closes the piece to a loop.</summary>
public static class Performance
{
    // In samples before the first beat, 41 to 18 ms: where the file may start.
    private const int EarliestStart = 1800;
    private const int LatestStart = 800;

    /// <summary>Two channels, left and right.</summary>
    public static float[][] Of(Score score)
    {
        var length = (int)Math.Round(score.Seconds * Instrument.Rate);
        var parts = score.Players.AsParallel().AsOrdered().Select(player => PartOf(player, score, length)).ToArray();
        var piece = Silence(length);
        var sentToRoom = Silence(length);
        foreach (var (player, part) in score.Players.Zip(parts))
        {
            Add(part, gain: 1, piece);
            Add(part, player.Room, sentToRoom);
        }

        new Room(score.RoomSeconds).AddAnswer(sentToRoom, piece);
        foreach (var channel in piece)
            Mastering.AddAir(channel, score.Air);

        var start = QuietStart(piece);
        return [.. piece.Select(channel => (float[])[.. channel[start..], .. channel[..start]])];
    }

    private static float[][] PartOf(Player player, Score score, int length)
    {
        var part = Silence(length);
        new Musician(score, player).Play(part);
        return part;
    }

    private static float[][] Silence(int length) => [new float[length], new float[length]];

    private static void Add(float[][] part, double gain, float[][] to)
    {
        for (var channel = 0; channel < to.Length; channel++)
        {
            for (var i = 0; i < to[channel].Length; i++)
                to[channel][i] += (float)(gain * part[channel][i]);
        }
    }

    /// <summary>
    /// The end rings on in the beginning, which would click when the loop starts from silence.
    /// So the file starts just before the first beat, where the wave passes nearest to zero.
    /// </summary>
    private static int QuietStart(float[][] piece) =>
        Enumerable.Range(piece[0].Length - EarliestStart, EarliestStart - LatestStart)
            .MinBy(i => Math.Abs(piece[0][i]) + Math.Abs(piece[1][i]));
}
