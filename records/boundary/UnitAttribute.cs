/*
 * Numbers a unit's battle values for lookup by name and by range. CalculateCommon matches these
 * names to those of eBattleAttr, bare or with "Rate" appended, so a member renamed on one side
 * silently maps to None.
 */
namespace LanternDrift.Records;

/// <summary>The key of a unit's value in battle. The numbers cross the battle library's boundary and stand in scripts.</summary>
public enum UnitAttribute
{
    None, ID, UID, HP, Energy, EnergyMax, SkillCD, SkillCDMax, BurstCD, BurstCDMax,
    HPMax = 10, HPMaxRate, HPRecover, HPRecoverRate, Defend, DefendRate, DMReduced, Block, Heal, HealRate,
    Healed = 20, HealedRate, MoveSpeed, MoveSpeedRate, Attack, AttackRate, Critical, CriticalDM, Damage, Radius,
    RESMass = 30, RESAir, RESHeat, RESFreeze, RESElectricity, RESPoison,
    MassDM = 36, MassDMRate, AirDM, AirDMRate, HeatDM, HeatDMRate, FreezeDM, FreezeDMRate,
    ElectricityDM = 44, ElectricityDMRate, PoisonDM, PoisonDMRate, Unbreak, BehaviorCDRate, AddBulletBounce, AddBulletPierce,
    /// <summary>
    /// BuffKeys leaves out 52 to 61 as one range, so A to J must stay contiguous.
    /// </summary>
    AddBulletCount_A = 52, AddBulletCount_B, AddBulletCount_C, AddBulletCount_D, AddBulletCount_E,
    AddBulletCount_F = 57, AddBulletCount_G, AddBulletCount_H, AddBulletCount_I, AddBulletCount_J,
    DMClassA = 62, DMClassB, DMClassC, DMClassD, DMClassE, DMClassF,
    RESClassA = 68, RESClassB, RESClassC, RESClassD, RESClassE, RESClassF,
    /// <summary>
    /// HPMaxBase comes to 81, and BuffKeys.GatheringReach is the number after it, so a member
    /// appended here would share 82.
    /// </summary>
    AttackRate2 = 74, DefendRate2, HPMaxRate2, BattleEnergyRate, MoveSpeedBase, AttackBase, DefendBase, HPMaxBase,
}
