using System.Globalization;

namespace LanternDrift.Engine;

/// <summary>
/// The tags that a label reads: <c>&lt;color=#RRGGBB&gt;</c> (or RRGGBBAA) and <c>&lt;b&gt;</c>, each with its end tag.
/// </summary>
public static class Markup
{
    /// <summary>Takes no room and allows no line break.</summary>
    internal const char WordJoiner = '\u2060';

    /// <summary>Makes a text show as it stands, whatever tags it holds. For names and all else that players type.</summary>
    public static string Literal(string text) => text.Replace("<", "<" + WordJoiner, StringComparison.Ordinal);

    /// <summary>The tag at the start of a text. Whatever is not one of ours has the length 0 and shows as it is.</summary>
    internal static MarkupTag Read(ReadOnlySpan<char> text)
    {
        if (text[0] != '<') return default;
        if (text.StartsWith("<b>")) return new(MarkupKind.Bold, 3);
        if (text.StartsWith("</b>")) return new(MarkupKind.EndBold, 4);
        if (text.StartsWith("</color>")) return new(MarkupKind.EndColor, 8);
        if (!text.StartsWith("<color=#")) return default;

        var digits = text[8..].IndexOf('>');
        if (digits is not (6 or 8) || !uint.TryParse(text.Slice(8, digits), NumberStyles.AllowHexSpecifier, null, out var value))
            return default;
        return new(MarkupKind.Color, 9 + digits, digits == 6 ? 0xFF000000 | value : BitOperations.RotateRight(value, 8));
    }
}

internal enum MarkupKind { Color, EndColor, Bold, EndBold }

internal readonly record struct MarkupTag(MarkupKind Kind, int Length, uint Argb = 0);
