namespace LanternDrift.Workshop;

/// <summary>A rope under load: it sticks and slips, and each slip knocks on the wood it is tied to.</summary>
public sealed class Rope(Settings settings) : Instrument
{
    private readonly double _slips = settings.Take("slips", 55); // a second

    public override float[] Play(Note note)
    {
        float[] sound = Silence(note.Seconds);
        double time = 0.004;
        while (time < note.Seconds - 0.02)
        {
            double place = time / note.Seconds;
            double strength = Math.Sin(Math.PI * Math.Pow(place, 0.7)) * (0.7 + 0.3 * note.Chance.NextDouble());
            int from = (int)(time * Rate);
            double strain = 1 + 0.12 * Math.Sin(Math.PI * place);
            Ring(sound, note.Hertz * strain, 0.4 * strength, 0.03, from);
            Ring(sound, note.Hertz * 2.3 * strain, 0.25 * strength, 0.02, from);
            Ring(sound, note.Hertz * 3.9 * strain, 0.14 * strength, 0.012, from);
            time += (1 + 0.35 * (note.Chance.NextDouble() - 0.5)) / (_slips * (0.7 + 0.6 * Math.Sin(Math.PI * place)));
        }
        return Ease(sound, 0.003, 0.03, note.Loudness);
    }
}
