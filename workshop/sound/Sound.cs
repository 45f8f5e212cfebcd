namespace LanternDrift.Workshop;

/// <summary>A short sound, made of a few notes of the same instruments that play the music.</summary>
public sealed class Sound
{
    /// <summary>In decibels below the loudest that a file can hold.</summary>
    private const double Ceiling = -3;

    /// <summary>Seconds that the room of a sound rings.</summary>
    private const double RoomSeconds = 1.1;

    /// <summary>Seconds that a sound may go on for its room's sake after its last layer.</summary>
    private const double RingsOn = 0.9;

    // In samples: what stands still after the last that can be heard, and how long the end fades.
    private const int KeptSilence = Instrument.Rate / 100;
    private const int LongestFade = Instrument.Rate / 20;

    /// <summary>In samples, 3 ms. Vorbis smears a sharp start backwards a little, and silence gives it room.</summary>
    private const int SilenceBefore = 128;

    public required string Name { get; init; }

    /// <summary>In LUFS.</summary>
    public required double Loudness { get; init; }

    /// <summary>Longest length in seconds; for a loop its exact length.</summary>
    public required double Longest { get; init; }

    public required bool Loops { get; init; }

    /// <summary>How much of the room is heard, beside the sound itself.</summary>
    public required double Room { get; init; }

    /// <summary>Where it begins in the list.</summary>
    public required Line Head { get; init; }

    public List<Layer> Layers { get; } = [];

    public float[][] Render()
    {
        var sound = Mix();
        if (Room > 0) AddRoom(sound);

        float[][] channels = [sound];
        Mastering.Finish(channels, LoudnessMeter.OfSound, Loudness, Ceiling);
        if (!LoudnessMeter.IsAudible(channels))
            throw Head.Wrong($"'{Name}' can't be heard; look for a setting of 0, too high a pitch or too late a start");

        return Loops ? channels : [Trim(sound)];
    }

    private float[] Mix()
    {
        var mix = new float[(int)(Longest * Instrument.Rate)];
        var end = 0;
        foreach (var (nth, layer) in Layers.Index())
        {
            var part = layer.Instrument.Play(new Note(layer.Hertz, layer.Seconds, layer.Loudness, Chance.Of(Name, nth)));
            var from = (int)(layer.At * Instrument.Rate);
            end = Math.Max(end, from + part.Length);
            Add(part, from, mix);
        }

        if (Loops) return mix;

        if (Room > 0) end += (int)(RingsOn * Instrument.Rate);
        return mix[..Math.Min(mix.Length, end)];
    }

    /// <summary>What reaches past the end goes on in a loop's beginning, and is lost otherwise.</summary>
    private void Add(float[] part, int from, float[] mix)
    {
        var length = Loops ? part.Length : Math.Min(part.Length, mix.Length - from);
        for (var i = 0; i < length; i++)
            mix[(from + i) % mix.Length] += part[i];
    }

    private void AddRoom(float[] sound)
    {
        float[] sent = [.. sound.Select(sample => (float)(sample * Room))];
        var left = new float[sound.Length];
        var right = new float[sound.Length];
        new Room(RoomSeconds).AddAnswer([sent, sent], [left, right]);

        // Two sides in one channel are louder than each on its own.
        for (var i = 0; i < sound.Length; i++)
            sound[i] += 0.7f * (left[i] + right[i]);
    }

    /// <summary>Cuts the silence at the end and fades what is left of the sound there.</summary>
    private static float[] Trim(float[] sound)
    {
        var audible = sound.Max(Math.Abs) * 0.001f;
        var last = Array.FindLastIndex(sound, sample => Math.Abs(sample) > audible);
        var length = Math.Min(sound.Length, last + KeptSilence);
        var fade = Math.Min(length / 4, LongestFade);
        var trimmed = sound[..length];
        for (var i = 0; i < fade; i++)
            trimmed[length - 1 - i] *= (float)Acoustics.Rise(i, fade);

        return [.. new float[SilenceBefore], .. trimmed];
    }
}
