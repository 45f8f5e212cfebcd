using static LanternDrift.Tests.StagedBattle;

namespace LanternDrift.Tests;

/// <summary>Emri wears weapon 3001, which merges with the support 5006. The stage gives 5002, 5003 and 5006.</summary>
public sealed class ChoiceTests : IDisposable
{
    private const int OwnWeapon = 3001;
    private const ulong OwnGuid = 11;
    private const int Partner = 5006;
    private const int AllLevels = 9;

    private readonly StagedBattle _battle = new();

    /// <summary>The mark on each card.</summary>
    private static string[] Kinds => [.. Cards.Select(card => card.Texts()[0])];

    private static int LevelsHeld => Map._ActorArsenals.Values.Sum(arsenal => arsenal.Sum(entry => (int)entry.Value.arsenalLV));

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void Those_who_wait_come_first_and_a_pick_calls_one_in_and_lets_the_battle_go_on()
    {
        _battle.ReachLevel(2);
        Assert.Equal(["New keeper", "New keeper", "New weapon"], Kinds);
        Assert.True(World.IsPause());

        _battle.Click("WeaponItem2");
        Assert.NotNull(Map.GetArsenalWeaponData(Pomlin, 13, 3007));
        Assert.False(World.IsPause());
        Assert.True(Shows("SelectActorButton2"));
    }

    [Fact]
    public void A_press_that_was_meant_for_the_stick_takes_no_card_that_is_still_unseen()
    {
        _battle.Level = (2, 0, 46);
        Hud.UpdateBattleLevel(initial: false);
        _battle.Step();
        _battle.Click(Hand.MiddleOf(Hand.Find("WeaponItem1")));

        Assert.Equal(1, LevelsHeld);
    }

    [Fact]
    public void A_member_without_a_weapon_of_its_own_joins_with_one_that_it_can_find_and_one_without_any_is_not_offered()
    {
        Map._BattleSelectList.RemoveAll(item => item.FromActor == Pomlin || item is { FromActor: Fenlo, WeaponGUID: not 0 });
        _battle.ReachLevel(2);
        Assert.Single(Kinds, "New keeper");

        _battle.Click("WeaponItem1");
        Assert.NotNull(Map.GetArsenalWeaponData(Fenlo, 0, 4002));
    }

    [Fact]
    public void A_worn_weapon_is_offered_only_from_the_third_level_on_and_never_that_of_the_dead()
    {
        CallSquad();
        KeepCandidates(OwnWeapon, 3004);
        _battle[Fenlo, UnitAttribute.HP] = 0;

        _battle.ReachLevel(2);
        Assert.False(World.IsPause() || Shows("Selection"));

        _battle.ReachLevel(3);
        Assert.Equal(["Stronger"], Kinds);
        _battle.Click("WeaponItem1");
        Assert.Equal(2u, Map.GetArsenalWeaponData(Emri, OwnGuid, OwnWeapon)!.Value.arsenalLV);
    }

    [Fact]
    public void With_six_weapons_only_those_are_offered()
    {
        CallSquad();
        Map.AddActorArsenalLV(Emri, 0, 4001, 1);
        Map.AddActorArsenalLV(Fenlo, 0, 4002, 1);
        Map.AddActorArsenalLV(Pomlin, 0, 4005, 1);
        _battle.Level = (9, 0, 100);
        Hud.UpdateBattleLevel(initial: true);

        for (var level = 10; level < 16; level++)
        {
            _battle.ReachLevel(level);
            Assert.Equal(["Stronger", "Stronger", "Stronger"], Kinds);
            _battle.Click("WeaponItem3");
        }
    }

    [Fact]
    public void A_full_grown_weapon_is_offered_once_more_when_its_partner_is_carried_and_merges_before_the_next_level()
    {
        CallSquad();
        KeepCandidates(OwnWeapon, Partner);
        Map.AddActorArsenalLV(Emri, OwnGuid, 0, AllLevels);
        _battle.ReachLevel(2);
        _battle.ReachLevel(3);
        Assert.False(Shows("Selection"));

        Map.AddActorArsenalLV(Fenlo, 0, Partner, 1);
        _battle.ReachLevel(5);
        Assert.Equal(["Merge"], Kinds);
        _battle.Click("WeaponItem1");
        _battle.Wait();
        Assert.Contains("Great Beacon", Hud._UIBattleCombine.Texts());
        Assert.True(World.IsPause() && Hud.IsPauseBattle() && Hud._BattleLevel == 4);

        _battle.Click("MergeCard");
        Assert.Equal(new(Emri, OwnWeapon, Partner), Assert.Single(Map._WeaponCombineData).Value);
        Assert.Equal(5, Hud._BattleLevel);
        Assert.False(World.IsPause());
    }

    [Fact]
    public void Supports_at_their_top_are_left_out_and_the_others_name_the_weapons_that_they_merge_with()
    {
        Map.AddActorArsenalLV(Emri, 0, 5002, AllLevels);
        Map.AddActorArsenalLV(Emri, 0, 5003, AllLevels);
        Hud._UIBattleSelection.SetupSupportItem();
        _battle.Wait();

        Assert.Contains("Lamp Oil", Assert.Single(Cards).Texts());
        Assert.Single(Hand.Find("Partners").Children);
        Assert.Equal(2, Hand.Find("CarriedSupports").GetAllInChildren<WeaponIconItem>().Count);
    }

    [Fact]
    public void Supports_and_levels_that_come_while_cards_lie_on_the_table_each_get_their_turn()
    {
        _battle.ReachLevel(2);
        Hud._UIBattleSelection.SetupSupportItem();
        Hud._UIBattleSelection.SetupSupportItem();
        _battle.ReachLevel(3);

        foreach (var title in new[] { "Level 2", "Support", "Support", "Level 3" })
        {
            _battle.Wait();
            Assert.Equal(title, TextOf("ChoiceTitle/Title"));
            _battle.Click("WeaponItem1");
        }

        Assert.False(World.IsPause());
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void After_the_last_creature_there_is_a_choice_only_if_another_section_follows(int node, bool offered)
    {
        if (node == 2)
        {
            _battle.Win();
            _battle.ReturnToLobby();
            _battle.Enter(101, node);
        }

        World.Instance!._ReadySuccessEnd = true;
        _battle.ReachLevel(2);
        Assert.Equal(offered, World.IsPause());
    }

    [Fact]
    public void Between_the_last_fall_and_the_defeat_no_cards_come_and_no_chest()
    {
        _battle[Emri, UnitAttribute.HP] = 0;
        _battle.ReachLevel(2);
        Hud._UIBattleSelection.SetupSupportItem();
        UIBox.Open(1);
        _battle.Wait();

        Assert.False(World.IsPause() || Hud.IsChoosing || UIBox.IsQueued);
    }

    [Fact]
    public void Automatic_play_waits_five_seconds_shows_its_pick_behind_the_lock_and_takes_one_card()
    {
        _battle.Click("ToggleAuto");
        _battle.ReachLevel(2);
        _battle.StepSeconds(4);
        Assert.False(UIScreenBlock.IsLock());

        _battle.StepSeconds(0.5f);
        Hud._UIBattleSelection.RandomSelect();
        Assert.Single(Cards, card => card.IsDo);
        Assert.True(UIScreenBlock.IsLock());

        _battle.StepSeconds(1);
        Assert.Equal(2, LevelsHeld);
        Assert.False(World.IsPause() || UIScreenBlock.IsLock());
    }

    [Fact]
    public void A_card_that_goes_away_during_its_automatic_pick_gives_the_screen_back()
    {
        _battle.ReachLevel(2);
        Hud._UIBattleSelection.RandomSelect();
        Hud._UIBattleSelection.SetActive(false);
        _battle.StepSeconds(2);

        Assert.False(UIScreenBlock.IsLock());
        Assert.Equal(1, LevelsHeld);
    }

    [Fact]
    public void Automatic_play_taps_its_way_through_a_chest_in_ten_seconds()
    {
        _battle.Click("ToggleAuto");
        UIBox.Open(1);
        _battle.StepSeconds(9.7f);
        Assert.True(UIManager.IsOpen<UIBox>());

        _battle.StepUntil(() => !World.IsPause(), withinSeconds: 1.5f);
        Assert.True(LevelsHeld > 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Cards_below_a_chest_offer_nothing_that_it_has_given(bool supports)
    {
        var offered = supports ? Partner : OwnWeapon;
        var lastButOne = BattleRows.TopLevelOf(offered) - 1;
        KeepCandidates(offered);
        _battle.ReachLevel(2);
        if (supports)
        {
            Map.AddActorArsenalLV(Emri, OwnGuid, 0, AllLevels);
            Map.AddActorArsenalLV(Emri, 0, Partner, lastButOne);
            Hud._UIBattleSelection.SetupSupportItem();
            _battle.Wait();
        }
        else
        {
            Map.AddActorArsenalLV(Emri, OwnGuid, 0, lastButOne - 1);
            _battle.ReachLevel(3);
        }

        Assert.Equal(["Stronger"], Kinds);

        // The wheel has only that one weapon, and gives it its last level.
        World.SetAutoPlayC.Do(World.Instance!, 1);
        var before = LevelsHeld;
        UIBox.Open(1);
        _battle.StepUntil(() => LevelsHeld > before, withinSeconds: 11);

        Assert.True(UIManager.IsOpen<UIBox>());
        Assert.Empty(Cards);
    }

    private static void KeepCandidates(params int[] weapons) =>
        Map._BattleSelectList.RemoveAll(item => !weapons.Contains(item.WeaponID));
}
