/*
 * Spawns creatures in an Arena, from a plan's waves or one at a time with Add, and follows their
 * birth, walking and attacks. Add skips the rising, while creatures from a plan go through it.
 * Setting AttackWait to 0 makes a creature ready to attack at once, and setting IsGone takes it
 * out of the battle. Walls are given as cells of a 20 by 20 grid whose middle is the keeper's
 * place, so cell 13 covers 3 to 4.
 */
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>Where creatures are born, how they walk and how they attack.</summary>
public sealed class CreatureTests
{
    [Fact]
    public void Creatures_are_born_away_from_the_leader_and_only_where_they_can_reach_it()
    {
        // Assert.Fail receives the warnings, so any complaint about the tables fails the test.
        var wisp = new Rulebook(Shipped.Tables, Assert.Fail).Creature(Wisp)!;
        Pack[] packs = [.. Enum.GetValues<Formation>().Select(formation => new Pack(wisp, 50, 0, formation))];
        var plan = new BattlePlan { FirstGroup = new() { Waves = [new(packs, [])] }, BornPoints = [new(-7, 7)] };
        // The wall fills column 16, from x 6 to 7, over the whole height. Ground beyond it is free
        // but cut off from the leader, hence the limit of 6 below.
        var arena = new Arena(plan: plan, ground: Arena.Walled(1, (x, _) => x == 16));
        arena.Keeper.IsInvulnerable = true;

        // Creatures that have risen may walk up to the leader, so the distance is checked while
        // they rise.
        arena.Play(seconds: 3.1f, () => Assert.All(
            arena.Battle.Creatures.All.ToArray().Where(creature => creature.IsRising),
            creature => Assert.True(creature.Position.X < 6 && creature.GapTo(arena.Keeper.Position) > 4)));
        // One pack of 50 for each formation makes 200, so none may be dropped for want of a place.
        Assert.Equal(200, arena.Battle.Creatures.Foes);
    }

    [Fact]
    public void Blocks_and_coats_of_one_wave_line_up_side_by_side()
    {
        const int ColdHall = 10403;
        var wave = new Rulebook(Shipped.Tables, Assert.Fail).WaveGroup(ColdHall)!.Waves
            .Single(wave => wave.Packs.Count(pack => pack.Formation == Formation.Line) > 1);
        var packs = Array.FindAll(wave.Packs, pack => pack.Formation == Formation.Line);
        var arena = new Arena(plan: new BattlePlan { FirstGroup = new() { Waves = [new(packs, [])] } });
        arena.Play(seconds: 0.1f);

        var born = arena.Battle.Creatures.All.ToArray();
        Assert.Equal(packs.Sum(pack => pack.Count), born.Length);
        // A negative gap would mean that one creature stands in another.
        Assert.All(born, one => Assert.DoesNotContain(born, other => other != one && other.GapTo(one.Position) < 0));
    }

    [Fact]
    public void Creatures_that_set_out_from_one_place_come_at_the_leader_from_both_sides()
    {
        var arena = new Arena();
        var arrivals = Enumerable.Range(0, 12).Select(_ =>
        {
            var wisp = arena.Add(-8, mob: Wisp);
            while (wisp.GapTo(arena.Keeper.Position) > 1)
                arena.Play(seconds: 0.1f);

            // Each wisp is taken away before the next sets out, so they cannot push one another
            // aside.
            wisp.IsGone = true;
            // ToArray makes the twelve journeys once. Left lazy, each of the two asserts would
            // send wisps out anew.
            return wisp.Position.Y;
        }).ToArray();
        Assert.Contains(arrivals, y => y > 1);
        Assert.Contains(arrivals, y => y < -1);
    }

    [Fact]
    public void A_creature_finds_its_way_out_of_a_dead_end_and_round_a_wall()
    {
        // The cup's back is at x 3 to 4, towards the keeper, and it opens away from it. The wisp
        // starts inside at x 5, so it must first walk away from its target.
        static bool IsCup(int x, int y) => (x == 13 && y is >= 5 and <= 14) || (y is 5 or 14 && x is >= 13 and <= 16);

        var arena = new Arena(ground: Arena.Walled(1, IsCup));
        var wisp = arena.Add(5, mob: Wisp);
        arena.Play(seconds: 12, () => Assert.True(arena.Battle.Ground.IsFree(wisp.Position)));

        Assert.NotEmpty(arena.Hits);
    }

    [Fact]
    public void A_detour_does_not_end_between_two_crates_that_touch_at_their_corners()
    {
        // The crates cover x 3 to 4, y -8 to -7 and x 2 to 3, y -7 to -6, and meet at (3, -7). The
        // wisp starts in the nook right beside that corner.
        var arena = new Arena(ground: Arena.Walled(1, (x, y) => (x, y) is (13, 2) or (12, 3)));
        var wisp = arena.Add(2.9f, -7.1f, mob: Wisp);
        wisp.Detour = Geometry.Direction(-60);
        arena.Play(seconds: 6);

        Assert.NotEmpty(arena.Hits);
    }

    [Fact]
    public void A_shooter_keeps_its_distance_and_comes_close_only_when_its_patience_is_over()
    {
        var arena = new Arena(new KeeperSheet(Emri) { Level = 90 });
        var coat = arena.Add(9, mob: Coat);
        arena.Keeper.IsInvulnerable = true;
        arena.Play(seconds: 15);
        Assert.InRange(coat.GapTo(arena.Keeper.Position), 4, 6);

        arena.Play(seconds: 15);
        Assert.InRange(coat.GapTo(arena.Keeper.Position), 0, 1);
    }

    [Fact]
    public void A_swell_that_goes_off_shows_the_harm_to_the_squad_and_not_its_own()
    {
        const int swell = 505;
        var arena = new Arena(new KeeperSheet(Emri) { Level = 90 });
        var creature = arena.Add(1.5f, mob: swell);
        creature.AttackWait = 0;
        arena.Play(seconds: 2);

        Assert.True(creature.IsGone);
        Assert.All(arena.Hits, hit => Assert.Equal(arena.Keeper, hit.Target));
        // Assert.All passes on an empty list, so this makes sure that the blast did hit.
        Assert.NotEmpty(arena.Hits);
    }

    [Theory]
    [InlineData(591)]
    [InlineData(592)]
    [InlineData(593)]
    public void Nothing_covers_a_boss_that_strikes_or_falls(int mob)
    {
        const float bannerSeconds = 2.3f;
        const float fallSeconds = 1.6f;
        var arena = new Arena(plan: new BattlePlan { Goal = Goal.Kills, GoalMob = mob, GoalAmount = 1 });
        var boss = arena.Add(4, mob: mob);
        // For the length of the banner the boss must neither charge nor have a shot in the air.
        arena.Play(bannerSeconds, () => Assert.False(boss.IsCharging || !arena.Battle.Shots.All.IsEmpty));

        // This counts as the one kill that the goal asks for. The battle has to stay in Gathering
        // through the fall, and is won by 3.6 s.
        boss.IsGone = true;
        arena.Play(fallSeconds);
        Assert.Equal(Phase.Gathering, arena.Battle.Referee.Phase);
        arena.Play(seconds: 2);
        Assert.Equal(Phase.Won, arena.Battle.Referee.Phase);
    }

    [Fact]
    public void A_charger_stands_long_enough_to_be_dodged_and_then_runs_straight()
    {
        var arena = new Arena();
        var hull = arena.Add(-5, mob: Hull);
        hull.AttackWait = 0;
        hull.Detour = Vector2.UnitX;
        arena.Play(seconds: 0.1f);
        var start = hull.Position;

        // The keeper walks off sideways while the hull stands. The hull must then pass x 2 with y
        // still exactly 0, which shows that it does not follow, and so it hits nobody.
        arena.Battle.Squad.Stick = Vector2.UnitY;
        arena.Play(seconds: 0.9f);
        Assert.Equal(start, hull.Position);

        arena.Play(seconds: 1.1f);
        Assert.True(hull.Position is { X: > 2, Y: 0 });
        Assert.Empty(arena.Hits);
    }

    [Fact]
    public void A_throng_lands_one_touch_in_a_while_and_a_follower_takes_half()
    {
        var arena = new Arena(new KeeperSheet(Emri) { Level = 90 });
        // Angles of 0 to 11 radians spread the wisps all round the keeper, close enough to touch
        // it.
        for (var i = 0; i < 12; i++)
            arena.Add(0.9f * MathF.Cos(i), 0.9f * MathF.Sin(i), Wisp);

        arena.Play(seconds: 3);
        // Twelve wisps in touch for 3 s land ten hits together, so the limit belongs to the throng
        // and not to each wisp.
        Assert.Equal(10, arena.Hits.Count);

        var asLeader = arena.Hits[^1].Hit.Damage;
        // Fenlo takes the lead, which makes the arena's keeper a follower. The hits are cleared so
        // that the next one found on it was dealt after the change.
        arena.Battle.Squad.MakeLeader(arena.Join(Fenlo));
        arena.Hits.Clear();
        arena.Play(seconds: 2);
        Assert.Equal(asLeader / 2, arena.Hits.First(hit => hit.Target == arena.Keeper).Hit.Damage);
    }

    [Fact]
    public void A_creature_whose_waits_are_halved_attacks_twice_as_often()
    {
        static int BlowsWith(float percent)
        {
            var arena = new Arena(new KeeperSheet(Emri) { Level = 90 });
            var coat = arena.Add(5, mob: Coat);
            coat.AttackWait = 0;
            coat.BaseValues[UnitAttribute.BehaviorCDRate] = percent;
            coat.Recalculate();
            // Healing after every tick keeps the keeper alive, so the blows are counted over the
            // full 20 s.
            arena.Play(seconds: 20, () => arena.Keeper.Health = arena.Keeper.FullHealth);
            return arena.Hits.Count;
        }

        // The first comes at once.
        Assert.Equal((1 + 6, 1 + 12), (BlowsWith(0), BlowsWith(50)));
    }
}
