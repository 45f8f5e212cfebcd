namespace LanternDrift.Workshop;

/// <summary>Measures loudness as ears weigh it (ITU-R BS.1770). All results are in LUFS.</summary>
public static class LoudnessMeter
{
    /// <summary>What is softer counts as silence.</summary>
    private const double Silence = -70;

    /// <summary>How far below a piece's middle loudness a moment may lie and still count.</summary>
    private const double QuietMoment = 10;

    /// <summary>Each block of time begins a quarter of its length after the one before.</summary>
    private const int Quarters = 4;

    /// <summary>Loudness of a whole piece: its quiet moments don't count.</summary>
    public static double OfPiece(float[][] sound)
    {
        double[] loud = [.. Powers(sound, seconds: 0.4).Where(power => Lufs(power) > Silence)];
        if (loud.Length == 0) return Silence;

        var gate = Lufs(loud.Average()) - QuietMoment;
        return Lufs(loud.Where(power => Lufs(power) > gate).Average());
    }

    /// <summary>Loudness of a short sound: its loudest fifth of a second, about what an ear sums up.</summary>
    public static double OfSound(float[][] sound) => Lufs(Powers(sound, seconds: 0.2).Max());

    /// <summary>Whether there is anything to hear. A setting of 0 can leave silence, or no numbers at all.</summary>
    public static bool IsAudible(float[][] sound) => OfSound(sound) > Silence;

    private static double Lufs(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    /// <summary>The mean power of each block of time, as ears weigh it.</summary>
    private static double[] Powers(float[][] sound, double seconds)
    {
        var step = (int)(seconds * Instrument.Rate / Quarters);
        var count = sound[0].Length / step + 1;
        var quarters = new double[count + Quarters - 1];
        foreach (var channel in sound)
        {
            // The standard's two filters: the head in the sound's way, and ears that are deaf to the lowest notes.
            var head = new Biquad(
                1.5308412300503478, -2.6509799951547297, 1.1690790799215869, -1.6636551132560204, 0.7125954280732254);
            var ear = new Biquad(1, -2, 1, -1.9891696736297957, 0.9891990357870394);
            for (var i = 0; i < channel.Length; i++)
            {
                var heard = ear.Pass(head.Pass(channel[i]));
                quarters[i / step + Quarters - 1] += heard * heard / (Quarters * step);
            }
        }

        return [.. Enumerable.Range(0, count).Select(first => quarters[first..(first + Quarters)].Sum())];
    }
}
