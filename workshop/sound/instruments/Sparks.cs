namespace LanternDrift.Workshop;

/// <summary>Many tiny pings at chance: a match, a crackling wick, mist that breaks into drops of glass.</summary>
public sealed class Sparks(Settings settings) : Instrument
{
    private readonly double _many = settings.Take("many", 60); // a second, at the start
    private readonly double _last = settings.Take("last", 20) / 100; // the part of them that is left at the end
    private readonly double _spread = settings.Take("spread", 12); // semitones up and down
    private readonly double _ring = settings.Take("ring", 0.012);

    public override float[] Play(Note note)
    {
        float[] sound = Silence(note.Seconds + _ring);
        int end = (int)(note.Seconds * Rate);
        for (int i = 0; i < end; i++)
        {
            double place = (double)i / end;
            double crowd = _many * (1 + (_last - 1) * place);
            if (note.Chance.NextDouble() * Rate > crowd)
                continue;
            double hertz = note.Hertz * Math.Pow(2, _spread / 12 * (note.Chance.NextDouble() * 2 - 1));
            double gain = 0.15 + 0.5 * Math.Pow(note.Chance.NextDouble(), 2);
            Ring(sound, hertz, gain * (1 - 0.7 * place), _ring * (0.6 + note.Chance.NextDouble()), i);
        }
        return Ease(sound, 0.001, Math.Min(0.05, _ring), note.Loudness);
    }
}
