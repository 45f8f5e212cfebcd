namespace LanternDrift.Workshop;

/// <summary>Moving air: wind, breath, the sweep of a blade, paper, a brush on a skin.</summary>
public sealed class Breath(Settings settings) : Instrument
{
    private readonly double _to = settings.Take("to", 0); // the pitch in hertz where it ends; 0 stays
    private readonly double _width = settings.Take("width", 100) / 100;
    private readonly double _attack = settings.Take("attack", 20) / 100; // part of its length until it is loudest
    private readonly double _flutter = settings.Take("flutter", 0) / 100;

    public override float[] Play(Note note)
    {
        float[] sound = Silence(note.Seconds);
        Band first = new(note.Hertz, _width);
        Band second = new(note.Hertz, _width);
        double flutter = 0;
        double wanted = 0;
        double end = _to > 0 ? _to : note.Hertz;
        for (int i = 0; i < sound.Length; i++)
        {
            double place = (double)i / sound.Length;
            if (i % 32 == 0)
            {
                double hertz = note.Hertz * Math.Pow(end / note.Hertz, place);
                first.Move(hertz);
                second.Move(hertz);
            }
            if (i % 2205 == 0)
                wanted = note.Chance.NextDouble();
            flutter += (wanted - flutter) * 0.0012;
            // Both halves are quarter waves, so that gusts that overlap keep their strength.
            double shape = place < _attack
                ? Math.Sin(Math.PI / 2 * place / _attack)
                : Math.Cos(Math.PI / 2 * (place - _attack) / (1 - _attack));
            double sample = second.Pass(first.Pass(note.Chance.NextDouble() * 2 - 1));
            sound[i] = (float)(sample * shape * (1 - _flutter * flutter));
        }
        return Ease(sound, 0.001, 0.002, 1.6 * note.Loudness / Math.Sqrt(_width));
    }
}
