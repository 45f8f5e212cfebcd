namespace LanternDrift.Engine.Drawing;

/// <summary>How a figure stands at this moment. All but clock, steps and way run from 0 to 1.</summary>
internal struct Pose
{
    /// <summary>Seconds after which every wave stands as it began, as long as its speed has no more than two decimals.</summary>
    public const double RoundOfTime = 100 * Math.Tau;

    public float Time;   // seconds of a round; each figure with an offset of its own, or a crowd moves as one
    public float Walk;   // how much of the walk shows
    public float Step;   // phase of the steps in radians; has to grow with the way covered, or feet slide
    public float Way;    // yaw of its walk less that of its look
    public float Act;    // progress of an attack, or of a lid that opens
    public float Hit;    // progress of being hit
    public float Gone;   // progress of dying
}
