using LanternDrift.Workshop;

// dotnet run --project workshop/sound                     renders all sounds and music into content/
// dotnet run --project workshop/sound -- lobby tap        renders only these
// dotnet run --project workshop/sound -- to FOLDER ...    renders into another folder
// dotnet run --project workshop/sound -- read lobby       prints a score with remarks

try
{
    switch (args)
    {
        case ["read", .. var names]:
            foreach (var score in Repertoire.Read(names).Scores)
                Critic.Read(score, Console.Out);

            break;
        case ["to", var folder, .. var names]:
            Repertoire.Read(names).Render(folder, Console.Out);
            break;
        default:
            Repertoire.Read(args).Render("../../content/AddressableBundle/Audio", Console.Out);
            break;
    }

    return 0;
}
catch (Exception exception) when (Reasons(exception).All(IsForTheAuthor))
{
    foreach (var reason in Reasons(exception))
        Console.Error.WriteLine(reason.Message);

    return 1;
}

// Sounds are rendered side by side, so several can fail at once.
static IReadOnlyList<Exception> Reasons(Exception exception) =>
    exception is AggregateException several ? several.Flatten().InnerExceptions : [exception];

static bool IsForTheAuthor(Exception reason) => reason is ReadingException or IOException or UnauthorizedAccessException;
