namespace LanternDrift.Workshop;

/// <summary>One note to play. Loudness is 0 to 1; Chance gives it small differences, the same in every run.</summary>
public sealed record Note(double Hertz, double Seconds, double Loudness, Random Chance);

/// <summary>Turns a note into mono samples that start and end in silence and peak near the note's loudness.</summary>
public abstract class Instrument
{
    public const int Rate = 44100;

    public abstract float[] Play(Note note);

    public static Instrument Named(Line line, string name, Settings settings) => name switch
    {
        "pluck" => new Pluck(settings),
        "reed" => new Blown(settings, voices: 2, dull: 1.9, bright: 0.85, attack: 0.06),
        "horn" => new Blown(settings, voices: 1, dull: 3.2, bright: 1.1, attack: 0.11),
        "glass" => new Struck(settings, Struck.Glass, ring: 2.6),
        "bell" => new Struck(settings, Struck.Bell, ring: 5),
        "brass" => new Struck(settings, Struck.Brass, ring: 0.25),
        "wood" => new Struck(settings, Struck.Wood, ring: 0.16),
        "drum" => new Drum(settings),
        "breath" => new Breath(settings),
        "sparks" => new Sparks(settings),
        "rope" => new Rope(settings),
        _ => throw line.Wrong($"no instrument is called '{name}'"),
    };

    protected static float[] Silence(double seconds) => new float[Math.Max(1, (int)(seconds * Rate))];

    /// <summary>Adds one partial that fades by 60 dB in the given time.</summary>
    protected static void Ring(float[] sound, double hertz, double gain, double fade, int from = 0)
    {
        if (hertz > 16000)
            return;
        // A two-pole resonator struck once: a sine without calling one for every sample.
        double turn = 2 * Math.PI * hertz / Rate;
        double shrink = Math.Pow(10, -3 / (fade * Rate));
        double a = 2 * shrink * Math.Cos(turn);
        double b = shrink * shrink;
        double last = 0;
        double now = gain * shrink * Math.Sin(turn);
        int end = (int)Math.Min(sound.Length, from + 1.4 * fade * Rate);
        for (int i = from + 1; i < end; i++)
        {
            sound[i] += (float)now;
            (last, now) = (now, a * now - b * last);
        }
    }

    /// <summary>Adds a short soft noise: the finger, the mallet, the hand.</summary>
    protected static void Touch(float[] sound, double hertz, double gain, double seconds, Random chance)
    {
        var band = new Band(hertz, 0.8);
        int length = Math.Min(sound.Length, (int)(seconds * Rate));
        for (int i = 0; i < length; i++)
        {
            double place = (double)i / length;
            double noise = band.Pass(chance.NextDouble() * 2 - 1);
            sound[i] += (float)(gain * noise * Math.Sin(Math.PI * Math.Sqrt(place)) * (1 - place));
        }
    }

    /// <summary>Eases the first and last moments, so that nothing clicks.</summary>
    protected static float[] Ease(float[] sound, double start, double end, double gain = 1)
    {
        int rise = (int)(start * Rate);
        int fall = (int)(end * Rate);
        for (int i = 0; i < sound.Length; i++)
        {
            double ease = gain;
            if (i < rise)
                ease *= 0.5 - 0.5 * Math.Cos(Math.PI * i / rise);
            if (sound.Length - 1 - i < fall)
                ease *= 0.5 - 0.5 * Math.Cos(Math.PI * (sound.Length - 1 - i) / fall);
            sound[i] *= (float)ease;
        }
        return sound;
    }
}
