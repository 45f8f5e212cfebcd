namespace LanternDrift.Workshop;

/// <summary>Moving air: wind, breath, the sweep of a blade, paper, a brush on a skin.</summary>
public sealed class Breath(Settings settings) : Instrument
{
    /// <summary>How loud it is beside the other instruments.</summary>
    private const double Level = 1.6;

    /// <summary>Samples from one gust to the next. Fewer make the air tremble, more make it sway.</summary>
    private const int GustLength = Rate / 20;

    /// <summary>The share of the way to the next gust that each sample goes. More makes them sudden.</summary>
    private const double GustFollows = 0.0012;

    /// <summary>Samples between two moves of the pitch: many save time, but too many would be heard as steps.</summary>
    private const int PitchStep = 32;

    /// <summary>The pitch in hertz where it ends; 0 stays.</summary>
    private readonly double _to = settings.Take("to", 0);

    /// <summary>How wide the noise is, beside its pitch. Little whistles, much rustles.</summary>
    private readonly double _width = settings.TakePercent("width", 100);

    /// <summary>The part of its length until it is loudest.</summary>
    private readonly double _attack = settings.TakePercent("attack", 20);

    /// <summary>How much the gusts take from its loudness.</summary>
    private readonly double _flutter = settings.TakePercent("flutter", 0);

    public override float[] Play(Note note)
    {
        var sound = Silence(note.Seconds);
        var first = new Band(note.Hertz, _width);
        var second = new Band(note.Hertz, _width);
        var end = _to > 0 ? _to : note.Hertz;
        var gusts = new LowPass(GustFollows);
        double nextGust = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var place = (double)i / sound.Length;
            if (i % PitchStep == 0)
            {
                var hertz = note.Hertz * Math.Pow(end / note.Hertz, place);
                first.Move(hertz);
                second.Move(hertz);
            }

            if (i % GustLength == 0) nextGust = note.Chance.NextDouble();
            var gust = gusts.Pass(nextGust);
            var air = second.Pass(first.Pass(Acoustics.Noise(note.Chance)));
            sound[i] = (float)(air * Swell(place) * (1 - _flutter * gust));
        }

        return Ease(sound, start: 0.001, end: 0.002, Level * note.Loudness / Math.Sqrt(_width));
    }

    /// <summary>Both halves are quarter waves, so that gusts that overlap keep their strength.</summary>
    private double Swell(double place) => place < _attack
        ? Math.Sin(Math.PI / 2 * place / _attack)
        : Math.Cos(Math.PI / 2 * (place - _attack) / (1 - _attack));
}
