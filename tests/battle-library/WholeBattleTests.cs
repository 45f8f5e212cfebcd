/*
 * Plays whole battles on the game's own tables, without a client, to check that they are
 * repeatable, come to an end and allocate nothing while running. SetUp builds a battle from a
 * section's row, a fixed squad and a ground with obstacles; Armed adds a full arsenal on top, so
 * that many weapons are at work. The tests then drive the battle frame by frame with Advance, or
 * tick by tick after starting the referee, until IsOver. The shared tables are only read, which
 * lets battles run in parallel.
 */
namespace LanternDrift.Tests;

/// <summary>What holds for every battle of the game from its start to its end.</summary>
public sealed class WholeBattleTests
{
    private const int Ferryman = 10507;

    private static readonly Tables _tables = Shipped.Tables;

    [Fact]
    public void The_same_seed_gives_the_same_battle_at_any_frame_rate_and_another_seed_another()
    {
        static int Play(int seed, Func<int, float> frameSeconds)
        {
            var battle = Armed(Ferryman, seed, level: 20);
            battle.Pilot.IsWanted = true;
            for (var frame = 0; !IsOver(battle); frame++)
            {
                battle.Advance(frameSeconds(frame));
                battle.News.Events.Clear();
            }

            return HashOf(battle);
        }

        // Hashes are compared only within this run, since HashCode mixes in a seed that changes
        // with each process; a stored number would never match again.
        var usual = Play(seed: 5, _ => 1f / 60);

        Assert.Equal(usual, Play(seed: 5, _ => 1f / 60));
        Assert.Equal(usual, Play(seed: 5, _ => 1f / 144));
        // Frames from 0 to 0.186 seconds, so empty frames and frames of many ticks are covered
        // too.
        Assert.Equal(usual, Play(seed: 5, frame => frame % 7 * 0.031f));
        Assert.NotEqual(usual, Play(seed: 6, _ => 1f / 60));
    }

    /// <summary>The keeper is too strong to fall soon, and has only a short blade: the worst case for getting stuck.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void Every_section_ends_whatever_the_player_does(bool isOnAuto, float towardsCorner)
    {
        Parallel.ForEach(_tables.All<CDatasetStage_sectionData>(), section =>
        {
            var battle = SetUp(section.ID, seed: section.ID, level: 90);
            battle.Arms.Give(battle.Squad.Leader, new WeaponSheet(3001, ArsenalLevel: 5));
            battle.Arms.Give(battle.Squad.Leader, new WeaponSheet(5003, ArsenalLevel: 5));
            battle.Pilot.IsWanted = isOnAuto;
            // At 0 the stick is neutral and the keeper stands still; at 1 she is pushed steadily
            // along the diagonal.
            if (!isOnAuto) battle.Squad.Stick = Geometry.Direction(45) * towardsCorner;

            battle.Referee.Start();
            // The limit is ten minutes of battle time, not of real time, so a slow machine can't
            // fail the test.
            while (!IsOver(battle) && battle.Now < Ticks.Of(600))
                battle.Tick();

            Assert.True(IsOver(battle), $"Section {section.ID} is stuck with {battle.Creatures.Foes} creatures");
        });
    }

    [Fact]
    public void A_tick_allocates_nothing()
    {
        // What a tick allocates shows in every battle. What the runtime makes for itself doesn't: in the first battle of a
        // process, and now and then on a busy machine.
        Assert.Contains(0, Enumerable.Range(0, 5).Select(_ => Allocated()));

        static long Allocated()
        {
            var battle = Armed(Ferryman, seed: 1, level: 20);
            battle.Pilot.IsWanted = true;
            battle.Referee.Start();

            // Measured after the set-up, which may allocate, and for this thread alone, so other
            // tests running beside it don't count.
            var before = GC.GetAllocatedBytesForCurrentThread();
            while (!IsOver(battle))
                battle.Tick();

            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    /// <summary>
    /// The gathering between the goal and the end doesn't count as over, so the loops play through
    /// it.
    /// </summary>
    private static bool IsOver(Battle battle) => battle.Referee.Phase is Phase.Won or Phase.Lost;

    private static Battle SetUp(int section, int seed, uint level)
    {
        var rules = new Rulebook(_tables, Assert.Fail);
        var scene = _tables.Get<CDatasetStage_sectionData>(section).Scene[0];
        var sheet = new KeeperSheet(101) { Level = level, WeaponId = 3001, WeaponLevel = level };
        // A section's number starts with its stage: 10507 / 100 gives stage 105.
        var plan = new Planner(rules).Stage(section / 100, section, scene, reply: null)! with
        {
            Roster = [.. Enumerable.Range(101, 3).Select(id => sheet with { ActorId = id })],
        };

        // Crates all over, and a corner that is walled off.
        static bool IsBlocked(int x, int y) => (x % 5 == 2 && y % 4 == 1) || x + y == 2;

        // Row by row, 20 to a row, to match the ground's size below. The crates stand at x 2, 7,
        // 12 and 17, and the diagonal x + y = 2 shuts off the three cells in the corner.
        sbyte[] cells = [.. Enumerable.Range(0, 400).Select(cell => (sbyte)(IsBlocked(cell % 20, cell / 20) ? 1 : 0))];
        var battle = new Battle(plan, rules, new Ground(Frame.Identity, 1, 20, 20, cells), seed);
        battle.Squad.Join(101);
        return battle;
    }

    private static Battle Armed(int section, int seed, uint level)
    {
        (int Keeper, int Weapon)[] arsenal = [(101, 3001), (101, 4001), (102, 3004), (102, 4002), (103, 3007), (103, 4004)];
        var battle = SetUp(section, seed, level);
        // Join gives null for a keeper who is already in the squad, as 101 is from SetUp and each
        // keeper is at the second weapon; Find then fetches that keeper.
        foreach (var (id, weapon) in arsenal)
            battle.Arms.Give(battle.Squad.Join(id) ?? battle.Squad.Find(id)!, new WeaponSheet(weapon, ArsenalLevel: 5));

        // Comes after the loop, because the leader must hold 3001 before it can be merged.
        battle.Arms.Merge(battle.Squad.Leader, 3001, 5006);
        return battle;
    }

    private static int HashOf(Battle battle)
    {
        var hash = new HashCode();
        hash.Add((battle.Now, battle.Referee.Phase, battle.Experience.Level, battle.Experience.Points));
        // Taking an id and a throw of the dice shows whether two battles used up equally many,
        // even if all else matches. Both calls change the battle, so hash it once, at the very
        // end.
        hash.Add((battle.Creatures.Kills(0), battle.NewUid(), battle.Dice.Below(int.MaxValue)));
        foreach (var keeper in battle.Squad.Members)
            hash.Add((keeper.Position, keeper.Health, keeper.Energy, keeper.DamageDealt));

        foreach (var creature in battle.Creatures.All)
            hash.Add((creature.Position, creature.Health));

        return hash.ToHashCode();
    }
}
