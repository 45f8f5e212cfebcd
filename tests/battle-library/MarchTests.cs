using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>How the followers keep up with their leader.</summary>
public sealed class MarchTests
{
    [Fact]
    public void Followers_never_stand_between_the_leader_and_the_camera_however_it_turns()
    {
        var arena = new Arena();
        Keeper[] followers = [arena.Join(Fenlo), arena.Join(Pomlin)];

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

    [Theory]
    [InlineData(0)]
    [InlineData(9.7f)]
    [InlineData(-9.7f)]
    public void Followers_flank_a_new_leader_who_was_on_the_outside_too(float y)
    {
        var arena = new Arena(plan: Arena.Endless with { BornPoints = [new(-6, y)] });
        Keeper[] squad = [arena.Keeper, arena.Join(Fenlo), arena.Join(Pomlin)];
        foreach (var leader in squad)
        {
            arena.Battle.Squad.Stick = Vector2.UnitX;
            arena.Play(seconds: 0.5f);
            arena.Battle.Squad.MakeLeader(leader);
            arena.Battle.Squad.Stick = null;
            arena.Play(seconds: 1.5f);
            Assert.Equal([-1, 0, 1], squad.Select(keeper => Math.Sign(keeper.Position.X - leader.Position.X)).Order());
        }
    }

    [Theory]
    [InlineData(9.7f, 9.7f)]
    [InlineData(-9.7f, -5)]
    public void Whoever_can_go_no_farther_stands_still(float x, float y)
    {
        // In the first place crates leave a follower no way to its place, and in the second no place at all.
        var ground = Arena.Walled(1, (column, row) => (column, row) is (18, 18) or (17, 19) or (0 or 1, 3));
        var arena = new Arena(plan: Arena.Endless with { BornPoints = [new(x, y)] }, ground: ground);
        Keeper[] squad = [arena.Keeper, arena.Join(Fenlo), arena.Join(Pomlin)];
        arena.Battle.Squad.Stick = new Vector2(Math.Sign(x), 0);
        arena.Play(seconds: 3);

        var places = squad.Select(keeper => keeper.Position).ToArray();
        arena.Play(seconds: 1, () => Assert.All(squad, keeper => Assert.False(keeper.IsWalking)));
        Assert.Equal(places, squad.Select(keeper => keeper.Position));
        Assert.Equal(arena.Battle.Squad.Stick, arena.Keeper.Heading);
    }

    [Fact]
    public void A_follower_walks_on_without_stumbling_while_a_wall_keeps_it_from_its_place()
    {
        var ground = Arena.Walled(1, (column, row) => column == 9 && row is >= 9 and < 14);
        var arena = new Arena(plan: Arena.Endless with { BornPoints = [new(3, -3)] }, ground: ground);
        var follower = arena.Join(Fenlo);
        arena.Battle.Squad.Stick = Vector2.Normalize(new(-1, 1));

        var stops = 0;
        var walked = false;
        arena.Play(seconds: 2.5f, () =>
        {
            if (walked && !follower.IsWalking) stops++;
            walked = follower.IsWalking;
        });
        Assert.InRange(stops, 0, 3);
    }

    [Fact]
    public void A_follower_rests_at_its_place_in_front_of_a_rock()
    {
        var arena = new Arena(ground: Arena.Walled(1, (column, row) => row == 10 && column is 8 or 11));
        Keeper[] followers = [arena.Join(Fenlo), arena.Join(Pomlin)];
        arena.Play(seconds: 1, () => Assert.All(followers, follower => Assert.False(follower.IsWalking)));
    }

    [Fact]
    public void A_follower_who_is_left_far_behind_is_back_at_once()
    {
        var arena = new Arena(ground: Ground.Open(cells: 60));
        var follower = arena.Join(Fenlo);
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

        var arena = new Arena(plan: new BattlePlan { BornPoints = [new(6.7f, -9.5f)] }, ground: Arena.Walled(1, IsPocketsWall));
        arena.Play(seconds: 0.1f);
        Assert.All([arena.Join(Fenlo), arena.Join(Pomlin)], follower => Assert.True(follower.Position.X < 7));
    }
}
