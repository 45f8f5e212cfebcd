/*
 * Runs fights with hand-made wave groups and goals in an arena, and checks how many creatures
 * come, at which level, and in which phase the fight ends. With puts a group into a plan and
 * builds the arena, Wave describes creatures that arrive together, and Kill marks creatures as
 * gone. A mark takes effect only when the arena plays on, so each test plays a moment before it
 * counts foes, kills, lights or events.
 */
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>When the waves of a section come, how strong they are, and how the fight is won or lost.</summary>
public sealed class WaveTests
{
    private const int Other = 901;
    private const int Bystander = 902;

    /// <summary>
    /// Must stay above the rulebook: static fields are set in the order they are written, and the
    /// rulebook reads these tables.
    /// </summary>
    private static readonly Tables _tables = Arena.NewTables().With(
        new CDatasetMobData { ID = Other, Attributes = Arena.Dummy },
        new CDatasetMobData { ID = Bystander, Attributes = Arena.Dummy, Untarget = 1 });

    /// <summary>
    /// Any complaint the rulebook raises fails the test at once.
    /// </summary>
    private static readonly Rulebook _rules = new(_tables, Assert.Fail);

    [Fact]
    public void The_next_wave_waits_until_the_last_creature_is_dead()
    {
        var arena = With(new() { Waves = [Wave(2), Wave(3)] });
        arena.Play(seconds: 60);
        Kill(arena, 1);
        // A full minute with one of the two still alive shows that no clock brings the next wave
        // here.
        arena.Play(seconds: 60);
        Assert.Equal(1, arena.Battle.Creatures.Foes);

        Kill(arena, 1);
        arena.Play(seconds: 1);
        Assert.Equal(3, arena.Battle.Creatures.Foes);
    }

    [Fact]
    public void A_creature_that_is_no_target_holds_nothing_up_alive_or_dead()
    {
        var arena = With(new() { Waves = [Wave(1), Wave(2)] });
        arena.Add(5, mob: Bystander);
        arena.Add(6, mob: Bystander).IsGone = true;
        arena.Play(seconds: 0.1f);
        Assert.Equal(1, arena.Battle.Creatures.Foes);

        // Single would throw if a bystander counted as a foe, since one of them is still alive.
        arena.Battle.Creatures.All.ToArray().Single(creature => creature.Rule.IsFoe).IsGone = true;
        arena.Play(seconds: 0.1f);
        Assert.Equal(2, arena.Battle.Creatures.Foes);
    }

    [Fact]
    public void A_timed_wave_comes_at_its_time_or_as_soon_as_only_ten_are_left()
    {
        var timed = Wave(20) with { Interval = Ticks.Of(10) };
        var arena = With(new() { Waves = [timed, timed, timed] });
        arena.Play(seconds: 9.9f);
        Assert.Equal(20, arena.Battle.Creatures.Foes);

        arena.Play(seconds: 0.3f);
        Assert.Equal(40, arena.Battle.Creatures.Foes);

        // 40 less 29 leaves 11, one too many for an early wave. One more death leaves 10, and 20
        // come at once: 30. It is only about 10.5 seconds into the fight, so the timer can't have
        // brought them.
        Kill(arena, 29);
        arena.Play(seconds: 0.3f);
        Assert.Equal(11, arena.Battle.Creatures.Foes);

        Kill(arena, 1);
        arena.Play(seconds: 0.3f);
        Assert.Equal(30, arena.Battle.Creatures.Foes);
    }

    [Fact]
    public void A_group_is_announced_once_repeats_its_rounds_and_makes_the_next_one_stronger()
    {
        const int Rush = 2;
        var last = new WaveGroupRule { Waves = [Wave(1), Wave(1, extraLevels: 2)] };
        var first = new WaveGroupRule { Hint = Rush, Waves = [Wave(1), Wave(1)], Rounds = 2, LevelsForNext = 10, Next = last };
        var arena = With(first, new() { MobLevel = 5 });

        // Two waves in two rounds give four creatures of level 5. The next group adds 10, and its
        // second wave 2 more: 15 and 17. Room for seven would reveal a creature too many.
        Assert.Equal([5, 5, 5, 5, 15, 17], LevelsThatCome(arena, most: 7));
        Assert.Equal(new BattleEvent(World.EventType.eBattleHint, Rush), Assert.Single(arena.Events, IsHint));
        Assert.Equal(Phase.Won, arena.Battle.Referee.Phase);
    }

    [Theory]
    [InlineData((int)Goal.Kills)]
    [InlineData((int)Goal.Survive)]
    public void Creatures_never_run_out_before_a_goal_that_is_no_clearing(int goal)
    {
        // Neither 3600 kills nor 3600 seconds can be reached in this short run, so if the fight
        // ended, it would be for want of creatures.
        var arena = With(new() { Waves = [Wave(1)] }, new() { Goal = (Goal)goal, GoalAmount = 3600 });

        Assert.Equal(30, LevelsThatCome(arena, most: 30).Count);
        Assert.True(arena.Battle.Referee.IsFighting);
    }

    [Fact]
    public void Only_kills_of_the_wanted_kind_reach_the_goal_and_those_of_an_uncounted_group_never_do()
    {
        var arena = With(null, Arena.Endless with { Goal = Goal.Kills, GoalMob = Other, GoalAmount = 2 });
        // This one stays alive to the end, so the fight can't finish just because nobody is left.
        arena.Add(9);
        var uncounted = new SpawnOrigin(Level: 1, new WaveGroupRule { CountsKills = false });
        for (var i = 0; i < 3; i++)
        {
            arena.Add(5).IsGone = true;
            arena.Battle.Creatures.Spawn(_rules.Creature(Other)!, uncounted, Vector2.Zero)!.IsGone = true;
        }

        arena.Add(5, mob: Other).IsGone = true;
        arena.Play(seconds: 0.1f);
        // Kills(0) counts all kinds: three dummies and one of the wanted kind. The three from the
        // uncounted group appear in neither number.
        Assert.Equal((4, 1), (arena.Battle.Creatures.Kills(0), arena.Battle.Creatures.Kills(Other)));
        Assert.True(arena.Battle.Referee.IsFighting);

        arena.Add(5, mob: Other).IsGone = true;
        arena.Play(seconds: 0.1f);
        Assert.Equal(Phase.Gathering, arena.Battle.Referee.Phase);
    }

    [Fact]
    public void A_goal_of_kills_is_reached_with_the_last_creature_when_no_more_can_come()
    {
        var arena = With(null, new() { Goal = Goal.Kills, GoalAmount = 5 });
        arena.Add(9);
        arena.Play(seconds: 1);
        Assert.True(arena.Battle.Referee.IsFighting);

        // A single kill out of five is enough here, because no group is set and nobody else can
        // come.
        Kill(arena, 1);
        arena.Play(seconds: 0.1f);
        Assert.Equal(Phase.Gathering, arena.Battle.Referee.Phase);
    }

    [Fact]
    public void A_group_can_make_its_creatures_tougher_and_their_light_worth_more_or_none()
    {
        const int Usual = 100_000;
        foreach (var rate in new[] { 0, 1.5f })
        {
            // The second wave is still to come, so the one kill below doesn't clear the section
            // before the light is looked at.
            var arena = With(new() { Waves = [Wave(1), Wave(1)], HealthFactor = 3, LightRate = rate });
            arena.Play(seconds: 0.1f);
            Assert.Equal(3 * Usual, arena.Battle.Creatures.All[0].FullHealth);

            Kill(arena, 1);
            arena.Play(seconds: 0.1f);
            Assert.Equal(rate > 0 ? [rate] : [], arena.Battle.Pickups.All.ToArray().Select(light => light.Rate));
        }
    }

    [Theory]
    [InlineData(2, (int)World.EventType.eSuccessEnd, 0)]
    [InlineData(3, (int)World.EventType.eFailEnd, 1)]
    public void Surviving_to_the_very_time_limit_is_a_win(int goalSeconds, int end, int reason)
    {
        // Goal and limit fall on the same second in the first case, and the win takes precedence.
        // In the second the limit comes a second too early, and the fight is lost.
        var arena = new Arena(plan: new BattlePlan { Goal = Goal.Survive, GoalAmount = goalSeconds, TimeLimit = Ticks.Of(2) });
        arena.Add(5, mob: Coat);
        arena.Play(seconds: 5);

        Assert.Equal(new BattleEvent((World.EventType)end, reason), arena.Events[^1]);
        Assert.Equal((2, 0), (arena.Battle.Referee.Seconds, arena.Battle.Creatures.Kills(0)));
    }

    [Fact]
    public void After_a_win_the_creatures_and_their_shots_are_gone_and_a_second_passes_before_the_end()
    {
        var arena = Arena.With(Arena.PlainBolt with { MovementScript = new("Hold(9)") });
        var coat = arena.Add(5, mob: Coat);
        // Held for 9 seconds, this shot would outlast the test by far, so only the win can have
        // removed it.
        arena.Battle.Shots.Launch(arena.Battle.Rules.Bullet(Arena.Bolt)!, new Attacker(coat), new Vector2(9, 0), Vector2.UnitX);
        arena.Battle.Referee.Win();
        arena.Play(seconds: 0.9f);
        Assert.Equal((0, 0), (arena.Battle.Creatures.All.Length, arena.Battle.Shots.All.Length));
        Assert.Equal(World.EventType.eReadySuccessEnd, arena.Events[^1].Type);

        arena.Play(seconds: 0.2f);
        Assert.Equal(World.EventType.eSuccessEnd, arena.Events[^1].Type);
    }

    private static bool IsHint(BattleEvent news) => news.Type == World.EventType.eBattleHint;

    /// <summary>
    /// The whole pack comes at once, and its extra levels are added to the level that the plan and
    /// earlier groups give.
    /// </summary>
    private static WaveRule Wave(int count, int extraLevels = 0) =>
        new([new Pack(_rules.Creature(Arena.Dummy)!, count, extraLevels, Formation.AtOnce)], BornIds: []);

    /// <summary>
    /// The group replaces whatever first group the plan had, and null means no waves at all. The
    /// plan passed in is copied, not changed.
    /// </summary>
    private static Arena With(WaveGroupRule? group, BattlePlan? plan = null) =>
        new(tables: _tables, plan: (plan ?? new BattlePlan()) with { FirstGroup = group });

    private static void Kill(Arena arena, int count)
    {
        // Takes the first creatures in the list, whatever their kind, and throws if there are
        // fewer. Play between two calls, or the second marks the same ones again.
        foreach (var creature in arena.Battle.Creatures.All[..count])
            creature.IsGone = true;
    }

    /// <summary>Kills each creature as it comes, and notes its level.</summary>
    private static List<int> LevelsThatCome(Arena arena, int most)
    {
        List<int> levels = [];
        arena.Play(seconds: 10, () =>
        {
            foreach (var creature in arena.Battle.Creatures.All)
            {
                // Those already marked may still be in the list, so they are skipped. Once enough
                // levels are noted, later creatures are left alive.
                if (creature.IsGone || levels.Count == most) continue;

                levels.Add(creature.Level);
                creature.IsGone = true;
            }
        });
        return levels;
    }
}
