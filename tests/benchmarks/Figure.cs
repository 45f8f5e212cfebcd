using System.Diagnostics;
using System.Runtime;

namespace LanternDrift.Tests;

/// <summary>Marks a public static method that measures something and reports it through <see cref="Figure"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BenchmarkAttribute : Attribute;

/// <summary>Measures, and holds what was measured against the limit that the game has set itself.</summary>
public static class Figure
{
    // The runtime swaps in its optimised code in several waves, with pauses shorter than this between them.
    private static readonly TimeSpan _quietSpell = TimeSpan.FromSeconds(0.7);

    private static readonly TimeSpan _longestWarmUp = TimeSpan.FromSeconds(15);

    public static int Missed { get; private set; }

    /// <summary>Seconds for one call: the best of several rounds, since a busy machine only ever adds time.</summary>
    public static double Seconds(Action work, int calls = 1, int rounds = 15) => Seconds(calls, rounds, work)[0];

    /// <summary>How many times as long ours takes as the bare twin. They take turns, so both meet the same machine.</summary>
    public static double Ratio(Action ours, Action bare, int calls = 1, int rounds = 30)
    {
        var best = Seconds(calls, rounds, ours, bare);
        return best[0] / best[1];
    }

    /// <summary>Repeats the work until the runtime has stopped compiling.</summary>
    public static void WarmUp(params Action[] works)
    {
        var whole = Stopwatch.StartNew();
        var quiet = Stopwatch.StartNew();
        while (quiet.Elapsed < _quietSpell && whole.Elapsed < _longestWarmUp)
        {
            var compiled = JitInfo.GetCompiledMethodCount();
            foreach (var work in works)
                work();

            if (JitInfo.GetCompiledMethodCount() != compiled) quiet.Restart();
        }
    }

    public static long AllocatedBytes(Action work)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        work();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    public static void AtMost(string what, double value, double limit, string unit) =>
        Report(what, value, unit, $"at most {limit}", value <= limit);

    public static void AtLeast(string what, double value, double limit, string unit) =>
        Report(what, value, unit, $"at least {limit}", value >= limit);

    /// <summary>For what has no limit, but helps to read the figures around it.</summary>
    public static void Note(string text) => Console.WriteLine($"         {text}");

    private static void Report(string what, double value, string unit, string limit, bool met)
    {
        if (!met) Missed++;
        Console.WriteLine($"  {(met ? "ok    " : "MISSED")} {what}: {value:0.###} {unit} ({limit})");
    }

    private static double[] Seconds(int calls, int rounds, params Action[] works)
    {
        WarmUp(works);

        var best = works.Select(_ => double.MaxValue).ToArray();
        for (var round = 0; round < rounds; round++)
        {
            for (var i = 0; i < works.Length; i++)
            {
                var started = Stopwatch.GetTimestamp();
                for (var call = 0; call < calls; call++)
                    works[i]();

                best[i] = Math.Min(best[i], Stopwatch.GetElapsedTime(started).TotalSeconds / calls);
            }
        }

        return best;
    }
}
