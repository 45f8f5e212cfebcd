/*
 * Checks the bookkeeping around a battle: which weapons each actor holds, which are offered, what
 * merges, and what is reported at the end. A start message is delivered first and the battle scene
 * is opened after it, because the setup works from what the message left in LogicWorld. Small
 * tables written into the test replace the game's own, and scripted library calls stand for the
 * battle itself. Results are read from LogicWorld's lists or from the messages sent. The library
 * calls exchange values through a block of memory at fixed offsets, which the handlers must match.
 */
namespace LanternDrift.Tests;

/// <summary>Arsenals, candidates and reports, on a squad of actor 1 with weapon 10 and actor 2 with weapon 20.</summary>
public sealed class BattleStateTests : IDisposable
{
    /// <summary>
    /// Several gaps are deliberate: weapon 99 and scene 2 are named but have no rows, actor 2 has
    /// fewer ranks than weapons, and the arsenal rows stop at 103 and 502, which limits the levels
    /// to 3 and 2.
    /// </summary>
    private readonly StateRun _run = new(
        ("actor", "{ID: 1, SubWeapon: [30, 40], SubWeaponRank: [0, 3]}, {ID: 2, SubWeapon: [30, 40], SubWeaponRank: [0]}"),
        ("weapon", """
            {ID: 10, Arsenal: 101, Exclusive: 1}, {ID: 20, Arsenal: 201}, {ID: 30, Arsenal: 301, Exclusive: 1}, {ID: 40},
            {ID: 50, Arsenal: 501, WeaponType: 102, Exclusive: 1}
            """),
        ("arsenal", "{ID: 101, CombineWeapon: [30, 50], CombineArsenal: [111, 112]}, {ID: 102}, {ID: 103}, {ID: 501}, {ID: 502}"),
        ("world_block", "{ID: 1, Stage: [7, 8]}"),
        ("stage", "{ID: 7, Map: 1, DefaultWeapon: [1, 4, 2, 1]}"),
        ("stage_default", "{ID: 1, WeaponDefault: [50, 99], WeaponAdditional: [40]}"),
        ("stage_map", "{ID: 1, Group: 1, Order: 1, NextNode: [2]}, {ID: 2, Group: 1, Order: 2}"),
        ("stage_section", """
            {ID: 71, Scene: [1], TypeVar: [5]}, {ID: 72, Scene: [1], Type: 1, TypeVar: [6]}, {ID: 73}, {ID: 74, Scene: [2]}
            """),
        ("stage_scene", "{ID: 1}"),
        ("stage_actor", """
            {ID: 1, StageID: 7, SectionID: 71, ActorReplace: [2], Weapon: [10], WeaponLV: [5], WeaponRank: [1], WeaponEVO: [0]}
            """),
        ("var_int", "{ID: 15, Value: 72}"));

    private readonly ScriptedLibrary _library = new();

    /// <summary>No battle is fought: these actors have no models to fight with.</summary>
    public BattleStateTests()
    {
        _library.On<World>("SetupGameModeStageC", (_, _) => { });
        _library.On<World>("SetupGameModeStageActorC", (_, _) => { });
    }

    private static LogicWorld Map => LogicWorld.Instance;

    /// <summary>
    /// Flattens the weapons held per actor into triples, so that a test can compare the whole state
    /// at once.
    /// </summary>
    private static IEnumerable<(int Actor, int Weapon, uint Level)> Arsenals =>
        Map._ActorArsenals.SelectMany(held => held.Value.Select(box => (held.Key, box.Value.baseid, box.Value.arsenalLV)));

    public void Dispose()
    {
        _run.Dispose();
        _library.Dispose();
    }

    [Fact]
    public void A_first_section_arms_the_leader_and_offers_the_rest()
    {
        // Actor 1 has rank 2, enough for weapon 30 (rank 0) but not for 40 (rank 3).
        Begin(Start());

        // Only the leader starts armed. Weapon 20 of actor 2 is merely offered.
        Assert.Equal([(1, 10, 1)], Arsenals);
        // Weapon 30 is listed once although both actors name it. Weapon 50 comes from the stage's
        // defaults at level 4, and 99 is left out.
        Assert.Equal(
            [(10, 1, 1, 9, false), (30, 1, 0, 1, false), (20, 2, 0, 1, false), (50, 1, 0, 4, true)],
            Map._BattleSelectList.Select(card => (card.WeaponID, card.FromActor, card.ToActor, card.LV, card.StageDefault)));
        // Actor 2 has no rank for its second weapon, which is logged and does not stop the setup.
        Assert.True(_run.Logged("SubWeaponRank 資料錯誤 ID:2"));
        Assert.False(Map._IsFinalSection);
    }

    [Fact]
    public void A_later_section_restores_what_the_lists_hold_as_far_as_they_and_the_table_go()
    {
        // The lists are read side by side and have uneven lengths. Actor 9 is not in the squad and
        // the fourth entry has no guid, so neither gets a weapon. The upper half of the default id
        // is dropped, which leaves 50, and the last merge number starts no complete group of
        // three.
        Begin(new Stage_Start_SC(Start())
        {
            ArsenalActorId = { 1, 2, 9, 2 }, ArsenalGuid = { 100, 200, 100 }, ArsenalLv = { 5, 0, 1, 1 }, ArsenalDamage = { 70 },
            DefaultActorId = { 2 }, DefaultId = { (1ul << 32) + 50 }, DefaultLv = { 2 }, DefaultDamage = { 30, 31 },
            ArsenalMerge = { 1, 10, 50, 1 },
        });

        // Level 5 is cut to 3, where weapon 10's arsenal rows end, and level 0 is raised to 1.
        Assert.Equal([(1, 10, 3), (2, 20, 1), (2, 50, 2)], Arsenals);
        // Partner 50 is second in the list of row 101, so the merged arsenal is the second too,
        // 112. An unmerged weapon answers with its first row, 501, even at level 2.
        Assert.Equal((112, 501), (Map.GetArsenalID(1, 10), Map.GetArsenalID(2, 50)));
        // An owned weapon's damage is found by guid, even when asked for actor 9. A table weapon
        // has no guid, so there the actor must match: 2 has 30 and 1 has nothing.
        Assert.Equal((70f, 30f, 0f), (Map.GetPreDamage(9, 0, 100), Map.GetPreDamage(2, 50, 0), Map.GetPreDamage(1, 50, 0)));
        var found = Map.GetArsenalWeaponData(2, 0, 50)!.Value;
        // These come from the stage's default weapon numbers [1, 4, 2, 1]: the first names the
        // set, the rest are level, rank and skill level.
        Assert.Equal((4u, 2u, 1u), (found.lv, found.rank, found.skilllv));
    }

    [Fact]
    public void A_weapon_that_two_members_bring_is_marked_as_taken_for_the_one_who_took_it()
    {
        Begin(Start());
        Map._BattleSelectList.Add(new() { WeaponID = 30, FromActor = 2 });
        // The arguments are actor, guid, base id and levels to add. A guid of 0 means a table
        // weapon, known by its base id.
        Map.AddActorArsenalLV(2, 0, 30, 1);

        var candidates = Map._BattleSelectList.Where(card => card.WeaponID == 30);
        // The card that actor 1 brought stays free, although it is for the same weapon.
        Assert.Equal([(1, 0), (2, 2)], candidates.Select(card => (card.FromActor, card.ToActor)));
    }

    [Fact]
    public void A_weapon_merges_once_and_only_with_a_partner_that_the_squad_holds()
    {
        Begin(Start());
        Map.AddActorArsenalLV(2, 200, 0, 1);
        // Refused, because 20 is not among the partners in weapon 10's arsenal row.
        Map.SetWeaponCombine(1, 10, 20);
        // Refused as well: 30 is a valid partner, but nobody holds it yet.
        Map.SetWeaponCombine(1, 10, 30);
        Assert.Empty(Map._WeaponCombineData);

        Map.AddActorArsenalLV(2, 0, 30, 1);
        Map.AddActorArsenalLV(1, 0, 50, 1);
        // Refused because actor 2 does not hold weapon 10.
        Map.SetWeaponCombine(2, 10, 30);
        // Accepted although actor 2 holds the partner: it is enough that someone in the squad
        // does.
        Map.SetWeaponCombine(1, 10, 30);
        // Weapon 10 has merged already, so a second partner changes nothing.
        Map.SetWeaponCombine(1, 10, 50);
        Assert.Equal(new(1, 10, 30), Assert.Single(Map._WeaponCombineData).Value);
    }

    [Fact]
    public void A_report_holds_what_the_battle_counted_cut_to_whole_numbers()
    {
        using var library = new ScriptedLibrary();
        // New damage is added to what the start message carried and then cut: 10 + 5.9 gives 15,
        // and 30 + 40.5 gives 70.
        Dictionary<(int Actor, int Weapon, ulong Guid), float> dealt = new() { [(1, 10, 100)] = 5.9f, [(2, 50, 0)] = 40.5f };
        library.On<World>("GetDamageSumC", (_, block) =>
            block.Write(16, dealt.GetValueOrDefault((block.Read<int>(0), block.Read<int>(4), block.Read<ulong>(8)))));
        // Only a query with 0 in the first field gets the full count, so a report that asked for
        // one kind would show 1.
        library.On<World>("GetMobKillCountC", (_, block) => block.Write(4, block.Read<int>(0) == 0 ? 321 : 1));
        library.On<World>("GetUpdateTimeC", (_, block) => block.Write(0, 95.9f));
        library.On<Actor>("IsPlayerControlC", (actor, block) => block.WriteFlag(0, actor._ID == 2));
        // Answers only for energy with the flag set. Actor 1 has 10.9 and actor 2 has 21.8,
        // reported as 10 and 21.
        library.On<Actor>("GetValueFloatC", (actor, block) =>
        {
            if (block.Read<UnitAttribute>(0) == UnitAttribute.Energy && block.ReadFlag(4)) block.Write(8, actor._ID * 10.9f);
        });
        // The lists in the braces are added to those copied from Start, so actor 3 becomes a third
        // member. It gets no view, and its energy is therefore reported as 0.
        Begin(new Stage_Start_SC(Start())
        {
            TeamId = 3, BattleLv = 4, BattleExp = 17, ActorFixData = { new ActorObj { Baseid = 3 } },
            ArsenalActorId = { 1, 2 }, ArsenalGuid = { 100, 200 }, ArsenalLv = { 2, 1 }, ArsenalDamage = { 10, 7 },
            DefaultActorId = { 2 }, DefaultId = { 50 }, DefaultLv = { 2 }, DefaultDamage = { 30 }, ArsenalMerge = { 1, 10, 50 },
        });
        AddView(1);
        AddView(2);
        Map.SendStage_Complete_CS();

        var expected = new Stage_Complete_CS
        {
            TeamId = 3, BlockId = 1, StageId = 7, OrderId = 1, Passed = 1, AddExp = 0,
            KillCount = 321, TimeSpend = 95, BattleLv = 4, BattleExp = 17, Others = { 10, 21, 0 }, LeaderActorId = 2,
            ArsenalActorId = { 1, 2 }, ArsenalGuid = { 100, 200 }, ArsenalLv = { 2, 1 }, ArsenalDamage = { 15, 7 },
            DefaultActorId = { 2 }, DefaultId = { 50 }, DefaultLv = { 2 }, DefaultDamage = { 70 }, ArsenalMerge = { 1, 10, 50 },
        };
        // Compared as text, so that a difference in any field shows in the failure message.
        Assert.Equal(expected.ToString(), Assert.Single(_run.Sent).ToString());
    }

    [Fact]
    public void An_actor_joins_once_and_its_view_hears_of_every_weapon_and_merge()
    {
        using var library = new ScriptedLibrary();
        List<string> heard = [];
        // The view is created inside this call, since the weapon calls that come next are made on
        // it.
        library.On<World>("AddTeamMemberC", (_, block) => heard.Add($"{AddView(block.Read<int>(0))._ID} joins"));
        library.On<Actor>("SetWeaponC", (actor, block) =>
            heard.Add($"{actor._ID} holds {block.Read<int>(8)} at level {block.Read<uint>(40)}"));
        library.On<Actor>("SetCombineWeaponC", (actor, block) =>
            heard.Add($"{actor._ID} merges {block.Read<int>(4)} into {block.Read<int>(0)}"));

        Begin(Start());
        // Levels are added, not set: 1 + 9 is capped at 3. The next call raises nothing, yet the
        // view is told again.
        Map.AddActorArsenalLV(1, 100, 0, 9);
        Map.AddActorArsenalLV(1, 100, 0, 1);
        // Actor 9 is not in the squad, so nothing is heard.
        Map.AddActorArsenalLV(9, 0, 50, 1);
        Map.AddActorArsenalLV(2, 0, 50, 1);
        Map.SetWeaponCombine(1, 10, 50);

        Assert.Equal(
            [
                "1 joins", "1 holds 10 at level 1", "1 holds 10 at level 3", "1 holds 10 at level 3",
                "2 joins", "2 holds 50 at level 1", "1 merges 50 into 10",
            ],
            heard);
    }

    [Fact]
    public void A_sweep_hands_back_what_the_start_carried_and_no_battle_values()
    {
        // In a sweep the start message is answered with the completion at once, without a scene.
        // Weapon levels and damage go back as they came, while the battle level and the other
        // values are left out.
        Map._Sweep = true;
        _run.Deliver(new Stage_Start_SC(Start()) { BattleLv = 4, ArsenalLv = { 3 }, DefaultDamage = { 8 }, Others = { 1 } });

        var expected = new Stage_Complete_CS
        {
            TeamId = 0, BlockId = 1, StageId = 7, OrderId = 1, Passed = 1, AddExp = 0, KillCount = 0, TimeSpend = 0,
            LeaderActorId = 0, ArsenalLv = { 3 }, DefaultDamage = { 8 },
        };
        Assert.Equal(expected.ToString(), Assert.Single(_run.Sent).ToString());
        Assert.Null(ShootGameMain._NextStageData);
    }

    [Theory]
    [InlineData(71, true, 0, "")]
    [InlineData(72, false, 7, "")]
    [InlineData(72, true, 8, "21")]
    public void A_dialogue_section_leads_back_to_the_map_without_a_result(uint section, bool final, int nextMap, string tutorials)
    {
        // The block must be known beforehand, or its being forgotten at the end could not be seen.
        _run.Deliver(new Stage_GetInfo_SC { BlockList = { new Stage_Block { BlockId = 1 } } });
        Begin(new Stage_Start_SC(Start()) { SectionId = section });
        Map.SendStage_Complete_CS();
        _run.Deliver(new Stage_Complete_SC { IsFinalStage = final });

        var isDialogue = section == 72;
        Assert.Equal(isDialogue, UIDialogue.CurrentGroupIndex > 0);

        // There is no canvas here on which the dialogue could play.
        UIDialogue.InvokeOnDialogueCloseEvent();
        // An unfinished stage leads back to stage 7, a finished one to 8, the next in its block.
        // After the battle section 71 neither is set.
        Assert.Equal((nextMap, tutorials), (LobbyMain._OpenStageID, string.Concat(UIPanelBase._GuideGroupEX)));
        // Finishing by dialogue discards the stored block, so it has to be fetched anew.
        Assert.Equal(!(isDialogue && final), Map.IsHaveBlockInfo(1));
    }

    [Theory]
    [InlineData(73, "section no scene SectionId:73")]
    [InlineData(74, "scene data no scene SceneID:2 SectionId:74")]
    public void A_section_without_a_scene_is_logged_and_not_entered(uint section, string error)
    {
        // Section 73 names no scene, and 74 names one without a row. Each has its own message.
        _run.ExpectError(error);
        _run.Deliver(new Stage_Start_SC(Start()) { SectionId = section });
        Assert.Null(Map._SectionDataNow);
    }

    [Fact]
    public void A_story_battle_takes_its_squad_from_the_table_and_inherits_no_merge()
    {
        // Left over from an earlier battle on purpose. If it survived, actor 2's weapon 10 would
        // answer with 111 below and not with 101.
        Map._WeaponCombineData.Add(new() { Value = new(2, 10, 30) });
        Map.EnterStageActor(1);
        OpenBattleScene();
        Map.SendStage_Complete_CS();

        Assert.Equal([(2, 10, 1)], Arsenals);
        Assert.Equal(101, Map.GetArsenalID(2, 10));
        Assert.Equal(
            [(50, false, 0), (40, true, 0), (10, true, 2)],
            Map._BattleSelectList.Select(card => (card.WeaponID, card.Static, card.ToActor)));
        // A story battle has no start message from the server, and its end is not reported either.
        Assert.Empty(_run.Sent);
    }

    [Fact]
    public void An_owned_weapon_takes_the_place_of_one_table_weapon_of_its_group()
    {
        Begin(Start());
        // The new weapon goes to the end and weapon 30 leaves. The other card for weapon 10 stays
        // because it is owned, and 50 stays because only one is replaced.
        Map.AddBattleSelectList_WeaponObj(new WeaponObj { Guid = 300, Baseid = 10 }, out var replaced);

        Assert.True(replaced);
        Assert.Equal([10, 20, 50, 10], Map._BattleSelectList.Select(card => card.WeaponID));
    }

    /// <summary>
    /// A new message on each call, so a test can change its own. Actors are tied to their weapons
    /// by guid: 100 is weapon 10 and 200 is weapon 20.
    /// </summary>
    private static Stage_Start_SC Start() => new()
    {
        BlockId = 1, StageId = 7, OrderId = 1, SectionId = 71,
        ActorFixData = { new ActorObj { Baseid = 1, Rank = 2, WeaponGuid = 100 }, new ActorObj { Baseid = 2, WeaponGuid = 200 } },
        WeaponFixData = { new WeaponObj { Guid = 100, Baseid = 10, Lv = 9 }, new WeaponObj { Guid = 200, Baseid = 20, Lv = 1 } },
    };

    /// <summary>
    /// Uses the actor's id as its guid too, which is enough to tell the views apart.
    /// </summary>
    private static Actor AddView(int actorID)
    {
        var view = new SceneObject(nameof(Actor)).Add<Actor>();
        view.Setup((ulong)actorID, actorID);
        return view;
    }

    private void Begin(Stage_Start_SC start)
    {
        _run.Deliver(start);
        OpenBattleScene();
    }

    private void OpenBattleScene()
    {
        // The world and the camera are added before the battle's root, and one frame passes before
        // the setup is called by hand.
        new SceneObject(nameof(World)).Add<World>();
        new SceneObject(nameof(CameraController)).Add<CameraController>();
        var root = new SceneObject(nameof(ShootGameMain)).Add<ShootGameMain>();
        _run.Step();

        // There is no canvas for the HUD that it waits for.
        root.SetupBattle(hud: null);
    }
}
