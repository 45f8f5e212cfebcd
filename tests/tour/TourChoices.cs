/*
 * Reads the arguments by recursion: an arm takes what it knows off the front, parses the rest, and
 * lays its own value over that result. The front is laid on last, so of two folders, "first
 * second", the first one wins.
 */
namespace LanternDrift.Tests.Tour;

/// <summary>What the command line asks of a tour.</summary>
internal sealed record TourChoices
{
    public string Folder { get; private init; } = Path.GetFullPath("../artifacts/tour", Folders.FindContent());

    public (int Width, int Height) Size { get; private init; } = (1920, 1080);

    public int Language { get; private init; } = PictureCommand.Languages["en"];

    /// <summary>A word from the names of the chapters to play. Null plays all.</summary>
    public string? Only { get; private init; }

    /// <summary>
    /// The order of the arms matters. A lone "--only" has no word after it, falls to the arm for
    /// dashes and is refused; text that is neither a size nor a language ends up as the folder.
    /// </summary>
    public static TourChoices Parse(string[] arguments) => arguments switch
    {
        [] => new(),
        ["--only", var word, .. var rest] => Parse(rest) with { Only = word },
        [['-', ..] unknown, ..] => throw new UsageException($"\"{unknown}\" is not understood."),
        [var text, .. var rest] when PlayChoices.ParseSize(text) is { } size => Parse(rest) with { Size = size },
        [var text, .. var rest] when PictureCommand.Languages.TryGetValue(text, out var language) =>
            Parse(rest) with { Language = language },
        [var folder, .. var rest] => Parse(rest) with { Folder = folder },
    };
}
