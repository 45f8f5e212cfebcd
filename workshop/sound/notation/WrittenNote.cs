namespace LanternDrift.Workshop;

/// <summary>A note as it stands in a score.</summary>
/// <param name="At">In bars from the start of the piece, as the length is.</param>
/// <param name="Accent">What its loudness is multiplied with.</param>
/// <param name="Nth">Which string of a chord it is, from 0.</param>
/// <param name="IsGrace">Whether it only leads to the next one.</param>
public sealed record WrittenNote(
    Player Player, double At, double Length, int Key, double Accent, int Nth, bool IsGrace = false)
{
    public double End => At + Length;

    public bool SoundsAt(double bar) => At <= bar + Score.SameTime && End > bar + Score.SameTime;
}
