/*
 * Drives the client through real requests and compares it with the server after each step. Do is
 * the core: it reads a figure, runs the step, waits for the game to settle, checks how far the
 * figure moved and then asserts agreement. The steps of a test build on each other, since they
 * share one player whose items, weapons and tasks are used up along the way. Other tests cover a
 * new player, an interrupted mail collection and the order of requests at login.
 */
using LanternDrift.Server;
using static LanternDrift.Records.GlobalEnum;
using static LanternDrift.Tests.Agreement;
using static Msg.eTaskStatus;

namespace LanternDrift.Tests;

/// <summary>The real client against the real server. After every step both must agree on all that the player has.</summary>
public sealed class AgreementTests
{
    private const uint Gold = AttributeIds.Gold;
    private const uint Tickets = AttributeIds.Ticket;
    private const uint Energy = AttributeIds.Energy;

    private static LogicActor Actors => LogicActor.Instance;

    private static LogicWeapon Weapons => LogicWeapon.Instance;

    private static LogicTeam Teams => LogicTeam.Instance;

    private static LogicTask Tasks => LogicTask.Instance;

    private static LogicWorld Map => LogicWorld.Instance;

    [Fact]
    public void Client_and_server_agree_after_every_kind_of_step()
    {
        using var game = new TestGame().LogIn();
        game.AssertAgreement();

        Do(game, () => Actors.SendUpgrade(101, new() { [2001] = 10, [2003] = 2 }), () => Actors.DataMgrBaseId.Get(101)!.Lv);
        Do(game, () => Actors.SendRankUp(102), () => Actors.DataMgrBaseId.Get(102)!.Rank, by: 1);
        Do(game, () => Actors.SendSkillUp(103, eSkillType.Battle), () => LogicActor.GetSkillLv(103, eSkillType.Battle), by: 1);
        Do(game, () => Actors.SendEvolution(105), () => Actors.DataMgrBaseId.Get(105)!.EvoLv(), by: 1);

        Do(game, () => Weapons.SendUpgrade(11, new() { [2012] = 7 }), () => Weapons.DataMgrGuid.Get(11)!.Lv);
        Do(game, () => Weapons.SendRankUp(12), () => Weapons.DataMgrGuid.Get(12)!.Rank, by: 1);
        // Weapon 16 is consumed in evolving weapon 11, so the count falls by one.
        Do(game, () => Weapons.SendEvolution(11, 16), () => Weapons.DataMgrGuid.Count, by: -1);
        Do(game, () => Weapons.SendLock(22, true), () => Weapons.DataMgrGuid.All.Count(weapon => weapon.Locked), by: 1);
        Do(game, () => Weapons.SendDisassemble([17, 21]), () => Weapons.DataMgrGuid.Count, by: -2);
        // The actors swap weapons: 105 loses 14 to 102 and gets 12 back, so its weapon's guid
        // falls by 2. The cast to long is needed because guids are unsigned.
        Do(game, () => Actors.SendChangeWeapon(102, 14), () => (long)Actors.DataMgrBaseId.Get(105)!.WeaponGuid, by: 12 - 14);

        // The figure is the actor in the first seat, which must rise to 107. Zero marks the empty
        // third seat.
        Do(game, () => Teams.SendSetOne(1, 107, 102, 0), () => Teams.DataMgrTeamId.Get(1)!.ActorId[0]);
        Assert.Equal([107u, 102, 0], game.Server.Player.TeamOf(1)!.Seats);
        // Measured by length, so the new name has to be longer than the one it replaces.
        Do(game, () => Teams.SendChangeName(1, "Dawn"), () => Teams.DataMgrTeamId.Get(1)!.TeamName.Length);
        Do(game, () => LogicPlayer.Instance.SendChangePlayerName("Old Salt"), () => Renames, by: 1);

        Do(game, () => LogicGacha.Instance.SendLotteryPlayRequest(2), () => Amount(Tickets), by: -10);
        Assert.Equal(10, Assert.Single(LogicGacha.Instance.LastPlayLog!).Rewards.Count);
        var (group, drawsToGuarantee) = Assert.Single(LogicGacha.Instance.GroupPlayCountMap);
        Assert.Equal(game.Server.Player.DrawsToGuarantee[group], drawsToGuarantee);

        var pack = LogicItem.Instance.DataMgr.All.Single(stack => stack.ItemId == 2201);
        // Uses the whole stack at once. Three packs of 2000 gold give 6000.
        Do(game, () => LogicItem.Instance.SendItemUse(pack.ItemGuid, pack.Amount), () => Amount(Gold), by: 3 * 2000);

        var task = Tasks.DataMgr.All.First(task => task.Status == eTaskStatus_Complete);
        Do(game, () => Tasks.SendTaskReward(task.Guid), () => Claimed, by: 1);
        Do(game, () => Tasks.SendTaskAllReward(eTaskType.eTaskType_NewDaily), () => Claimed);
        Do(game, () => LogicMail.Instance.ExtractAllAndRemove(eMailType.eMailType_System), () => Amount(Gold), by: 5000);
        Assert.Empty(LogicMail.Instance.MailsByGuid);

        Do(game, () => game.EnterBattle(101, 1), () => Amount(Energy), by: -5);
        Do(game, game.Win, () => Amount(Gold));
        game.ReturnToLobby();
        // The run is unfinished after its first node, so that node is on record as passed.
        AssertPassedNodes(game, [1]);
        Do(game, () => Playing.AskToStart(101, 2, sweep: true), () => Amount(Gold));
        Assert.True(Map._StageCompleteSC!.IsFinalStage);
        // The sweep of node 2 finished the stage, which ends the run and leaves no passed nodes.
        AssertPassedNodes(game, []);

        // The client counts the energy on by itself, and the server must arrive at the same.
        var tired = Amount(Energy);
        // That is 750 seconds at 300 a point: two points, with the half interval not counted.
        game.Clock.Advance(TimeSpan.FromSeconds(2.5 * 300));
        Assert.Equal(tired + 2, Amount(Energy));
        // The figure is read from the server, because the client already shows the two points and
        // would not move.
        Do(game, LogicPlayer.Instance.SendGetEnergyInfo, () => game.Server.Player.Amount((int)Energy), by: 2);

        var before = OnClient();
        game.Reconnect();
        // What the client rebuilds from a fresh download must equal what it had pieced together
        // from single replies.
        Assert.Equal(before, OnClient());
        game.Restart();
        game.LogIn();
        Assert.Equal(before, OnClient());
        game.AssertAgreement();
    }

    [Fact]
    public void A_new_player_earns_the_fourth_keeper_and_comes_back_the_next_day()
    {
        using var game = new TestGame(FirstState.Beginning).LogIn();
        game.AssertAgreement();

        foreach (var (stage, node) in new[] { (101, 1), (101, 2), (102, 1), (102, 2), (102, 3) })
        {
            game.Play(stage, node);
            game.AssertAgreement();
        }

        Assert.True(game.Logged("event player_lvup"));
        Do(game, () => ClaimMainTask(1001), () => Amount(Tickets), by: 2);
        Do(game, () => ClaimMainTask(GlobalDefine.TaskIdGetRoza), () => Actors.DataMgrBaseId.Count, by: 1);
        // The new keeper must bring a weapon that the client also knows of.
        Assert.NotNull(Weapons.DataMgrGuid.Get(Actors.DataMgrBaseId.Get(GlobalDefine.ActorIdRoza)!.WeaponGuid));

        Do(game, () => Tasks.SendTaskAllReward(eTaskType.eTaskType_NewDaily), () => Claimed);
        // The argument is evaluated before the day passes, so this demands that the count of
        // claimed tasks fall to exactly zero.
        Do(game, () => game.Pass(24 * 3600), () => Claimed, by: -Claimed);

        static void ClaimMainTask(int id) => Tasks.SendTask4MainReward(Tasks.MainDataMgr.Get(id)!.Guid, id);
    }

    [Fact]
    public void Collecting_also_clears_away_mail_with_nothing_left_to_take()
    {
        // Adds a mail without attachments to the two that the player already has.
        using var game = new TestGame(prepare: player => player.Mail.Add(new() { Guid = player.NextGuid() })).LogIn();
        // Cuts the connection at the removal request, so the attachments are taken but the three
        // mails remain.
        game.Faults.CutAt(eMsgID.eMsg_MailRemove_CS);
        Collect();
        game.Settle();
        game.Reconnect();
        Assert.Equal(3, LogicMail.Instance.MailsByGuid.Count);

        // There is nothing left to take, so the gold must stay the same while the mails still go.
        Do(game, Collect, () => Amount(Gold), by: 0);
        Assert.Empty(LogicMail.Instance.MailsByGuid);

        static void Collect() => LogicMail.Instance.ExtractAllAndRemove(eMailType.eMailType_System);
    }

    [Fact]
    public void A_login_asks_for_the_player_first_and_the_mail_last()
    {
        using var game = new TestGame().LogIn();
        // Keeps the requests between the end of login and the client's ready message, without
        // either of them.
        var asked = game.Requests
            .SkipWhile(id => id != eMsgID.eMsg_LoginFinish_MainUI_CS).Skip(1)
            .TakeWhile(id => id != eMsgID.eMsg_ClientReady_CS).Select(id => (int)id).ToArray();

        Assert.Equal([303, 308, 1317, 4950], asked[..4]);
        // The five in the middle may be sent in any order, so they are sorted. The first four and
        // the last three have fixed places.
        Assert.Equal([400, 1200, 4810, 4842, 4960], asked[4..^3].Order());
        Assert.Equal([1940, 1900, 602], asked[^3..]);
        Assert.Equal(14ul, game.Sent<TaskList_CS>()[0].BitsetType);
    }

    /// <summary>
    /// Counts ordinary tasks only. Claimed main tasks are kept by another manager and don't move
    /// this figure.
    /// </summary>
    private static long Claimed => Tasks.DataMgr.All.Count(task => task.Status == eTaskStatus_Rewarded);

    /// <summary>Two sides that both did nothing would agree as well, so every step names a figure that it must move.</summary>
    /// <param name="by">Null for any rise.</param>
    private static void Do(TestGame game, Action step, Func<long> figure, long? by = null)
    {
        // Read before the step, as the client's objects may be changed in place.
        var before = figure();
        step();
        game.Settle();

        // Without a given amount, an unchanged figure fails. An amount of 0 demands that nothing
        // changed.
        if (by is null) Assert.True(figure() > before, $"The figure went from {before} to {figure()}.");
        else Assert.Equal(before + by, figure());
        game.AssertAgreement();
    }

    /// <summary>Of the unfinished run in the first block. The map is no live copy, so it is fetched first.</summary>
    private static void AssertPassedNodes(TestGame game, int[] orders)
    {
        Map.SendStage_GetInfo_CS(1001, null);
        game.Settle();
        // No run at all counts as no passed nodes, on both sides.
        Assert.Equal(orders, game.Server.Player.Blocks[1001].Run?.Passed ?? []);
        Assert.Equal(orders, Map.GetLastInfo(1001)?.MapData.Where(node => node.IsPassed).Select(node => (int)node.OrderId) ?? []);
    }
}
