namespace LanternDrift.Records;

/// <summary>The meanings of numbers that stand in tables, and the game's other shared enumerations.</summary>
public static partial class GlobalEnum
{
    public enum eSkillType { Battle = 1, Ultimate = 2, Passive = 3 }

    public enum eSectionType { Battle = 0, Dialogue = 1 }

    public enum eItemCategory { None = 0, Resource = 1, PowerUp = 2 }

    public enum eItemTransformType { All = -1, Default = 0, Actor = 1, Weapon = 2, ItemPack = 3 }

    public enum eWeaponType { None = 0, ClassA, ClassB, ClassC, ClassD, ClassE, ClassF, CommonWeapon = 101, CommonSupport = 102 }

    public enum eVersionKey { ClientHotNo = 999 }

    public enum eBattleAttr
    {
        Attack, Defend, HPMax, Critical, CriticalDM,
        MassDM, AirDM, HeatDM, FreezeDM, ElectricityDM, PoisonDM,
        DMClassA, DMClassB, DMClassC, DMClassD, DMClassE, DMClassF,
        RESMass, RESAir, RESHeat, RESFreeze, RESElectricity, RESPoison,
        RESClassA, RESClassB, RESClassC, RESClassD, RESClassE, RESClassF,
    }

    /// <summary>
    /// Keys of the table var_int; <see cref="VariableIds"/> has the others. Those of ranks and skill levels hold their cost in
    /// gold.
    /// </summary>
    public enum eVarIntKey
    {
        POWER_INCREASE_TIME = 5, POWER_INCREASE_MAX_VALUE,
        Actor_Rank_LV20 = 100, Actor_Rank_LV40, Actor_Rank_LV60, Actor_Rank_LV70, Actor_Rank_LV80,
        Weapon_Rank_LV40 = 105, Weapon_Rank_LV50, Weapon_Rank_LV60, Weapon_Rank_LV70, Weapon_Rank_LV80,
        Actor_skillLV2 = 110, Actor_skillLV3, Actor_skillLV4, Actor_skillLV5, Actor_skillLV6,
        Actor_skillLV7, Actor_skillLV8, Actor_skillLV9, Actor_skillLV10,
        Task_Daily_ItemID = 200, Task_Weekly_ItemID, ChangeNameCost,
    }
}
