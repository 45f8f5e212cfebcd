using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Records;

/// <summary>The constants that client, server and battle share, and the arithmetic that turns ids into table keys.</summary>
public static class GlobalDefine
{
    public const int InvalidValue = -1;
    public const int MaxRarity = 5;
    public const int MaxActorEvo = 6;

    /// <summary>Where counting the rows of a level table stops.</summary>
    public const uint DefaultMaxLv = 200;

    public const uint DefaultArsenalLv = 1;
    public const uint DefaultActorLv = 1;
    public const uint DefaultActorRank = 0;
    public const uint DefaultActorEvo = 0;
    public const uint DefaultWeaponLv = 1;
    public const uint DefaultWeaponRank = 0;

    // Seconds without traffic before a ping, outside a battle and in one, and seconds between two checks.
    public const int PingInterval = 12;
    public const int PingIntervalShoot = 84;
    public const int PingCheckInterval = 4;

    public const uint ExcelLvParam = 10000;
    public const uint ExcelRankParam = 100;
    public const uint ExcelSkillParam = 1000;
    public const uint ExcelSkillTypeParam = 100;

    public const string ColorBlack = "#303030";
    public const string ColorWhite = "#FFFFFF";
    public const string ColorRed = "#FF0000";
    public const string ColorGreen = "#27B700";
    public const string ColorYellow = "#F8DB84";
    public const string ColorModify = "#27B700";
    public const string ColorExp = "#F8DB84";

    public const uint TeamActorCountMax = 3;
    public const uint TeamIdMin = 1;
    public const uint TeamIdMax = 10;

    // Cards of a level-up choice, and the slots for weapons and for supports in a battle.
    public const int BattleCommonSelectMax = 3;
    public const int BattleCommonWeaponMax = 6;
    public const int BattleCommonSupportMax = 6;

    // Keys in the JSON parameters of an activity.
    public const string KeyOperationType = "OperationType";
    public const string KeyNameId = "nameId";
    public const string KeyStageId = "stageId";

    /// <summary>While the player lacks this actor, an announcement leads to the task that grants it.</summary>
    public const uint ActorIdRoza = 104;
    public const int TaskIdGetRoza = 1002;

    // The experience items, in the order of the five slots of a level-up request.
    public static readonly uint[] ActorExpItems = [2001, 2002, 2003, 2004, 2005];
    public static readonly uint[] WeaponExpItems = [2011, 2012, 2013, 2014, 2015];

    public static readonly IReadOnlyList<int> TopTaskDaily = [1101, 1102, 1103, 1104, 1105];
    public static readonly IReadOnlyList<int> TopTaskWeek = [1201, 1202, 1203, 1204, 1205];

    public static uint ToActorLvId(uint growingType, uint actorLv) => growingType * ExcelLvParam + actorLv;

    public static uint ToActorRankId(uint actorBaseId, uint rank) => actorBaseId * ExcelRankParam + rank;

    public static uint ToWeaponRankId(uint weaponBaseId, uint rank) => weaponBaseId * ExcelRankParam + rank;

    public static uint ToActorSkillId(uint actorBaseId, eSkillType skillType, uint skillLv) =>
        actorBaseId * ExcelSkillParam + (uint)skillType * ExcelSkillTypeParam + skillLv;

    public static void FromActorRankId(uint key, out uint actorBaseId, out uint rank) =>
        (actorBaseId, rank) = Math.DivRem(key, ExcelRankParam);

    public static void FromWeaponRankId(uint key, out uint weaponBaseId, out uint rank) =>
        (weaponBaseId, rank) = Math.DivRem(key, ExcelRankParam);

    public static void FromActorSkillId(uint key, out uint actorBaseId, out eSkillType skillType, out uint skillLv)
    {
        actorBaseId = key / ExcelSkillParam;
        skillType = (eSkillType)(key % ExcelSkillParam / ExcelSkillTypeParam);
        skillLv = key % ExcelSkillTypeParam;
    }
}
