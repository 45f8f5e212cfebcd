using static LanternDrift.Client.Sdk.CustomEventName;
using static LanternDrift.Client.Sdk.CustomEventParam;

namespace LanternDrift.Client.Sdk;

/// <summary>Every event that the game reports, with its parameters in their types and order.</summary>
public static class Analytics
{
    private static OmbrelSDKProvider? Provider => SDKManager.Instance?.OmbrelSDKProvider;

    private static Stage_Start_SC? StageStart => CustomEventHelper.Battle?.StageStart;

    public static void PatchStart() => SendMoment(PATCH_START);

    public static void PatchOk() => SendMoment(PATCH_OK);

    public static void LoginStart() => SendMoment(LOGIN_START);

    public static void LoginOk() => SendMoment(LOGIN_OK);

    public static void ActiveTime(int minutes) => Send(ACTIVE_TIME, new() { [STAY_MIN] = minutes });

    public static void SetupGraphicInit(int level) => Send(SETUP_GRAPHIC_INIT, new() { [OPTION_NO] = level });

    public static void SetupGraphic(int level) => Send(SETUP_GRAPHIC, new() { [OPTION_NO] = level });

    /// <summary>For every opening of the settings panel; only the installation's first is reported.</summary>
    public static void SetupPassed()
    {
        if (StoredFlag.IsSet(SDKManager._prefIsFirstUIOption)) return;

        SendMoment(SETUP_PASSED);
        StoredFlag.Set(SDKManager._prefIsFirstUIOption);
    }

    /// <summary>For every pause; only one in a stage is reported.</summary>
    public static void GamePause()
    {
        if (StageStart is { SectionId: not 0 } start) Send(GAME_PAUSE, new() { [SECTION_ID] = start.SectionId });
    }

    public static void PlayerLevelUp(long level) => Send(PLAYER_LVUP, new() { [LEVEL] = level });

    public static void HeroGet(uint tableId) => Send(HERO_GET, new() { [TABLE_ID] = tableId });

    public static void HeroLevelUp(uint level, uint tableId) => Send(HERO_LVUP, Growth(level, tableId));

    public static void HeroRankUp(uint rank, uint tableId) => Send(HERO_RANKUP, Growth(rank, tableId));

    public static void HeroEvolution(uint evolution, uint tableId) => Send(HERO_EVOLUTION, Growth(evolution, tableId));

    public static void HeroSkillUp(uint level, uint tableId, int skillType) =>
        Send(HERO_SKILLUP, new(Growth(level, tableId)) { [SKILL_TYPE] = skillType });

    public static void WeaponLevelUp(uint level, uint tableId, ulong guid) => SendWeapon(WEAPON_LVUP, level, tableId, guid);

    public static void WeaponRankUp(uint rank, uint tableId, ulong guid) => SendWeapon(WEAPON_RANKUP, rank, tableId, guid);

    public static void WeaponEvolution(uint evolution, uint tableId, ulong guid) =>
        SendWeapon(WEAPON_EVOLUTION, evolution, tableId, guid);

    public static void GachaPlay(uint lotteryId) => Send(GACHA_PLAY, new() { [TABLE_ID] = lotteryId });

    public static void BattleStart(int sectionId)
    {
        Provider?.SendEventA("Battle_Start", "mission", sectionId);
        SendOfStage(BATTLE_START_TEAM, [], CustomEventHelper.AppendStageTeam);
    }

    public static void BattleWin(float seconds) =>
        SendBattleEnd("Battle_Win", BATTLE_WIN_TEAM, BATTLE_WIN_WEAPON, BATTLE_WIN_SUPPORT, seconds);

    public static void BattleLose(float seconds) =>
        SendBattleEnd("Battle_Lose", BATTLE_LOSE_TEAM, BATTLE_LOSE_WEAPON, BATTLE_LOSE_SUPPORT, seconds);

    public static void BattleExit(float seconds) =>
        SendBattleEnd("Battle_Exit", BATTLE_EXIT_TEAM, BATTLE_EXIT_WEAPON, BATTLE_EXIT_SUPPORT, seconds);

    public static void BattleSweep()
    {
        if (StageStart is not null) SendOfStage(BATTLE_SWEEP, []);
    }

    public static void BattleAuto(bool isOn) => Send(BATTLE_AUTO, new() { [OPTION_NO] = isOn ? 1 : 0 });

    public static void AverageFps(float fps)
    {
        var name = fps switch
        {
            < 5 => AVERAGE_FPS1,
            < 10 => AVERAGE_FPS2,
            < 15 => AVERAGE_FPS3,
            < 20 => AVERAGE_FPS4,
            < 25 => AVERAGE_FPS5,
            _ => AVERAGE_FPS6,
        };
        Send(name, new() { [SECTION_ID] = StageStart?.SectionId ?? 0, [FPS] = fps });
    }

    /// <summary>The first story battle is won and its dialogue is over.</summary>
    public static void NewbePassed() => SendMoment(NEWBE_PASSED);

    public static void Tutorial(int guideGroup) => Provider?.SendEventA("Tutorial", "step", guideGroup);

    public static void Story(int dialogueGroup) => Provider?.SendEventA("Story", "chapter", dialogueGroup);

    public static void StorySkip(int dialogueGroup) => Provider?.SendEventA("Story_Skip", "chapter", dialogueGroup);

    private static void Send(string name, CustomParams parameters) => Provider?.SendEventB(name, parameters);

    private static void SendMoment(string name) => Send(name, new() { [TIMESTAMP] = CustomEventHelper.TimeStamp() });

    private static CustomParams Growth(uint level, uint tableId) => new() { [LEVEL] = level, [TABLE_ID] = tableId };

    private static void SendWeapon(string name, uint level, uint tableId, ulong guid) =>
        Send(name, new(Growth(level, tableId)) { [GUID] = guid.ToString() });

    private static void SendBattleEnd(string name, string team, string weapons, string supports, float seconds)
    {
        if (StageStart is not { } start) return;

        Provider?.SendEventA(name, "mission", start.SectionId);
        SendOfStage(team, new() { [TIME_SPEND] = seconds }, CustomEventHelper.AppendStageTeam);
        SendOfStage(weapons, [], CustomEventHelper.AppendStageWeapon);
        SendOfStage(supports, [], CustomEventHelper.AppendStageSupport);
    }

    private static void SendOfStage(string name, CustomParams parameters, Action<CustomParams>? append = null)
    {
        CustomEventHelper.AppendStageInfo(parameters);
        append?.Invoke(parameters);
        Send(name, parameters);
    }
}
