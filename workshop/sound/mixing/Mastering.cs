namespace LanternDrift.Workshop;

/// <summary>The last touch: brings sounds to a common loudness, so that the game can play them as they are.</summary>
public static class Mastering
{
    /// <summary>Samples to either side of a peak in which it is held: 5 ms, too slow to be heard as crackle.</summary>
    private const int Reach = 220;

    /// <summary>Brings a loop or a sound that ends in silence to the wanted loudness, its peaks under a ceiling.</summary>
    /// <param name="ceiling">In decibels; 0 is the loudest sample that a file can hold.</param>
    public static void Finish(float[][] sound, Func<float[][], double> measure, double wanted, double ceiling)
    {
        foreach (var channel in sound)
            RemoveRumble(channel);

        // Holding the peaks costs loudness, so ask again.
        for (var round = 0; round < 4; round++)
        {
            Scale(sound, Acoustics.Gain(wanted - measure(sound)));
            HoldPeaks(sound, Acoustics.Gain(ceiling));
        }
    }

    /// <summary>The loudest sample, in decibels.</summary>
    public static double Peak(float[][] sound) => 20 * Math.Log10(sound.Max(channel => channel.Max(Math.Abs)) + 1e-9);

    /// <summary>Lifts everything above 1.5 kHz by some decibels.</summary>
    public static void AddAir(float[] loop, double decibels)
    {
        var more = Acoustics.Gain(decibels) - 1;
        var below = new LowPass(0.19, start: loop[^1]);
        for (var i = 0; i < loop.Length; i++)
            loop[i] += (float)(more * (loop[i] - below.Pass(loop[i])));
    }

    /// <summary>Takes out what lies below 32 hertz. Nobody hears it, but it would raise the peaks.</summary>
    private static void RemoveRumble(float[] channel)
    {
        var filter = new Biquad(0.9967811, -1.9935622, 0.9967811, -1.9935519, 0.9935728);

        // The first round only fills the filter's memory with the loop's end.
        foreach (var sample in channel)
            filter.Pass(sample);

        for (var i = 0; i < channel.Length; i++)
            channel[i] = (float)filter.Pass(channel[i]);
    }

    private static void Scale(float[][] sound, double gain)
    {
        foreach (var channel in sound)
        {
            for (var i = 0; i < channel.Length; i++)
                channel[i] *= (float)gain;
        }
    }

    /// <summary>Turns the sound down around each peak that is too loud, and slowly up again: a limiter.</summary>
    private static void HoldPeaks(float[][] sound, double ceiling)
    {
        var gains = GainsUnder(ceiling, sound);
        if (gains.Min() >= 1) return;

        gains = Average(Widen(gains));
        foreach (var channel in sound)
        {
            for (var i = 0; i < channel.Length; i++)
                channel[i] *= (float)gains[i];
        }
    }

    /// <summary>What each sample must be multiplied with to stay under the ceiling.</summary>
    private static double[] GainsUnder(double ceiling, float[][] sound)
    {
        var gains = new double[sound[0].Length];
        for (var i = 0; i < gains.Length; i++)
        {
            var peak = sound.Max(channel => Math.Abs(channel[i]));
            gains[i] = Math.Min(1, ceiling / (peak + 1e-9));
        }

        return gains;
    }

    /// <summary>Gives each gain below 1 to all samples in its reach. The lowest holds.</summary>
    private static double[] Widen(double[] gains)
    {
        var wide = new double[gains.Length];
        Array.Fill(wide, 1);
        for (var i = 0; i < gains.Length; i++)
        {
            if (gains[i] >= 1) continue;

            for (var near = i - Reach; near <= i + Reach; near++)
            {
                var at = Wrap(near, gains.Length);
                wide[at] = Math.Min(wide[at], gains[i]);
            }
        }

        return wide;
    }

    /// <summary>Makes slopes of the steps: each gain becomes the average of all in its reach.</summary>
    private static double[] Average(double[] gains)
    {
        var averages = new double[gains.Length];
        double sum = 0;
        for (var near = -Reach; near <= Reach; near++)
            sum += gains[Wrap(near, gains.Length)];

        for (var i = 0; i < gains.Length; i++)
        {
            averages[i] = sum / (2 * Reach + 1);
            sum += gains[Wrap(i + Reach + 1, gains.Length)] - gains[Wrap(i - Reach, gains.Length)];
        }

        return averages;
    }

    /// <summary>A loop goes on at its other end.</summary>
    private static int Wrap(int at, int length) => (at % length + length) % length;
}
