/*
 * Measures the client's access to its data: calls into a World, loading the tables and finding a
 * record. Begin starts the engine and the native side, and the caller disposes of the run it
 * returns.
 */
using LanternDrift.Client;
using LanternDrift.Engine;
using LanternDrift.Records;

namespace LanternDrift.Tests;

public static class NativeBenchmarks
{
    private const int Calls = 1000;

    private static readonly string _tables = Path.Combine(Folders.FindContent(), "AddressableBundle/GameData");

    [Benchmark]
    public static void CachedCall()
    {
        using var run = Begin();
        var world = new SceneObject().Add<World>();
        void Call()
        {
            for (var i = 0; i < Calls; i++)
                World.GetMobKillCountC.DoInOut(world, i, 0);
        }

        // Seconds gives the time of one round of 1,000 calls, so it is divided by that number and
        // turned into nanoseconds.
        Figure.AtMost("a cached call, in and out", Figure.Seconds(Call, calls: 20) / Calls * 1e9, 100, "ns");
        Figure.AtMost($"allocated by {Calls} calls", Figure.AllocatedBytes(Call), 0, "bytes");
    }

    [Benchmark]
    public static void ParseTables() =>
        Figure.AtMost("all tables in three languages, from disk", Figure.Seconds(() => Tables.Load(_tables)) * 1e3, 150, "ms");

    [Benchmark]
    public static void Lookup()
    {
        using var run = Begin();
        GameDataManager.Initial();
        // The tables load while frames pass, and the lookups below rely on every record being
        // there.
        run.StepUntil(GameDataManager.IsLoaded);
        var skills = Tables.Load(_tables).All<CDatasetSkillData>().ToDictionary(skill => skill.ID);
        var ids = skills.Keys.ToArray();
        var sum = 0;
        void Ours()
        {
            foreach (var id in ids)
                sum += GameDataManager.GetData<CDatasetSkillData>(id)!.Value.Energy;
        }

        void Bare()
        {
            foreach (var id in ids)
                sum += skills[id].Energy;
        }

        // Only the difference counts: with 200 ids, 30 µs against 10 µs would be 100 ns for each
        // record.
        var extra = (Figure.Seconds(Ours, calls: 20) - Figure.Seconds(Bare, calls: 20)) / ids.Length;
        Figure.AtMost("a record by number, beyond a dictionary lookup", extra * 1e9, 150, "ns");
        Figure.AtMost($"allocated by {ids.Length} lookups", Figure.AllocatedBytes(Ours), 0, "bytes");
    }

    private static TestRun Begin()
    {
        var run = new TestRun(typeof(Native).Assembly);
        NativeManager.Initial(typeof(GameDataManager));
        return run;
    }
}
