namespace LanternDrift.Workshop;

/// <summary>A big soft skin, or with a high tuning and little skin a small hand drum.</summary>
public sealed class Drum(Settings settings) : Instrument
{
    private readonly double _ring = settings.Take("ring", 0.5);
    private readonly double _skin = settings.Take("skin", 30) / 100;
    private readonly double _drop = settings.Take("drop", 35) / 100;

    public override float[] Play(Note note)
    {
        float[] sound = Silence(_ring * 1.2);
        double phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = (double)i / Rate;
            // The blow stretches the skin: the note starts sharp and falls.
            phase += note.Hertz * (1 + _drop * note.Loudness * Math.Exp(-time * 38)) / Rate;
            sound[i] = (float)(0.8 * Math.Sin(2 * Math.PI * phase) * Math.Pow(10, -3 * time / _ring));
        }
        Ring(sound, note.Hertz * 1.59, 0.28, _ring * 0.4);
        Ring(sound, note.Hertz * 2.3, 0.16, _ring * 0.28);
        Ring(sound, note.Hertz * 3.6, 0.1 * _skin, _ring * 0.2);
        Touch(sound, 700, _skin * 0.9, 0.03, note.Chance);
        Touch(sound, 2600, _skin * 0.35, 0.012, note.Chance);
        return Ease(sound, 0.002, _ring * 0.4, note.Loudness);
    }
}
