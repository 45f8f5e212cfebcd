namespace LanternDrift.Client;

/// <summary>One seat of a team, beneath its card.</summary>
public sealed class UICellTeamActorNone : Component
{
    [Bound] public DropSlot dropSlot { get; set; } = null!;
}
