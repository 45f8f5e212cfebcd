namespace LanternDrift.Records;

/// <summary>An enemy. <c>HPBarOrder</c> above 0 gives it a boss bar.</summary>
public struct CDatasetMobData : IRecord
{
    public int ID;
    public SStr Name, Model;
    public int MobType;
    public float AttackTune, DefendTune, HPMaxTune, MoveSpeedTune;
    public int Attributes, AI;
    public float RandomMini, RandomMax;
    public SStr EndBulletScript;
    public SVecI EndSummon;
    public int Behavior;
    public SVecI EverBullets, BornBuff, BornBuffTime;
    public int HPBarOrder, MoveThrough, NoneHitShack, Untarget, EnterBehavior;
}

/// <summary>A level of a growth curve for mobs. Key: curve × 10000 + level.</summary>
public struct CDatasetMob_lvData : IRecord
{
    public int ID;
    public int GrowingType, LV;
    public float AttackTune, DefendTune, HPMaxTune, MoveSpeedTune;
}

/// <summary>A shot, an area of effect or a pickup.</summary>
public struct CDatasetBulletData : IRecord
{
    public int ID;
    public SStr Model;
    public int AI, HitFX, HitFollowFX;
    public SVecI HitBehavior;
    public int BackType;
    public SStr MovementScript, RotateScript, BulletScript, EndBulletScript;
    public float Radius, FanAngle;
    public int BounceCollision, BounceTarget, Pulse, HitBulletType, MaxTarget, TargetFaction;
    public SStr Damage;
    public int DMMath;
    public float BulletAttack;
    public int DMType, DMClass;
    public SVecI HitBuffID;
    public SVecF HitBuffTime;
    public int BattleEXP, BattleEnergy;
    public SStr DropItemEvent;
    public float Break;
}

/// <summary>Experience that passes a battle level.</summary>
public struct CDatasetLevel_battleData : IRecord
{
    public int LV;
    public int EXP;
    public SVecI DropBullet;
}

/// <summary>A chest in battle: picks one of <c>Count</c> by <c>Weights</c>.</summary>
public struct CDatasetBoxData : IRecord
{
    public int ID;
    public int BoxType;
    public SVecI Count, Weights;
}

public struct CDatasetBuffData : IRecord
{
    public int ID;
    public SStr Name, Description, ConditionScript, BehaviorScript, MomentConditionScript, MomentBehaviorScript;
    public int PriorityGroup, PriorityOrder, StackMax, FX;
}

public struct CDatasetAiData : IRecord
{
    public int ID;
    public SStr AllyTargetScript, EnemyTargetScript, ConditionScript, BehaviorScript;
    public int UpdateTime;
}

/// <summary>What a unit does when it attacks or casts.</summary>
public struct CDatasetBehaviorData : IRecord
{
    public int ID;
    public SStr MovementScript, RotateScript, BulletScript, ActionScript, FXScript;
    public float Range;
}

public struct CDatasetBattleData : IRecord
{
    public int ID;
    public int PreferredTarget, BonusDamage, MovementSpeed, AttackScope, AttackSpeed, SearchRadius;
}

public struct CDatasetTriggerData : IRecord
{
    public int ID;
    public int Type;
    public SStr ConditionScript, BehaviorScript;
}

public struct CDatasetMath_expressionData : IRecord
{
    public int ID;
    public SStr Expression;
}

public struct CDatasetScene_turngameData : IRecord
{
    public int ID;
    public SVecF Boxes, Circles;
}
