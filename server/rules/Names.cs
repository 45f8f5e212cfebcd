/*
 * Tests a name in three independent ways: its length in UTF-8 bytes, characters that would disturb
 * the text around it, and whether anything of it can be seen. None of them implies another, so a
 * caller that wants all three has to ask for each.
 */
using System.Globalization;
using System.Text;

namespace LanternDrift.Server;

internal static class Names
{
    /// <summary>They would turn the text around a name, in a ranking for instance.</summary>
    private const string DirectionMarks = "\u061C\u200E\u200F\u202A\u202B\u202C\u202D\u202E\u2066\u2067\u2068\u2069";

    /// <summary>Letters and symbols by their category, but without any ink.</summary>
    private const string Fillers = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>
    /// Both limits are inclusive and count bytes, not characters: "é" as a single code point takes
    /// two.
    /// </summary>
    public static bool Fits(string name, int minBytes, int maxBytes) =>
        Encoding.UTF8.GetByteCount(name) is var bytes && bytes >= minBytes && bytes <= maxBytes;

    public static bool IsPrintable(string name) =>
        !name.Any(character => char.IsControl(character) || BreaksLine(character) || DirectionMarks.Contains(character));

    /// <summary>
    /// One visible character is enough, and an empty name has none.
    /// </summary>
    public static bool ShowsSomething(string name) => name.EnumerateRunes().Any(HasInk);

    private static bool BreaksLine(char character) =>
        char.GetUnicodeCategory(character) is UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;

    private static bool HasInk(Rune character)
    {
        if (Rune.IsWhiteSpace(character) || Fillers.Contains(character.ToString(), StringComparison.Ordinal)) return false;

        return Rune.GetUnicodeCategory(character) is not (UnicodeCategory.Format or UnicodeCategory.NonSpacingMark);
    }
}
