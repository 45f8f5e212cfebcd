/*
 * Runs the tour and turns its outcome into the exit code: 0 for no fault or a call for help, 1 for
 * faults, and 2 for a UsageException, which comes from Parse for an unknown option or from Go for
 * a word that no chapter's name holds.
 */
using LanternDrift.Tests.Tour;

const string usage = """
    ./tour [FOLDER] [WIDTHxHEIGHT] [en|sc|tc] [--only CHAPTER]
        goes through the game and saves its pictures: by default into artifacts/tour, at 1920x1080, in English
        --only  plays the chapters whose name holds that word, and doesn't ask for the other screens
    """;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(usage);
    return 0;
}

try
{
    using Tour tour = new(TourChoices.Parse(args));
    return tour.Go() ? 0 : 1;
}
catch (UsageException exception)
{
    Console.Error.WriteLine($"{exception.Message}\n{usage}");
    return 2;
}
