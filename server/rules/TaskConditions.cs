using static Msg.eTaskRequireType;

namespace LanternDrift.Server;

/// <summary>How far the player is with each kind of task condition.</summary>
internal static class TaskConditions
{
    /// <summary>These look at what the player has now.</summary>
    private static readonly Dictionary<eTaskRequireType, Func<Turn, int, long>> _states = new()
    {
        [eTaskRequireType_Items] = (turn, itemId) => turn.Player.Amount(itemId),
        [eTaskRequireType_PlayerLevel] = (turn, _) => turn.Player.Amount(AttributeIds.Level),
        [eTaskRequireType_PassSomeBlock] = (turn, blockId) => turn.IsPassed(blockId) ? 1 : 0,
        [eTaskRequireType_ActorUpgrade] = (turn, level) => turn.Player.Actors.Count(actor => actor.Level >= level),
        [eTaskRequireType_WeaponUpgrade] = (turn, level) => turn.Player.Weapons.Count(weapon => weapon.Level >= level),
    };

    public static int Progress(this Turn turn, int kind, int value, int goal, Period period)
    {
        var reached = 0L;
        if (DeedOf(kind) is { } deed) reached = period.Count(deed, value);
        else if (_states.TryGetValue((eTaskRequireType)kind, out var state)) reached = state(turn, value);

        return (int)Math.Min(goal, reached);
    }

    public static IEnumerable<int> TasksThatCannotAdvance(Tables tables) =>
        tables.All<CDatasetTaskData>().Select(row => (row.ID, row.ConditionType))
            .Concat(tables.All<CDatasetTask_mainData>().Select(row => (row.ID, row.ConditionType)))
            .Where(task => DeedOf(task.ConditionType) is null && !_states.ContainsKey((eTaskRequireType)task.ConditionType))
            .Select(task => task.ID);

    /// <summary>These count deeds within the task's period. The condition's value is the deed's subject, 0 for any.</summary>
    private static Deed? DeedOf(int kind) => (eTaskRequireType)kind switch
    {
        eTaskRequireType_LoginAccu => Deed.DayAboard,
        eTaskRequireType_PassStage or eTaskRequireType_PassSomeStage => Deed.StageWon,
        eTaskRequireType_PasBlockAnyOneStage or eTaskRequireType_PasBlockAnyOneStage_Day => Deed.StageWonInBlock,
        eTaskRequireType_PassSection => Deed.SectionWon,
        eTaskRequireType_StageKillMobAccu or eTaskRequireType_StageKillMobAccu_Day => Deed.EnemyDefeated,
        eTaskRequireType_Items_Day => Deed.ItemGained,
        eTaskRequireType_ActorUpgradeAccu or eTaskRequireType_ActorUpgradeAccu_Day => Deed.ActorRaised,
        eTaskRequireType_WeaponUpgradeAccu or eTaskRequireType_WeaponUpgradeAccu_Day => Deed.WeaponRaised,
        eTaskRequireType_DisAssemble or eTaskRequireType_DisAssemble_Day => Deed.WeaponTakenApart,
        eTaskRequireType_GachaAccu => Deed.Draw,
        eTaskRequireType_WatchRanking or eTaskRequireType_WatchRanking_Day => Deed.RankingSeen,
        eTaskRequireType_OpenUI => Deed.ScreenOpened,
        _ => null,
    };
}
