namespace LanternDrift.Workshop;

/// <summary>
/// Turns a note into mono samples that start and end in silence. Most instruments begin with <see cref="Silence"/>, add
/// tones with <see cref="Ring"/> and a noise with <see cref="Touch"/>, and end with <see cref="Ease"/>.
/// </summary>
public abstract class Instrument
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    /// <summary>In hertz. Tones above it are left out.</summary>
    private const double HighestTone = 16000;

    /// <summary>How long a tone is followed, as a multiple of its fade. Less would cut it off within hearing.</summary>
    private const double FollowedFades = 1.4;

    /// <summary>The band of a touch, as a share of its pitch. More is more like a hiss, less like a tone.</summary>
    private const double TouchWidth = 0.8;

    public static Instrument Named(Line line, string name, Settings settings) => name switch
    {
        "pluck" => new Pluck(settings),
        "reed" => new Blown(settings, reeds: 2, softSlope: 2.4, hardSlope: 0.85, attack: 0.06),
        "horn" => new Blown(settings, reeds: 1, softSlope: 3.7, hardSlope: 1.1, attack: 0.11),
        "glass" => new Struck(settings, Materials.Glass, ring: 2.6),
        "bell" => new Struck(settings, Materials.Bell, ring: 5),
        "brass" => new Struck(settings, Materials.Brass, ring: 0.25),
        "wood" => new Struck(settings, Materials.Wood, ring: 0.16),
        "drum" => new Drum(settings),
        "breath" => new Breath(settings),
        "sparks" => new Sparks(settings),
        "rope" => new Rope(settings),
        _ => throw line.Wrong($"no instrument is called '{name}'"),
    };

    public abstract float[] Play(Note note);

    protected static float[] Silence(double seconds) => new float[Math.Max(1, (int)(seconds * Rate))];

    /// <summary>Adds one tone.</summary>
    /// <param name="fade">Seconds in which it fades by 60 dB.</param>
    /// <param name="from">The sample at which it is struck.</param>
    protected static void Ring(float[] sound, double hertz, double gain, double fade, int from = 0)
    {
        if (hertz > HighestTone) return;

        // A two-pole resonator struck once: a sine without calling one for every sample.
        var turn = 2 * Math.PI * hertz / Rate;
        var shrink = Acoustics.Fade(1, fade * Rate);
        var ofLast = 2 * shrink * Math.Cos(turn);
        var ofOneBefore = shrink * shrink;

        double last = 0;
        var now = gain * shrink * Math.Sin(turn);
        var end = (int)Math.Min(sound.Length, from + FollowedFades * fade * Rate);
        for (var i = from + 1; i < end; i++)
        {
            sound[i] += (float)now;
            var next = ofLast * now - ofOneBefore * last;
            last = now;
            now = next;
        }
    }

    /// <summary>Adds a short soft noise: the finger, the mallet, the hand.</summary>
    protected static void Touch(float[] sound, double hertz, double gain, double seconds, Random chance)
    {
        var band = new Band(hertz, TouchWidth);
        var length = Math.Min(sound.Length, (int)(seconds * Rate));
        for (var i = 0; i < length; i++)
        {
            var place = (double)i / length;
            var noise = band.Pass(Acoustics.Noise(chance));
            sound[i] += (float)(gain * noise * Math.Sin(Math.PI * Math.Sqrt(place)) * (1 - place));
        }
    }

    /// <summary>Eases the first and last moments, so that nothing clicks, and brings the whole to its loudness.</summary>
    /// <param name="start">Seconds until the sound is there.</param>
    /// <param name="end">Seconds in which it goes.</param>
    protected static float[] Ease(float[] sound, double start, double end, double gain)
    {
        var rise = (int)(start * Rate);
        var fall = (int)(end * Rate);
        for (var i = 0; i < sound.Length; i++)
        {
            var left = sound.Length - 1 - i;
            var ease = gain;
            if (i < rise) ease *= Acoustics.Rise(i, rise);
            if (left < fall) ease *= Acoustics.Rise(left, fall);
            sound[i] *= (float)ease;
        }

        return sound;
    }
}
