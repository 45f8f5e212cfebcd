namespace LanternDrift.Records;

/// <summary>A part of the world map with its stages in play order.</summary>
public struct CDatasetWorld_blockData : IRecord
{
    public int ID;
    public SStr Name, Description;
    public SVecI Size;
    public SStr Img;
    public SVecI loaction, UnlockTask, UnlockStage, UnlockBlock;
    public int ExploreStage;
    public SVecI Stage;
}

/// <summary>A stage. <c>Map</c> and <c>Node</c> name its groups of map rows and node rows.</summary>
public struct CDatasetStageData : IRecord
{
    public int ID;
    public SStr Name, Description, Img, Icon;
    public SVecI Iconloaction;
    public int Order, Type, TeamLimit, CostItem, CostCount, UnlockTask, UnlockStage;
    public SVecI ClearReward, LoopDrop;
    public int MobLV;
    public SStr MapBg;
    public int Map, Node;
    public SVecI DefaultWeapon;
    public int Actor, DailyCount;
    public SStr BeginTime;
    public int Sweep;
}

/// <summary>A node of a stage's map. No <c>NextNode</c> marks the final section.</summary>
public struct CDatasetStage_mapData : IRecord
{
    public int ID;
    public int Group, Order;
    public SVecI NextNode;
}

/// <summary>The sections of a map node, found by group and order.</summary>
public struct CDatasetStage_nodeData : IRecord
{
    public int ID;
    public int Group, Order;
    public SVecI Section;
}

/// <summary>One battle or one dialogue.</summary>
public struct CDatasetStage_sectionData : IRecord
{
    public int ID;
    public int Type;
    public SVecI TypeVar;
    public SStr Name, Icon;
    public SVecI Scene;
    public int TimeLimit, LVTune, DefaultWaveGroup, ClearType;
    public SVecI ClearVar;
    public SStr ClearDescription;
    public int CostItem, CostCount;
    public SVecI Drop, DropFail, FavorableType, FavorableClass;
    public int FavorableLV, ExpTune, EnergyTune, NoneAuto, BackLobby;
    public float LVDMTune;
}

/// <summary>A place to fight in. <c>TriggerObjs</c> holds pairs of address and text.</summary>
public struct CDatasetStage_sceneData : IRecord
{
    public int ID;
    public int Type;
    public SStr Scene, Map;
    public SVecF BornPoint;
    public SVecI TriggerIDs;
    public SVecF TriggerDatas;
    public SVecS TriggerObjs;
}

/// <summary>Weapons that join a stage's level-up choices.</summary>
public struct CDatasetStage_defaultData : IRecord
{
    public int ID;
    public SVecI WeaponDefault, WeaponAdditional, LimitSkill;
}

/// <summary>A story battle with fixed actors and weapons, as parallel lists.</summary>
public struct CDatasetStage_actorData : IRecord
{
    public int ID;
    public int StageID, SectionID;
    public SVecI ActorReplace, ActorLV, ActorRank, ActorEVO, ActorSkill, Weapon, WeaponLV, WeaponRank, WeaponEVO;
}

/// <summary>Five slots of mobs that appear together.</summary>
public struct CDatasetStage_waveData : IRecord
{
    public int ID;
    public SVecI BornID, Mob1, Count1;
    public int LvTune1;
    public SVecI Format1, Mob2, Count2;
    public int LvTune2;
    public SVecI Format2, Mob3, Count3;
    public int LvTune3;
    public SVecI Format3, Mob4, Count4;
    public int LvTune4;
    public SVecI Format4, Mob5, Count5;
    public int LvTune5;
    public SVecI Format5;
}

/// <summary>Waves in order, and the group that follows them.</summary>
public struct CDatasetStage_wave_groupData : IRecord
{
    public int ID;
    public SVecI Wave;
    public float CountTune;
    public int WaveType;
    public SVecI WaveVar;
    public int LoopCount, NextWaveGroup, NextAddLV, Hint, ExpTune, NoneExpBall, NoneKillCount;
    public float MobHPTune;
}

/// <summary>A test scene of the developer tools.</summary>
public struct CDatasetTemp_sceneData : IRecord
{
    public int ID;
    public int Type;
    public SStr Scene;
    public SVecI Mob, BornID;
    public int BornCount, CheckCount, Target, Actor;
    public SVecI Behaviors, EverBullets, Arsenals;
    public int Reward;
    public SVecF BornPoint;
    public SStr Notice;
}

public struct CDatasetWorldData : IRecord
{
    public int ID;
    public SStr Name, Description, Icon, Prefab;
    public int Task;
}
