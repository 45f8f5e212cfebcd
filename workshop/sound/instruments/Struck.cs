namespace LanternDrift.Workshop;

/// <summary>Things that ring when struck. Their overtones say what they are made of.</summary>
public sealed class Struck(Settings settings, Struck.Partial[] partials, double ring) : Instrument
{
    /// <summary>An overtone: its place above the note, how loud it is and how long it lasts.</summary>
    public sealed record Partial(double Ratio, double Gain, double Life);

    // A drinking glass. The first overtone is out of tune, so it has to die before it is heard as a note.
    public static readonly Partial[] Glass =
    [
        new(1, 1, 1), new(1.0015, 0.35, 1.2), new(2.32, 0.34, 0.22), new(3.01, 0.12, 0.3),
        new(4.25, 0.3, 0.13), new(6.63, 0.2, 0.07), new(9.38, 0.12, 0.05),
    ];

    // Hum, prime, minor third, fifth and octave of a cast bell.
    public static readonly Partial[] Bell =
    [
        new(0.5, 0.35, 1.2), new(1, 0.75, 1), new(1.003, 0.3, 1), new(1.19, 0.4, 0.7), new(1.5, 0.2, 0.5),
        new(2, 0.6, 0.5), new(2.51, 0.2, 0.25), new(3.01, 0.25, 0.22), new(4.1, 0.14, 0.14), new(5.4, 0.08, 0.08),
    ];

    public static readonly Partial[] Brass =
    [
        new(1, 0.8, 1), new(1.48, 0.6, 0.8), new(2.09, 0.5, 0.7), new(2.9, 0.35, 0.5), new(4.24, 0.25, 0.4), new(5.8, 0.12, 0.25),
    ];

    public static readonly Partial[] Wood =
    [
        new(1, 1, 1), new(1.62, 0.3, 0.6), new(2.57, 0.35, 0.5), new(4.1, 0.16, 0.3), new(6.2, 0.07, 0.2),
    ];

    private readonly double _ring = settings.Take("ring", ring); // seconds that A4 sounds
    private readonly double _hard = settings.Take("hard", 50) / 100; // felt 0, metal 100
    private readonly double _touch = settings.Take("touch", 25) / 100;

    public override float[] Play(Note note)
    {
        double life = _ring * Math.Pow(440 / note.Hertz, 0.4);
        float[] sound = Silence(Math.Min(life, Math.Max(note.Seconds, 0.02)));
        double sum = partials.Sum(partial => partial.Gain);
        foreach (Partial partial in partials)
        {
            double dull = Math.Pow(Math.Max(1, partial.Ratio), -1.2 * (1 - _hard) + 0.6 * (note.Loudness - 0.7));
            Ring(sound, note.Hertz * partial.Ratio, 1.3 * partial.Gain * dull / sum, life * partial.Life);
        }
        Touch(sound, Math.Min(6000, note.Hertz * 2.5), _touch * (0.3 + 0.7 * _hard), 0.007, note.Chance);
        return Ease(sound, 0.0008 + 0.002 * (1 - _hard), sound.Length * 0.35 / Rate, note.Loudness);
    }
}
