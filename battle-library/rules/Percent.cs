namespace GameCenterPlugin;

/// <summary>The two ways in which the tables speak of percent.</summary>
internal static class Percent
{
    /// <summary>The factor of a column in which 100, and also an empty cell, leave a value as it is.</summary>
    public static float Tune(float percent) => percent > 0 ? percent / 100 : 1;

    /// <summary>The factor of "so many percent more". It never turns a value round.</summary>
    public static float More(float percent) => Math.Max(0, 1 + percent / 100);
}
