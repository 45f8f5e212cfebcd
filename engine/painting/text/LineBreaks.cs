using System.Buffers;

namespace LanternDrift.Engine;

/// <summary>Where a line may end: after spaces and hyphens, and between Chinese characters unless that strands a sign.</summary>
internal static class LineBreaks
{
    private static readonly SearchValues<char> _neverFirst =
        SearchValues.Create("，。、；：？！）］｝】》〉」』〕”’…‥—～・·％℃々ー,.;:?!)]}%");

    private static readonly SearchValues<char> _neverLast = SearchValues.Create("（［｛【《〈「『〔“‘￥([{$");

    public static bool IsAllowedBetween(int before, int after)
    {
        if (IsSpace(after)) return false;
        if (IsSpace(before)) return true;
        if (Holds(_neverFirst, after) || Holds(_neverLast, before)) return false;

        // A number stays with what it counts.
        if (before is >= '0' and <= '9' && IsWide(after)) return false;
        if (IsWide(before) || IsWide(after)) return true;

        // Not before a number, which the hyphen may make negative.
        return before == '-' && after <= char.MaxValue && char.IsLetter((char)after);
    }

    public static bool IsSpace(int character) => character is ' ' or '\u3000';

    private static bool Holds(SearchValues<char> signs, int character) =>
        character <= char.MaxValue && signs.Contains((char)character);

    private static bool IsWide(int character) => character switch
    {
        >= 0x2E80 and <= 0x9FFF => true, // Chinese characters and signs
        >= 0xF900 and <= 0xFAFF => true, // their variants
        >= 0xFF00 and <= 0xFFEF => true, // Latin letters and signs of full width
        >= 0x1F000 => true, // emoji and rare characters
        _ => false,
    };
}
