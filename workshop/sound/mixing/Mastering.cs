namespace LanternDrift.Workshop;

/// <summary>Measures loudness as ears weigh it (ITU-R BS.1770) and brings sounds to a common level.</summary>
public static class Mastering
{
    /// <summary>In LUFS. What is softer counts as silence.</summary>
    private const double Silence = -70;

    /// <summary>Loudness of a whole piece: its quiet moments don't count.</summary>
    public static double Integrated(float[][] sound)
    {
        double[] blocks = Blocks(sound, 0.4);
        double[] loud = [.. blocks.Where(power => Lufs(power) > Silence)];
        if (loud.Length == 0)
            return Silence;
        double gate = Lufs(loud.Average()) - 10;
        return Lufs(loud.Where(power => Lufs(power) > gate).Average());
    }

    /// <summary>Loudness of a short sound: its loudest fifth of a second, about what an ear sums up.</summary>
    public static double Loudest(float[][] sound) => Lufs(Blocks(sound, 0.2).Max());

    /// <summary>Brings a loop or a sound that ends in silence to the wanted loudness, its peaks under a ceiling.</summary>
    public static void Finish(float[][] sound, Func<float[][], double> measure, double wanted, double ceiling)
    {
        foreach (float[] channel in sound)
            RemoveRumble(channel);
        for (int round = 0; round < 4; round++) // holding the peaks costs loudness, so ask again
        {
            Scale(sound, Math.Pow(10, (wanted - measure(sound)) / 20));
            HoldPeaks(sound, Math.Pow(10, ceiling / 20));
        }
    }

    /// <summary>Whether there is anything to bring to a level. A setting of 0 can leave silence, or no numbers at all.</summary>
    public static bool CanBeHeard(float[][] sound) => Loudest(sound) > Silence;

    public static double Peak(float[][] sound) => 20 * Math.Log10(sound.Max(channel => channel.Max(Math.Abs)) + 1e-9);

    private static double Lufs(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    private static double[] Blocks(float[][] sound, double seconds)
    {
        int step = (int)(seconds * Instrument.Rate / 4);
        int count = Math.Max(1, sound[0].Length / step + 1);
        var quarters = new double[count + 3];
        foreach (float[] channel in sound)
        {
            var head = new Biquad(
                1.5308412300503478, -2.6509799951547297, 1.1690790799215869, -1.6636551132560204, 0.7125954280732254);
            var body = new Biquad(1, -2, 1, -1.9891696736297957, 0.9891990357870394);
            for (int i = 0; i < channel.Length; i++)
            {
                double sample = body.Pass(head.Pass(channel[i]));
                quarters[i / step + 3] += sample * sample / (4 * step);
            }
        }
        return [.. Enumerable.Range(0, count).Select(i => quarters[i] + quarters[i + 1] + quarters[i + 2] + quarters[i + 3])];
    }

    /// <summary>Lifts everything above 1.5 kHz by some decibels.</summary>
    public static void AddAir(float[] loop, double decibels)
    {
        double more = Math.Pow(10, decibels / 20) - 1;
        double below = loop[^1];
        for (int i = 0; i < loop.Length; i++)
        {
            below += 0.19 * (loop[i] - below);
            loop[i] += (float)(more * (loop[i] - below));
        }
    }

    private static void RemoveRumble(float[] channel)
    {
        // A 32 hertz high-pass; the first round only fills its memory with the loop's end.
        var filter = new Biquad(0.9967811, -1.9935622, 0.9967811, -1.9935519, 0.9935728);
        for (int round = 0; round < 2; round++)
            for (int i = 0; i < channel.Length; i++)
            {
                double sample = filter.Pass(channel[i]);
                if (round == 1)
                    channel[i] = (float)sample;
            }
    }

    private static void Scale(float[][] sound, double gain)
    {
        foreach (float[] channel in sound)
            for (int i = 0; i < channel.Length; i++)
                channel[i] *= (float)gain;
    }

    private static void HoldPeaks(float[][] sound, double ceiling)
    {
        const int Reach = 220; // 5 ms to either side: quick, but too slow to be heard as crackle
        int length = sound[0].Length;
        var need = new double[length];
        for (int i = 0; i < length; i++)
            need[i] = Math.Min(1, ceiling / (sound.Max(channel => Math.Abs(channel[i])) + 1e-9));
        if (need.Min() >= 1)
            return;
        var held = new double[length];
        Array.Fill(held, 1);
        for (int i = 0; i < length; i++)
            if (need[i] < 1)
                for (int j = -Reach; j <= Reach; j++)
                    held[(i + j + length) % length] = Math.Min(held[(i + j + length) % length], need[i]);
        double sum = 0;
        for (int j = -Reach; j <= Reach; j++)
            sum += held[(j + length * Reach) % length];
        for (int i = 0; i < length; i++)
        {
            float gain = (float)(sum / (2 * Reach + 1));
            foreach (float[] channel in sound)
                channel[i] *= gain;
            sum += held[(i + Reach + 1) % length] - held[(i - Reach + length * Reach) % length];
        }
    }

    private sealed class Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double _x1;
        private double _x2;
        private double _y1;
        private double _y2;

        public double Pass(double x)
        {
            double y = b0 * x + b1 * _x1 + b2 * _x2 - a1 * _y1 - a2 * _y2;
            _x2 = _x1;
            _x1 = x;
            _y2 = _y1;
            _y1 = y;
            return y;
        }
    }
}
