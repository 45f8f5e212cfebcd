namespace LanternDrift.Records;

/// <summary>How a creature charges: it aims, then runs straight. The battle moves it, and its view draws the lane.</summary>
public static class ChargeRules
{
    public const float WindUpSeconds = 1.1f;
    public const float RunSeconds = 1;

    /// <summary>It runs so many times as fast as it walks.</summary>
    public const float Haste = 3.5f;

    /// <summary>From where it stands to the farthest point that it touches.</summary>
    /// <param name="speed">Of its walk, in units a second.</param>
    public static float ReachOf(float speed, float radius) => speed * Haste * RunSeconds + radius;
}
