namespace LanternDrift.Tests;

/// <summary>A clock that moves only when it is told to. It starts on a Wednesday noon, far from any change of day.</summary>
public sealed class TestClock : TimeProvider
{
    private long _ticks = new DateTime(2030, 1, 2, 12, 0, 0).Ticks;

    public override TimeZoneInfo LocalTimeZone => Zone;

    /// <summary>Where the player is.</summary>
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref _ticks), TimeSpan.Zero);

    public void Advance(TimeSpan time) => Interlocked.Add(ref _ticks, time.Ticks);
}
