namespace GameCenterPlugin;

/// <summary>The battle's time. Every moment and every span in it is a whole number of ticks.</summary>
internal static class Ticks
{
    public const int PerSecond = 30;

    public const float SecondsEach = 1f / PerSecond;

    /// <summary>Longer than any battle, and short enough to be added to a moment.</summary>
    public const int Forever = int.MaxValue / 4;

    public static int Of(float seconds) => (int)Math.Clamp(MathF.Round(seconds * PerSecond), 0, Forever);

    public static int OfMilliseconds(float milliseconds) => Of(milliseconds / 1000);

    public static float ToSeconds(int ticks) => (float)ticks / PerSecond;
}
