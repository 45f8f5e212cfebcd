/*
 * Fixes the texts under which events and their parameters are reported, so that senders share one
 * spelling. CustomEventName holds whole event names; none of them stands in a filter or table of
 * the three vendor adapters, which therefore pass them on untranslated. CustomEventParam holds the
 * keys of an event's CustomParams, and CustomEventHelper imports it with a static using to fill in
 * the battle events.
 */
namespace LanternDrift.Client.Sdk;

/// <summary>The publisher's reports are built on these names: they can't be changed.</summary>
public static class CustomEventName
{
    public const string TEST_EVENT = "Test_Event";
    public const string PATCH_START = "patch_start";
    public const string PATCH_OK = "patch_ok";
    public const string LOGIN_START = "login_start";
    public const string LOGIN_OK = "login_ok";
    public const string ACTIVE_TIME = "active_time";
    public const string SETUP_GRAPHIC_INIT = "setup_graphic_init";
    public const string SETUP_GRAPHIC = "setup_graphic";
    public const string PLAYER_LVUP = "player_lvup";
    public const string HERO_GET = "hero_get";
    public const string HERO_LVUP = "hero_lvup";
    public const string HERO_RANKUP = "hero_rankup";
    public const string HERO_EVOLUTION = "hero_evolution";
    public const string HERO_SKILLUP = "hero_skillup";
    public const string WEAPON_LVUP = "weapon_lvup";
    public const string WEAPON_RANKUP = "weapon_rankup";
    public const string WEAPON_EVOLUTION = "weapon_evolution";
    public const string GACHA_PLAY = "gacha_play";
    public const string BATTLE_AUTO = "battle_auto";
    public const string SETUP_PASSED = "setup_passed";
    public const string NEWBE_PASSED = "newbe_passed";
    public const string GAME_PAUSE = "game_pause";
    public const string AVERAGE_FPS1 = "average_fps1";
    public const string AVERAGE_FPS2 = "average_fps2";
    public const string AVERAGE_FPS3 = "average_fps3";
    public const string AVERAGE_FPS4 = "average_fps4";
    public const string AVERAGE_FPS5 = "average_fps5";
    public const string AVERAGE_FPS6 = "average_fps6";
    public const string BATTLE_SWEEP = "battle_sweep";
    /// <summary>
    /// A battle's start has a team event only, while win, lose and exit each have one for the team,
    /// the weapons and the support items.
    /// </summary>
    public const string BATTLE_START_TEAM = "battle_start_team";
    public const string BATTLE_WIN_TEAM = "battle_win_team";
    public const string BATTLE_WIN_WEAPON = "battle_win_weapon";
    public const string BATTLE_WIN_SUPPORT = "battle_win_support";
    public const string BATTLE_LOSE_TEAM = "battle_lose_team";
    public const string BATTLE_LOSE_WEAPON = "battle_lose_weapon";
    public const string BATTLE_LOSE_SUPPORT = "battle_lose_support";
    public const string BATTLE_EXIT_TEAM = "battle_exit_team";
    public const string BATTLE_EXIT_WEAPON = "battle_exit_weapon";
    public const string BATTLE_EXIT_SUPPORT = "battle_exit_support";
}

/// <summary>
/// A key can be added to an event once: CustomParams is a dictionary, and its Add throws on a
/// second entry of the same name.
/// </summary>
public static class CustomEventParam
{
    public const string PARAM1 = "param1";
    public const string PARAM2 = "param2";
    public const string PARAM3 = "param3";
    public const string TIMESTAMP = "timestamp";
    public const string TIME_SPEND = "timespend";
    public const string STAY_MIN = "staymin";
    public const string LEVEL = "level";
    public const string OPTION_NO = "optionno";
    public const string TABLE_ID = "tableid";
    public const string GUID = "guid";
    public const string SKILL_TYPE = "skilltype";
    public const string SECTION_ID = "sectionid";
    public const string FPS = "fps";
    /// <summary>
    /// For AppendStageTeam this is a prefix: AddNumbered appends the slot number, counted from 1,
    /// so the first slot goes out as member1 and the third as member3.
    /// </summary>
    public const string MEMBER = "member";
    public const string MEMBER_LV = "memberlv";
    public const string MEMBER_HP = "memberhp";
    /// <summary>
    /// The number follows the whole prefix, so the weapon in commonweapon2 has its level in
    /// commonweapon_arsenallv2, not in commonweapon2_arsenallv.
    /// </summary>
    public const string COMMON_WEAPON = "commonweapon";
    public const string COMMON_WEAPON_ARSENAL_LV = "commonweapon_arsenallv";
    public const string COMMON_SUPPORT = "commonsupport";
    public const string COMMON_SUPPORT_ARSENAL_LV = "commonsupport_arsenallv";
}
