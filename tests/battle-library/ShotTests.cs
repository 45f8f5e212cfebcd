/*
 * Launches bolts with altered rules into an arena of dummies and counts who was hit, how often and
 * when. Each test changes a few fields of a plain bolt, adds dummies at chosen distances or
 * angles, launches, and plays a set time before it looks at hits, lost health, positions or the
 * shots still flying. The aim runs along positive x, and the times and distances are picked so
 * that a wrong reach, order or delay changes the result.
 */
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>Whom shots, areas and beams hit, and what stops them.</summary>
public sealed class ShotTests
{
    private const int Second = 9002;

    [Fact]
    public void A_shot_takes_the_nearest_first_and_then_jumps_on_to_those_it_has_not_hit()
    {
        var arena = Arena.With(Arena.PlainBolt with { MaxTarget = 2, BounceTarget = 2 });
        Creature[] dummies =
            [arena.Add(-2.9f), arena.Add(0, 1), arena.Add(1.5f), arena.Add(-7), arena.Add(9, 9), arena.Add(-8, 3)];
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 1);

        // The second and third dummies are nearest, at 1 and 1.5, and use up the limit of two. The
        // two jumps then account for the first and fourth. The last one is only about 3.2 from the
        // fourth, but no jump is left for it.
        Assert.Equal([1, 1, 1, 1, 0, 0], dummies.Select(dummy => arena.Hits.Count(hit => hit.Target == dummy)));
    }

    [Fact]
    public void Hits_in_every_tick_reach_the_view_as_ten_numbers_a_second_that_add_up()
    {
        var arena = Arena.With(Arena.PlainBolt with { MovementScript = new("Hold(2)"), Pulse = 1 });
        var dummy = arena.Add(1);
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 3);

        // Two seconds at ten numbers each make 20, with one more allowed for a remainder at the
        // end. The sum must still match the lost health, so merging hits may not drop any damage.
        Assert.InRange(arena.Hits.Count, 20, 21);
        Assert.Equal(Arena.Lost(dummy), arena.Hits.Sum(hit => hit.Hit.Damage), 0.5f);
    }

    [Fact]
    public void An_area_without_a_limit_hits_all_in_it_and_then_jumps_on()
    {
        var arena = Arena.With(Arena.PlainBolt with { BounceTarget = 1 });
        Creature[] dummies = [arena.Add(-2), arena.Add(0, 2), arena.Add(4.5f), arena.Add(6)];
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 1);

        // The first two stand 2 away and are hit together; the single jump goes to the one at 4.5,
        // and nothing is left for the one at 6.
        Assert.Equal([1, 1, 1, 0], dummies.Select(dummy => arena.Hits.Count(hit => hit.Target == dummy)));
    }

    [Fact]
    public void Beams_begin_at_the_aim_and_hit_what_they_cross_when_they_cross_it()
    {
        var arena = Arena.With(Arena.PlainBolt with { MovementScript = new("Sweep(180, 1)"), Radius = 9, FanAngle = 14 });
        int[] degrees = [0, 45, 90, 135, 180, -90];
        var dummies = degrees.Select(angle => Geometry.Direction(angle) * 8).Select(at => arena.Add(at.X, at.Y)).ToArray();
        arena.Launch(Arena.Bolt);

        List<int> hitByQuarter = [];
        for (var quarter = 0; quarter < 3; quarter++)
        {
            // The looks come at 0.1, 0.35 and 0.6 seconds, when a turn of 180 degrees a second has
            // covered 18, 63 and 108 degrees.
            arena.Play(seconds: quarter == 0 ? 0.1f : 0.25f);
            hitByQuarter.Add(dummies.Count(dummy => Arena.Lost(dummy) > 0));
        }

        // Two beams face opposite ways: 0 and 180 degrees are hit at once, then 45, then 90
        // together with −90. The dummy at 135 would be reached only at about 0.75 seconds.
        Assert.Equal([2, 3, 5], hitByQuarter);
        Assert.Equal(0, Arena.Lost(dummies[3]));
    }

    [Theory]
    [InlineData("Spread(0.2, 1.2)", new[] { 0, 0, 0, 0 }, new[] { 0, 1, 1, 0 })]
    [InlineData("Cross(0.2, 1.2)", new[] { 0, 0, 0, 0 }, new[] { 0, 0, 1, 1 })]
    public void A_blow_that_runs_over_its_area_meets_each_target_on_its_way(string front, int[] atFirst, int[] halfway)
    {
        var arena = Arena.With(Arena.PlainBolt with { MovementScript = new($"Hold(1.5); {front}"), Radius = 9 });
        Creature[] dummies = [arena.Add(-8), arena.Add(-2), arena.Add(2), arena.Add(8)];
        int[] Struck() => [.. dummies.Select(dummy => Arena.Lost(dummy) > 0 ? 1 : 0)];
        arena.Launch(Arena.Bolt);

        // The looks come at 0.2, 0.7 and 1.3 seconds. Midway, a spreading front has met the two
        // inner dummies, while a crossing one, which starts on the aim's side, has met those at 2
        // and 8.
        arena.Play(seconds: 0.2f);
        Assert.Equal(atFirst, Struck());

        arena.Play(seconds: 0.5f);
        Assert.Equal(halfway, Struck());

        arena.Play(seconds: 0.6f);
        Assert.Equal([1, 1, 1, 1], Struck());
    }

    [Fact]
    public void A_blow_that_comes_after_its_picture_keeps_its_place_and_its_way()
    {
        var arena = Arena.With(Arena.PlainBolt with { MovementScript = new("Line(15, 0.5); After(0.3)"), Radius = 1 });
        Creature[] dummies = [arena.Add(0.5f), arena.Add(6)];
        int[] Struck() => [.. dummies.Select(dummy => Arena.Lost(dummy) > 0 ? 1 : 0)];
        arena.Launch(Arena.Bolt);

        // At 0.25 seconds the picture is 3.75 along, well past the first dummy, yet nobody is
        // hurt. At 0.4 it is at the second dummy, but the blow, 0.3 seconds behind, has only
        // passed the first.
        arena.Play(seconds: 0.25f);
        Assert.Equal([0, 0], Struck());

        arena.Play(seconds: 0.15f);
        Assert.Equal([1, 0], Struck());

        arena.Play(seconds: 0.4f);
        Assert.Equal([1, 1], Struck());
    }

    [Fact]
    public void What_waits_looks_for_its_targets_when_it_comes()
    {
        // The radius of 0.5 matters: a blow aimed at the first dummy's old place, at 1, couldn't
        // reach the newcomer at 3, so a hit proves that the target was chosen after the wait.
        var arena = new Arena(tables: Arena.NewTables()
            .With(Arena.PlainBolt with { Radius = 0.5f })
            .With(new CDatasetBehaviorData { ID = Second, Range = 5, BulletScript = new($"Wait(0.5); At({Arena.Bolt}, 1, 0)") }));
        var goes = arena.Add(1);
        arena.Battle.Volleys.Perform(arena.Keeper, arena.Battle.Rules.Behavior(Second)!);
        arena.Play(seconds: 0.4f);
        goes.IsGone = true;
        var comes = arena.Add(3);
        Assert.Equal(0, Arena.Lost(comes));

        arena.Play(seconds: 0.2f);
        Assert.True(Arena.Lost(comes) > 0);
    }

    [Fact]
    public void A_sector_reaches_to_a_targets_edge_and_a_pulse_hits_again()
    {
        var arena = Arena.With(Arena.PlainBolt with { MovementScript = new("Hold(2)"), FanAngle = 90, Pulse = 500 });
        Creature[] dummies = [arena.Add(3.3f), arena.Add(1.2f, 1.6f), arena.Add(0.5f, -2), arena.Add(-1.5f), arena.Add(3.2f, -2)];
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 3);

        // Two seconds with a pulse each 500 ms make four hits. The second dummy's centre is 53
        // degrees off the aim, beyond the half angle of 45, but its body reaches in. The third is
        // 76 degrees off, and the last is within the angle but too far away, at about 3.8.
        Assert.Equal([4, 4, 0, 0, 0], dummies.Select(dummy => arena.Hits.Count(hit => hit.Target == dummy)));
    }

    [Theory]
    [InlineData("Shot(9002, 3, 60, 0)", new[] { -30, 0, 30 })]
    [InlineData("Shot(9002, 3, -200, 0.2)", new[] { 0, -100, 160 })]
    [InlineData("Ring(9002, 3)", new[] { 0, 120, -120 })]
    public void A_narrow_spread_is_centred_on_the_aim_and_a_wide_one_starts_there(string script, int[] degrees)
    {
        var arena = Arena.With(
            Arena.PlainBolt with { EndBulletScript = new(script) }, new() { ID = Second, MovementScript = new("Line(1, 9)") });
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 1);

        // Yaw counts the other way round from the scripts' degrees, hence the minus. For −200 the
        // steps are −100 each, starting at the aim: 0, −100 and −200, which reads as 160.
        var headings = arena.Battle.Shots.All.ToArray().Select(shot => -(int)MathF.Round(Frame.Identity.YawOf(shot.Heading)));
        Assert.Equal(degrees, headings);
    }

    [Theory]
    [InlineData(1, 0, 6)]
    [InlineData(4, 0, null)]
    [InlineData(4, 1, 0)]
    public void Only_a_high_wall_stops_a_shot_or_throws_it_back(sbyte wall, int bounces, int? endsAt)
    {
        var straight = Arena.PlainBolt with { MovementScript = new("Line(6, 9)"), BounceCollision = bounces };
        var arena = new Arena(tables: Arena.NewTables().With(straight), ground: Arena.Walled(wall, (x, _) => x == 13));
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 1);

        // At 6 a second a free shot is at 6 after one second. One thrown back at 3 is at 0 again
        // by then, and a stopped one is gone, which gives null.
        Assert.Equal(endsAt, arena.Battle.Shots.All is [var shot] ? (int)MathF.Round(shot.Position.X) : null);
    }

    [Fact]
    public void A_blocked_shot_neither_burns_nor_throws_back()
    {
        var arena = Arena.With(Arena.PlainBolt with { HitBuffID = [Burning], HitBuffTime = [9], BackType = 1, Break = 3 });
        Creature[] dummies = [arena.Add(1), arena.Add(2)];
        dummies[0].Values[UnitAttribute.Block] = 100;
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 0.9f);

        // The burn lasts 9 seconds, so it can't have run out by now. The unblocked dummy is thrown
        // from 2 to 5, while the blocking one stays at 1 without a buff.
        Assert.Equal([0, 1], dummies.Select(dummy => dummy.Buffs.All.Length));
        Assert.Equal([1, 5], dummies.Select(dummy => MathF.Round(dummy.Position.X)));
    }
}
