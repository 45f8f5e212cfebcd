using System.Globalization;

namespace LanternDrift.Engine;

/// <summary>
/// The tags that a label reads, each with its end tag: <c>&lt;b&gt;</c>, and <c>&lt;color=#RRGGBB&gt;</c>, which also takes
/// RRGGBBAA or the name of a plain colour.
/// </summary>
public static class Markup
{
    /// <summary>Takes no room and allows no line break.</summary>
    internal const char WordJoiner = '\u2060';

    private const string BoldTag = "<b>";
    private const string EndBoldTag = "</b>";
    private const string ColorTag = "<color=";
    private const string EndColorTag = "</color>";
    private const uint Opaque = 0xFF000000;

    /// <summary>Makes a text show as it stands, whatever tags it holds. For names and all else that players type.</summary>
    public static string Literal(string text) => text.Replace("<", "<" + WordJoiner, StringComparison.Ordinal);

    /// <summary>The tag at the start of a text. Whatever is not one of ours has the length 0 and shows as it is.</summary>
    internal static MarkupTag Read(ReadOnlySpan<char> text)
    {
        if (text[0] != '<') return default;
        if (text.StartsWith(BoldTag)) return new(MarkupKind.Bold, BoldTag.Length);
        if (text.StartsWith(EndBoldTag)) return new(MarkupKind.EndBold, EndBoldTag.Length);
        if (text.StartsWith(EndColorTag)) return new(MarkupKind.EndColor, EndColorTag.Length);
        if (!text.StartsWith(ColorTag)) return default;

        var end = text.IndexOf('>');
        if (end < 0 || ArgbOf(text[ColorTag.Length..end]) is not { } argb) return default;
        return new(MarkupKind.Color, end + 1, argb);
    }

    private static uint? ArgbOf(ReadOnlySpan<char> color)
    {
        if (color is not ['#', .. var digits]) return Opaque | RgbOfName(color);
        if (digits.Length is not (6 or 8)) return null;
        if (!uint.TryParse(digits, NumberStyles.AllowHexSpecifier, null, out var value)) return null;

        return digits.Length == 6 ? Opaque | value : BitOperations.RotateRight(value, 8);
    }

    private static uint? RgbOfName(ReadOnlySpan<char> name) => name switch
    {
        "black" => 0x000000,
        "grey" => 0x808080,
        "white" => 0xFFFFFF,
        "red" => 0xFF0000,
        "orange" => 0xFFA500,
        "yellow" => 0xFFFF00,
        "green" => 0x008000,
        "blue" => 0x0000FF,
        _ => null,
    };
}

internal enum MarkupKind { Color, EndColor, Bold, EndBold }

internal readonly record struct MarkupTag(MarkupKind Kind, int Length, uint Argb = 0);
