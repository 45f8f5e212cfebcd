/*
 * Turns the client's data and the server's saved player into two sorted lists of text lines and
 * fails if they differ. AssertAgreement takes the client's lines first, lets the server catch up
 * on energy if needed, and then takes the server's. A fact counts as equal only when both sides
 * word it letter for letter alike, so a field added to one list must go into the other at the same
 * place.
 */
using LanternDrift.Server;
using static LanternDrift.Records.GlobalEnum;
using static Msg.eTaskStatus;

namespace LanternDrift.Tests;

/// <summary>Holds all that the client believes the player to have against what the server has saved.</summary>
internal static class Agreement
{
    public static long Renames => LogicPlayer.Instance.GetNumbers(eNumberType.eNumberType_ChangeName, 0);

    /// <summary>
    /// Attributes such as gold or energy are looked up like items, by using their id as an item's
    /// base id.
    /// </summary>
    public static long Amount(uint item) => LogicItem.Instance.DataMgr.GetAmountByBaseId(item);

    public static void AssertAgreement(this TestGame game)
    {
        // Taken before the server is asked for energy, so the comparison uses what the client had
        // counted and not what the reply told it.
        var client = OnClient();

        // The client counts recovered energy on by itself. The server only does when it is asked.
        // Both count whole seconds, so the client may be one ahead.
        if (Amount(AttributeIds.Energy) > game.Server.Player.Amount(AttributeIds.Energy))
        {
            game.StepSeconds(1);
            LogicPlayer.Instance.SendGetEnergyInfo();
            game.Settle();
        }

        var server = OnServer(game.Server.Player);
        // The message lists differences as sets. If a line merely occurs more often on one side,
        // the check fails with both lists empty.
        Assert.True(
            server.SequenceEqual(client),
            $"Server only: {string.Join("; ", server.Except(client))}\nClient only: {string.Join("; ", client.Except(server))}");
        // A screen still locked would mean that some step never released it, even though the data
        // agrees.
        Assert.False(UIScreenBlock.IsLock());
    }

    // Jewels are the sum of both kinds of diamonds, and never travel.
    private static IEnumerable<eAttrID> Attributes => Enum.GetValues<eAttrID>().Except([eAttrID.eAttrID_Jewel]);

    private static string[] OnServer(SavedPlayer player) => Sorted(
        [$"name {(player.Name, player.Renames)}"],
        Attributes.Select(id => $"{id} {player.Amount((int)id)}"),
        player.Bag.Select(stack => $"stack {(stack.Guid, stack.ItemId, stack.Amount)}"),
        player.Actors.Select(a => $"actor {Growth(a)} {(a.BattleSkill, a.UltimateSkill, a.PassiveSkill, a.WeaponGuid)}"),
        player.Weapons.Select(weapon => $"weapon {Growth(weapon)} {weapon.Locked}"),
        player.Teams.Select(team => $"team {(team.Id, team.Name, string.Join(' ', team.Seats))}"),
        player.Tasks.Select(task => $"task {(task.Guid, task.TaskId, task.Progress, StatusOf(task))}"),
        player.MainTasks.Select(task => $"main task {(task.Guid, task.TaskId, task.Progress, StatusOf(task))}"),
        player.Mail.Select(mail => $"mail {mail.Guid}"),
        player.Activities.Select(round => $"activity {(round.Guid, round.ActivityId)}"));

    /// <summary>
    /// Values are printed as tuples, so their order matters but their number types don't: an int 5
    /// and a uint 5 read the same. A daily task's progress is the first of its numbers.
    /// </summary>
    public static string[] OnClient() => Sorted(
        [$"name {(LogicPlayer.Instance.PlayerInfo!.Name, Renames)}"],
        Attributes.Select(id => $"{id} {Amount((uint)id)}"),
        LogicItem.Instance.DataMgr.All.Select(stack => $"stack {(stack.ItemGuid, stack.ItemId, stack.Amount)}"),
        LogicActor.Instance.DataMgrBaseId.All.Select(a =>
            $"actor {(a.Guid, a.Baseid, a.Lv, a.Exp, a.Rank, a.EvoLv())} "
            + $"{(a.BattleLv, a.UltimateLv, a.PassiveLv, a.WeaponGuid)}"),
        LogicWeapon.Instance.DataMgrGuid.All.Select(w =>
            $"weapon {(w.Guid, w.Baseid, w.Lv, w.Exp, w.Rank, w.Skilllv)} {w.Locked}"),
        LogicTeam.Instance.DataMgrTeamId.All.Select(team =>
            $"team {(team.TeamId, team.TeamName, string.Join(' ', team.ActorId))}"),
        LogicTask.Instance.DataMgr.All.Select(task => $"task {(task.Guid, task.TaskId, task.Nums[0], task.Status)}"),
        LogicTask.Instance.MainDataMgr.All.Select(task => $"main task {(task.Guid, task.TaskId, task.Num, task.Status)}"),
        LogicMail.Instance.MailsByGuid.Keys.Select(guid => $"mail {guid}"),
        LogicActivity.Instance.DataMgr.All.Select(activity => $"activity {(activity.Data.Guid, activity.Data.ActivityId)}"));

    private static string Growth(SavedGrowth it) => $"{(it.Guid, it.BaseId, it.Level, it.Experience, it.Rank, it.Evolution)}";

    /// <summary>
    /// Claimed is tested first, so a task that is both finished and claimed reads as rewarded.
    /// </summary>
    private static eTaskStatus StatusOf(SavedTask task) =>
        task.Claimed ? eTaskStatus_Rewarded : task.Finished ? eTaskStatus_Complete : eTaskStatus_Accept;

    /// <summary>
    /// Sorting makes the order in which each side keeps its records irrelevant. Seats are joined
    /// into one line beforehand, so their order within a team still counts.
    /// </summary>
    private static string[] Sorted(params IEnumerable<string>[] facts) => [.. facts.SelectMany(kind => kind).Order()];
}
