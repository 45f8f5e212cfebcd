namespace LanternDrift.Workshop;

/// <summary>Somebody in the band: an instrument, its place on the stage and its habits.</summary>
public sealed class Player
{
    public Player(Line line)
    {
        if (line.Words is not [_, var name, var instrument, .. var rest])
            throw line.Wrong("a player needs a name and an instrument");

        var settings = new Settings(line, rest);
        Name = name;
        Pan = settings.TakePercent("pan", 0);
        Wide = settings.TakePercent("wide", 0);
        Gain = Acoustics.Gain(settings.Take("level", 0));
        Room = settings.TakePercent("room", 20);
        Loose = settings.Take("loose", 7);
        Hold = settings.TakePercent("hold", 100);
        Leads = settings.Take("lead", 0) > 0;
        Stroke = settings.TakeKey("stroke", "D2");
        Voices = (int)settings.Take("voices", 3, least: 1);
        Middle = settings.TakeKey("middle", "C4");
        Strum = settings.Take("strum", 0);
        Instrument = Instrument.Named(line, instrument, settings);
        settings.RefuseRest();
    }

    public string Name { get; }

    public Instrument Instrument { get; }

    /// <summary>-1 is left, 1 is right.</summary>
    public double Pan { get; }

    /// <summary>How far high notes sit to the right of low ones, as on a harp.</summary>
    public double Wide { get; }

    /// <summary>What its samples are multiplied with.</summary>
    public double Gain { get; }

    /// <summary>How much of the room is heard with it.</summary>
    public double Room { get; }

    /// <summary>How many milliseconds the notes stray from the beat.</summary>
    public double Loose { get; }

    /// <summary>How much of its written length a note sounds.</summary>
    public double Hold { get; }

    /// <summary>Whether it carries the tune.</summary>
    public bool Leads { get; }

    /// <summary>The key that a bare stroke 'x' plays.</summary>
    public int Stroke { get; }

    /// <summary>How many notes of a chord it plays.</summary>
    public int Voices { get; }

    /// <summary>The key around which it plays chords.</summary>
    public int Middle { get; }

    /// <summary>Milliseconds from one string to the next in a chord.</summary>
    public double Strum { get; }
}
