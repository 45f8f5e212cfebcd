namespace LanternDrift.Workshop;

/// <summary>A rope under load: it sticks and slips, and each slip knocks on the wood it is tied to.</summary>
public sealed class Rope(Settings settings) : Instrument
{
    /// <summary>How much higher the wood sounds while the rope is tightest.</summary>
    private const double Strain = 0.12;

    /// <summary>How much the slips stray from their beat. At 0 it purrs like a motor.</summary>
    private const double Unevenness = 0.35;

    // In seconds from the sound's start and end. The last knock needs time to ring.
    private const double FirstSlip = 0.004;
    private const double LastSlip = 0.02;

    /// <summary>What a knock on the wood rings with. Their lives are seconds.</summary>
    private static readonly Partial[] _knock = [new(1, 0.4, 0.03), new(2.3, 0.25, 0.02), new(3.9, 0.14, 0.012)];

    /// <summary>How often it slips in a second. Many are a creak, few a row of knocks.</summary>
    private readonly double _slips = settings.Take("slips", 55);

    public override float[] Play(Note note)
    {
        var sound = Silence(note.Seconds);
        var time = FirstSlip;
        while (time < note.Seconds - LastSlip)
        {
            var place = time / note.Seconds;
            var pull = Math.Sin(Math.PI * place);
            // Loudest a little before the middle, and no two alike.
            var strength = Math.Sin(Math.PI * Math.Pow(place, 0.7)) * (0.7 + 0.3 * note.Chance.NextDouble());
            foreach (var (ratio, gain, fade) in _knock)
                Ring(sound, note.Hertz * ratio * (1 + Strain * pull), gain * strength, fade, (int)(time * Rate));

            // The harder the pull, the sooner the next slip.
            var slipsASecond = _slips * (0.7 + 0.6 * pull);
            time += (1 + Unevenness * (note.Chance.NextDouble() - 0.5)) / slipsASecond;
        }

        return Ease(sound, start: 0.003, end: 0.03, note.Loudness);
    }
}
