/*
 * Checks that RepeatedLines lets few copies of a repeated line through and counts the rest by
 * level, on a clock that moves only when told.
 */
namespace LanternDrift.Tests;

public sealed class LogTests
{
    private const string Warning = "The sail is torn";
    private const string Information = "The wind turns";

    [Fact]
    public void A_line_that_comes_with_every_frame_does_not_fill_the_disk_and_is_counted_at_its_own_level()
    {
        const int times = 1000;

        TestClock clock = new();
        RepeatedLines repeated = new(clock);
        var warnings = Enumerable.Range(0, times).Count(_ => repeated.Admits(LogLevel.Warn, Warning));
        var information = Enumerable.Range(0, 2 * times).Count(_ => repeated.Admits(LogLevel.Info, Information));

        Assert.InRange(warnings, 1, 100);
        Assert.True(repeated.Admits(LogLevel.Warn, "The sail is mended"));
        // Nothing is handed over while the clock stands still; the counts come after the minute
        // below.
        Assert.Empty(repeated.TakeLeftOut());

        clock.Advance(TimeSpan.FromMinutes(1));
        var leftOut = repeated.TakeLeftOut().ToDictionary();
        // Admitted and left out must add up: with 10 of 1000 warnings admitted, 990 are reported.
        Assert.Equal((times - warnings, 2 * times - information), (leftOut[LogLevel.Warn], leftOut[LogLevel.Info]));
        Assert.True(repeated.Admits(LogLevel.Warn, Warning));
    }
}
