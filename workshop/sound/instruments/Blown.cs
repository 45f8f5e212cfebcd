namespace LanternDrift.Workshop;

/// <summary>Reeds and horns: the harder the air presses, the brighter they sound.</summary>
/// <param name="reeds">One, or two that beat against each other.</param>
/// <param name="softSlope">How steeply the overtones fall under little air. More is duller.</param>
/// <param name="hardSlope">The same under much air.</param>
/// <param name="attack">Seconds until the note is there, unless a setting says otherwise.</param>
public sealed class Blown(Settings settings, int reeds, double softSlope, double hardSlope, double attack) : Instrument
{
    /// <summary>How loud it is beside the other instruments.</summary>
    private const double Level = 0.6;

    /// <summary>How much the air grows towards the middle of a note, from 0 to 1.</summary>
    private const double Swell = 0.18;

    /// <summary>How much it trembles, from 0 to 1.</summary>
    private const double Tremble = 0.035;

    /// <summary>Trembles a second.</summary>
    private const double TrembleSpeed = 4.6;

    /// <summary>The part of a note that its attack takes at most.</summary>
    private const double LongestAttack = 0.4;

    /// <summary>The first of two reeds' share of the sound. Equal ones would cancel each other at each beat.</summary>
    private const double FirstReed = 0.65;

    /// <summary>How much of the loudest note's pressure the softest has. More keeps soft notes bright.</summary>
    private const double SoftestNote = 0.35;

    /// <summary>Seconds until the note is there.</summary>
    private readonly double _attack = settings.Take("attack", attack);

    /// <summary>Seconds in which it goes.</summary>
    private readonly double _release = settings.Take("release", 0.16);

    /// <summary>Cents between the two reeds. More beats faster.</summary>
    private readonly double _beat = settings.Take("beat", 3.5);

    /// <summary>How hard the air presses.</summary>
    private readonly double _bright = settings.TakePercent("bright", 50);

    /// <summary>Semitones below the note at which it starts.</summary>
    private readonly double _bend = settings.Take("bend", 0);

    public override float[] Play(Note note)
    {
        var sound = Silence(note.Seconds + _release);
        var soft = new WaveTable(note.Hertz, softSlope);
        var hard = new WaveTable(note.Hertz, hardSlope);
        for (var reed = 0; reed < reeds; reed++)
        {
            var cents = reed * (_beat + note.Chance.NextDouble() - 0.5);
            var hertz = note.Hertz * Math.Pow(2, cents / 1200);
            Blow(sound, note, hertz, soft, hard, ShareOf(reed));
        }

        return Ease(sound, start: 0.004, end: 0.01, Level * note.Loudness);
    }

    private double ShareOf(int reed)
    {
        if (reeds == 1) return 1;

        return reed == 0 ? FirstReed : 1 - FirstReed;
    }

    private void Blow(float[] sound, Note note, double hertz, WaveTable soft, WaveTable hard, double share)
    {
        var speed = hertz * WaveTable.Length / Rate;
        var at = note.Chance.NextDouble() * WaveTable.Length;
        var tremble = note.Chance.NextDouble() * 6;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Rate;
            var air = Air(time, note.Seconds, tremble);
            var pressure = air * air * (SoftestNote + (1 - SoftestNote) * note.Loudness);
            var hardness = Math.Clamp(1.4 * _bright * pressure, 0, 1);
            var tone = soft.At(at) + hardness * (hard.At(at) - soft.At(at));
            sound[i] += (float)(air * tone * share);

            at += speed * Bend(time);
            if (at >= WaveTable.Length) at -= WaveTable.Length;
        }
    }

    /// <summary>Bellows and lungs never hold still: a quick start, a slow swell, a slight tremble.</summary>
    private double Air(double time, double seconds, double tremble)
    {
        var attack = Math.Min(_attack, seconds * LongestAttack);
        var start = 1 - Math.Exp(-3.2 * time / attack);
        var swell = 1 - Swell + Swell * Math.Sin(Math.PI * Math.Min(1, time / seconds));
        var trembling = Math.Sin(2 * Math.PI * TrembleSpeed * time + tremble) * Tremble * Math.Min(1, time * 2);
        var end = time > seconds ? 1 - Acoustics.Rise(time - seconds, _release) : 1;
        return start * swell * (1 + trembling) * end;
    }

    /// <summary>What the pitch is multiplied with on its way up to the note.</summary>
    private double Bend(double time) =>
        _bend == 0 ? 1 : Math.Pow(2, -_bend / 12 * Math.Exp(-5 * time / _attack));
}
