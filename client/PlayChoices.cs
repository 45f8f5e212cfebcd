namespace LanternDrift.Client;

/// <summary>The command line is not one that the program understands.</summary>
internal sealed class UsageException(string message) : Exception(message);

/// <summary>What the command line asks of a run in the window.</summary>
internal sealed record PlayChoices(
    (int Width, int Height)? Size = null, string? Scene = null, float? Seconds = null, string? Picture = null,
    string? Open = null)
{
    private const string ContentFolder = "content/";

    public static PlayChoices Parse(string[] arguments) =>
        arguments.Chunk(2).Aggregate(new PlayChoices(), (choices, pair) => pair switch
        {
            ["--size", var text] when ParseSize(text) is { } size => choices with { Size = size },
            ["--scene", var address] => choices with { Scene = AddressOf(address) },
            ["--seconds", var text] when float.TryParse(text, out var seconds) && seconds >= 0 =>
                choices with { Seconds = seconds },
            ["--picture", var file] => choices with { Picture = file },
            ["--open", var address] when DevTools.AreOn => choices with { Open = AddressOf(address) },
            ["--open", _] => throw new UsageException("--open needs a developer build: ./play --dev --open ADDRESS"),
            _ => throw new UsageException($"\"{string.Join(' ', pair)}\" is not understood."),
        });

    /// <summary>Takes a path as the shell completes it, too.</summary>
    public static string AddressOf(string text) =>
        text.StartsWith(ContentFolder, StringComparison.Ordinal) ? text[ContentFolder.Length..] : text;

    /// <summary>Null for what is no size, and for one that no window can have.</summary>
    public static (int Width, int Height)? ParseSize(string text)
    {
        const int longestSide = 8192;
        if (text.Split('x') is not [var first, var second]) return null;
        if (!int.TryParse(first, out var width) || width is <= 0 or > longestSide) return null;
        if (!int.TryParse(second, out var height) || height is <= 0 or > longestSide) return null;

        return (width, height);
    }
}
