/*
 * The tests put one or two attribute values on an attacker or its target, let a single bolt land
 * and compare the health lost with a factor worked out by hand. With builds the arena, and its
 * keeper starts from an attack of 100, so a factor of 1.5 reads as 150 lost. TakenBy then launches
 * the bolt and measures. Values must therefore be set between these two calls.
 */
using static LanternDrift.Records.UnitAttribute;
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>How much a blow takes and a healing gives, from an attacker whose attack is 100.</summary>
public sealed class DamageTests
{
    /// <summary>It is of the heat and of class B.</summary>
    private static readonly CDatasetBulletData _bolt = Arena.PlainBolt with { DMType = 3, DMClass = 2 };

    /// <summary>
    /// The bolt is of the heat and of class B, so AirDM and RESAir leave 1, while DMClassB 20
    /// against RESClassB 50 gives 1.2 * 0.5 = 0.6. Resistance is bounded both ways: 500 still lets
    /// 0.2 through and -500 only doubles. Ignoring 30 of 50 leaves 20, hence 0.8. Defend 300 agrees
    /// with 100 / (100 + 300), and a full block beats a certain critical.
    /// </summary>
    [Theory]
    [InlineData(None, 0, None, 0, 1)]
    [InlineData(Damage, 50, None, 0, 1.5f)]
    [InlineData(HeatDM, 50, None, 0, 1.5f)]
    [InlineData(AirDM, 50, RESAir, 50, 1)]
    [InlineData(DMClassB, 20, RESClassB, 50, 0.6f)]
    [InlineData(None, 0, RESHeat, 500, 0.2f)]
    [InlineData(None, 0, RESHeat, -500, 2)]
    [InlineData(Attributes.IgnoreRESMass + 2, 30, RESHeat, 50, 0.8f)]
    [InlineData(None, 0, Defend, 300, 0.25f)]
    [InlineData(None, 0, DMReduced, 95, 0.2f)]
    [InlineData(Critical, 100, None, 0, 1.5f)]
    [InlineData(Critical, 100, UnitAttribute.Block, 100, 0)]
    public void Damage_follows_the_values_of_both_sides(
        UnitAttribute own, float ownValue, UnitAttribute other, float value, float factor)
    {
        var arena = With(_bolt);
        var dummy = arena.Add(1);
        arena.Keeper.Values[own] = ownValue;
        dummy.Values[other] = value;
        Assert.Equal(100 * factor, TakenBy(dummy, arena), 0.05f);
    }

    [Fact]
    public void A_keepers_critical_damage_adds_to_the_usual_half()
    {
        // A critical chance of 100 takes luck out of the test: 100 * (1 + 0.5 + 0.7) = 220.
        var arena = With(_bolt);
        arena.Keeper.Values[Critical] = 100;
        arena.Keeper.Values[CriticalDM] = 70;
        Assert.Equal(220, TakenBy(arena.Add(1), arena), 0.05f);
    }

    /// <summary>
    /// Five percent a level: 11 against 1 is ten levels, so 1.5. The gain stops at double, though
    /// 89 levels would give far more, and the loss stops at half.
    /// </summary>
    [Theory]
    [InlineData(7, 7, 1)]
    [InlineData(11, 1, 1.5f)]
    [InlineData(90, 1, 2)]
    [InlineData(1, 5, 0.8f)]
    [InlineData(1, 60, 0.5f)]
    public void Each_level_above_the_target_adds_its_percent_and_each_below_takes_it(uint own, int other, float factor)
    {
        var arena = With(_bolt, Arena.Endless with { DamagePerLevel = 5 }, own);
        Assert.Equal(100 * factor, TakenBy(arena.Add(1, level: other), arena), 0.05f);
    }

    [Fact]
    public void The_weakest_blow_still_takes_one()
    {
        var arena = With(_bolt with { BulletAttack = 0.1f });
        Assert.Equal(1, TakenBy(arena.Add(1), arena));
    }

    [Theory]
    [InlineData((int)DamageMath.Fixed, 30)]
    [InlineData((int)DamageMath.PercentOfHealth, 30_000)]
    public void A_fixed_blow_and_one_of_a_share_of_full_health_pass_all_defence(int math, float taken)
    {
        var arena = With(_bolt with { DMMath = math, BulletAttack = 30 });
        var dummy = arena.Add(1);
        Assert.Equal(100_000, dummy.FullHealth);

        // Halving the health tells full from current: 30 percent of the current 50,000 would be
        // only 15,000.
        dummy.Health /= 2;
        dummy.Values[Defend] = 300;
        Assert.Equal(taken, TakenBy(dummy, arena), 0.05f);
    }

    [Fact]
    public void Healing_grows_with_the_healer_and_with_the_healed_but_never_beyond_full_health()
    {
        // Healing comes out of TakenBy as a negative loss: 100 * 1.5 * 1.2 = 180. The second cast
        // finds only 10 missing.
        const int OwnSide = 2;
        var arena = With(_bolt with { TargetFaction = OwnSide, DMMath = (int)DamageMath.Healing }, level: 90);
        var keeper = arena.Keeper;
        keeper.Values[Heal] = 50;
        keeper.Values[Healed] = 20;
        keeper.Health = 1;
        Assert.Equal(-180, TakenBy(keeper, arena), 0.05f);

        keeper.Health = keeper.FullHealth - 10;
        Assert.Equal(-10, TakenBy(keeper, arena), 0.05f);
    }

    [Fact]
    public void Each_hit_earns_its_shooter_energy_at_the_rates_of_the_section_and_of_the_keeper()
    {
        // A hit earns 4 * 2 * 1.5 = 12. The dummies at 1 and -1 are hit and the one at 9 is out of
        // reach, hence 24.
        var arena = With(_bolt with { BattleEnergy = 4 }, Arena.Endless with { EnergyFactor = 2 });
        arena.Keeper.Values[BattleEnergyRate] = 50;
        arena.Add(1);
        arena.Add(-1);
        arena.Add(9);
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 1);

        Assert.Equal(24, arena.Keeper.Energy, 0.05f);
    }

    private static Arena With(CDatasetBulletData bolt, BattlePlan? plan = null, uint level = 1)
    {
        var arena = new Arena(new KeeperSheet(Emri) { Level = level }, Arena.NewTables().With(bolt), plan);
        arena.Keeper.Values[Attack] = 100;
        return arena;
    }

    private static float TakenBy(Unit target, Arena arena)
    {
        var before = target.Health;
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 1);
        return before - target.Health;
    }
}
