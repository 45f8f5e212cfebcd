namespace LanternDrift.Client;

/// <summary>
/// All chance in the client that decides something: a battle's island and seed, its cards and its chests. What only changes
/// a look or a sound draws elsewhere, so that one seed here replays a whole game.
/// </summary>
public static class Chance
{
    public static Random Random { get; private set; } = new();

    public static void Seed(int seed) => Random = new Random(seed);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Random = new Random();
}
