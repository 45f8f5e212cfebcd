namespace LanternDrift.Workshop;

/// <summary>Things that ring when struck, from a key to a bell.</summary>
/// <param name="ring">Seconds that A4 sounds, unless a setting says otherwise.</param>
public sealed class Struck(Settings settings, Partial[] partials, double ring) : Instrument
{
    /// <summary>How loud it is beside the other instruments.</summary>
    private const double Level = 1.3;

    /// <summary>How much sooner high notes end. At 1, one an octave higher rings half as long; at 0 all ring alike.</summary>
    private const double ShorterAbove = 0.4;

    /// <summary>How much the softest mallet takes from the overtones.</summary>
    private const double FeltDulls = 1.2;

    // How much a blow that is louder than usual gives to the overtones.
    private const double ForceBrightens = 0.6;
    private const double UsualForce = 0.7;

    /// <summary>In seconds.</summary>
    private const double ShortestBlow = 0.02;

    /// <summary>Seconds that A4 sounds.</summary>
    private readonly double _ring = settings.Take("ring", ring);

    /// <summary>What strikes it: felt 0, metal 100.</summary>
    private readonly double _hard = settings.TakePercent("hard", 50);

    /// <summary>How loud the mallet itself is.</summary>
    private readonly double _touch = settings.TakePercent("touch", 25);

    public override float[] Play(Note note)
    {
        var life = _ring * Math.Pow(440 / note.Hertz, ShorterAbove);
        var sound = Silence(Math.Min(life, Math.Max(note.Seconds, ShortestBlow)));
        var soft = 1 - _hard;
        var slope = -FeltDulls * soft + ForceBrightens * (note.Loudness - UsualForce);
        var sum = partials.Sum(partial => partial.Gain);
        foreach (var (ratio, gain, share) in partials)
        {
            var colour = Math.Pow(Math.Max(1, ratio), slope);
            Ring(sound, note.Hertz * ratio, Level * gain * colour / sum, life * share);
        }

        AddMallet(sound, note);
        return Ease(sound, start: 0.0008 + 0.002 * soft, end: sound.Length * 0.35 / Rate, note.Loudness);
    }

    private void AddMallet(float[] sound, Note note)
    {
        var hertz = Math.Min(6000, note.Hertz * 2.5);
        Touch(sound, hertz, gain: _touch * (0.3 + 0.7 * _hard), seconds: 0.007, note.Chance);
    }
}
