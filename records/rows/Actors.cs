namespace LanternDrift.Records;

/// <summary>A playable character.</summary>
public struct CDatasetActorData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Icon;
    public SStr SmallIcon;
    public SStr Gacha;
    public SStr Card;
    public SStr Img;
    public SStr Model;
    public int Rarity;
    public int WeaponType;

    /// <summary>The row of attributes with its base values.</summary>
    public int Attributes;

    /// <summary>Its element.</summary>
    public int DMType;

    public int AI;
    public SVecF LeftLocation;
    public SVecF MiddleLocation;
    public SVecF RightLocation;

    /// <summary>The shard that an evolution costs.</summary>
    public int EvolutionItem;

    public SVecI EvolutionSkill;
    public SVecI EvolutionMax;
    public int DefaultWeapon;

    /// <summary>Weapons that it may find in battle, each from the rank at the same place in <c>SubWeaponRank</c>.</summary>
    public SVecI SubWeapon;

    public SVecI SubWeaponRank;
    public int EnterBehavior;
    public SStr Description;
    public int Formation;
}

/// <summary>A level of a growth curve, tunes in percent of the base. Key: curve × 10000 + level.</summary>
public struct CDatasetActor_lvData : IRecord
{
    public int ID;

    /// <summary>The curve, as a row of attributes names it.</summary>
    public int GrowingType;

    public int LV;

    /// <summary>From this level to the next.</summary>
    public int EXP;

    public float AttackTune;
    public float DefendTune;
    public float HPMaxTune;
    public float MoveSpeedTune;
    public float HPRecover;
}

/// <summary>Bonus percentages of an evolution level. Key: that level.</summary>
public struct CDatasetActor_lv_evolutionData : IRecord
{
    public int ID;
    public float AttackTune;
    public float DefendTune;
    public float HPMaxTune;
    public float MoveSpeedTune;
}

/// <summary>Needed level, cost and flat bonuses of a rank. Key: actor × 100 + rank.</summary>
public struct CDatasetActor_rankData : IRecord
{
    public int ID;
    public int LV;
    public SVecI CostItem;
    public SVecI CostCount;
    public float HPMax;
    public float HPRecover;
    public float Heal;
    public float Defend;
    public float Block;
    public float Attack;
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
}

/// <summary>Cost of a skill level. Key: actor × 1000 + skill type × 100 + level.</summary>
public struct CDatasetActor_skillData : IRecord
{
    public int ID;
    public int LV;

    /// <summary>The row of skill that holds at this level.</summary>
    public int Skill;

    public SVecI CostItem;
    public SVecI CostCount;
    public int UnlockRank;
}

/// <summary>Base values of an actor or a mob.</summary>
public struct CDatasetAttributesData : IRecord
{
    public int ID;
    public SStr Name;

    /// <summary>The curve in actor_lv or mob_lv.</summary>
    public int GrowingType;

    /// <summary>In cells.</summary>
    public float Radius;

    public float Heal;

    /// <summary>A chance in percent, as <c>Critical</c> is.</summary>
    public float Block;

    /// <summary>Cells that are taken off a push.</summary>
    public float Unbreak;

    public float AttackBase;
    public float DefendBase;
    public float HPMaxBase;

    /// <summary>Cells a second.</summary>
    public float MoveSpeedBase;

    public float Critical;
    public float CriticalDM;

    /// <summary>From here on percentages: more damage by element and class, resistance, and resistance ignored.</summary>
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
    public float IgnoreRESMass;
    public float IgnoreRESAir;
    public float IgnoreRESHeat;
    public float IgnoreRESFreeze;
    public float IgnoreRESElectricity;
    public float IgnoreRESPoison;
    public float IgnoreRESClassA;
    public float IgnoreRESClassB;
    public float IgnoreRESClassC;
    public float IgnoreRESClassD;
    public float IgnoreRESClassE;
    public float IgnoreRESClassF;
}

/// <summary>A skill at one level.</summary>
public struct CDatasetSkillData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Description;
    public SStr NextDescription;
    public SStr Icon;
    public int Type;

    /// <summary>What a cast does; 0 for a skill that is only its buff.</summary>
    public int Behavior;

    /// <summary>Leave it empty: only a creature's are read.</summary>
    public SVecI EverBullets;

    /// <summary>Milliseconds between two casts.</summary>
    public int CDTime;

    /// <summary>What an ultimate needs; 0 counts as 100.</summary>
    public int Energy;

    /// <summary>Lasts as long as the skill is had.</summary>
    public int Buff;

    public int BuffGroup;

    /// <summary>This and the next two are A, B and C in the scripts of its behavior and its buff.</summary>
    public float Value1;

    public float Value2;
    public float Value3;
}
