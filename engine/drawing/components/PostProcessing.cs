namespace LanternDrift.Engine.Drawing;

/// <summary>Applies a profile to the pictures of all cameras. Tints multiply, and the strongest bloom counts.</summary>
public sealed class PostProcessing : Component
{
    private static readonly List<PostProcessing> _running = [];

    public static IReadOnlyList<PostProcessing> Running => _running;

    [Bound] public LookProfile? Profile { get; set; }

    /// <summary>Switches off the profile's bloom for this component alone.</summary>
    [Bound] public bool Blooms { get; set; } = true;

    internal static (Vector3 Tint, float Bloom, float Threshold) Combined()
    {
        var tint = Vector3.One;
        LookProfile? strongest = null;
        foreach (var look in _running)
        {
            if (look.Profile is not { } profile) continue;

            tint *= profile.Tint;
            if (look.Blooms && profile.Bloom > (strongest?.Bloom ?? 0)) strongest = profile;
        }

        return (tint, strongest?.Bloom ?? 0, strongest?.Threshold ?? 1);
    }

    protected override void OnEnable() => _running.Add(this);

    protected override void OnDisable() => _running.Remove(this);
}
