namespace LanternDrift.Client;

/// <summary>The end of a battle, won or lost. It shows nothing yet.</summary>
public sealed class UIBattleResult : Component
{
    public enum State { eFailed, eSuccess }
}
