namespace LanternDrift.Workshop;

/// <summary>Notes as keys of a keyboard: A4 is key 69, a semitone is one key.</summary>
public static class Pitch
{
    /// <summary>In keys. What is left of a key when it is divided by this is the note without its octave.</summary>
    public const int Octave = 12;

    public const int Fifth = 7;

    private static readonly string[] _names = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    public static string Name(int key) => _names[key % Octave] + (key / Octave - 1);

    public static double Hertz(double key) => 440 * Math.Pow(2, (key - 69) / Octave);

    /// <summary>The first key from a lowest one on that has a note's name.</summary>
    public static int From(int lowest, int note) => lowest + (note - lowest % Octave + Octave) % Octave;

    /// <summary>Reads a note with its octave: F#4.</summary>
    public static bool TryRead(string text, out int key)
    {
        key = 0;
        if (text.Length < 2 || !char.IsAsciiDigit(text[^1])) return false;
        if (!TryReadName(text[..^1], out var note)) return false;

        var octave = text[^1] - '0';
        key = note + Octave * (octave + 1);
        return true;
    }

    /// <summary>Reads a note without octave: C, F#, Bb.</summary>
    public static bool TryReadName(string text, out int note)
    {
        note = text.Length > 0 ? Array.IndexOf(_names, text[..1]) : -1;
        if (note < 0) return false;

        switch (text[1..])
        {
            case "":
                return true;
            case "#":
                note = (note + 1) % Octave;
                return true;
            case "b":
                note = (note + Octave - 1) % Octave;
                return true;
            default:
                return false;
        }
    }
}
