namespace LanternDrift.Workshop;

/// <summary>Reads the list of sounds. The notation is explained at its head.</summary>
public sealed class SoundReader
{
    /// <summary>In LUFS, where a group says nothing else.</summary>
    private const double UsualLoudness = -24;

    /// <summary>In seconds, where a group says nothing else.</summary>
    private const double UsualLongest = 10;

    /// <summary>In seconds. Less is a click without a pitch.</summary>
    private const double Shortest = 0.01;

    private readonly List<Sound> _sounds = [];

    // What the group says that the next sound belongs to.
    private double _loudness = UsualLoudness;
    private double _longest = UsualLongest;

    private SoundReader()
    {
    }

    public static List<Sound> Read(string file)
    {
        var reader = new SoundReader();
        foreach (var line in Line.Of(file))
            reader.Take(line);

        if (reader._sounds.Find(sound => sound.Layers.Count == 0) is { } empty)
            throw empty.Head.Wrong($"'{empty.Name}' has no layer below it");

        return reader._sounds;
    }

    private void Take(Line line)
    {
        switch (line.Words[0])
        {
            case "group":
                BeginGroup(line);
                break;
            case "sound":
                Begin(line, loops: false);
                break;
            case "loop":
                Begin(line, loops: true);
                break;
            default:
                AddLayer(line);
                break;
        }
    }

    private void BeginGroup(Line line)
    {
        var settings = SettingsAfterName(line);
        _loudness = settings.Take("loud", UsualLoudness);
        _longest = settings.Take("longest", UsualLongest, Shortest);
        settings.RefuseRest();
    }

    private void Begin(Line line, bool loops)
    {
        var settings = SettingsAfterName(line);
        var sound = new Sound
        {
            Name = line.Words[1],
            Loops = loops,
            Loudness = _loudness + settings.Take("louder", 0),
            Longest = settings.Take("seconds", _longest, Shortest),
            Room = settings.TakePercent("room", 0),
            Head = line,
        };
        settings.RefuseRest();
        if (_sounds.Exists(other => other.Name == sound.Name))
            throw line.Wrong($"there are two sounds called '{sound.Name}'");

        _sounds.Add(sound);
    }

    private static Settings SettingsAfterName(Line line)
    {
        if (line.Words.Length < 2) throw line.Wrong($"a {line.Words[0]} needs a name");

        return new Settings(line, line.Words[2..]);
    }

    private void AddLayer(Line line)
    {
        if (_sounds.Count == 0) throw line.Wrong("a layer needs a sound above it");
        if (line.Words is not [var at, var instrument, var pitch, var seconds, var percent, .. var rest])
            throw line.Wrong("a layer has start, instrument, pitch, length and loudness");

        var settings = new Settings(line, rest);
        _sounds[^1].Layers.Add(new Layer(
            line.Value(at, least: 0),
            Instrument.Named(line, instrument, settings),
            Pitch.TryRead(pitch, out var key) ? Pitch.Hertz(key) : line.Value(pitch, least: 1),
            line.Value(seconds, Shortest),
            line.Value(percent, least: 1) / 100));
        settings.RefuseRest();
    }
}
