namespace LanternDrift.Records;

/// <summary>A weapon. Its tunes are percentages of the level row.</summary>
public struct CDatasetWeaponData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Icon;
    public SStr Img;
    public SStr Gacha;
    public int Rarity;

    /// <summary>1 blade, 2 pistol, 3 staff, 4 bell, 101 found in battle, 102 support.</summary>
    public int WeaponType;

    /// <summary>Its element.</summary>
    public int DMType;

    public int DMClass;
    public int Exclusive;
    public float AttackTune;
    public float WeaponAttackTune;
    public int EXPTune;
    public float HPMaxTune;
    public float HPRecoverTune;
    public float DefendTune;
    public float BlockTune;
    public float DMReducedTune;
    public float CriticalTune;
    public float CriticalDMTune;
    public float RESMassTune;
    public float RESAirTune;
    public float RESHeatTune;
    public float RESFreezeTune;
    public float RESElectricityTune;
    public float RESPoisonTune;
    public float RESClassATune;
    public float RESClassBTune;
    public float RESClassCTune;
    public float RESClassDTune;
    public float RESClassETune;
    public float RESClassFTune;

    /// <summary>Its row of arsenal at level 1.</summary>
    public int Arsenal;

    public SVecI EvolutionSkill;

    /// <summary>What taking it apart brings.</summary>
    public SVecI TransformItem;

    public SVecI TransformCount;
    public int Recommand;
}

/// <summary>Base values of a level, shared by all weapons. Key: the level.</summary>
public struct CDatasetWeapon_lvData : IRecord
{
    public int ID;
    public int EXP;
    public float Attack;
    public float WeaponAttack;
    public float HPMax;
    public float HPRecover;
    public float Defend;
    public float Block;
    public float DMReduced;
    public float Critical;
    public float CriticalDM;
    public float RESMass;
    public float RESAir;
    public float RESHeat;
    public float RESFreeze;
    public float RESElectricity;
    public float RESPoison;
    public float RESClassA;
    public float RESClassB;
    public float RESClassC;
    public float RESClassD;
    public float RESClassE;
    public float RESClassF;
}

/// <summary>Needed level, cost and flat bonuses of a rank. Key: weapon × 100 + rank.</summary>
public struct CDatasetWeapon_rankData : IRecord
{
    public int ID;
    public int LV;
    public SVecI CostItem;
    public SVecI CostCount;
    public float HPMax;
    public float HPRecover;
    public float Attack;
    public float WeaponAttack;
    public float Heal;
    public float Defend;
    public float Block;
    public float Critical;
    public float CriticalDM;
    public float MassDM;
    public float AirDM;
    public float HeatDM;
    public float FreezeDM;
    public float ElectricityDM;
    public float PoisonDM;
    public float DMClassA;
    public float DMClassB;
    public float DMClassC;
    public float DMClassD;
    public float DMClassE;
    public float DMClassF;
    public float DMClassG;
}

/// <summary>What a weapon does in battle. Key: the weapon's <c>Arsenal</c> + arsenal level − 1.</summary>
public struct CDatasetArsenalData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Description;
    public SStr Icon;
    public int Rarity;
    public int DMType;

    /// <summary>What the weapon does at this level.</summary>
    public int SkillID;

    /// <summary>Partners for a merge, each leading to the row at the same place in <c>CombineArsenal</c>.</summary>
    public SVecI CombineWeapon;

    public SVecI CombineArsenal;
    public SVecI CombineHint;
}
