namespace LanternDrift.Workshop;

/// <summary>Reeds and horns: the harder the air presses, the brighter they sound.</summary>
public sealed class Blown(Settings settings, int voices, double dull, double bright, double attack) : Instrument
{
    private const int TableSize = 4096;

    private readonly double _attack = settings.Take("attack", attack);
    private readonly double _release = settings.Take("release", 0.16);
    private readonly double _beat = settings.Take("beat", 3.5); // cents between the two reeds
    private readonly double _bright = settings.Take("bright", 50) / 100;
    private readonly double _bend = settings.Take("bend", 0); // semitones below the note at which it starts

    public override float[] Play(Note note)
    {
        float[] sound = Silence(note.Seconds + _release);
        float[] soft = Table(note.Hertz, dull + 0.5);
        float[] hard = Table(note.Hertz, bright);
        double attack = Math.Min(_attack, note.Seconds * 0.4);
        for (int voice = 0; voice < voices; voice++)
        {
            double cents = voice * (_beat + note.Chance.NextDouble() - 0.5);
            double share = voices == 1 ? 1 : voice == 0 ? 0.65 : 0.35; // equal reeds would cancel each other at each beat
            double step = note.Hertz * Math.Pow(2, cents / 1200) * TableSize / Rate;
            double phase = note.Chance.NextDouble() * TableSize;
            double sway = note.Chance.NextDouble() * 6;
            for (int i = 0; i < sound.Length; i++)
            {
                double time = (double)i / Rate;
                // Bellows and lungs never hold still: a quick start, a slow swell, a slight tremble.
                double press = (1 - Math.Exp(-3.2 * time / attack))
                    * (0.82 + 0.18 * Math.Sin(Math.PI * Math.Min(1, time / note.Seconds)));
                press *= 1 + 0.035 * Math.Min(1, time * 2) * Math.Sin(2 * Math.PI * 4.6 * time + sway);
                if (time > note.Seconds)
                    press *= 0.5 + 0.5 * Math.Cos(Math.PI * (time - note.Seconds) / _release);
                double colour = Math.Clamp(press * press * (0.35 + 0.65 * note.Loudness) * _bright * 1.4, 0, 1);
                int at = (int)phase;
                double between = phase - at;
                double dullSample = soft[at] + between * (soft[at + 1] - soft[at]);
                double brightSample = hard[at] + between * (hard[at + 1] - hard[at]);
                sound[i] += (float)(press * (dullSample + colour * (brightSample - dullSample)) * share);
                phase += _bend == 0 ? step : step * Math.Pow(2, -_bend / 12 * Math.Exp(-5 * time / _attack));
                if (phase >= TableSize)
                    phase -= TableSize;
            }
        }
        return Ease(sound, 0.004, 0.01, 0.6 * note.Loudness);
    }

    private static float[] Table(double hertz, double slope)
    {
        var table = new float[TableSize + 1];
        for (int k = 1; k * hertz < 11000 && k < 60; k++)
        {
            double gain = Math.Pow(k, -slope) / (1 + Math.Pow(k * hertz / 3800, 2));
            for (int i = 0; i <= TableSize; i++)
                table[i] += (float)(gain * Math.Sin(2 * Math.PI * k * i / TableSize + k * k * 0.7));
        }
        float peak = table.Max(Math.Abs);
        for (int i = 0; i <= TableSize; i++)
            table[i] /= peak;
        return table;
    }
}
