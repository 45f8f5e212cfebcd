using System.Globalization;
using System.Text.RegularExpressions;

namespace LanternDrift.Client;

/// <summary>Turns keys and values into what the player sees.</summary>
public static partial class UITools
{
    public enum eCountdownTextType { Normal, Energy }

    /// <summary>
    /// The interface text with its arguments in place of [%S1], [%S2] and so on; the key itself if there is none.
    /// </summary>
    /// <param name="args">They may hold markup. Pass what a player has typed through <see cref="Markup.Literal"/>.</param>
    public static string GetLocalizeText(string? key, params ReadOnlySpan<object?> args)
    {
        if (string.IsNullOrEmpty(key)) return "";
        if (GameDataManager.GetData<CDatasetText_chinesetraditionalData>(key) is not { } row) return key;

        string text = row.Contents;
        for (var i = 0; i < args.Length; i++)
            text = text.Replace($"[%S{i + 1}]", Written(args[i]), StringComparison.Ordinal);

        return text;
    }

    /// <summary>The spoken text with its arguments in place of {0}, {1} and so on. All other braces stay as they are.</summary>
    public static string GetDialogueLocalizeText(string? key, params object?[] args)
    {
        if (string.IsNullOrEmpty(key)) return "";
        if (GameDataManager.GetData<CDatasetText_d_chinesetraditionalData>(key) is not { } row) return key;

        return NumberInBraces().Replace(row.Contents, found =>
            int.TryParse(found.Groups[1].ValueSpan, out var index) && index < args.Length ? Written(args[index]) : found.Value);
    }

    /// <summary>How full a bar is, from 0 to 1. Without a whole it is empty.</summary>
    public static float GetFillAmount(long part, long whole) => whole > 0 ? Math.Clamp((float)part / whole, 0, 1) : 0;

    /// <inheritdoc cref="GetFillAmount(long, long)"/>
    public static float GetFillAmount(float part, float whole) => whole > 0 && part > 0 ? Math.Min(part / whole, 1) : 0;

    /// <summary>A time that is over shows as zero.</summary>
    public static string GetCountdownText(long seconds, eCountdownTextType type = eCountdownTextType.Normal)
    {
        seconds = Math.Max(0, seconds);
        var days = seconds / 86400;
        var hours = seconds / 3600 % 24;
        var minutes = seconds / 60 % 60;
        if (type == eCountdownTextType.Energy)
            return GetLocalizeText("ui_general_3", $"{hours:00}", $"{minutes:00}", $"{seconds % 60:00}");
        return days > 0
            ? GetLocalizeText("ui_general_9", $"{days:00}", $"{hours:00}")
            : GetLocalizeText("ui_general_10", $"{hours:00}", $"{minutes:00}");
    }

    /// <param name="color">Such as "#FF0000".</param>
    public static string GetColorText(string text, string color) => $"<color={color}>{text}</color>";

    private static string Written(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    [GeneratedRegex(@"\{([0-9]+)\}")]
    private static partial Regex NumberInBraces();
}
