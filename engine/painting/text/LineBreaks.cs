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
        return IsWide(before) || IsWide(after) || (before == '-' && after <= char.MaxValue && char.IsLetter((char)after));
    }

    public static bool IsSpace(int character) => character is ' ' or '\u3000';

    private static bool Holds(SearchValues<char> signs, int character) =>
        character <= char.MaxValue && signs.Contains((char)character);

    private static bool IsWide(int character) =>
        character is (>= 0x2E80 and <= 0x9FFF) or (>= 0xF900 and <= 0xFAFF) or (>= 0xFF00 and <= 0xFFEF) or >= 0x1F000;
}
