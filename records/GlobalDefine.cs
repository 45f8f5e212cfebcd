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
    public const uint DefaultActorLv = 1, DefaultActorRank = 0, DefaultActorEvo = 0;
    public const uint DefaultWeaponLv = 1, DefaultWeaponRank = 0;

    /// <summary>Seconds without traffic before a ping, outside a battle and in one, and seconds between two checks.</summary>
    public const int PingInterval = 12, PingIntervalShoot = 84, PingCheckInterval = 4;

    public const uint ExcelLvParam = 10000, ExcelRankParam = 100, ExcelSkillParam = 1000, ExcelSkillTypeParam = 100;

    public const string ColorBlack = "#303030", ColorWhite = "#FFFFFF", ColorRed = "#FF0000", ColorGreen = "#27B700";
    public const string ColorYellow = "#F8DB84", ColorModify = "#27B700", ColorExp = "#F8DB84";

    public const uint TeamActorCountMax = 3, TeamIdMin = 1, TeamIdMax = 10;

    /// <summary>Cards of a level-up choice, and the slots for weapons and for supports in a battle.</summary>
    public const int BattleCommonSelectMax = 3, BattleCommonWeaponMax = 6, BattleCommonSupportMax = 6;

    /// <summary>Keys in the JSON parameters of an activity.</summary>
    public const string KeyOperationType = "OperationType", KeyNameId = "nameId", KeyStageId = "stageId";

    /// <summary>While the player lacks this actor, an announcement leads to the task that grants it.</summary>
    public const uint ActorIdRoza = 104;
    public const int TaskIdGetRoza = 1002;

    /// <summary>The experience items, in the order of the five slots of a level-up request.</summary>
    public static readonly uint[] ActorExpItems = [2001, 2002, 2003, 2004, 2005], WeaponExpItems = [2011, 2012, 2013, 2014, 2015];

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
