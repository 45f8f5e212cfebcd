namespace LanternDrift.Client;

/// <summary>Marks a thing that the HUD points to while it is off the screen.</summary>
public sealed class WorldHint : Component
{
    public enum Type { Box, Boss, Location, Target }

    /// <summary>Takes the place of its type's icon.</summary>
    [Bound] public Picture? _IconTexture { get; set; }

    [Bound] public Type _Type { get; set; } = Type.Location;

    protected override void OnEnable() => UIWorldHint.Instance?.AddHint(this);

    protected override void OnDisable() => UIWorldHint.Instance?.RemoveHint(this);
}
