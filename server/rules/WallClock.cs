namespace LanternDrift.Server;

/// <summary>
/// Time as the clock on the player's wall shows it, in seconds like Unix time. Days begin at its midnights, so it jumps when
/// summer time comes and when the player travels.
/// </summary>
internal static class WallClock
{
    public static long ToWallTime(this Turn turn, long time) =>
        time + SecondsAhead(turn, zone => zone.GetUtcOffset(DateTimeOffset.FromUnixTimeSeconds(time)));

    /// <summary>A midnight that summer time skips is the moment at which it does so.</summary>
    public static long FromWallTime(this Turn turn, long wallTime) =>
        wallTime - SecondsAhead(turn, zone => zone.GetUtcOffset(DateTimeOffset.FromUnixTimeSeconds(wallTime).DateTime));

    /// <summary>The settings may name an hour at which days begin, and then that is midnight all the year.</summary>
    private static long SecondsAhead(Turn turn, Func<TimeZoneInfo, TimeSpan> offsetIn)
    {
        var offset = turn.Options.DayBeginsAt is { } hour ? -hour : offsetIn(turn.Options.Clock.LocalTimeZone);
        return (long)offset.TotalSeconds;
    }
}
