namespace LanternDrift.Workshop;

/// <summary>Notes as keys of a keyboard: A4 is key 69, a semitone is one key.</summary>
public static class Pitch
{
    private static readonly string[] Names = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    public static string Name(int key) => Names[key % 12] + (key / 12 - 1);

    public static double Hertz(double key) => 440 * Math.Pow(2, (key - 69) / 12);

    public static bool TryRead(string text, out int key)
    {
        key = 0;
        if (text.Length < 2 || !char.IsAsciiDigit(text[^1]) || !TryReadClass(text[..^1], out int within))
            return false;
        key = within + 12 * (text[^1] - '0' + 1);
        return true;
    }

    /// <summary>Reads a note name without octave: C, F#, Bb.</summary>
    public static bool TryReadClass(string text, out int within)
    {
        within = text.Length is 1 or 2 ? Array.IndexOf(Names, text[..1]) : -1;
        if (within < 0)
            return false;
        if (text.Length == 2)
        {
            if (text[1] is not ('#' or 'b'))
                return false;
            within = (within + (text[1] == '#' ? 1 : 11)) % 12;
        }
        return true;
    }
}
