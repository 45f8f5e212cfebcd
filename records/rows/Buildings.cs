namespace LanternDrift.Records;

/// <summary>A building with its footprint in cells.</summary>
public struct CDatasetBuildingData : IRecord
{
    public int ID;
    public int Type, Size1, Size2;
    public SVecI Collision;
    public int WorkerNeed, WorkerOffer;
}

/// <summary>Key: building × 100 + level.</summary>
public struct CDatasetBuilding_lvData : IRecord
{
    public int ID;
    public SStr Name;
    public int Lv;
    public SStr LvName;
    public int TownHallLv;
    public SStr Icon, Prefab;
    public int ProduceType, ProduceCount;
    public SVecI StorgeType, StorgeCount, CapacityType, CapacityCount, CostType, CostCount;
    public int CostTime, CostGerm, AchiveExp, HP, Battle;
}

public struct CDatasetSoldierData : IRecord
{
    public int ID;
    public SStr Name;
    public int Type, LevelGroup, BattleID, AIID, BulletID, Capacity, Size, CostType, BarracksLv;
    public SVecI TrainingTime;
}

public struct CDatasetSoldier_lvData : IRecord
{
    public int ID;
    public int Group, Lv;
    public SStr Name, Icon, Prefab;
    public int AttributesID, AttackValue1, AttackValue2, AttackValue3, TrainingCost, ResearchCost, ResearchTime, LaboratoryLv;
    public int TownHallLv;
}
