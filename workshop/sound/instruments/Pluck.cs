namespace LanternDrift.Workshop;

/// <summary>A gut string: harp, lute or plucked bass, by settings.</summary>
public sealed class Pluck(Settings settings) : Instrument
{
    private readonly double _bright = settings.Take("bright", 50) / 100;
    private readonly double _ring = settings.Take("ring", 4); // seconds that A3 sounds when left alone
    private readonly double _damp = settings.Take("damp", 0.6); // seconds in which the hand stills it
    private readonly double _finger = settings.Take("finger", 40) / 100;

    public override float[] Play(Note note)
    {
        double life = _ring * Math.Sqrt(220 / note.Hertz);
        float[] sound = Silence(Math.Min(life, note.Seconds + _damp));
        // Where the finger is on the string decides which overtones are missing.
        double place = 0.27 + 0.04 * note.Chance.NextDouble();
        double slope = 2.0 - 0.95 * _bright - 0.5 * note.Loudness;
        for (int k = 1; k <= 40 && k * note.Hertz < 12000; k++)
        {
            double hertz = note.Hertz * k * Math.Sqrt(1 + 0.00005 * k * k);
            double gain = 0.62 * Math.Sin(Math.PI * k * place) / Math.Pow(k, slope);
            double fade = life / (1 + Math.Pow(hertz / 1600, 1.5));
            Ring(sound, hertz, gain, fade * 0.7);
            if (k <= 5) // the string also swings sideways, a little sharper and for longer
                Ring(sound, hertz * 1.0007, gain * 0.3, fade * 1.4);
        }
        Touch(sound, 1400 + 2600 * _bright, _finger * 0.7 * note.Loudness, 0.012, note.Chance);
        return Ease(sound, 0.0015, Math.Min(_damp, sound.Length * 0.6 / Rate), note.Loudness);
    }
}
