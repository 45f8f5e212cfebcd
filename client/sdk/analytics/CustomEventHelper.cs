using static LanternDrift.Client.CustomEventParam;

namespace LanternDrift.Client;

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
        var members = Slots(GlobalDefine.TeamActorCountMax, battle.MembersOf(start.TeamId).Select(id =>
            battle.LevelOf(id) is { } level
                ? (Id: id, Level: level, Hp: battle.HpOf(id) ?? GlobalDefine.InvalidValue)
                : default));
        AddNumbered(map, MEMBER, members.Select(member => member.Id));
        AddNumbered(map, MEMBER_LV, members.Select(member => member.Level));
        AddNumbered(map, MEMBER_HP, members.Select(member => member.Hp));
    }

    public static void AppendStageWeapon(CustomParams? map) =>
        AppendChoices(map, supports: false, GlobalDefine.BattleCommonWeaponMax, COMMON_WEAPON, COMMON_WEAPON_ARSENAL_LV);

    public static void AppendStageSupport(CustomParams? map) =>
        AppendChoices(map, supports: true, GlobalDefine.BattleCommonSupportMax, COMMON_SUPPORT, COMMON_SUPPORT_ARSENAL_LV);

    private static void AppendChoices(CustomParams? map, bool supports, uint slots, string idName, string levelName)
    {
        if (map is null || Battle is not { Choices: { } choices } battle) return;
        var taken = Slots(slots,
            from choice in choices
            where choice.ToActor != 0 && choice.SupportItem == supports
            let level = battle.ArsenalLevelOf(choice)
            where level is not null
            select (Id: choice.WeaponID, Level: level.Value));
        AddNumbered(map, idName, taken.Select(arm => arm.Id));
        AddNumbered(map, levelName, taken.Select(arm => arm.Level));
    }

    /// <summary>Cut or filled up to the count.</summary>
    private static T[] Slots<T>(uint count, IEnumerable<T> values) => [.. values.Concat(new T[count]).Take((int)count)];

    private static void AddNumbered<T>(CustomParams map, string name, IEnumerable<T> values)
    {
        foreach (var (index, value) in values.Index()) map.Add($"{name}{index + 1}", value);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Battle = null;
}
