namespace LanternDrift.Engine;

/// <summary>The game's clocks. All but the wall clock move once a frame.</summary>
public static class Time
{
    public const float FixedDelta = 0.02f;

    /// <summary>The most that one frame counts for in scaled time, so that a stall doesn't throw a battle forward.</summary>
    public const float LongestDelta = 1 / 3f;

    private static double _fixedNow;

    /// <summary>Seconds of this frame, scaled and capped.</summary>
    public static float Delta { get; private set; }

    public static float UnscaledDelta { get; private set; }

    /// <summary>Scaled seconds since the run began.</summary>
    public static double Now { get; private set; }

    public static double UnscaledNow { get; private set; }

    /// <summary>Stops the world's clock, which effects and figures follow, while the interface goes on.</summary>
    public static bool IsWorldStopped { get; set; }

    /// <summary>This frame's share of <see cref="WorldNow"/>.</summary>
    public static float WorldDelta { get; private set; }

    /// <summary>Like <see cref="Now"/>, without the frames that began with the world stopped.</summary>
    public static double WorldNow { get; private set; }

    /// <summary>The number of this frame; 0 before the first.</summary>
    public static int Frame { get; private set; }

    public static float Scale { get; set; } = 1;

    /// <summary>The wall clock, which a test replaces.</summary>
    public static TimeProvider Clock { get; private set; } = TimeProvider.System;

    internal static void Begin(TimeProvider clock)
    {
        Clock = clock;
        Scale = 1;
        Frame = 0;
        IsWorldStopped = false;
        Now = 0;
        UnscaledNow = 0;
        WorldNow = 0;
        _fixedNow = 0;
        Delta = 0;
        UnscaledDelta = 0;
        WorldDelta = 0;
    }

    internal static void Advance(float seconds)
    {
        Frame++;
        UnscaledDelta = seconds;
        UnscaledNow += seconds;
        Delta = MathF.Min(seconds, LongestDelta) * Scale;
        Now += Delta;
        WorldDelta = IsWorldStopped ? 0 : Delta;
        WorldNow += WorldDelta;
    }

    internal static bool TakeFixedStep()
    {
        if (_fixedNow + FixedDelta > Now) return false;
        _fixedNow += FixedDelta;
        return true;
    }
}
