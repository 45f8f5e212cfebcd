namespace LanternDrift.Engine.Drawing;

/// <summary>Applies a profile to the pictures of all cameras. Tints multiply, and the strongest bloom counts.</summary>
public sealed class Look : Component
{
    private static readonly List<Look> _running = [];

    public static IReadOnlyList<Look> Running => _running;

    [Bound] public LookProfile? Profile { get; set; }

    /// <summary>Switches off the profile's bloom for this component alone.</summary>
    [Bound] public bool Blooms { get; set; } = true;

    internal static (Vector3 Tint, float Bloom, float Threshold) Combined()
    {
        var (tint, bloom, threshold) = (Vector3.One, 0f, 1f);
        foreach (var look in _running)
        {
            if (look.Profile is not { } profile) continue;
            tint *= profile.Tint;
            if (look.Blooms && profile.Bloom > bloom) (bloom, threshold) = (profile.Bloom, profile.Threshold);
        }

        return (tint, bloom, threshold);
    }

    protected override void OnEnable() => _running.Add(this);

    protected override void OnDisable() => _running.Remove(this);
}
