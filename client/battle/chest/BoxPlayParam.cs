namespace LanternDrift.Client;

/// <summary>
/// How wheel ("Reward") and arrows spin. Times are seconds; angles are degrees from the top, anticlockwise. Each first
/// winds up ("Drog") against its direction. The most turns are never reached.
/// </summary>
public sealed class BoxPlayParam : Component
{
    [Bound] public int ArrowRotateCountMin { get; set; } = 3;

    [Bound] public int ArrowRotateCountMax { get; set; } = 8;

    [Bound] public float ArrowAniTime { get; set; } = 5;

    /// <summary>Where the first arrow rests.</summary>
    [Bound] public float ArrowAngleBegin { get; set; }

    /// <summary>From one resting arrow to the next.</summary>
    [Bound] public float ArrowAngleSpace { get; set; } = -30;

    [Bound] public float ArrowDrogTime { get; set; } = 0.3f;

    [Bound] public float ArrowDrogAngle { get; set; } = 15;

    [Bound] public int RewardRotateCountMin { get; set; } = 3;

    [Bound] public int RewardRotateCountMax { get; set; } = 6;

    [Bound] public float RewardAniTime { get; set; } = 4.5f;

    [Bound] public float RewardDrogTime { get; set; } = 0.3f;

    [Bound] public float RewardDrogAngle { get; set; } = -30;

    /// <summary>The gap between two sectors.</summary>
    [Bound] public float RewardAngleSpace { get; set; } = 1;
}
