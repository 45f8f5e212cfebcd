namespace LanternDrift.Records;

/// <summary>A weapon. Its tunes are percentages of the level row.</summary>
public struct CDatasetWeaponData : IRecord
{
    public int ID;
    public SStr Name, Icon, Img, Gacha;
    public int Rarity, WeaponType, DMType, DMClass, Exclusive;
    public float AttackTune, WeaponAttackTune;
    public int EXPTune;
    public float HPMaxTune, HPRecoverTune, DefendTune, BlockTune, DMReducedTune, CriticalTune, CriticalDMTune, RESMassTune;
    public float RESAirTune, RESHeatTune, RESFreezeTune, RESElectricityTune, RESPoisonTune, RESClassATune, RESClassBTune;
    public float RESClassCTune, RESClassDTune, RESClassETune, RESClassFTune;
    public int Arsenal;
    public SVecI EvolutionSkill, TransformItem, TransformCount;
    public int Recommand;
}

/// <summary>Base values of a level, shared by all weapons. Key: the level.</summary>
public struct CDatasetWeapon_lvData : IRecord
{
    public int ID;
    public int EXP;
    public float Attack, WeaponAttack, HPMax, HPRecover, Defend, Block, DMReduced, Critical, CriticalDM, RESMass, RESAir;
    public float RESHeat, RESFreeze, RESElectricity, RESPoison, RESClassA, RESClassB, RESClassC, RESClassD, RESClassE, RESClassF;
}

/// <summary>Needed level, cost and flat bonuses of a rank. Key: weapon × 100 + rank.</summary>
public struct CDatasetWeapon_rankData : IRecord
{
    public int ID;
    public int LV;
    public SVecI CostItem, CostCount;
    public float HPMax, HPRecover, Attack, WeaponAttack, Heal, Defend, Block, Critical, CriticalDM, MassDM, AirDM, HeatDM;
    public float FreezeDM, ElectricityDM, PoisonDM, DMClassA, DMClassB, DMClassC, DMClassD, DMClassE, DMClassF, DMClassG;
}

/// <summary>What a weapon does in battle. Key: the weapon's <c>Arsenal</c> + arsenal level − 1.</summary>
public struct CDatasetArsenalData : IRecord
{
    public int ID;
    public SStr Name, Description, Icon;
    public int Rarity, DMType, SkillID;
    public SVecI CombineWeapon, CombineArsenal, CombineHint;
}
