namespace LanternDrift.Records;

/// <summary>A part of the world map with its stages in play order.</summary>
public struct CDatasetWorld_blockData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Description;
    public SVecI Size;
    public SStr Img;
    public SVecI loaction;
    public SVecI UnlockTask;
    public SVecI UnlockStage;
    public SVecI UnlockBlock;
    public int ExploreStage;
    public SVecI Stage;
}

/// <summary>A stage. <c>Map</c> and <c>Node</c> name its groups of map rows and node rows.</summary>
public struct CDatasetStageData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Description;
    public SStr Img;
    public SStr Icon;
    public SVecI Iconloaction;
    public int Order;
    public int Type;
    public int TeamLimit;
    public int CostItem;
    public int CostCount;
    public int UnlockTask;

    /// <summary>The stage that must be cleared before; 0 for none.</summary>
    public int UnlockStage;

    /// <summary>Drop groups for the first clear. <c>LoopDrop</c> comes with every one.</summary>
    public SVecI ClearReward;

    public SVecI LoopDrop;

    /// <summary>The level of its creatures, before sections and waves add to it.</summary>
    public int MobLV;

    public SStr MapBg;
    public int Map;
    public int Node;
    public SVecI DefaultWeapon;

    /// <summary>Who fights in a test launch that brings no squad.</summary>
    public int Actor;

    public int DailyCount;
    public SStr BeginTime;

    /// <summary>Not 0: once cleared, its legs can be won without a battle.</summary>
    public int Sweep;
}

/// <summary>A node of a stage's map. No <c>NextNode</c> marks the final section.</summary>
public struct CDatasetStage_mapData : IRecord
{
    public int ID;
    public int Group;
    public int Order;
    public SVecI NextNode;
}

/// <summary>The sections of a map node, found by group and order.</summary>
public struct CDatasetStage_nodeData : IRecord
{
    public int ID;
    public int Group;
    public int Order;

    /// <summary>One is picked by chance when a run begins.</summary>
    public SVecI Section;
}

/// <summary>One battle or one dialogue.</summary>
public struct CDatasetStage_sectionData : IRecord
{
    public int ID;

    /// <summary>0 a battle, 1 a dialogue.</summary>
    public int Type;

    /// <summary>Dialogue groups: before and after a battle, or the one that the section is.</summary>
    public SVecI TypeVar;

    public SStr Name;
    public SStr Icon;

    /// <summary>Rows of stage_scene, of which one is picked by chance.</summary>
    public SVecI Scene;

    /// <summary>Seconds; 0 for none.</summary>
    public int TimeLimit;

    /// <summary>Added to the stage's <c>MobLV</c>.</summary>
    public int LVTune;

    public int DefaultWaveGroup;

    /// <summary>Won by 0 all waves, 1 kills, 2 surviving, 3 a trigger. <c>ClearVar</c> has the numbers.</summary>
    public int ClearType;

    public SVecI ClearVar;
    public SStr ClearDescription;
    public int CostItem;
    public int CostCount;
    public SVecI Drop;
    public SVecI DropFail;

    /// <summary>The elements that its waves are weakest to.</summary>
    public SVecI FavorableType;

    public SVecI FavorableClass;
    public int FavorableLV;

    /// <summary>Percent of the light's worth.</summary>
    public int ExpTune;

    /// <summary>Percent of the energy that hits bring; 0 counts as 100.</summary>
    public int EnergyTune;

    /// <summary>Not 0: there is no auto-play.</summary>
    public int NoneAuto;

    public int BackLobby;

    /// <summary>Percent of damage for each level between attacker and target.</summary>
    public float LVDMTune;
}

/// <summary>A place to fight in. <c>TriggerObjs</c> holds pairs of address and text.</summary>
public struct CDatasetStage_sceneData : IRecord
{
    public int ID;
    public int Type;
    public SStr Scene;
    public SStr Map;

    /// <summary>Pairs of x and z. The first is the squad's.</summary>
    public SVecF BornPoint;

    public SVecI TriggerIDs;

    /// <summary>For each of <c>TriggerIDs</c>: x, z and radius.</summary>
    public SVecF TriggerDatas;

    public SVecS TriggerObjs;
}

/// <summary>Weapons that join a stage's level-up choices.</summary>
public struct CDatasetStage_defaultData : IRecord
{
    public int ID;
    public SVecI WeaponDefault;
    public SVecI WeaponAdditional;
    public SVecI LimitSkill;
}

/// <summary>A story battle with fixed actors and weapons, as parallel lists.</summary>
public struct CDatasetStage_actorData : IRecord
{
    public int ID;
    public int StageID;
    public int SectionID;
    public SVecI ActorReplace;
    public SVecI ActorLV;
    public SVecI ActorRank;
    public SVecI ActorEVO;

    /// <summary>Three levels for each member: ultimate, battle skill, passive.</summary>
    public SVecI ActorSkill;

    public SVecI Weapon;
    public SVecI WeaponLV;
    public SVecI WeaponRank;
    public SVecI WeaponEVO;
}

/// <summary>Five slots of mobs that appear together.</summary>
public struct CDatasetStage_waveData : IRecord
{
    public int ID;

    /// <summary>Born points of the scene; without any, the rim.</summary>
    public SVecI BornID;

    public SVecI Mob1;
    public SVecI Count1;
    public int LvTune1;

    /// <summary>For each of the slot's mobs: 0 scattered, 1 a ring round the leader, 2 a line.</summary>
    public SVecI Format1;

    public SVecI Mob2;
    public SVecI Count2;
    public int LvTune2;
    public SVecI Format2;
    public SVecI Mob3;
    public SVecI Count3;
    public int LvTune3;
    public SVecI Format3;
    public SVecI Mob4;
    public SVecI Count4;
    public int LvTune4;
    public SVecI Format4;
    public SVecI Mob5;
    public SVecI Count5;
    public int LvTune5;
    public SVecI Format5;
}

/// <summary>Waves in order, and the group that follows them.</summary>
public struct CDatasetStage_wave_groupData : IRecord
{
    public int ID;
    public SVecI Wave;

    /// <summary>Percent of its waves' counts; 0 counts as 100.</summary>
    public float CountTune;

    /// <summary>The next wave comes 0 when the field is empty, 1 after <c>WaveVar</c> milliseconds.</summary>
    public int WaveType;

    public SVecI WaveVar;

    /// <summary>Rounds; 0 counts as 1, and -1 is for ever.</summary>
    public int LoopCount;

    public int NextWaveGroup;

    /// <summary>Levels that the following groups have more.</summary>
    public int NextAddLV;

    /// <summary>Its banner: 1 a boss, 2 a rush.</summary>
    public int Hint;

    public int ExpTune;
    public int NoneExpBall;
    public int NoneKillCount;

    /// <summary>Percent of its creatures' health; 0 counts as 100.</summary>
    public float MobHPTune;
}

/// <summary>A test scene of the developer tools.</summary>
public struct CDatasetTemp_sceneData : IRecord
{
    public int ID;
    public int Type;
    public SStr Scene;
    public SVecI Mob;
    public SVecI BornID;
    public int BornCount;
    public int CheckCount;
    public int Target;
    public int Actor;
    public SVecI Behaviors;
    public SVecI EverBullets;
    public SVecI Arsenals;
    public int Reward;
    public SVecF BornPoint;
    public SStr Notice;
}

public struct CDatasetWorldData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Description;
    public SStr Icon;
    public SStr Prefab;
    public int Task;
}
