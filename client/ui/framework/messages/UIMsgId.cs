namespace LanternDrift.Client;

/// <summary>
/// What screens tell one another through <see cref="UIManager.SendUIMsg"/>. Without a remark it carries nothing.
/// </summary>
public enum UIMsgId
{
    TestHideBossHP,

    /// <summary>Two ints.</summary>
    TestShowBossHP,
    ApplyActorFilter,

    /// <summary>Four uints: the team and the base ids of its three members.</summary>
    ApplyTeamActor,
    ApplyWeaponFilter,

    /// <summary>The weapon list's new mode.</summary>
    WeaponList_UIMode,
    ShowBattleDetail,

    /// <summary>The kind of red dot.</summary>
    UpdateRedDot,
    BattlePause,

    /// <summary>What rose, its old and new level, and an extra 64-bit value.</summary>
    OnUILevelUpClose,
}
