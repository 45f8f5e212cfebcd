/*
 * Saves each picture, then checks both the file and the running screen for faults, and strikes the
 * screens it sees off a list. One album serves all chapters, so a picture's name must be unique
 * across the whole tour. NoteMissedScreens reads what is left of the list and so belongs after the
 * last chapter.
 */
namespace LanternDrift.Tests.Tour;

/// <summary>Keeps the tour's pictures, looks at each, and counts what is wrong.</summary>
internal sealed class Album(string folder)
{
    private readonly HashSet<string> _names = [];
    private readonly SortedSet<string> _missedScreens = [.. Inspector.ScreenTemplates()];

    public int Count => _names.Count;

    public int Faults { get; private set; }

    public bool Has(string name) => _names.Contains(name);

    /// <summary>Saves the game as it stands.</summary>
    public void Add(string name, TourWindow window)
    {
        // A repeated name counts as a fault but doesn't stop the save, and Count, which counts
        // names, stays as it was.
        if (!_names.Add(name)) NoteFault($"{name}: two pictures have this name");

        var file = Path.Combine(Directory.CreateDirectory(folder).FullName, $"{name}.png");
        window.ShowAndSave(file);
        if (Inspector.IsEmpty(file)) NoteFault($"{name}: the picture is empty");

        foreach (var key in Inspector.RawKeys().Distinct())
            NoteFault($"{name}: the screen shows the raw key {key}");

        // The spread completes the list before the set shrinks, so the set is not changed while
        // Shown may still be reading it.
        _missedScreens.ExceptWith([.. Inspector.Shown(_missedScreens)]);
    }

    public void NoteMissedScreens()
    {
        foreach (var address in _missedScreens)
            NoteFault($"{address} is on no picture: lead a chapter of tests/tour to it");
    }

    public void NoteFault(string fault)
    {
        Faults++;
        Console.Error.WriteLine($"FAULT {fault}");
    }
}
