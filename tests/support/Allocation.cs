namespace LanternDrift.Tests;

public static class Allocation
{
    /// <summary>
    /// What the work allocates each time: the fewest bytes of several rounds. On a busy machine the runtime now and then
    /// makes something of its own on the same thread.
    /// </summary>
    public static long LeastBytes(Action work)
    {
        const int mostRounds = 5;
        var least = long.MaxValue;
        for (var round = 0; round < mostRounds && least > 0; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
