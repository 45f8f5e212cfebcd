namespace LanternDrift.Workshop;

/// <summary>Things that ring when struck, from a key to a bell.</summary>
/// <param name="ring">Seconds that A4 sounds, unless a setting says otherwise.</param>
public sealed class Struck(Settings settings, Partial[] partials, double ring) : Instrument
{
    /// <summary>How much sooner high notes end. At 1, one an octave higher rings half as long; at 0 all ring alike.</summary>
    private const double ShorterAbove = 0.4;

    /// <summary>How much the softest mallet takes from the overtones.</summary>
    private const double FeltDulls = 1.2;

    /// <summary>How much a loud blow gives to the overtones.</summary>
    private const double ForceBrightens = 0.6;

    /// <summary>Seconds that A4 sounds.</summary>
    private readonly double _ring = settings.Take("ring", ring);

    /// <summary>What strikes it: felt 0, metal 100.</summary>
    private readonly double _hard = settings.TakePercent("hard", 50);

    /// <summary>How loud the mallet itself is.</summary>
    private readonly double _touch = settings.TakePercent("touch", 25);

    public override float[] Play(Note note)
    {
        var life = _ring * Math.Pow(440 / note.Hertz, ShorterAbove);
        var sound = Silence(Math.Min(life, Math.Max(note.Seconds, 0.02)));
        var slope = -FeltDulls * (1 - _hard) + ForceBrightens * (note.Loudness - 0.7);
        var sum = partials.Sum(partial => partial.Gain);
        foreach (var (ratio, gain, share) in partials)
        {
            var colour = Math.Pow(Math.Max(1, ratio), slope);
            Ring(sound, note.Hertz * ratio, 1.3 * gain * colour / sum, life * share);
        }

        var malletPitch = Math.Min(6000, note.Hertz * 2.5);
        Touch(sound, malletPitch, gain: _touch * (0.3 + 0.7 * _hard), seconds: 0.007, note.Chance);
        return Ease(sound, start: 0.0008 + 0.002 * (1 - _hard), end: sound.Length * 0.35 / Rate, note.Loudness);
    }
}
