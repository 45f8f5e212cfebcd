/*
 * Checks how actors, weapons and teams change on request: levels, ranks, skills, evolution,
 * exchange, disassembly and naming. SmallTables gives GameTest short tables with round costs, so
 * the expected levels and prices can be worked out by hand. Refusals feeds one theory that covers
 * requests which must leave the player as they were; the other tests check a success, often with
 * the nearest refusal beside it. Requests name actors and weapons by guid, while ActorOf looks an
 * actor up by its base id, so guid 5 and actor 107 are the same one.
 */
using Google.Protobuf;

namespace LanternDrift.Tests;

public sealed class RosterTests() : GameTest(SmallTables)
{
    private const int Material = 2101;

    /// <summary>
    /// Several rows pin down how a request is checked. Two slots of 20 are added up against a stack
    /// of 24, and uint.MaxValue must not overflow into an amount that can be paid. One locked or
    /// worn weapon refuses the whole list, and a weapon named twice is not taken apart twice. Skill
    /// 103101 has a row of its own, but none follows it to rise to.
    /// </summary>
    public static TheoryData<IMessage, eErrCode> Refusals => new()
    {
        { new Actor_Upgrade_CS { Guid = 999, UseItem1 = Items(2001, 1) }, eErrCode_Actor_ObjNotFound },
        { new Actor_Upgrade_CS { Guid = 5 }, eErrCode_Actor_NoAddExp },
        { new Actor_Upgrade_CS { Guid = 5, UseItem1 = Items(2011, 1) }, eErrCode_Actor_ItemError },
        { new Actor_Upgrade_CS { Guid = 5, UseItem1 = Items(2001, 20), UseItem2 = Items(2001, 20) }, eErrCode_Item_NotEnough },
        { new Actor_Upgrade_CS { Guid = 5, UseItem1 = Items(2001, uint.MaxValue) }, eErrCode_Item_NotEnough },
        { new Actor_Upgrade_CS { Guid = 2, UseItem1 = Items(2001, 1) }, eErrCode_Actor_LvTop },
        { new Actor_RankUp_CS { Guid = 5 }, eErrCode_LvNotEnough },
        { new Actor_RankUp_CS { Guid = 1 }, eErrCode_Actor_RankTableNotFound },
        { new Actor_SkillUp_CS { Guid = 3, SkillId = 103202 }, eErrCode_Actor_SkillLvNotMatch },
        { new Actor_SkillUp_CS { Guid = 1, SkillId = 103201 }, eErrCode_Actor_SkillLvNotMatch },
        { new Actor_SkillUp_CS { Guid = 3, SkillId = 103101 }, eErrCode_Actor_SkillTableNotFound },
        { new Actor_Evolution_CS { Guid = 3 }, eErrCode_Item_NotEnough },
        { new Actor_ChangeWeapon_CS { Guid = 1, ToWeaponGuid = 17 }, eErrCode_ActorWeaponInvalid },
        { new Actor_ChangeWeapon_CS { Guid = 1, ToWeaponGuid = 0 }, eErrCode_ActorWeaponNotFound },
        { new Weapon_Evolution_CS { Guid = 16, GuidDelete = 16 }, eErrCode_Weapon_SelfInvalid },
        { new Weapon_Evolution_CS { Guid = 16, GuidDelete = 11 }, eErrCode_Weapon_InTeam },
        { new Weapon_Evolution_CS { Guid = 11, GuidDelete = 17 }, eErrCode_Weapon_ItemError },
        { new Weapon_Lock_CS { Guid = 999, Locked = true }, eErrCode_Weapon_ObjNotFound },
        { new Weapon_Disassemble_CS { Guid = { 16, 19 } }, eErrCode_Weapon_EvoLocked },
        { new Weapon_Disassemble_CS { Guid = { 16, 11 } }, eErrCode_Weapon_InTeam },
        { new Weapon_Disassemble_CS { Guid = { 16, 16 } }, eErrCode_Weapon_ObjNotFound },
        { new Team_Set_One_CS { TeamId = 11, ActorId1 = 101 }, eErrCode_Team_TeamIdInvalid },
        { new Team_Set_One_CS { TeamId = 1, ActorId1 = 104 }, eErrCode_Team_NoActorId },
        { new Team_Set_One_CS { TeamId = 1, ActorId1 = 101, ActorId3 = 101 }, eErrCode_Team_Duplicate },
        { new Team_Change_Name_CS { TeamId = 1, TeamName = "六个汉字太长" }, eErrCode_Team_NameNotValid },
        { new Team_Change_Name_CS { TeamId = 1, TeamName = "Two\nlines" }, eErrCode_Team_NameNotValid },
    };

    [Theory]
    [MemberData(nameof(Refusals))]
    public void A_refused_request_changes_nothing(IMessage request, eErrCode code) => AssertRefused(request, code);

    /// <summary>
    /// An item is worth 60 experience and costs 7 gold, and level n takes 100 * n. Six items give
    /// 360, which pays 100 and 200 and leaves 60 at level 3. 24 items give 1440, but the first rank
    /// ends at level 4: the surplus is dropped, yet all 24 items are paid for.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 60)]
    [InlineData(6, 3, 60)]
    [InlineData(24, 4, 0)]
    public void Experience_items_raise_an_actor_up_to_the_cap_of_the_rank(uint count, uint level, uint experience)
    {
        var request = new Actor_Upgrade_CS { Guid = 5, UseItem3 = Items(2001, count) };
        var actor = AskAndExpect<Actor_Upgrade_SC>(request, (2001, -count), (Gold, -7 * count)).ActorData;

        Assert.Equal((level, experience), (actor.Lv, actor.Exp));
        Assert.Equal(Player.Amount(Gold), Client.PushedAttribute(Gold));
        // A stack that is used up is told as the deletion of its guid, not as an update to 0.
        if (count < 24) Assert.Equal(24 - count, Client.Pushed<ItemUpdate_PC>().Item.Amount);
        else Assert.Equal(33UL, Client.Pushed<ItemDel_PC>().ItemGuid);
    }

    [Fact]
    public void Experience_from_before_counts_towards_the_next_level()
    {
        // 50 + 60 = 110, of which the first level takes 100 and 10 remain.
        Arrange(player => player.ActorOf(107)!.Experience = 50);
        var actor = Client.Ask<Actor_Upgrade_SC>(new Actor_Upgrade_CS { Guid = 5, UseItem1 = Items(2001, 1) }).ActorData;
        Assert.Equal((2u, 10u), (actor.Lv, actor.Exp));
    }

    [Fact]
    public void Items_stay_when_the_gold_is_short()
    {
        // One item costs 7 gold, so the player is one short and neither the gold nor the item may
        // go.
        Arrange(player => player.SetAmount(Gold, 6));
        AssertRefused(new Actor_Upgrade_CS { Guid = 5, UseItem1 = Items(2001, 1) }, eErrCode_Gold_NotEnough);
    }

    [Fact]
    public void A_rank_up_opens_the_levels_up_to_the_last_row()
    {
        // Level 4 is what row 10701 asks for. Once the rank is raised, 1440 experience pays 400
        // and 500 and stops at level 6, the last row, where the other 540 are dropped.
        Arrange(player => player.ActorOf(107)!.Level = 4);
        var ranked = AskAndExpect<Actor_RankUp_SC>(new Actor_RankUp_CS { Guid = 5 }, (Material, -2), (Gold, -1000)).ActorData;
        var raised = Client.Ask<Actor_Upgrade_SC>(new Actor_Upgrade_CS { Guid = 5, UseItem1 = Items(2001, 24) }).ActorData;
        Assert.Equal((1u, 6u, 0u), (ranked.Rank, raised.Lv, raised.Exp));

        // There is no price in gold for it.
        Arrange(player => player.ActorOf(107)!.Rank = 5);
        // A price looked up as 100 plus the rank would land on id 105 here and charge the 800 of a
        // weapon.
        AskAndExpect<Actor_RankUp_SC>(new Actor_RankUp_CS { Guid = 5 }, (Material, -1), (Gold, 0));
    }

    [Fact]
    public void A_skill_costs_the_row_that_it_leaves_and_needs_the_rank_of_the_next()
    {
        // SkillId names the row of the present level, and that row's cost is paid: one material,
        // and 500 gold for the first step. The rank needed stands in the row after it, so 103202
        // waits for the UnlockRank of 103203.
        var request = new Actor_SkillUp_CS { Guid = 3, SkillId = 103201 };
        var actor = AskAndExpect<Actor_SkillUp_SC>(request, (Material, -1), (Gold, -500)).ActorData;
        Assert.Equal((1u, 2u, 1u), (actor.BattleLv, actor.UltimateLv, actor.PassiveLv));

        request.SkillId++;
        AssertRefused(request, eErrCode_LvNotEnough);
        Arrange(player => player.ActorOf(103)!.Rank = 1);
        Assert.Equal(3u, AskAndExpect<Actor_SkillUp_SC>(request, (Material, -2), (Gold, -700)).ActorData.UltimateLv);
    }

    [Fact]
    public void An_evolution_costs_its_stage_and_ends_with_the_last()
    {
        Assert.Equal(1u, AskAndExpect<Actor_Evolution_SC>(new Actor_Evolution_CS { Guid = 4 }, (6105, -1)).ActorData.Skilllv);
        // The stage is set directly because the tables hold a cost row only for this actor's first
        // evolution.
        Arrange(player => player.ActorOf(105)!.Evolution = GlobalDefine.MaxActorEvo);
        AssertRefused(new Actor_Evolution_CS { Guid = 4 }, eErrCode_Actor_LvTop);
    }

    [Fact]
    public void Taking_another_actors_weapon_exchanges_the_two()
    {
        // Actor 2 starts with weapon 12 and actor 4 with 14, and the first request swaps them.
        // Nobody holds weapon 17, so the second request reports 0 as Guid2 and actor 4 keeps 12.
        var exchange = Client.Ask<Actor_ChangeWeapon_SC>(new Actor_ChangeWeapon_CS { Guid = 2, ToWeaponGuid = 14 });
        var spare = Client.Ask<Actor_ChangeWeapon_SC>(new Actor_ChangeWeapon_CS { Guid = 2, ToWeaponGuid = 17 });

        Assert.Equal((14UL, 4UL, 12UL, 0UL), (exchange.ToWeaponGuid, exchange.Guid2, exchange.ToWeaponGuid2, spare.Guid2));
        Assert.Equal((17UL, 12UL), (Player.ActorOf(102)!.WeaponGuid, Player.ActorOf(105)!.WeaponGuid));
    }

    [Fact]
    public void A_weapon_needs_its_share_of_a_levels_experience_and_ranks_up_at_its_own_price()
    {
        var weapon = Client.Ask<Weapon_Upgrade_SC>(new Weapon_Upgrade_CS { Guid = 14, UseItem1 = Items(2011, 1) }).WeaponData;
        // EXPTune is a percentage of the level row's 101. The product has to come before the
        // integer division, since 101 / 100 alone would be cut to 1.
        var need = TestServer.Tables.Get<CDatasetWeaponData>(3005).EXPTune * 101 / 100;
        Assert.Equal((2u, 200 - need), (weapon.Lv, (int)weapon.Exp));
        var ranked = AskAndExpect<Weapon_RankUp_SC>(new Weapon_RankUp_CS { Guid = 12 }, (Material, -3), (Gold, -800));
        Assert.Equal(1u, ranked.WeaponData.Rank);
    }

    [Fact]
    public void A_weapon_evolves_with_an_unlocked_twin_up_to_its_last_stage()
    {
        var evolve = new Weapon_Evolution_CS { Guid = 11, GuidDelete = 16 };
        // The lock goes on the weapon that the evolution would use up. It is lifted again
        // afterwards, so that the same request can succeed.
        Client.Ask<Weapon_Lock_SC>(new Weapon_Lock_CS { Guid = 16, Locked = true });
        AssertRefused(evolve, eErrCode_Weapon_EvoLocked);
        Client.Ask<Weapon_Lock_SC>(new Weapon_Lock_CS { Guid = 16, Locked = false });

        var reply = Client.Ask<Weapon_Evolution_SC>(evolve);
        Assert.Equal((11UL, 16UL, 1u), (reply.Guid, reply.GuidDelete, reply.WeaponData.Skilllv));
        Assert.Null(Player.WeaponOf(16));

        // Weapon 17 is made a twin of 11, so that the stage is what refuses the request and not a
        // wrong base, as in Refusals.
        Arrange(player =>
        {
            player.WeaponOf(11)!.Evolution = 3;
            player.WeaponOf(17)!.BaseId = player.WeaponOf(11)!.BaseId;
        });
        AssertRefused(new Weapon_Evolution_CS { Guid = 11, GuidDelete = 17 }, eErrCode_Weapon_LvTop);
    }

    [Fact]
    public void Weapons_taken_apart_are_named_and_their_parts_summed()
    {
        var parts = 2 * TestServer.Tables.Get<CDatasetWeaponData>(3001).TransformCount[0];
        // With the same base as 16, both weapons yield the same part, and the reply must give it
        // as one summed entry.
        Arrange(player => player.WeaponOf(17)!.BaseId = 3001);
        var reply = AskAndExpect<Weapon_Disassemble_SC>(new Weapon_Disassemble_CS { Guid = { 16, 17 } }, (2011, parts));

        Assert.Equal([16UL, 17UL], reply.Guid);
        Assert.Equal(Items(2011, (uint)parts), reply.ToItems[0]);
        Assert.Equal(10, Player.Weapons.Count);
    }

    [Fact]
    public void A_team_keeps_its_name_when_its_members_change()
    {
        Client.Ask<Team_Change_Name_SC>(new Team_Change_Name_CS { TeamId = 10, TeamName = "Last" });
        // Slots left out of the request count as 0 and keep their place, so 107 stays second
        // instead of moving to the front.
        var team = Client.Ask<Team_Set_One_SC>(new Team_Set_One_CS { TeamId = 10, ActorId2 = 107 }).TeamData;
        Assert.Equal(new TeamObj { TeamId = 10, TeamName = "Last", ActorId = { 0, 107, 0 } }, team);
        Assert.Contains(team, Client.Ask<Team_GetInfo_SC>(new Team_GetInfo_CS()).TeamData);
    }

    [Fact]
    public void A_roster_too_long_for_one_frame_comes_in_several()
    {
        Arrange(player => player.Weapons.AddRange(Enumerable.Range(0, 4000)
            .Select(_ => new SavedWeapon { Guid = player.NextGuid(), BaseId = 3001, Time = Server.Now })));
        var last = Client.Ask<Weapon_GetInfo_SC>(new Weapon_GetInfo_CS());
        // The earlier packets arrive as pushes and the last one is the reply. Joined in that order
        // they must name each stored weapon once, in stored order; Cast throws if a push of
        // another kind is among them.
        var listed = Client.Pushes.Cast<Weapon_GetInfo_SC>().Append(last).SelectMany(packet => packet.WeaponData);
        Assert.Equal(Player.Weapons.Select(weapon => weapon.Guid), listed.Select(weapon => weapon.Guid));
    }

    private static Item Items(uint id, uint count) => new() { Id = id, Num = count };

    /// <summary>
    /// Gold prices stand apart from the cost rows, in the integer table: id 100 for an actor's
    /// first rank-up, 105 for a weapon's, and 110 and 111 for the first two steps of a skill.
    /// </summary>
    private static void SmallTables(Tables tables)
    {
        // Level rows are keyed by growth curve and not by actor, so the curve of actor 107 has to
        // go into their ids.
        var curve = tables.Get<CDatasetAttributesData>(tables.Get<CDatasetActorData>(107).Attributes).GrowingType;
        tables.Set([.. Enumerable.Range(1, 6).Select(n => new CDatasetActor_lvData { ID = curve * 10000 + n, EXP = 100 * n })])
            .Set([.. Enumerable.Range(1, 3).Select(level => new CDatasetWeapon_lvData { ID = level, EXP = 101 })])
            .Set<CDatasetItemData>(new() { ID = 2001, UseValue = [60, 7] }, new() { ID = 2011, UseValue = [200] })
            .Set<CDatasetActor_rankData>(
                new() { ID = 10701, LV = 4, CostItem = [Material], CostCount = [2] },
                new() { ID = 10706, LV = 4, CostItem = [Material], CostCount = [1] })
            .Set(new CDatasetWeapon_rankData { ID = 300401, LV = 40, CostItem = [Material], CostCount = [3] })
            .Set<CDatasetVar_intData>(
                new() { ID = 100, Value = 1000 }, new() { ID = 105, Value = 800 },
                new() { ID = 110, Value = 500 }, new() { ID = 111, Value = 700 })
            .Set<CDatasetActor_skillData>(
                new() { ID = 103101 },
                new() { ID = 103201, CostItem = [Material], CostCount = [1] },
                new() { ID = 103202, CostItem = [Material], CostCount = [2] },
                new() { ID = 103203, UnlockRank = 1 },
                new() { ID = 103402, CostItem = [6103], CostCount = [1] },
                new() { ID = 105401, CostItem = [6105], CostCount = [1] });
    }
}
