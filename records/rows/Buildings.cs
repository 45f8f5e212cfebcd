/*
 * Lays out the table rows for buildings and soldiers, each kind split into a row of fixed traits
 * and a row for each level. The structures only carry data. Since rows cross to the battle library
 * byte for byte, inserting, removing or reordering a field shifts all that follow it, so both
 * sides must change together.
 */
namespace LanternDrift.Records;

/// <summary>A building with its footprint in cells.</summary>
public struct CDatasetBuildingData : IRecord
{
    public int ID;
    public int Type;
    public int Size1;
    public int Size2;
    public SVecI Collision;
    public int WorkerNeed;
    public int WorkerOffer;
}

/// <summary>Key: building × 100 + level.</summary>
public struct CDatasetBuilding_lvData : IRecord
{
    /// <summary>
    /// Building 12 at level 3 has key 1203. No other field names the building, so only the key
    /// tells it: 1203 / 100 gives 12. Levels must stay below 100, or 12 × 100 + 100 would run into
    /// building 13.
    /// </summary>
    public int ID;
    public SStr Name;
    public int Lv;
    public SStr LvName;
    public int TownHallLv;
    public SStr Icon;
    public SStr Prefab;
    public int ProduceType;
    public int ProduceCount;
    public SVecI StorgeType;
    public SVecI StorgeCount;
    public SVecI CapacityType;
    public SVecI CapacityCount;
    public SVecI CostType;
    public SVecI CostCount;
    public int CostTime;
    public int CostGerm;
    public int AchiveExp;
    public int HP;
    public int Battle;
}

public struct CDatasetSoldierData : IRecord
{
    public int ID;
    public SStr Name;
    public int Type;
    public int LevelGroup;
    public int BattleID;
    public int AIID;
    public int BulletID;
    public int Capacity;
    public int Size;
    public int CostType;
    public int BarracksLv;
    public SVecI TrainingTime;
}

/// <summary>
/// Holds its group and level in fields of their own, so a row can be matched without taking its key
/// apart.
/// </summary>
public struct CDatasetSoldier_lvData : IRecord
{
    public int ID;
    public int Group;
    public int Lv;
    public SStr Name;
    public SStr Icon;
    public SStr Prefab;
    public int AttributesID;
    public int AttackValue1;
    public int AttackValue2;
    public int AttackValue3;
    public int TrainingCost;
    public int ResearchCost;
    public int ResearchTime;
    public int LaboratoryLv;
    public int TownHallLv;
}
