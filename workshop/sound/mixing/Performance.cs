namespace LanternDrift.Workshop;

/// <summary>Plays a score the way people do, and closes it to a loop.</summary>
public static class Performance
{
    public static float[][] Of(Score score)
    {
        int length = (int)Math.Round(score.Seconds * Instrument.Rate);
        float[][][] played = [.. score.Players.AsParallel().AsOrdered().Select(player => Play(score, player, length))];
        float[] left = new float[length];
        float[] right = new float[length];
        float[] roomLeft = new float[length];
        float[] roomRight = new float[length];
        for (int p = 0; p < played.Length; p++)
            for (int i = 0; i < length; i++)
            {
                double room = score.Players[p].Room;
                left[i] += played[p][0][i];
                right[i] += played[p][1][i];
                roomLeft[i] += (float)(room * played[p][0][i]);
                roomRight[i] += (float)(room * played[p][1][i]);
            }
        new Room(score.RoomSeconds).Answer(roomLeft, roomRight, left, right);
        Mastering.AddAir(left, score.Air);
        Mastering.AddAir(right, score.Air);
        int start = QuietStart(left, right);
        return [[.. left[start..], .. left[..start]], [.. right[start..], .. right[..start]]];
    }

    /// <summary>
    /// The end rings on in the beginning, which would click when the loop starts from silence.
    /// So the file starts just before the first beat, where the wave passes nearest to zero.
    /// </summary>
    private static int QuietStart(float[] left, float[] right) =>
        Enumerable.Range(left.Length - 1800, 1000).MinBy(i => Math.Abs(left[i]) + Math.Abs(right[i]));

    private static float[][] Play(Score score, Player player, int length)
    {
        var left = new float[length];
        var right = new float[length];
        int seed = Seed(score.Name + player.Name);
        int last = 0;
        double drift = 0;
        foreach (Written note in score.Notes.Where(note => note.Player == player))
        {
            var chance = new Random(seed + ++last * 7919);
            // People don't miss the beat by dice: they run ahead a while, then lie back.
            drift = 0.7 * drift + 1.7 * (chance.NextDouble() + chance.NextDouble() - 1);
            double late = player.Loose * drift + player.Strum * note.Nth - (note.Grace ? 85 : 0);
            double start = score.SecondsAt(note.At) + late / 1000;
            double seconds = note.Grace ? 0.1 : (score.SecondsAt(note.At + note.Length) - score.SecondsAt(note.At)) * player.Hold;
            float[] sound =
                player.Instrument.Play(new Note(Pitch.Hertz(note.Key), seconds, Loudness(score, note, chance), chance));

            double pan = Math.Clamp(player.Pan + player.Wide * (note.Key - 64) / 24.0, -1, 1);
            double gain = player.Level * Math.Pow(10, score.SectionAt(note.At).Louder / 20);
            float toLeft = (float)(gain * Math.Cos((pan + 1) * Math.PI / 4));
            float toRight = (float)(gain * Math.Sin((pan + 1) * Math.PI / 4));
            // What rings past the end goes on in the beginning: there is no seam.
            int at = (int)(((long)Math.Round(start * Instrument.Rate) + length) % length);
            foreach (float sample in sound)
            {
                left[at] += toLeft * sample;
                right[at] += toRight * sample;
                if (++at == length)
                    at = 0;
            }
        }
        return [left, right];
    }

    private static double Loudness(Score score, Written note, Random chance)
    {
        double inBar = note.At - Math.Floor(note.At + 1e-6);
        double inPhrase = note.At / score.Phrase - Math.Floor(note.At / score.Phrase);
        double loudness = 0.62 + 0.16 * Math.Sin(Math.PI * inPhrase) + 0.1 * (chance.NextDouble() - 0.5);
        loudness += inBar < 1e-6 ? 0.07 : Math.Abs(inBar - 0.5) < 1e-6 ? 0.03 : -0.03;
        return Math.Clamp(loudness * note.Accent, 0.05, 1);
    }

    /// <summary>string.GetHashCode changes from run to run.</summary>
    public static int Seed(string text) => text.Aggregate(17, (seed, letter) => unchecked(seed * 31 + letter) & 0xFFFFFF);
}
