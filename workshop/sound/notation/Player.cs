namespace LanternDrift.Workshop;

/// <summary>Somebody in the band: an instrument, its place on the stage and its habits.</summary>
public sealed class Player
{
    public string Name { get; }
    public Instrument Instrument { get; }
    /// <summary>-1 is left, 1 is right.</summary>
    public double Pan { get; }
    /// <summary>How far high notes sit to the right of low ones, as on a harp.</summary>
    public double Wide { get; }
    public double Level { get; }
    public double Room { get; }
    /// <summary>How many milliseconds the notes stray from the beat.</summary>
    public double Loose { get; }
    /// <summary>How much of its written length a note sounds.</summary>
    public double Hold { get; }
    public bool Lead { get; }
    /// <summary>The note that a bare stroke 'x' plays.</summary>
    public int Stroke { get; }
    public int Voices { get; }
    public int Middle { get; }
    /// <summary>Milliseconds from one string to the next in a chord.</summary>
    public double Strum { get; }

    public Player(Line line, string[] words)
    {
        if (words.Length < 3)
            throw line.Wrong("a player needs a name and an instrument");
        Name = words[1];
        var settings = new Settings(line, words[3..]);
        Pan = settings.Take("pan", 0) / 100;
        Wide = settings.Take("wide", 0) / 100;
        Level = Math.Pow(10, settings.Take("level", 0) / 20);
        Room = settings.Take("room", 20) / 100;
        Loose = settings.Take("loose", 7);
        Hold = settings.Take("hold", 100) / 100;
        Lead = settings.Take("lead", 0) > 0;
        Stroke = settings.TakeKey("stroke", "D2");
        Voices = (int)settings.Take("voices", 3, least: 1);
        Middle = settings.TakeKey("middle", "C4");
        Strum = settings.Take("strum", 0);
        Instrument = Instrument.Named(line, words[2], settings);
        settings.RefuseRest();
    }
}
