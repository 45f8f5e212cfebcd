using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>What rank and evolution add in a battle through columns that the game's own tables leave empty so far.</summary>
public sealed class GrowthTests
{
    private const int HealthBuff = 110;
    private const int Skill = 9001;

    [Fact]
    public void A_weapons_own_attack_counts_by_its_level_and_rank_and_only_for_its_bullets()
    {
        var tables = Arena.NewTables();
        tables.With(tables.Get<CDatasetWeaponData>(EmrisBlade) with { WeaponAttackTune = 200 })
            .With(new CDatasetWeapon_lvData { ID = 7, WeaponAttack = 50 })
            .With(new CDatasetWeapon_rankData { ID = (int)GlobalDefine.ToWeaponRankId(EmrisBlade, 2), WeaponAttack = 30 });
        var arena = new Arena(tables: tables);
        arena.Battle.Arms.Give(arena.Keeper, new WeaponSheet(EmrisBlade, Level: 7, Rank: 2));

        var bare = new Attacker(arena.Keeper).Attack;
        Assert.Equal(bare + 130, new Attacker(arena.Keeper, arena.Keeper.MainWeapon).Attack);
    }

    [Fact]
    public void The_ranks_of_a_keeper_and_of_its_weapon_add_up_and_the_weapons_level_protects()
    {
        var tables = Arena.NewTables();
        tables.With(tables.Get<CDatasetWeaponData>(EmrisBlade) with { DMReducedTune = 50 })
            .With(new CDatasetWeapon_lvData { ID = 7, DMReduced = 10 })
            .With(new CDatasetActor_rankData { ID = (int)GlobalDefine.ToActorRankId(Emri, 1), Heal = 5, Block = 3 })
            .With(new CDatasetWeapon_rankData { ID = (int)GlobalDefine.ToWeaponRankId(EmrisBlade, 2), Heal = 20, Block = 4 });
        var keeper = new Arena(new KeeperSheet(Emri) { Rank = 1, WeaponId = EmrisBlade, WeaponLevel = 7, WeaponRank = 2 }, tables).Keeper;

        Assert.Equal((25, 7), (keeper.Values[UnitAttribute.Heal], keeper.Values[UnitAttribute.Block]));
        Assert.Equal(5, keeper.Values[UnitAttribute.DMReduced]);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 1)]
    public void The_skill_of_an_evolution_works_from_its_stage_on(uint evolution, int buffs)
    {
        var tables = Arena.NewTables().With(new CDatasetSkillData { ID = Skill, Buff = HealthBuff });
        tables.With(tables.Get<CDatasetActorData>(Emri) with { EvolutionSkill = [0, Skill] });
        var keeper = new Arena(new KeeperSheet(Emri) { Evolution = evolution }, tables).Keeper;

        Assert.Equal(buffs, keeper.Buffs.All.ToArray().Count(buff => buff.Rule.Id == HealthBuff));
    }
}
