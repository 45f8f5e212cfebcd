using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>What lies on the ground, and the gathering of it.</summary>
public sealed class PickupTests
{
    [Fact]
    public void Light_beyond_what_can_lie_around_is_not_lost()
    {
        var arena = new Arena();
        for (var i = 0; i < 1000; i++)
            arena.Launch(SmallLight, new Vector2(9, i % 9));

        Assert.Equal(150, arena.Battle.Pickups.All.Length);

        arena.Battle.Experience.Restore(arena.Battle.Rules.BattleLevels.Length, points: 0);
        arena.Battle.Referee.Win();
        arena.Play(seconds: 2);
        Assert.Equal((5000, Phase.Won), (arena.Battle.Experience.Points, arena.Battle.Referee.Phase));
    }

    [Fact]
    public void The_light_that_flies_in_after_a_win_brings_two_levels_at_most()
    {
        var arena = new Arena();
        for (var i = 0; i < 140; i++)
            arena.Launch(SmallLight, new Vector2(9, i % 9));

        arena.Battle.Referee.Win();
        arena.Play(seconds: 2);

        Assert.Equal((3, Phase.Won), (arena.Battle.Experience.Level, arena.Battle.Referee.Phase));
    }

    [Fact]
    public void Light_that_nobody_takes_goes_out_and_a_wider_reach_is_for_light_alone()
    {
        const int Spark = 9001;
        var arena = Arena.With(new CDatasetBulletData { ID = Spark, BattleEXP = 1, MovementScript = new("Hold(3)") });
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
    public void No_lantern_lies_around_once_the_keeper_who_would_take_its_support_has_fallen()
    {
        var arena = new Arena();
        arena.Join(Fenlo);
        arena.Launch(Support, new Vector2(9, 0));
        arena.Keeper.Health = 0;
        arena.Keeper.IsGone = true;
        arena.Play(seconds: 0.1f);
        Assert.True(arena.Battle.Pickups.All.IsEmpty);

        arena.Launch(Support, new Vector2(9, 0));
        arena.Launch(Chest, new Vector2(9, 0));
        Assert.Equal(Chest, Assert.Single(arena.Battle.Pickups.All.ToArray()).Rule.Id);
    }

    [Fact]
    public void Choices_are_picked_up_one_to_an_update_and_a_heart_is_for_all_who_live()
    {
        var arena = new Arena();
        var follower = arena.Join(Fenlo);
        var fallen = arena.Join(Pomlin);
        follower.Health = follower.FullHealth / 2;
        fallen.Health = 0;
        fallen.IsGone = true;
        foreach (var pickup in new[] { Support, Support, Chest, Heart })
            arena.Launch(pickup);

        List<int> toldAt = [];
        arena.Play(seconds: 2, () => toldAt.AddRange(Enumerable.Repeat(arena.Battle.Now, arena.Events.Count - toldAt.Count)));

        BattleEvent support = new(World.EventType.eSelectSupport);
        Assert.Equal([support, support, new(World.EventType.eOpenBox, 1)], arena.Events[1..]);
        Assert.All(toldAt.Zip(toldAt.Skip(1)), pair => Assert.True(pair.Second - pair.First >= Battle.MostTicksAnUpdate));
        Assert.Equal((0.75f, 20, 0, 0), (follower.HealthShare, follower.Energy, fallen.Health, fallen.Energy));
    }
}
