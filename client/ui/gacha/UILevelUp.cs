namespace LanternDrift.Client;

/// <summary>The popup of a level that rose. It has no template yet: it only leaves a line in the log.</summary>
public sealed class UILevelUp : UIPanelBase
{
    public enum eLevelUpType { None, PlayerLevel, ActorLevel, ActorRank, ActorEvo, ActorSkill, WeaponLevel, WeaponRank, WeaponEvo }

    /// <param name="param1">For a skill, the key of its new row.</param>
    public static void Open(eLevelUpType type, int oldLevel, int newLevel, ulong param1)
    {
        if (newLevel > oldLevel) Log.Info($"Popup: {type} {oldLevel} to {newLevel} ({param1})");
    }
}
