namespace LanternDrift.Records;

/// <summary>A playable character.</summary>
public struct CDatasetActorData : IRecord
{
    public int ID;
    public SStr Name, Icon, SmallIcon, Gacha, Card, Img, Model;
    public int Rarity, WeaponType, Attributes, DMType, AI;
    public SVecF LeftLocation, MiddleLocation, RightLocation;
    public int EvolutionItem;
    public SVecI EvolutionSkill, EvolutionMax;
    public int DefaultWeapon;
    public SVecI SubWeapon, SubWeaponRank;
    public int EnterBehavior;
    public SStr Description;
    public int Formation;
}

/// <summary>A level of a growth curve, tunes in percent of the base. Key: curve × 10000 + level.</summary>
public struct CDatasetActor_lvData : IRecord
{
    public int ID;
    public int GrowingType, LV, EXP;
    public float AttackTune, DefendTune, HPMaxTune, MoveSpeedTune, HPRecover;
}

/// <summary>Bonus percentages of an evolution level. Key: that level.</summary>
public struct CDatasetActor_lv_evolutionData : IRecord
{
    public int ID;
    public float AttackTune, DefendTune, HPMaxTune, MoveSpeedTune;
}

/// <summary>Needed level, cost and flat bonuses of a rank. Key: actor × 100 + rank.</summary>
public struct CDatasetActor_rankData : IRecord
{
    public int ID;
    public int LV;
    public SVecI CostItem, CostCount;
    public float HPMax, HPRecover, Heal, Defend, Block, Attack, Critical, CriticalDM, MassDM, AirDM, HeatDM, FreezeDM;
    public float ElectricityDM, PoisonDM, DMClassA, DMClassB, DMClassC, DMClassD, DMClassE, DMClassF;
}

/// <summary>Cost of a skill level. Key: actor × 1000 + skill type × 100 + level.</summary>
public struct CDatasetActor_skillData : IRecord
{
    public int ID;
    public int LV, Skill;
    public SVecI CostItem, CostCount;
    public int UnlockRank;
}

/// <summary>Base values of an actor or a mob.</summary>
public struct CDatasetAttributesData : IRecord
{
    public int ID;
    public SStr Name;
    public int GrowingType;
    public float Radius, Heal, Block, Unbreak, AttackBase, DefendBase, HPMaxBase, MoveSpeedBase, Critical, CriticalDM, MassDM;
    public float AirDM, HeatDM, FreezeDM, ElectricityDM, PoisonDM, DMClassA, DMClassB, DMClassC, DMClassD, DMClassE, DMClassF;
    public float RESMass, RESAir, RESHeat, RESFreeze, RESElectricity, RESPoison, RESClassA, RESClassB, RESClassC, RESClassD;
    public float RESClassE, RESClassF, IgnoreRESMass, IgnoreRESAir, IgnoreRESHeat, IgnoreRESFreeze, IgnoreRESElectricity;
    public float IgnoreRESPoison, IgnoreRESClassA, IgnoreRESClassB, IgnoreRESClassC, IgnoreRESClassD, IgnoreRESClassE;
    public float IgnoreRESClassF;
}

/// <summary>A skill at one level.</summary>
public struct CDatasetSkillData : IRecord
{
    public int ID;
    public SStr Name, Description, NextDescription, Icon;
    public int Type, Behavior;
    public SVecI EverBullets;
    public int CDTime, Energy, Buff, BuffGroup;
    public float Value1, Value2, Value3;
}
