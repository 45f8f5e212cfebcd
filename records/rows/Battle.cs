namespace LanternDrift.Records;

/// <summary>An enemy. <c>HPBarOrder</c> above 0 gives it a boss bar.</summary>
public struct CDatasetMobData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Model;

    /// <summary>0 common, 1 elite, 2 boss.</summary>
    public int MobType;

    /// <summary>This and the other tunes are percentages of its attributes; 0 counts as 100.</summary>
    public float AttackTune;

    public float DefendTune;
    public float HPMaxTune;
    public float MoveSpeedTune;
    public int Attributes;

    /// <summary>0 chases, 1 keeps its distance, 2 charges, 3 stands.</summary>
    public int AI;

    /// <summary>Its scale lies between this and <c>RandomMax</c>, by chance.</summary>
    public float RandomMini;

    public float RandomMax;

    /// <summary>What it leaves when it dies.</summary>
    public SStr EndBulletScript;

    public SVecI EndSummon;
    public int Behavior;

    /// <summary>The first is its touch.</summary>
    public SVecI EverBullets;

    public SVecI BornBuff;

    /// <summary>For each of <c>BornBuff</c>, in milliseconds; 0 is for good.</summary>
    public SVecI BornBuffTime;

    public int HPBarOrder;
    public int MoveThrough;

    /// <summary>Not 0: a hit doesn't shake it.</summary>
    public int NoneHitShack;

    /// <summary>Not 0: nobody aims at it.</summary>
    public int Untarget;

    public int EnterBehavior;
}

/// <summary>A level of a growth curve for mobs. Key: curve × 10000 + level.</summary>
public struct CDatasetMob_lvData : IRecord
{
    public int ID;
    public int GrowingType;
    public int LV;
    public float AttackTune;
    public float DefendTune;
    public float HPMaxTune;
    public float MoveSpeedTune;
}

/// <summary>A shot, an area of effect or a pickup.</summary>
public struct CDatasetBulletData : IRecord
{
    public int ID;

    /// <summary>Without one it works unseen.</summary>
    public SStr Model;

    public int AI;

    /// <summary>A row of res_prefab, shown where it hits. <c>HitFollowFX</c> stays on the target.</summary>
    public int HitFX;

    public int HitFollowFX;
    public SVecI HitBehavior;

    /// <summary>1 pushes the target by <c>Break</c>.</summary>
    public int BackType;

    public SStr MovementScript;
    public SStr RotateScript;

    /// <summary>Fired when it is born. <c>EndBulletScript</c> is fired when it ends.</summary>
    public SStr BulletScript;

    public SStr EndBulletScript;

    /// <summary>In cells, to the target's edge.</summary>
    public float Radius;

    /// <summary>Degrees of a sector; 0 is the whole circle.</summary>
    public float FanAngle;

    public int BounceCollision;

    /// <summary>Jumps to further enemies.</summary>
    public int BounceTarget;

    /// <summary>Milliseconds before the same target can be hit again; 0 is never.</summary>
    public int Pulse;

    public int HitBulletType;

    /// <summary>0 is any number.</summary>
    public int MaxTarget;

    /// <summary>0 nobody, 1 enemies, 2 its own side, 3 both.</summary>
    public int TargetFaction;

    public SStr Damage;

    /// <summary>0 by the formula, 1 a fixed value, 2 percent of full health, 3 healing.</summary>
    public int DMMath;

    /// <summary>Percent of the shooter's attack, unless <c>DMMath</c> says otherwise.</summary>
    public float BulletAttack;

    /// <summary>Its element; 0 for none.</summary>
    public int DMType;

    public int DMClass;
    public SVecI HitBuffID;

    /// <summary>For each of <c>HitBuffID</c>, in seconds.</summary>
    public SVecF HitBuffTime;

    /// <summary>With this or a <c>DropItemEvent</c> it is a pickup.</summary>
    public int BattleEXP;

    /// <summary>For the shooter, with each hit.</summary>
    public int BattleEnergy;

    public SStr DropItemEvent;

    /// <summary>Cells; below 0 it pulls.</summary>
    public float Break;
}

/// <summary>Experience that passes a battle level.</summary>
public struct CDatasetLevel_battleData : IRecord
{
    public int LV;
    public int EXP;

    /// <summary>The light that a creature leaves, by its <c>MobType</c>.</summary>
    public SVecI DropBullet;
}

/// <summary>A chest in battle: picks one of <c>Count</c> by <c>Weights</c>.</summary>
public struct CDatasetBoxData : IRecord
{
    public int ID;
    public int BoxType;
    public SVecI Count;
    public SVecI Weights;
}

public struct CDatasetBuffData : IRecord
{
    public int ID;
    public SStr Name;
    public SStr Description;
    public SStr ConditionScript;
    public SStr BehaviorScript;
    public SStr MomentConditionScript;
    public SStr MomentBehaviorScript;

    /// <summary>Of one group, only the buff with the highest <c>PriorityOrder</c> works.</summary>
    public int PriorityGroup;

    public int PriorityOrder;
    public int StackMax;

    /// <summary>A row of res_prefab, shown on its bearer.</summary>
    public int FX;
}

public struct CDatasetAiData : IRecord
{
    public int ID;
    public SStr AllyTargetScript;
    public SStr EnemyTargetScript;
    public SStr ConditionScript;
    public SStr BehaviorScript;
    public int UpdateTime;
}

/// <summary>What a unit does when it attacks or casts.</summary>
public struct CDatasetBehaviorData : IRecord
{
    public int ID;
    public SStr MovementScript;
    public SStr RotateScript;
    public SStr BulletScript;
    public SStr ActionScript;
    public SStr FXScript;

    /// <summary>Cells within which a target must be.</summary>
    public float Range;
}

public struct CDatasetBattleData : IRecord
{
    public int ID;
    public int PreferredTarget;
    public int BonusDamage;
    public int MovementSpeed;
    public int AttackScope;
    public int AttackSpeed;
    public int SearchRadius;
}

public struct CDatasetTriggerData : IRecord
{
    public int ID;

    /// <summary>0 fires once, 1 each time its conditions come to hold.</summary>
    public int Type;

    public SStr ConditionScript;
    public SStr BehaviorScript;
}

public struct CDatasetMath_expressionData : IRecord
{
    public int ID;
    public SStr Expression;
}

public struct CDatasetScene_turngameData : IRecord
{
    public int ID;
    public SVecF Boxes;
    public SVecF Circles;
}
