/*
 * Plays the chosen chapters in the order of their table, all in one window and into one album.
 * Each chapter gets a Visit of its own, which is disposed before the next one begins. Faults don't
 * stop the tour: they gather in the album, and Go turns their number into its result.
 */
using System.Diagnostics;

namespace LanternDrift.Tests.Tour;

/// <summary>
/// The way through the whole game. Each chapter starts it anew with a player of its own, so none hides another's fault.
/// </summary>
internal sealed class Tour(TourChoices choices) : IDisposable
{
    private static readonly Chapter[] _chapters =
    [
        new("newcomer", Newcomer.Walk) { FirstState = FirstState.Beginning, HasTutorials = true },
        new("lobby", Lobby.Walk) { Prepare = Lobby.EarnAKeeper },
        new("keepers", Keepers.Walk),
        new("weapons", Weapons.Walk),
        new("teams", Teams.Walk),
        new("bag", Bag.Walk) { Prepare = Bag.Pack },
        new("draws", Drawing.Walk) { Prepare = Drawing.PromiseAKeeper },
        new("maps", Maps.Walk),
        new("story", Story.Walk),
        new("voyage", Voyage.Walk) { Prepare = Voyage.Equip },
        new("defeat", Defeat.Walk) { Prepare = Defeat.OpenHardStory },
        new("tools", Tools.Walk) { HasDeveloperTools = true },
        new("unreached", Unreached.Walk),
    ];

    private readonly TourWindow _window = new(choices.Size);
    private readonly Album _album = new(choices.Folder);

    /// <returns>Whether it found no fault.</returns>
    public bool Go()
    {
        // Without a word the filter is the empty string, which every name contains, so all
        // chapters stay. With "keep" only "keepers" is left; case matters.
        var chapters = Array.FindAll(_chapters, chapter => chapter.Name.Contains(choices.Only ?? "", StringComparison.Ordinal));
        if (chapters.Length == 0)
            throw new UsageException($"The chapters are: {string.Join(", ", _chapters.Select(chapter => chapter.Name))}.");

        foreach (var chapter in chapters)
            Play(chapter);

        // A tour of a few chapters would miss most screens by design, so only a full one is asked
        // for them.
        if (choices.Only is null) _album.NoteMissedScreens();

        Console.WriteLine($"{_album.Count} pictures in {choices.Folder}, {_album.Faults} faults");
        return _album.Faults == 0;
    }

    public void Dispose() => _window.Dispose();

    private void Play(Chapter chapter)
    {
        var clock = Stopwatch.StartNew();
        // The album counts for the whole tour, so the chapter's own pictures are the difference
        // from here.
        var picturesBefore = _album.Count;
        try
        {
            // Its end throws when the log holds an error.
            using Visit visit = new(chapter, _window, _album, choices.Language);
            visit.Walk();
        }
        catch (InvalidOperationException errors)
        {
            // Visit.Walk notes whatever stops a chapter by itself, so this is chiefly for an
            // InvalidOperationException from the start or the end of the visit. Other exceptions
            // from there end the tour.
            _album.NoteFault($"{chapter.Name}: {errors.Message}");
        }

        Console.WriteLine($"{chapter.Name,-12}{_album.Count - picturesBefore,3} pictures {clock.Elapsed.TotalSeconds,4:0} s");
    }
}
