namespace LanternDrift.Records;

/// <summary>What a battle reports to the client's world.</summary>
public enum EventType
{
    eStart = 1, eReadySuccessEnd, eSuccessEnd, eFailEnd, eOpenBox, ePortal, eDialogue,
    eCameraShake, eSwitchLeader, eBattleHint, eTip, eSelectSupport, eGuide,
}

/// <summary>The number of <see cref="EventType.eFailEnd"/>.</summary>
public enum eFailType { ePlayerDead, eTimeout, eOther }

public enum DamageStatus { eNormal, eCritical, eBlock }
