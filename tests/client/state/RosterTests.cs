using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class RosterTests : IDisposable
{
    private readonly StateRun _run = new(
        ("actor", "{ID: 104, Attributes: 1}, {ID: 105, Attributes: 2}, {ID: 106, Attributes: 9}"),
        ("attributes", """
            {ID: 1, GrowingType: 1, AttackBase: 100, Critical: 5}, {ID: 2, GrowingType: 2, AttackBase: 100, Critical: 5}
            """),
        ("actor_lv_evolution", ""),
        ("actor_lv", $"{Rows(10001, 40, "AttackTune: 150.9")}, {{ID: 10042}}, {Rows(20001, 250, "AttackTune: 150")}"),
        ("actor_rank", "{ID: 10401, LV: 20, Attack: 20, Critical: 2}, {ID: 10402, LV: 30}"),
        ("actor_skill", "{ID: 104101}, {ID: 104102, UnlockRank: 1}, {ID: 104203}, {ID: 104204, UnlockRank: 2}, {ID: 104301}"),
        ("weapon", "{ID: 7, Arsenal: 701, EvolutionSkill: [1, 2, 3], AttackTune: 100, CriticalTune: 100}"),
        ("weapon_lv", Rows(1, 80, "Attack: 30.2, Critical: 3")),
        ("weapon_rank", "{ID: 701, LV: 40}"),
        ("arsenal", Rows(701, 5, "Rarity: 1")));

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Level_caps_follow_the_next_rank_and_then_the_level_table()
    {
        Assert.Equal([20u, 30, 40], new uint[] { 0, 1, 2 }.Select(rank => LogicActor.GetMaxLv(104, rank)));
        Assert.Equal([200u, 0, 0], new uint[] { 105, 106, 999 }.Select(LogicActor.GetMaxLv));
        Assert.Equal([40u, 80], new uint[] { 0, 1 }.Select(rank => LogicWeapon.GetMaxLv(7, rank)));
        Assert.Equal([5, 5, 5, 7], new[] { 1, 4, 5, 7 }.Select(level => LogicWeapon.GetMaxArsenalLv(7, level)));
        Assert.Equal(1, LogicWeapon.GetMaxArsenalLv(8, 4));
    }

    [Theory]
    [InlineData(0, 19, 1, false)]
    [InlineData(0, 20, 1, true)]
    [InlineData(0, 40, 2, false)]
    [InlineData(2, 40, 3, false)]
    public void An_actor_ranks_up_one_rank_at_a_time_and_at_its_level(uint rank, uint level, uint target, bool can)
    {
        Own(new ActorObj { Baseid = 104, Rank = rank, Lv = level });
        Assert.Equal(can, LogicActor.CanRankUp(104, target));
    }

    [Fact]
    public void A_skill_rises_when_its_next_level_exists_and_the_rank_allows_it()
    {
        Own(new ActorObj { Baseid = 104, Rank = 1, BattleLv = 1, UltimateLv = 3, PassiveLv = 1, Skilllv = 2 });

        Assert.Equal([eSkillType.Battle], Enum.GetValues<eSkillType>().Where(type => LogicActor.CanSkillUp(104, type)));
        Assert.False(LogicActor.CanSkillUp(104));
        Assert.Equal([3u], new uint[] { 0, 1, 2, 3, 4 }.Where(level => LogicActor.CanEvoLvUp(104, level)));
        Assert.False(LogicActor.CanEvoLvUp(105, 1));
    }

    [Theory]
    [InlineData(2, 39, true, false)]
    [InlineData(3, 40, false, true)]
    public void A_weapon_evolves_once_for_each_of_its_skills(uint evolution, uint level, bool canEvolve, bool canRankUp)
    {
        Own(new WeaponObj { Guid = 1, Baseid = 7, Skilllv = evolution, Lv = level });
        Assert.Equal((canEvolve, canRankUp), (LogicWeapon.CanEvoLvUp(1), LogicWeapon.CanRankUp(1, 1)));
    }

    [Fact]
    public void Requests_go_out_only_for_what_is_owned_and_fill_the_slot_of_each_item()
    {
        Own(new ActorObj { Guid = 8, Baseid = 104, UltimateLv = 3 });
        LogicActor.Instance.SendRankUp(105);
        LogicWeapon.Instance.SendLock(1, true);
        LogicWeapon.Instance.SendDisassemble([]);
        LogicItem.Instance.SendItemUse(1, 1);
        Assert.False(UIScreenBlock.IsLock());

        LogicActor.Instance.SendSkillUp(104, eSkillType.Ultimate);
        LogicActor.Instance.SendUpgrade(104, new() { [2002] = 5, [9999] = 1 });
        Assert.Equal(
            [
                new Actor_SkillUp_CS { Guid = 8, SkillId = 104203 },
                new Actor_Upgrade_CS { Guid = 8, UseItem2 = new() { Id = 2002, Num = 5 } },
            ],
            _run.Sent);
    }

    [Theory]
    [InlineData(105, eBattleAttr.Attack, 150, 0)]
    [InlineData(105, eBattleAttr.Critical, 0, 0)]
    [InlineData(104, eBattleAttr.Attack, 170.9f, 30.2f)]
    [InlineData(104, eBattleAttr.Critical, 10, 0)]
    public void The_worn_weapon_counts_apart_only_in_the_main_attributes(uint actor, eBattleAttr attr, float white, float green)
    {
        Own(new ActorObj { Baseid = 104, WeaponGuid = 1 });
        Own(new WeaponObj { Guid = 1, Baseid = 7, Lv = 1 });
        var value = CalculateActor.GetAttr(attr, actor, 1, 1, 0);

        Assert.Equal(white, value.AttrValueWhite, 0.001f);
        Assert.Equal(green, value.AttrValueGreen, 0.001f);
    }

    [Fact]
    public void Shares_are_rounded_down_before_they_are_added()
    {
        var attack = new CalculateActor.ActorAttr(eBattleAttr.Attack) { AttrValueWhite = 170.9f, AttrValueGreen = 30.2f };
        Assert.Equal("200", attack.ToString(combine: true));
    }

    private static string Rows(int firstId, int count, string fields) =>
        string.Join(',', Enumerable.Range(firstId, count).Select(id => $"{{ID: {id}, {fields}}}"));

    private void Own(ActorObj actor) => _run.Deliver(new Actor_GetInfo_SC { ActorData = { actor } });

    private void Own(WeaponObj weapon) => _run.Deliver(new Weapon_GetInfo_SC { WeaponData = { weapon } });
}
