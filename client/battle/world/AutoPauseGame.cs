namespace LanternDrift.Client;

/// <summary>Holds one pause with blur while it is enabled.</summary>
public sealed class AutoPauseGame : Component
{
    protected override void OnEnable() => World.SetPause(true, true);

    protected override void OnDisable() => World.SetPause(false, true);
}
