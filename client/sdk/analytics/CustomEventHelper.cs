using static LanternDrift.Client.Sdk.CustomEventParam;

namespace LanternDrift.Client.Sdk;

/// <summary>What the battle events need to know of the player's state.</summary>
public interface IBattleFacts
{
    /// <summary>The reply to the last stage start, once there was one.</summary>
    Stage_Start_SC? StageStart { get; }

    /// <summary>The weapons and support items offered so far in this battle; null outside one.</summary>
    IEnumerable<BattleChoice>? Choices { get; }

    /// <summary>The actors' table ids by place; empty for an unknown team.</summary>
    IReadOnlyList<uint> MembersOf(uint teamId);

    /// <summary>Null for an actor that isn't owned.</summary>
    uint? LevelOf(uint actorId);

    /// <summary>Null for an actor that is in no battle.</summary>
    float? HpOf(uint actorId);

    /// <summary>Null when the actor who took the choice has no such entry.</summary>
    uint? ArsenalLevelOf(BattleChoice choice);
}

/// <param name="ToActor">The table id of the actor who took it; 0 while nobody has.</param>
public readonly record struct BattleChoice(int ToActor, ulong WeaponGUID, int WeaponID, bool SupportItem);

/// <summary>Adds the stage, the team and its arms to an event. Every slot is reported, an empty one as 0.</summary>
public static class CustomEventHelper
{
    private static readonly uint[] _teamActorIds = new uint[GlobalDefine.TeamActorCountMax];
    private static readonly uint[] _teamActorLvs = new uint[GlobalDefine.TeamActorCountMax];
    private static readonly float[] _teamActorHps = new float[GlobalDefine.TeamActorCountMax];
    private static readonly int[] _battleCommonWeaponIds = new int[GlobalDefine.BattleCommonWeaponMax];
    private static readonly uint[] _battleCommonWeaponArsenalLvs = new uint[GlobalDefine.BattleCommonWeaponMax];
    private static readonly int[] _battleCommonSupportIds = new int[GlobalDefine.BattleCommonSupportMax];
    private static readonly uint[] _battleCommonSupportArsenalLvs = new uint[GlobalDefine.BattleCommonSupportMax];

    /// <summary>Set by the state that knows the stage. Without it, there is none.</summary>
    public static IBattleFacts? Battle { get; set; }

    public static string TimeStamp() => Utils.Time.GetTimeStamp().ToString();

    public static void AppendStageInfo(CustomParams? map)
    {
        if (map is null || Battle?.StageStart is not { } start) return;

        map.Add(TIMESTAMP, TimeStamp());
        map.Add(SECTION_ID, start.SectionId);
    }

    public static void AppendStageTeam(CustomParams? map)
    {
        if (map is null || Battle is not { StageStart: { } start } battle) return;

        Array.Clear(_teamActorIds);
        Array.Clear(_teamActorLvs);
        Array.Clear(_teamActorHps);
        var members = battle.MembersOf(start.TeamId);
        for (var i = 0; i < Math.Min(members.Count, _teamActorIds.Length); i++)
        {
            if (battle.LevelOf(members[i]) is not { } level) continue;

            _teamActorIds[i] = members[i];
            _teamActorLvs[i] = level;
            _teamActorHps[i] = battle.HpOf(members[i]) ?? GlobalDefine.InvalidValue;
        }

        AddNumbered(map, MEMBER, _teamActorIds);
        AddNumbered(map, MEMBER_LV, _teamActorLvs);
        AddNumbered(map, MEMBER_HP, _teamActorHps);
    }

    public static void AppendStageWeapon(CustomParams? map)
    {
        if (map is null || !ReadChoices(supports: false, _battleCommonWeaponIds, _battleCommonWeaponArsenalLvs)) return;

        AddNumbered(map, COMMON_WEAPON, _battleCommonWeaponIds);
        AddNumbered(map, COMMON_WEAPON_ARSENAL_LV, _battleCommonWeaponArsenalLvs);
    }

    public static void AppendStageSupport(CustomParams? map)
    {
        if (map is null || !ReadChoices(supports: true, _battleCommonSupportIds, _battleCommonSupportArsenalLvs)) return;

        AddNumbered(map, COMMON_SUPPORT, _battleCommonSupportIds);
        AddNumbered(map, COMMON_SUPPORT_ARSENAL_LV, _battleCommonSupportArsenalLvs);
    }

    /// <summary>Fills the slots with the first choices that were taken. False outside a battle.</summary>
    private static bool ReadChoices(bool supports, int[] ids, uint[] levels)
    {
        if (Battle is not { Choices: { } choices } battle) return false;

        Array.Clear(ids);
        Array.Clear(levels);
        var slot = 0;
        foreach (var choice in choices)
        {
            if (choice.ToActor == 0 || choice.SupportItem != supports || battle.ArsenalLevelOf(choice) is not { } level) continue;

            ids[slot] = choice.WeaponID;
            levels[slot] = level;
            if (++slot == ids.Length) break;
        }

        return true;
    }

    private static void AddNumbered<T>(CustomParams map, string name, T[] values)
    {
        for (var i = 0; i < values.Length; i++)
            map.Add($"{name}{i + 1}", values[i]);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Battle = null;
}
