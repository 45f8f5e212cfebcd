/*
 * Plays one long story in a single test, from the first login to the last stage, with one game and
 * one captain throughout. The chapters run in a fixed order and depend on each other: each spends
 * the items, levels and unlocked stages that those before it have brought. The captain does the
 * clicking, and the chapters say where to go, how strong the squad should be, and which tutorials
 * and stories must have been met on the way. A failure in one chapter therefore ends the whole
 * run.
 */
using LanternDrift.Server;
using Xunit.Abstractions;
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests;

/// <summary>
/// The whole game as a new player meets it, by clicks and keys and through real battles. After each click that has come
/// to rest, the <see cref="Captain"/> holds client and server against each other.
/// </summary>
public sealed class FirstHourTests(ITestOutputHelper output) : IDisposable
{
    private const int Purse = 2201;

    private readonly TestGame _game = new(FirstState.Beginning, tutorials: true);

    /// <summary>
    /// Made on first use, because a field initializer can't refer to _game, and then kept for the
    /// rest of the test.
    /// </summary>
    private Captain Captain => field ??= new Captain(_game, output);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_new_player_sails_from_the_first_lantern_to_the_last_boss()
    {
        TheFirstVoyage();
        TheFirstVisitToTheHarbour();
        IlvaneComesAboard();
        TheCoveAndTheFork();
        ADefeatAndWhatHelps();
        AVoyageOverTwoEvenings();
        TheFerryman();

        TheSecondHour();
    }

    private void TheFirstVoyage()
    {
        _game.LogIn();
        Assert.Equal(120, Captain.Energy);

        // The tutorials themselves lead from the lobby into the battle.
        Captain.Rest();
        // Emri fights the opening leg alone. The check runs before the first frame of the fight.
        Captain.WinLeg(atStart: () => Assert.Equal([Emri], Captain.Fighters));
        Captain.AssertTaught(8, 16, 9, 10, 20, 19);
        Captain.AssertRead(1);

        Captain.SetOut();
        Captain.WinLeg(atStart: AssertSquadAndLevelAreBack);
        Captain.AssertTaught(23, 21);
        Captain.AssertRead(2);
        Voyages.AssertStage(102);

        static void AssertSquadAndLevelAreBack()
        {
            // The fighters come from a dictionary, so they are sorted before they are compared.
            Assert.Equal([Emri, Fenlo, Pomlin], Captain.Fighters.Order());
            Assert.True(UIBattle.Instance!._BattleLevel > 2);
        }
    }

    private void TheFirstVisitToTheHarbour()
    {
        Captain.Visit("ButtonTeam");
        Captain.CollectMail();
        Captain.CollectTasks();
        Captain.UseFromBag(Purse);

        // Goals for the level, reached only as far as the items just collected will go.
        Captain.RaiseSquad(keepers: 11, weapons: 13);
        Captain.TrainASkill();

        Captain.DrawAsBeginner();
        Captain.EvolveAKeeper();
        // Comes before the taking apart, which picks the first spare weapon and could otherwise
        // use up the twin needed here.
        Captain.EvolveAWeapon();
        Captain.TakeAWeaponApart();

        Captain.Sweep(101);
        // Checked at the end of the visit, since the tutorials turn up one after another while the
        // errands are run.
        Captain.AssertTaught(3, 6, 17, 2, 13, 14, 7, 18, 4, 5, 1);
        Captain.Prepare(keepers: 11, weapons: 13);
    }

    private void IlvaneComesAboard()
    {
        Captain.Clear(102);
        Captain.AssertRead(3, 4);
        Captain.AssertTaught(24);

        Captain.CollectTasks();
        // Ilvane takes the seat that Fenlo had, and the squad is raised afterwards so that the
        // newcomer is included.
        Captain.Seat(team: 1, Emri, Ilvane, Pomlin);
        Captain.RaiseSquad(keepers: 11, weapons: 13);
    }

    private void TheCoveAndTheFork()
    {
        Captain.Clear(301);
        Captain.AssertTaught(22);

        Captain.Prepare(keepers: 14, weapons: 13);
        Captain.Clear(103);
        Captain.AssertRead(5);
        Captain.Clear(302);
        Captain.CollectTasks();
    }

    /// <summary>Dindle, who has only just come, is sent out alone and stands still.</summary>
    private void ADefeatAndWhatHelps()
    {
        // A second team is used, so the first keeps its seats for the voyages that follow.
        Captain.Seat(team: 2, Dindle);
        Captain.OpenStage(104);
        Captain.ChooseTeam(2);
        Captain.SetOut();
        // Measured at the start of the lost leg, to be compared with the same keeper's health
        // after the training.
        var healthBefore = Captain.LeadersFullHealth();
        Captain.LoseLeg();
        Captain.AssertTaught(11);

        Captain.Click("UIBattle/ButtonKeepers");
        Captain.RaiseKeeper(Dindle, level: 3);
        Captain.OpenStage(104);
        Captain.SetOut();
        Assert.True(Captain.LeadersFullHealth() > healthBefore, "What was raised after the defeat doesn't count.");

        // Leaving the battle isn't enough. The voyage itself is given up too, so that the next
        // chapter can start stage 104 with team 1.
        Captain.LeaveBattle();
        Captain.TurnBack();
    }

    private void AVoyageOverTwoEvenings()
    {
        Captain.Prepare(keepers: 16, weapons: 16);
        Captain.OpenStage(104);
        Captain.ChooseTeam(1);
        Captain.SetOut();
        Captain.WinLeg();

        // One leg is won before the restart. The voyage must still be there afterwards, and the
        // captain sails only the rest of it.
        Captain.QuitAndComeBack();
        Captain.Click("ButtonExpedition");
        Assert.Equal("#O...", Voyages.Graph());
        Captain.SailToTheEnd(104);
    }

    private void TheFerryman()
    {
        Captain.Prepare(keepers: 20, weapons: 20);
        Captain.Clear(105);
        Captain.AssertRead(6, 7);
    }

    private void TheSecondHour()
    {
        // The levels rise in steps between the stages because one call takes at most one rank: the
        // squad has rank 1 here and reaches 2 only by the last preparation.
        Captain.Prepare(keepers: 26, weapons: 25);
        Captain.AssertSquadHasRank(1);
        Captain.Clear(303);
        Captain.Clear(201);

        Captain.Prepare(keepers: 31, weapons: 29);
        Captain.Clear(202);

        Captain.Prepare(keepers: 36, weapons: 34);
        Captain.Clear(203);
        Captain.AssertRead(8);

        Captain.Prepare(keepers: 43, weapons: 38);
        Captain.Clear(204);

        Captain.Prepare(keepers: 48, weapons: 41);
        Captain.AssertSquadHasRank(2);
        // It is enough that some weapon has gained a rank; which one isn't fixed.
        Assert.Contains(_game.Server.Player.Weapons, weapon => weapon.Rank > 0);
        Captain.Clear(205);
        Captain.AssertRead(9);

        // The last stage may have finished more tasks, so they are claimed before all main tasks
        // are checked.
        Captain.CollectTasks();
        Assert.All(_game.Server.Player.MainTasks, task => Assert.True(task.Claimed, $"Main task {task.TaskId} is still open."));
        Assert.Contains(_game.Server.Player.Actors, keeper => keeper.BaseId == Hallorn);
    }
}
