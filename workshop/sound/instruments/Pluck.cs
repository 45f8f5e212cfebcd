namespace LanternDrift.Workshop;

/// <summary>A gut string: harp, lute or plucked bass, by settings.</summary>
public sealed class Pluck(Settings settings) : Instrument
{
    /// <summary>How loud it is beside the other instruments.</summary>
    private const double Level = 0.62;

    /// <summary>How much each overtone is sharper than a multiple of the note. More sounds like a piano's wire.</summary>
    private const double Stiffness = 0.00005;

    /// <summary>In hertz: overtones from here on die early. More sounds like steel, less like wool.</summary>
    private const double Damping = 1600;

    /// <summary>Where the finger plucks, as a share of the string. It decides which overtones are missing.</summary>
    private const double PluckedAt = 0.27;

    /// <summary>How far the finger strays from there, from note to note.</summary>
    private const double Straying = 0.04;

    private const int MostOvertones = 40;

    /// <summary>In hertz.</summary>
    private const double HighestOvertone = 12000;

    /// <summary>The string also swings to the side: so many overtones sound again, a little sharper, softer and longer.</summary>
    private const int SidewaysOvertones = 5;

    /// <summary>More gives the overtones more weight.</summary>
    private readonly double _bright = settings.TakePercent("bright", 50);

    /// <summary>Seconds that A3 sounds when left alone.</summary>
    private readonly double _ring = settings.Take("ring", 4);

    /// <summary>Seconds in which the hand stills it.</summary>
    private readonly double _damp = settings.Take("damp", 0.6);

    /// <summary>How loud the finger itself is.</summary>
    private readonly double _finger = settings.TakePercent("finger", 40);

    public override float[] Play(Note note)
    {
        var life = _ring * Math.Sqrt(220 / note.Hertz);
        var sound = Silence(Math.Min(life, note.Seconds + _damp));
        var finger = PluckedAt + Straying * note.Chance.NextDouble();

        // How steeply the overtones fall: less on a bright string, and less when it is plucked hard.
        var slope = 2 - 0.95 * _bright - 0.5 * note.Loudness;
        for (var nth = 1; nth <= MostOvertones && nth * note.Hertz < HighestOvertone; nth++)
        {
            var hertz = note.Hertz * nth * Math.Sqrt(1 + Stiffness * nth * nth);
            var gain = Level * Math.Sin(Math.PI * nth * finger) / Math.Pow(nth, slope);
            var fade = life / (1 + Math.Pow(hertz / Damping, 1.5));
            Ring(sound, hertz, gain, 0.7 * fade);
            if (nth <= SidewaysOvertones) Ring(sound, 1.0007 * hertz, 0.3 * gain, 1.4 * fade);
        }

        Touch(sound, hertz: 1400 + 2600 * _bright, gain: 0.7 * _finger * note.Loudness, seconds: 0.012, note.Chance);
        return Ease(sound, start: 0.0015, end: Math.Min(_damp, sound.Length * 0.6 / Rate), note.Loudness);
    }
}
