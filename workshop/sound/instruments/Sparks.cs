namespace LanternDrift.Workshop;

/// <summary>Many tiny pings at chance: a match, a crackling wick, mist that breaks into drops of glass.</summary>
public sealed class Sparks(Settings settings) : Instrument
{
    /// <summary>How much softer the last pings are than the first, from 0 to 1.</summary>
    private const double DiesDown = 0.7;

    /// <summary>Pings a second, at the start.</summary>
    private readonly double _many = settings.Take("many", 60);

    /// <summary>The part of them that is left at the end.</summary>
    private readonly double _last = settings.TakePercent("last", 20);

    /// <summary>Semitones that they stray up and down.</summary>
    private readonly double _spread = settings.Take("spread", 12);

    /// <summary>Seconds that a ping sounds.</summary>
    private readonly double _ring = settings.Take("ring", 0.012);

    public override float[] Play(Note note)
    {
        var sound = Silence(note.Seconds + _ring);
        var end = (int)(note.Seconds * Rate);
        for (var i = 0; i < end; i++)
        {
            var place = (double)i / end;
            var pingsASecond = _many * (1 + (_last - 1) * place);
            if (note.Chance.NextDouble() * Rate <= pingsASecond) Ping(sound, note, i, place);
        }

        return Ease(sound, start: 0.001, end: Math.Min(0.05, _ring), note.Loudness);
    }

    private void Ping(float[] sound, Note note, int from, double place)
    {
        var hertz = note.Hertz * Math.Pow(2, _spread / 12 * Acoustics.Noise(note.Chance));
        // Most are soft, and a few stand out.
        var gain = 0.15 + 0.5 * Math.Pow(note.Chance.NextDouble(), 2);
        var fade = _ring * (0.6 + note.Chance.NextDouble());
        Ring(sound, hertz, gain * (1 - DiesDown * place), fade, from);
    }
}
