/*
 * Checks the growth formulas for actors and weapons against a small set of tables, and the mapping
 * of attributes to battle keys. The tests share _tables and only read it, so changing a row there
 * can shift several expected values. Rows are found by composed ids: 30015 is growing type 3 at
 * level 15, 10403 is actor 104 at rank 3, and 1101 is weapon 11 at rank 1.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class FormulaTests
{
    private static readonly CDatasetActorData _actor = new() { ID = 104, Attributes = 7 };
    private static readonly CDatasetWeaponData _weapon = new() { ID = 11, AttackTune = 200, RESHeatTune = 50, EXPTune = 150 };

    private static readonly Tables _tables = new Tables()
        .Set(new CDatasetAttributesData { ID = 7, GrowingType = 3, AttackBase = 100, Critical = 5, RESAir = 4 })
        .Set(new CDatasetActor_lvData { ID = 30015, AttackTune = 150 })
        .Set(new CDatasetActor_lv_evolutionData { ID = 2, AttackTune = 10 })
        .Set(new CDatasetActor_rankData { ID = 10403, Attack = 20, Critical = 2, Block = 9 })
        .Set(_weapon)
        .Set(new CDatasetWeapon_lvData { ID = 5, Attack = 30, RESHeat = 8, EXP = 333 })
        .Set(new CDatasetWeapon_rankData { ID = 1101, Attack = 7, HeatDM = 12 });

    /// <summary>
    /// Attack is 100 × 150% = 150, plus 20 for the rank. Evolution 2 raises only the levelled part:
    /// 150 × 110% + 20 = 185. Level 16 has no row, which makes attack 0 despite the rank, while
    /// critical needs no level row and stays 5 + 2 = 7.
    /// </summary>
    [Theory]
    [InlineData(eBattleAttr.Attack, 15, 3, 0, 170)]
    [InlineData(eBattleAttr.Attack, 15, 3, 2, 185)]
    [InlineData(eBattleAttr.Attack, 15, 0, 0, 150)]
    [InlineData(eBattleAttr.Attack, 16, 3, 2, 0)]
    [InlineData(eBattleAttr.Critical, 16, 3, 2, 7)]
    [InlineData(eBattleAttr.RESAir, 15, 3, 2, 4)]
    [InlineData((eBattleAttr)29, 15, 3, 2, 0)]
    public void An_actor_grows_with_level_rank_and_evolution(
        eBattleAttr attr, uint level, uint rank, uint evolution, float value) =>
        Assert.Equal(value, Formulas.ActorValue(_tables, attr, _actor, level, rank, evolution));

    /// <summary>
    /// Attack is 30 × 200% + 7 = 67, and heat resistance is 8 × 50% = 4. Without a row for level 6
    /// the result is 0, even where the rank alone would give 12.
    /// </summary>
    [Theory]
    [InlineData(eBattleAttr.Attack, 5, 1, 67)]
    [InlineData(eBattleAttr.Attack, 5, 0, 60)]
    [InlineData(eBattleAttr.HeatDM, 5, 1, 12)]
    [InlineData(eBattleAttr.HeatDM, 6, 1, 0)]
    [InlineData(eBattleAttr.RESHeat, 5, 1, 4)]
    public void A_weapon_grows_with_level_and_rank(eBattleAttr attr, uint level, uint rank, float value) =>
        Assert.Equal(value, Formulas.WeaponValue(_tables, attr, _weapon, level, rank));

    [Fact]
    public void Percentages_are_multiplied_first_and_in_single_precision()
    {
        // 10 × 0.01f falls just short of 0.1f, so the roster shows 9 where a division would give 10.
        var tables = new Tables().Set(new CDatasetWeapon_lvData { ID = 1, Attack = 100 });

        Assert.Equal(9.999999f, Formulas.WeaponValue(tables, eBattleAttr.Attack, new() { AttackTune = 10 }, 1, 0));
    }

    [Fact]
    public void Weapon_experience_is_rounded_down_and_zero_without_a_row()
    {
        // 333 × 150% = 499.5, which is cut to 499.
        Assert.Equal(499u, Formulas.WeaponNeedExp(_tables, 11, 5));
        Assert.Equal(0u, Formulas.WeaponNeedExp(_tables, 11, 6));
    }

    [Fact]
    public void A_rank_lists_the_attributes_that_it_raises()
    {
        // The row's Block of 9 is not listed. Rank 4 has no row and gives an empty list.
        Assert.Equal([eBattleAttr.Attack, eBattleAttr.Critical], Formulas.RankAttributes(_tables, 104, 3));
        Assert.Empty(Formulas.RankAttributes(_tables, 104, 4));
    }

    /// <summary>
    /// A rate key of 0 means that the attribute has none; numbers outside the enum, such as 29 and
    /// -1, give 0 for both keys.
    /// </summary>
    [Theory]
    [InlineData(0, 24, 25)]
    [InlineData(3, 26, 0)]
    [InlineData(10, 46, 47)]
    [InlineData(11, 62, 0)]
    [InlineData(28, 73, 0)]
    [InlineData(29, 0, 0)]
    [InlineData(-1, 0, 0)]
    public void Attributes_map_onto_the_keys_of_the_battle(int attr, int key, int rateKey)
    {
        Assert.Equal(key, (int)CalculateCommon.ToUnitAttr((eBattleAttr)attr));
        Assert.Equal(rateKey, (int)CalculateCommon.ToUnitAttrRate((eBattleAttr)attr));
    }
}
