/*
 * Measures a piece of work by reading four running totals before and after it and subtracting. Of
 * returns one such difference, and Median boils many of them down to one typical frame. CanMeasure
 * has to be asked first, since the processor times and page faults come straight from Linux's C
 * library, with Linux's clock numbers.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace LanternDrift.Tests;

/// <summary>What the process has used up. Times are in milliseconds.</summary>
internal readonly partial record struct Usage(double Clock, double MainThread, double AllThreads, long PageFaults)
{
    private const int ProcessClock = 2;
    private const int ThreadClock = 3;
    private const int WholeProcess = 0;

    /// <summary>Of the numbers that getrusage writes.</summary>
    private const int Counters = 18;

    /// <summary>
    /// The counters follow two times of two numbers each, so index 4 is the first of them and the
    /// minor faults are the fifth.
    /// </summary>
    private const int MinorFaultsCounter = 8;

    /// <summary>
    /// ThreadClock tells the time of whichever thread asks, so MainThread is true to its name only
    /// if Of is called on the main thread.
    /// </summary>
    private static Usage SoFar => new(
        Stopwatch.GetElapsedTime(0).TotalMilliseconds, Milliseconds(ThreadClock), Milliseconds(ProcessClock), MinorFaults());

    /// <summary>.NET tells neither the time of one thread, finely enough, nor the page faults.</summary>
    public static bool CanMeasure()
    {
        if (!OperatingSystem.IsLinux()) Figure.Note("left out: only Linux tells the processor time that this needs");
        return OperatingSystem.IsLinux();
    }

    public static Usage Of(Action work)
    {
        var before = SoFar;
        work();
        var after = SoFar;

        return new(
            after.Clock - before.Clock,
            after.MainThread - before.MainThread,
            after.AllThreads - before.AllThreads,
            after.PageFaults - before.PageFaults);
    }

    /// <summary>Each of the four by itself.</summary>
    public static Usage Median(IReadOnlyCollection<Usage> frames)
    {
        // With an even count this takes the upper of the two middle values: of 120 frames, index
        // 60, the 61st smallest. An empty collection makes ElementAt throw.
        T Middle<T>(Func<Usage, T> value) => frames.Select(value).Order().ElementAt(frames.Count / 2);

        return new(
            Middle(frame => frame.Clock),
            Middle(frame => frame.MainThread),
            Middle(frame => frame.AllThreads),
            Middle(frame => frame.PageFaults));
    }

    public override string ToString() =>
        $"{Clock:0.0} ms by the clock, {MainThread:0.0} ms of the main thread, {AllThreads:0.0} ms of all threads";

    private static double Milliseconds(int clock)
    {
        _ = ReadClock(clock, out var time);
        return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
    }

    private static long MinorFaults()
    {
        Span<long> counters = stackalloc long[Counters];
        _ = ReadCounters(WholeProcess, counters);
        return counters[MinorFaultsCounter];
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out ClockTime time);

    [LibraryImport("libc", EntryPoint = "getrusage")]
    private static partial int ReadCounters(int whose, Span<long> counters);

    /// <summary>
    /// The C library writes straight into this, so the order and width of the two fields must stay.
    /// </summary>
    private readonly record struct ClockTime(long Seconds, long Nanoseconds);
}
