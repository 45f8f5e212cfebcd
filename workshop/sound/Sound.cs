namespace LanternDrift.Workshop;

/// <summary>A short sound, made of a few notes of the same instruments that play the music.</summary>
public sealed class Sound
{
    /// <summary>In seconds. Less is a click without a pitch.</summary>
    private const double Shortest = 0.01;

    public required string Name { get; init; }
    /// <summary>Loudness that all sounds of the group share.</summary>
    public required double Loud { get; init; }
    /// <summary>Longest length in seconds; for a loop its exact length.</summary>
    public required double Longest { get; init; }
    public required bool Loops { get; init; }
    public required double Room { get; init; }
    public required Line Head { get; init; }
    public List<Layer> Layers { get; } = [];

    public sealed record Layer(double At, Instrument Instrument, double Hertz, double Seconds, double Loudness);

    /// <summary>Reads the list. The notation is explained at its head.</summary>
    public static List<Sound> ReadAll(string file)
    {
        List<Sound> sounds = [];
        double loud = -24;
        double longest = 10;
        foreach (Line line in Line.Of(file))
        {
            string[] words = line.Words;
            if (words[0] is "group" or "sound" or "loop" && words.Length < 2)
                throw line.Wrong($"a {words[0]} needs a name");
            if (words[0] == "group")
            {
                var settings = new Settings(line, words[2..]);
                loud = settings.Take("loud", -24);
                longest = settings.Take("longest", 10, Shortest);
                settings.RefuseRest();
            }
            else if (words[0] is "sound" or "loop")
            {
                var settings = new Settings(line, words[2..]);
                if (sounds.Exists(sound => sound.Name == words[1]))
                    throw line.Wrong($"there are two sounds called '{words[1]}'");
                sounds.Add(new Sound
                {
                    Name = words[1], Loops = words[0] == "loop", Loud = loud + settings.Take("louder", 0),
                    Longest = settings.Take("seconds", longest, Shortest), Room = settings.Take("room", 0) / 100, Head = line,
                });
                settings.RefuseRest();
            }
            else
            {
                Sound above = sounds.Count > 0 ? sounds[^1] : throw line.Wrong("a layer needs a sound above it");
                above.Layers.Add(ReadLayer(line, words));
            }
        }
        if (sounds.Find(sound => sound.Layers.Count == 0) is { } silent)
            throw silent.Head.Wrong($"'{silent.Name}' has no layer below it");
        return sounds;
    }

    private static Layer ReadLayer(Line line, string[] words)
    {
        if (words.Length < 5)
            throw line.Wrong("a layer has start, instrument, pitch, length and loudness");
        double hertz = Pitch.TryRead(words[2], out int key) ? Pitch.Hertz(key) : line.Value(words[2], least: 1);
        var settings = new Settings(line, words[5..]);
        Instrument instrument = Instrument.Named(line, words[1], settings);
        var layer = new Layer(
            line.Value(words[0], least: 0), instrument, hertz, line.Value(words[3], Shortest), line.Value(words[4], least: 1) / 100);
        settings.RefuseRest();
        return layer;
    }

    public float[][] Render()
    {
        var sound = new float[(int)(Longest * Instrument.Rate)];
        int seed = Performance.Seed(Name);
        int end = 0;
        for (int n = 0; n < Layers.Count; n++)
        {
            Layer layer = Layers[n];
            float[] part = layer.Instrument.Play(new Note(layer.Hertz, layer.Seconds, layer.Loudness, new Random(seed + n)));
            int from = (int)(layer.At * Instrument.Rate);
            end = Math.Max(end, from + part.Length);
            for (int i = 0; i < part.Length; i++)
                if (Loops || from + i < sound.Length)
                    sound[(from + i) % sound.Length] += part[i];
        }
        if (!Loops)
            sound = sound[..Math.Min(sound.Length, end + (int)(Room > 0 ? 0.9 * Instrument.Rate : 0))];
        if (Room > 0)
            AddRoom(sound);
        float[][] channels = [sound];
        Mastering.Finish(channels, Mastering.Loudest, Loud, ceiling: -3);
        if (!Mastering.CanBeHeard(channels))
            throw Head.Wrong($"'{Name}' can't be heard; look for a setting of 0, a pitch too high or a layer that starts too late");
        return Loops ? channels : [Trim(sound)];
    }

    private void AddRoom(float[] sound)
    {
        float[] send = [.. sound.Select(sample => (float)(sample * Room))];
        float[] left = new float[sound.Length];
        float[] right = new float[sound.Length];
        new Room(1.1).Answer(send, send, left, right);
        for (int i = 0; i < sound.Length; i++)
            sound[i] += 0.7f * (left[i] + right[i]);
    }

    /// <summary>Cuts the silence at the end and fades what is left of the sound there.</summary>
    private static float[] Trim(float[] sound)
    {
        float least = sound.Max(Math.Abs) * 0.001f;
        int length = Math.Min(sound.Length, Array.FindLastIndex(sound, sample => Math.Abs(sample) > least) + 441);
        float[] trimmed = sound[..length];
        int fade = Math.Min(length / 4, 2205);
        for (int i = 0; i < fade; i++)
            trimmed[length - 1 - i] *= (float)(0.5 - 0.5 * Math.Cos(Math.PI * i / fade));
        // Vorbis smears a sharp start backwards a little; 3 ms of silence give it room.
        return [.. new float[128], .. trimmed];
    }
}
