/*
 * Each test builds an Arena, places creatures around the keeper at the origin, launches a shot or
 * gives a buff, and plays some seconds before it looks at hits, positions or events. Where a
 * callback is passed to Play, it samples the battle as time goes on, so a test can check a whole
 * course and not just its end. With supplies tables that hold a test's own bullets, and Walled a
 * small ground with walls drawn by a function of column and row.
 */
namespace LanternDrift.Tests;

/// <summary>The rules of a fight, each on a few rows of its own.</summary>
public sealed class FightTests
{
    /// <summary>
    /// Bolt and Second are rows that the tests write themselves. The id 9001 serves again for a
    /// buff and for a light, in tests that launch no Bolt.
    /// </summary>
    private const int Bolt = 9001, Second = 9002, Wisp = 501, Hull = 503, Coat = 502;
    private const int Burning = 1, Slowed = 3, Frozen = 4, Stunned = 5, SmallLight = 1, Heart = 4, Support = 5, Chest = 6;

    private static readonly CDatasetBulletData _bolt = new()
    {
        ID = Bolt, MovementScript = new("Hold(0.1)"), Radius = 3, TargetFaction = 1, BulletAttack = 100,
    };

    [Fact]
    public void A_shot_takes_the_nearest_first_and_then_jumps_on_to_those_it_has_not_hit()
    {
        // Two are hit at once, those at (0, 1) and 1.5, and two jumps take those at -2.9 and -7.
        // The last dummy is close to the one at -7, but by then the jumps are used up.
        var arena = With(_bolt with { MaxTarget = 2, BounceTarget = 2 });
        Creature[] dummies =
            [arena.Add(-2.9f), arena.Add(0, 1), arena.Add(1.5f), arena.Add(-7), arena.Add(9, 9), arena.Add(-8, 3)];
        arena.Launch(Bolt);
        arena.Play(seconds: 1);

        Assert.Equal([1, 1, 1, 1, 0, 0], dummies.Select(dummy => arena.Hits.Count(hit => hit.Target == dummy)));
    }

    [Fact]
    public void Hits_in_every_tick_reach_the_view_as_ten_numbers_a_second_that_add_up()
    {
        // The pulse is far shorter than a tenth of a second, so the view's numbers must be sums of
        // several hits: two seconds give 20 or 21 of them, and together they equal the health
        // lost.
        var arena = With(_bolt with { MovementScript = new("Hold(2)"), Pulse = 1 });
        var dummy = arena.Add(1);
        arena.Launch(Bolt);
        arena.Play(seconds: 3);

        Assert.InRange(arena.Hits.Count, 20, 21);
        Assert.Equal(Arena.Lost(dummy), arena.Hits.Sum(hit => hit.Hit.Damage), 0.5f);
    }

    [Fact]
    public void An_area_without_a_limit_hits_all_in_it_and_then_jumps_on()
    {
        // With MaxTarget left at zero both dummies within the radius of 3 are hit. The single jump
        // reaches the one at 4.5, and the one at 6 would need another.
        var arena = With(_bolt with { BounceTarget = 1 });
        Creature[] dummies = [arena.Add(-2), arena.Add(0, 2), arena.Add(4.5f), arena.Add(6)];
        arena.Launch(Bolt);
        arena.Play(seconds: 1);

        Assert.Equal([1, 1, 1, 0], dummies.Select(dummy => arena.Hits.Count(hit => hit.Target == dummy)));
    }

    [Fact]
    public void Beams_begin_at_the_aim_and_hit_what_they_cross_when_they_cross_it()
    {
        // The counts fit two opposite beams that turn 180 degrees in a second. At 0.1 seconds they
        // have met the dummies at 0 and 180, at 0.35 the one at 45, and at 0.6 those at 90 and
        // -90. The one at 135 would come only at about 0.75, so it must still be whole.
        var arena = With(_bolt with { MovementScript = new("Sweep(180, 1)"), Radius = 9, FanAngle = 14 });
        int[] degrees = [0, 45, 90, 135, 180, -90];
        var dummies = degrees.Select(angle => Geometry.Direction(angle) * 8).Select(at => arena.Add(at.X, at.Y)).ToArray();
        arena.Launch(Bolt);

        List<int> hitByQuarter = [];
        for (var quarter = 0; quarter < 3; quarter++)
        {
            arena.Play(seconds: quarter == 0 ? 0.1f : 0.25f);
            hitByQuarter.Add(dummies.Count(dummy => Arena.Lost(dummy) > 0));
        }

        Assert.Equal([2, 3, 5], hitByQuarter);
        Assert.Equal(0, Arena.Lost(dummies[3]));
    }

    [Fact]
    public void A_sector_reaches_to_a_targets_edge_and_a_pulse_hits_again()
    {
        // The sector reaches 45 degrees to either side. The first dummy's centre lies beyond the
        // radius and the second's at 53 degrees, yet their edges are inside. Four pulses of 500
        // fit into two seconds, hence four hits each.
        var arena = With(_bolt with { MovementScript = new("Hold(2)"), FanAngle = 90, Pulse = 500 });
        Creature[] dummies = [arena.Add(3.3f), arena.Add(1.2f, 1.6f), arena.Add(0.5f, -2), arena.Add(-1.5f), arena.Add(3.2f, -2)];
        arena.Launch(Bolt);
        arena.Play(seconds: 3);

        Assert.Equal([4, 4, 0, 0, 0], dummies.Select(dummy => arena.Hits.Count(hit => hit.Target == dummy)));
    }

    [Theory]
    [InlineData("Shot(9002, 3, 60, 0)", new[] { -30, 0, 30 })]
    [InlineData("Shot(9002, 3, -200, 0.2)", new[] { 0, -100, 160 })]
    [InlineData("Ring(9002, 3)", new[] { 0, 120, -120 })]
    public void A_narrow_spread_is_centred_on_the_aim_and_a_wide_one_starts_there(string script, int[] degrees)
    {
        // The bolt's end fires the script, and the second bullet's line outlasts the test, so its
        // headings can still be read. Three shots over 60 degrees spread from -30 to 30, whereas
        // -200 starts at 0 and goes by -100 to -200, which reads as 160.
        var arena = With(
            _bolt with { EndBulletScript = new(script) }, new() { ID = Second, MovementScript = new("Line(1, 9)") });
        arena.Launch(Bolt);
        arena.Play(seconds: 1);

        var headings = arena.Battle.Shots.All.ToArray().Select(shot => -(int)MathF.Round(Frame.Identity.YawOf(shot.Heading)));
        Assert.Equal(degrees, headings);
    }

    [Theory]
    [InlineData(1, 0, 6)]
    [InlineData(4, 0, null)]
    [InlineData(4, 1, 0)]
    public void Only_a_high_wall_stops_a_shot_or_throws_it_back(sbyte wall, int bounces, int? endsAt)
    {
        // Column 13 begins at x = 3. At 6 a second the shot is at 6 after a second when the wall
        // is low. Thrown back by a high one, it has gone 3 out and 3 home, which is 0. A null
        // stands for a shot that has ended.
        var tables = Arena.NewTables().With(_bolt with { MovementScript = new("Line(6, 9)"), BounceCollision = bounces });
        var arena = new Arena(tables: tables, ground: Walled(wall, (x, _) => x == 13));
        arena.Launch(Bolt);
        arena.Play(seconds: 1);

        Assert.Equal(endsAt, arena.Battle.Shots.All is [var shot] ? (int)MathF.Round(shot.Position.X) : null);
    }

    [Fact]
    public void A_fire_that_is_renewed_all_the_time_still_burns_and_so_does_its_last_moment()
    {
        // Pulses renew the one-second fire every half second, the last time at about 2 seconds, so
        // it burns until about 3. That makes one burn a second, the third on the fire's last
        // moment. BulletAttack 0 keeps the pulses themselves out of the count.
        var arena = With(_bolt with
        {
            MovementScript = new("Hold(2.1)"), Pulse = 500, BulletAttack = 0, HitBuffID = [Burning], HitBuffTime = [1],
        });
        arena.Add(1);
        arena.Launch(Bolt);
        arena.Play(seconds: 6);

        Assert.Equal(3, arena.Hits.Count);
    }

    [Fact]
    public void An_outranked_buff_waits_for_its_turn()
    {
        var arena = With(_bolt with { BulletAttack = 0, HitBuffID = [Frozen, Slowed], HitBuffTime = [1, 2] });
        var wisp = arena.Add(3, mob: Wisp);
        var stride = wisp.Stride;
        arena.Launch(Bolt);

        // Distinct keeps the order in which values first appear, so the list is the course of
        // events: frozen, then slowed, then free. A free moment before the freeze would put 1 in
        // front.
        List<float> speeds = [];
        arena.Play(seconds: 3, () => speeds.Add(wisp.Stride / stride));
        Assert.Equal([0, 0.5f, 1], speeds.Distinct());
    }

    [Fact]
    public void A_buff_that_is_given_again_for_a_shorter_time_still_lasts_its_first()
    {
        var arena = new Arena();
        var dummy = arena.Add(3);
        foreach (var seconds in new[] { 3, 1 })
        {
            // The second giving would end at one second. At 2.9 there must still be a single buff,
            // neither shortened nor doubled.
            var slowed = new TimedBuff(arena.Battle.Rules.Buff(Slowed)!, Ticks.Of(seconds));
            arena.Battle.Buffs.Give(dummy, slowed, new Attacker(arena.Keeper));
        }

        arena.Play(seconds: 2.9f);
        Assert.Equal(1, dummy.Buffs.All.Length);
        arena.Play(seconds: 0.2f);
        Assert.Equal(0, dummy.Buffs.All.Length);
    }

    [Fact]
    public void A_buff_adds_up_to_its_most_stacks_and_no_further()
    {
        const int Strength = 9001;
        var tables = Arena.NewTables().With(new CDatasetBuffData
        {
            ID = Strength, StackMax = 2, BehaviorScript = new($"Add({(int)UnitAttribute.Damage}, 10)"),
        });
        var arena = new Arena(tables: tables);
        var strength = new TimedBuff(arena.Battle.Rules.Buff(Strength)!, Ticks.Of(9));
        // The query is lazy and each step gives the buff once more, so it may be gone through only
        // once. The third giving finds two stacks, the most there can be, and the sum stays at 20.
        var sums = Enumerable.Range(0, 3).Select(_ =>
        {
            arena.Battle.Buffs.Give(arena.Keeper, strength, new Attacker(arena.Keeper));
            return arena.Keeper.Values[UnitAttribute.Damage];
        });
        Assert.Equal([10, 20, 20], sums);
    }

    [Fact]
    public void Recovery_gives_back_its_percent_of_health_every_five_seconds()
    {
        var arena = new Arena();
        var full = arena.Keeper.FullHealth;
        arena.Keeper.Values[UnitAttribute.HPRecover] = 10;
        arena.Keeper.Health = full / 2;

        List<float> shares = [];
        // Only the recoveries at 5 and 10 seconds fall within 14.9. The callback runs once a tick,
        // so the number of samples at 0.6 is the exact length of the pause between them.
        arena.Play(seconds: 14.9f, () => shares.Add(MathF.Round(arena.Keeper.HealthShare, 2)));
        Assert.Equal([0.5f, 0.6f, 0.7f], shares.Distinct());
        Assert.Equal(Ticks.Of(5), shares.Count(share => share == 0.6f));
    }

    [Fact]
    public void A_blocked_shot_neither_burns_nor_throws_back()
    {
        // The first dummy blocks, keeps its place at 1 and gets no buff. The second burns and is
        // thrown by the 3 of Break, from 2 to 5.
        var arena = With(_bolt with { HitBuffID = [Burning], HitBuffTime = [9], BackType = 1, Break = 3 });
        Creature[] dummies = [arena.Add(1), arena.Add(2)];
        dummies[0].Values[UnitAttribute.Block] = 100;
        arena.Launch(Bolt);
        arena.Play(seconds: 0.9f);

        Assert.Equal([0, 1], dummies.Select(dummy => dummy.Buffs.All.Length));
        Assert.Equal([1, 5], dummies.Select(dummy => MathF.Round(dummy.Position.X)));
    }

    [Theory]
    [InlineData(Frozen, Wisp, 0.8f)]
    [InlineData(Stunned, Coat, 2)]
    public void A_creature_that_is_held_attacks_only_once_it_is_free_again(int buff, int mob, float distance)
    {
        var arena = new Arena();
        var creature = arena.Add(distance, mob: mob);
        // With no wait left, nothing but the buff can hold the creature back during the first 1.9
        // seconds.
        creature.AttackWait = 0;
        arena.Battle.Buffs.Give(creature, new TimedBuff(arena.Battle.Rules.Buff(buff)!, Ticks.Of(2)), new Attacker(arena.Keeper));

        arena.Play(seconds: 1.9f);
        Assert.Empty(arena.Hits);

        arena.Play(seconds: 1);
        Assert.NotEmpty(arena.Hits);
    }

    [Fact]
    public void A_throng_lands_one_touch_in_a_while_and_a_follower_takes_half()
    {
        var arena = new Arena(new KeeperSheet(Arena.Emri) { Level = 90 });
        // All twelve stand close enough to touch at the same time, but only ten touches land in
        // three seconds, so the limit belongs to the one who is hit and not to each creature.
        for (var i = 0; i < 12; i++) arena.Add(0.9f * MathF.Cos(i), 0.9f * MathF.Sin(i), Wisp);
        arena.Play(seconds: 3);
        Assert.Equal(10, arena.Hits.Count);

        var asLeader = arena.Hits[^1].Hit.Damage;
        // The arena's keeper becomes a follower here. Clearing the hits makes the first one found
        // a blow taken in that role.
        arena.Battle.Squad.MakeLeader(arena.Join(102));
        arena.Hits.Clear();
        arena.Play(seconds: 2);
        Assert.Equal(asLeader / 2, arena.Hits.First(hit => hit.Target == arena.Keeper).Hit.Damage);
    }

    [Fact]
    public void Followers_never_stand_between_the_leader_and_the_camera_however_it_turns()
    {
        // The sideways distance is measured along X whichever way the stick points, so the check
        // doesn't turn with the leader. Once the stick is let go, both followers have to come to
        // rest at a smaller Y than the leader's.
        var arena = new Arena();
        Keeper[] followers = [arena.Join(102), arena.Join(103)];

        foreach (var stick in new[] { Vector2.UnitX, -Vector2.UnitX, -Vector2.UnitY, Vector2.UnitY })
        {
            arena.Battle.Squad.Stick = stick;
            arena.Play(seconds: 1, () => Assert.All(followers, StandsAside));
        }

        arena.Battle.Squad.Stick = null;
        arena.Play(seconds: 2);
        Assert.All(followers, follower => Assert.True(follower.Position.Y < arena.Keeper.Position.Y && !follower.IsWalking));

        void StandsAside(Keeper follower) => Assert.InRange(Math.Abs(follower.Position.X - arena.Keeper.Position.X), 1, 2);
    }

    [Fact]
    public void A_follower_who_is_left_far_behind_is_back_at_once()
    {
        // The wide ground keeps a point 20 behind the leader inside its bounds. A single tick is
        // far too short to walk back, so being within 2 can only come from being moved there.
        var arena = new Arena(ground: Ground.Open(cells: 60));
        var follower = arena.Join(102);
        foreach (var (distance, isBack) in new[] { (10, false), (20, true) })
        {
            follower.Position = new Vector2(0, -distance);
            arena.Play(Ticks.SecondsEach);
            Assert.Equal(isBack, Vector2.Distance(follower.Position, arena.Keeper.Position) < 2);
        }
    }

    [Fact]
    public void A_follower_never_joins_where_nobody_can_reach_it()
    {
        // The leader stands in a corner, beside a pocket that is free and closed all round.
        static bool IsPocketsWall(int x, int y) => (x is 17 && y <= 2) || (y is 2 && x >= 17);

        // The leader at 6.7 stands in column 16. Column 17 and row 2 close off the pocket in the
        // corner, so an X below 7 is on the leader's side of the wall.
        var arena = new Arena(plan: new BattlePlan { BornPoints = [new(6.7f, -9.5f)] }, ground: Walled(1, IsPocketsWall));
        arena.Play(seconds: 0.1f);
        Assert.All([arena.Join(102), arena.Join(103)], follower => Assert.True(follower.Position.X < 7));
    }

    [Fact]
    public void A_creature_whose_waits_are_halved_attacks_twice_as_often()
    {
        static int BlowsWith(float percent)
        {
            var arena = new Arena(new KeeperSheet(Arena.Emri) { Level = 90 });
            var coat = arena.Add(5, mob: Coat);
            coat.AttackWait = 0;
            // A base value counts only after Recalculate. Refilling the keeper's health in every
            // tick keeps it alive through all the blows, as its end would cut the count short.
            coat.BaseValues[UnitAttribute.BehaviorCDRate] = percent;
            coat.Recalculate();
            arena.Play(seconds: 20, () => arena.Keeper.Health = arena.Keeper.FullHealth);
            return arena.Hits.Count;
        }

        // The first comes at once.
        Assert.Equal((1 + 6, 1 + 12), (BlowsWith(0), BlowsWith(50)));
    }

    [Fact]
    public void A_shooter_keeps_its_distance_and_comes_close_only_when_its_patience_is_over()
    {
        var arena = new Arena(new KeeperSheet(Arena.Emri) { Level = 90 });
        var coat = arena.Add(9, mob: Coat);
        // The keeper has to live through 30 seconds of shots. At half time the creature still
        // keeps a gap of 4 to 6, and by the end it has closed in to 1 or less.
        arena.Keeper.IsInvulnerable = true;
        arena.Play(seconds: 15);
        Assert.InRange(coat.GapTo(arena.Keeper.Position), 4, 6);

        arena.Play(seconds: 15);
        Assert.InRange(coat.GapTo(arena.Keeper.Position), 0, 1);
    }

    [Fact]
    public void A_charger_stands_long_enough_to_be_dodged_and_then_runs_straight()
    {
        var arena = new Arena();
        var hull = arena.Add(-5, mob: Hull);
        hull.AttackWait = 0;
        // The detour points straight at the leader, so the run stays on Y = 0. After the first 0.1
        // seconds the creature stands still for at least 0.6, during which the leader walks off
        // along Y. The run then carries it past the leader's old place, beyond X = 2, and hits
        // nobody.
        hull.Detour = Vector2.UnitX;
        arena.Play(seconds: 0.1f);
        var start = hull.Position;

        arena.Battle.Squad.Stick = Vector2.UnitY;
        arena.Play(seconds: 0.6f);
        Assert.Equal(start, hull.Position);

        arena.Play(seconds: 1);
        Assert.True(hull.Position is { X: > 2, Y: 0 });
        Assert.Empty(arena.Hits);
    }

    [Fact]
    public void A_creature_finds_its_way_out_of_a_dead_end_and_round_a_wall()
    {
        // The cup is closed towards the leader at the origin and open on the far side, and the
        // creature starts within it at x = 5. It must first walk away from its target to get out,
        // without ever standing in a wall.
        static bool IsCup(int x, int y) => (x == 13 && y is >= 5 and <= 14) || (y is 5 or 14 && x is >= 13 and <= 16);

        var arena = new Arena(ground: Walled(1, IsCup));
        var wisp = arena.Add(5, mob: Wisp);
        arena.Play(seconds: 12, () => Assert.True(arena.Battle.Ground.IsFree(wisp.Position)));

        Assert.NotEmpty(arena.Hits);
    }

    [Fact]
    public void Creatures_are_born_away_from_the_leader_and_only_where_they_can_reach_it()
    {
        var wisp = new Rulebook(Shipped.Tables, Assert.Fail).Creature(Wisp)!;
        // Fifty of each formation make the 200 expected at the end, so a new formation changes
        // that number. Column 16 cuts off a strip from x = 6 on, where nobody could reach the
        // leader.
        Litter[] litters = [.. Enum.GetValues<Formation>().Select(formation => new Litter(wisp, 50, 0, formation))];
        var plan = new BattlePlan { FirstGroup = new() { Waves = [new(litters, [])] }, BornPoints = [new(-7, 7)] };
        var arena = new Arena(plan: plan, ground: Walled(1, (x, _) => x == 16));
        arena.Keeper.IsInvulnerable = true;

        arena.Play(seconds: 3.1f, () => Assert.All(
            arena.Battle.Creatures.All.ToArray().Where(creature => creature.IsRising),
            creature => Assert.True(creature.Position.X < 6 && creature.GapTo(arena.Keeper.Position) > 4)));
        Assert.Equal(200, arena.Battle.Creatures.Foes);
    }

    [Fact]
    public void Blocks_and_coats_of_one_wave_line_up_side_by_side()
    {
        const int ColdHall = 10403;
        // Single throws unless exactly one wave of this group has several lines, so a change to
        // the shipped tables can show up here first.
        var wave = new Rulebook(Shipped.Tables, Assert.Fail).WaveGroup(ColdHall)!.Waves
            .Single(wave => wave.Litters.Count(litter => litter.Formation == Formation.Line) > 1);
        var litters = Array.FindAll(wave.Litters, litter => litter.Formation == Formation.Line);
        var arena = new Arena(plan: new BattlePlan { FirstGroup = new() { Waves = [new(litters, [])] } });
        arena.Play(seconds: 0.1f);

        var born = arena.Battle.Creatures.All.ToArray();
        Assert.Equal(litters.Sum(litter => litter.Count), born.Length);
        // A gap below zero means that two bodies overlap.
        Assert.All(born, one => Assert.DoesNotContain(born, other => other != one && other.GapTo(one.Position) < 0));
    }

    [Fact]
    public void Creatures_that_set_out_from_one_place_come_at_the_leader_from_both_sides()
    {
        var arena = new Arena();
        // ToArray runs the twelve walks once, one after another. Without it each assertion would
        // send out new creatures. Marking an arrived one as gone keeps it out of the next one's
        // way.
        var arrivals = Enumerable.Range(0, 12).Select(_ =>
        {
            var wisp = arena.Add(-8, mob: Wisp);
            while (wisp.GapTo(arena.Keeper.Position) > 1) arena.Play(seconds: 0.1f);

            wisp.IsGone = true;
            return wisp.Position.Y;
        }).ToArray();
        Assert.Contains(arrivals, y => y > 1);
        Assert.Contains(arrivals, y => y < -1);
    }

    [Fact]
    public void Light_beyond_what_can_lie_around_is_not_lost()
    {
        var arena = new Arena();
        for (var i = 0; i < 1000; i++) arena.Launch(SmallLight, new Vector2(9, i % 9));
        Assert.Equal(150, arena.Battle.Pickups.All.Length);

        // Each light is worth 5, so all 1000 make 5000, including the 850 that found no room to
        // lie. The win gathers them. Starting from level 30 with no points lets the whole sum be
        // read from Points.
        arena.Battle.Experience.Restore(level: 30, points: 0);
        arena.Battle.Referee.Win();
        arena.Play(seconds: 2);
        Assert.Equal((5000, Phase.Won), (arena.Battle.Experience.Points, arena.Battle.Referee.Phase));
    }

    [Fact]
    public void Light_that_nobody_takes_goes_out_and_a_wider_reach_is_for_light_alone()
    {
        const int Spark = 9001;
        // The light lasts for the 3 seconds of its Hold: it is there at 2.9 and gone at 3.1, while
        // the heart stays. With the wider reach a light at a distance of 4 is taken, and the heart
        // at the same spot is not.
        var arena = With(new CDatasetBulletData { ID = Spark, BattleEXP = 1, MovementScript = new("Hold(3)") });
        arena.Launch(Spark, new Vector2(4, 0));
        arena.Launch(Heart, new Vector2(4, 0));
        arena.Play(seconds: 2.9f);
        Assert.Equal(2, arena.Battle.Pickups.All.Length);
        arena.Play(seconds: 0.2f);
        Assert.Equal(Heart, arena.Battle.Pickups.All[0].Rule.Id);

        arena.Keeper.Values[BuffKeys.GatheringReach] = 100;
        arena.Launch(Spark, new Vector2(4, 0));
        arena.Play(seconds: 1);
        Assert.Equal(1, arena.Battle.Experience.Points);
        Assert.Equal(Heart, Assert.Single(arena.Battle.Pickups.All.ToArray()).Rule.Id);
    }

    [Fact]
    public void Choices_are_picked_up_one_to_an_update_and_a_heart_is_for_all_who_live()
    {
        var arena = new Arena();
        var follower = arena.Join(102);
        var fallen = arena.Join(103);
        follower.Health = follower.FullHealth / 2;
        fallen.Health = 0;
        fallen.IsGone = true;
        foreach (var pickup in new[] { Support, Support, Chest, Heart }) arena.Launch(pickup);

        List<int> toldAt = [];
        // Notes the present tick once for each event that is new since the last call, so toldAt
        // runs parallel to Events. Two events noted closer together than MostTicksAnUpdate could
        // have come from one update.
        arena.Play(seconds: 2, () => toldAt.AddRange(Enumerable.Repeat(arena.Battle.Now, arena.Events.Count - toldAt.Count)));

        BattleEvent support = new(EventType.eSelectSupport);
        Assert.Equal([support, support, new(EventType.eOpenBox, 1)], arena.Events[1..]);
        Assert.All(toldAt.Zip(toldAt.Skip(1)), pair => Assert.True(pair.Second - pair.First >= Battle.MostTicksAnUpdate));
        // The heart gives a quarter of full health and 20 energy to the living follower. The
        // fallen one, with no health and already gone, gets nothing.
        Assert.Equal((0.75f, 20, 0, 0), (follower.HealthShare, follower.Energy, fallen.Health, fallen.Energy));
    }

    [Theory]
    [InlineData(2, (int)EventType.eSuccessEnd, 0)]
    [InlineData(3, (int)EventType.eFailEnd, 1)]
    public void Surviving_to_the_very_time_limit_is_a_win(int goalSeconds, int end, int reason)
    {
        // The time limit is 2 seconds in both cases. A goal of 2 is met at the very tick on which
        // time runs out and wins, a goal of 3 fails with reason 1. The creature left over doesn't
        // count as a kill.
        var arena = new Arena(plan: new BattlePlan { Goal = Goal.Survive, GoalAmount = goalSeconds, TimeLimit = Ticks.Of(2) });
        arena.Add(5, mob: Coat);
        arena.Play(seconds: 5);

        Assert.Equal(new BattleEvent((EventType)end, reason), arena.Events[^1]);
        Assert.Equal((2, 0), (arena.Battle.Referee.Seconds, arena.Battle.Creatures.Kills(0)));
    }

    [Fact]
    public void After_a_win_the_creatures_and_their_shots_are_gone_and_a_second_passes_before_the_end()
    {
        // The shot would hold for 9 seconds, so only the win can have removed it. The checks at
        // 0.9 and 1.1 seconds enclose the second between the two events.
        var arena = With(_bolt with { MovementScript = new("Hold(9)") });
        var coat = arena.Add(5, mob: Coat);
        arena.Battle.Shots.Launch(arena.Battle.Rules.Bullet(Bolt)!, new Attacker(coat), new Vector2(9, 0), Vector2.UnitX);
        arena.Battle.Referee.Win();
        arena.Play(seconds: 0.9f);
        Assert.Equal((0, 0), (arena.Battle.Creatures.All.Length, arena.Battle.Shots.All.Length));
        Assert.Equal(EventType.eReadySuccessEnd, arena.Events[^1].Type);

        arena.Play(seconds: 0.2f);
        Assert.Equal(EventType.eSuccessEnd, arena.Events[^1].Type);
    }

    private static Arena With(params CDatasetBulletData[] bullets) => new(tables: Arena.NewTables().With(bullets));

    /// <summary>
    /// Cells are listed row by row, so entry 213 is column 13 of row 10. The ground is centred on
    /// the origin with cells one wide, which puts column 13 between x = 3 and 4. Free cells have
    /// level 0.
    /// </summary>
    private static Ground Walled(sbyte level, Func<int, int, bool> isWall) =>
        new(Frame.Identity, 1, 20, 20, [.. Enumerable.Range(0, 400).Select(i => isWall(i % 20, i / 20) ? level : default)]);
}
