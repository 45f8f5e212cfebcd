namespace LanternDrift.Workshop;

/// <summary>A big soft skin, or with a high tuning and little skin a small hand drum.</summary>
public sealed class Drum(Settings settings) : Instrument
{
    /// <summary>How loud it is beside the other instruments.</summary>
    private const double Level = 0.8;

    /// <summary>How fast the pitch falls back after the blow, as a rate a second. More is a dry knock, less a sigh.</summary>
    private const double DropRate = 38;

    /// <summary>What the skin rings with besides its note.</summary>
    private static readonly Partial[] _overtones = [new(1.59, 0.28, 0.4), new(2.3, 0.16, 0.28)];

    /// <summary>Seconds that it sounds.</summary>
    private readonly double _ring = settings.Take("ring", 0.5);

    /// <summary>How loud the hand on the skin is.</summary>
    private readonly double _skin = settings.TakePercent("skin", 30);

    /// <summary>How much too high the loudest blow starts.</summary>
    private readonly double _drop = settings.TakePercent("drop", 35);

    public override float[] Play(Note note)
    {
        var sound = Silence(_ring * 1.2);
        AddFallingNote(sound, note);
        foreach (var (ratio, gain, share) in _overtones)
            Ring(sound, note.Hertz * ratio, gain, _ring * share);

        AddHand(sound, note);
        return Ease(sound, start: 0.002, end: _ring * 0.4, note.Loudness);
    }

    /// <summary>The blow stretches the skin, so the note starts sharp and falls.</summary>
    private void AddFallingNote(float[] sound, Note note)
    {
        double turns = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Rate;
            var sharp = 1 + _drop * note.Loudness * Math.Exp(-time * DropRate);
            turns += note.Hertz * sharp / Rate;
            sound[i] = (float)(Level * Math.Sin(2 * Math.PI * turns) * Acoustics.Fade(time, _ring));
        }
    }

    /// <summary>The ball of the hand, its fingers, and the skin's answer to them.</summary>
    private void AddHand(float[] sound, Note note)
    {
        Ring(sound, note.Hertz * 3.6, gain: 0.1 * _skin, fade: 0.2 * _ring);
        Touch(sound, hertz: 700, gain: 0.9 * _skin, seconds: 0.03, note.Chance);
        Touch(sound, hertz: 2600, gain: 0.35 * _skin, seconds: 0.012, note.Chance);
    }
}
