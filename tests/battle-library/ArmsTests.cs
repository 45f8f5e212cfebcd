/*
 * Each test builds its own Arena, puts dummies at chosen distances, sets the squad's stick, an
 * aim, energy or health, and reads the keeper after Play has advanced the ticks. Play is what
 * moves time, so an order or a wound shows its effect after the next Play. Unless AllowsSkills is
 * set, Play marks every battle skill as used before each tick, which is why the healer test sets
 * it.
 */
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>Where a keeper looks, and when its weapons, its skill and its ultimate are used.</summary>
public sealed class ArmsTests
{
    [Theory]
    [InlineData(6, 1)]
    [InlineData(9, -1)]
    public void A_keeper_faces_an_enemy_who_is_near_and_otherwise_the_way_it_walks(float distance, float facing)
    {
        var arena = new Arena();
        arena.Add(distance);
        arena.Battle.Squad.Stick = -Vector2.UnitX;
        arena.Play(seconds: 0.1f);
        Assert.Equal(facing, arena.Keeper.Heading.X, 0.01f);
    }

    [Fact]
    public void A_keeper_turns_quickly_only_to_strike()
    {
        var arena = new Arena();
        var blade = arena.Give(EmrisBlade);
        arena.Add(2);
        arena.Play(seconds: 0.1f);
        // This dummy is nearer than the first but lies behind the keeper. For half the blade's
        // wait the heading must not swing round to it, nor to the stick.
        arena.Add(-1);
        arena.Battle.Squad.Stick = Vector2.UnitY;
        arena.Play(blade.Wait / 2, () => Assert.InRange(arena.Keeper.Heading.X, 0.5f, 1));

        arena.Battle.Squad.Stick = null;
        arena.Play(blade.Wait / 2);
        Assert.InRange(arena.Keeper.Heading.X, -1, -0.1f);
    }

    [Fact]
    public void A_weapon_waits_for_an_enemy_in_its_reach_unless_the_player_aims_it()
    {
        var arena = new Arena();
        arena.Add(9);
        arena.Give(EmrisBlade);
        arena.Play(seconds: 5);
        Assert.Empty(arena.Battle.Shots.All.ToArray());

        // Shots can vanish before the five seconds are over, so every tick is looked at instead of
        // the end alone.
        var hasFired = false;
        arena.Keeper.OrderedAim = -Vector2.UnitX;
        arena.Play(seconds: 5, () => hasFired |= arena.Battle.Shots.All.Length > 0);
        Assert.True(hasFired);
    }

    [Theory]
    [InlineData(99, 99)]
    [InlineData(100, 0)]
    public void An_ultimate_takes_all_the_energy_and_waits_until_it_is_full(int energy, int left)
    {
        var arena = new Arena(new KeeperSheet(Emri) { Energy = energy });
        Assert.Equal(100, arena.Keeper.FullEnergy);

        arena.Battle.Arms.CastUltimate(arena.Keeper);
        Assert.Equal(left, arena.Keeper.Energy);
    }

    [Fact]
    public void A_healer_keeps_its_skill_until_somebody_is_hurt()
    {
        var arena = new Arena { AllowsSkills = true };
        var healer = arena.Join(Tibba);
        arena.Add(1);
        arena.Play(seconds: 3);
        Assert.True(healer.BattleSkill.IsReady(arena.Battle.Now));

        // The dummy harms nobody, so this wound is what releases the skill. Its use starts a new
        // wait, and IsReady turns false.
        arena.Keeper.Health /= 2;
        arena.Play(seconds: 0.1f);
        Assert.False(healer.BattleSkill.IsReady(arena.Battle.Now));
    }
}
