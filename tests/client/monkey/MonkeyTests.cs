using LanternDrift.Client.Sdk;
using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>
/// Random play that must do no harm. MONKEY=1-8 in the environment gives each of these seeds ten minutes in place of the short
/// run, and MONKEY=5 repeats one.
/// </summary>
public sealed class MonkeyTests
{
    private const int ShortMinutes = 2;
    private const int LongMinutes = 10;

    public static TheoryData<int, int> Runs()
    {
        var asked = Environment.GetEnvironmentVariable("MONKEY");
        var minutes = asked is null ? ShortMinutes : LongMinutes;
        var range = (asked ?? "1-3").Split('-').Select(int.Parse).ToArray();

        TheoryData<int, int> runs = [];
        for (var seed = range[0]; seed <= range[^1]; seed++)
            runs.Add(seed, minutes);

        return runs;
    }

    [Theory]
    [MemberData(nameof(Runs))]
    public void A_monkey_breaks_nothing_and_always_finds_its_way_home(int seed, int minutes)
    {
        // Every third is a new player, among tutorials and locked doors.
        var isNew = seed % 3 == 0;
        using var game = new TestGame(isNew ? FirstState.Beginning : FirstState.Full, tutorials: isNew);

        // It gets neither a browser nor the developers' console.
        Desktop.Run = (_, _) => Task.FromResult<string?>(null);
        DevTools.AreOn = false;
        Chance.Seed(seed);
        game.LogIn();

        using var monkey = new Monkey(game, seed);
        monkey.Play(TimeSpan.FromMinutes(minutes));
    }
}
