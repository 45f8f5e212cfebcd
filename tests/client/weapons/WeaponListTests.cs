/*
 * Covers the weapon screen: the order and filters of its list, the boxes beside it, the lock
 * switch, and evolution with its list of twins. The tests reach the screen from the lobby, press
 * cells by guid through Armoury, and check the rings and texts against the stored weapons and the
 * sent requests. Listed and Ringed see just the cells in sight of the topmost list, so their
 * meaning changes with the panel that is open, and an empty Ringed can mean that the chosen weapon
 * is hidden or scrolled away. Saved players are changed before the game starts.
 */
using LanternDrift.Server;
using static LanternDrift.Tests.Armoury;

namespace LanternDrift.Tests;

public sealed class WeaponListTests
{
    /// <summary>
    /// Lies above the guids 11 to 22 of the first state, so that added weapons can't clash with
    /// them.
    /// </summary>
    private const ulong FirstTwin = 300;

    /// <summary>
    /// Adds weapons with the same base as 11 and 16, with guids that run on from FirstTwin. Time
    /// rises with the guid, so no two of them are equally old.
    /// </summary>
    private static void AddTwins(SavedPlayer player, int count)
    {
        for (var i = 0; i < count; i++)
            player.Weapons.Add(new SavedWeapon { Guid = FirstTwin + (ulong)i, BaseId = 3001, Time = i + 1 });
    }

    [Fact]
    public void Worn_weapons_stay_in_front_through_both_directions_and_any_filter()
    {
        using var game = Enter("ButtonWeapons");
        Assert.Equal([12, 11, 13, 14, 15, 18, 16, 22, 19, 17, 21, 20], Listed());
        Assert.Equal([12], Ringed());

        // The direction turns round the five worn weapons and the seven spares each for
        // themselves: 12 goes from first to fifth, and 18 from sixth to last.
        game.Choose("SortDirection");
        Assert.Equal([15, 14, 13, 11, 12, 20, 21, 17, 19, 22, 16, 18], Listed());

        game.Choose("SortDirection");
        // 17 is chosen and then filtered away. It loses its ring with its cell, but the card goes
        // on showing it.
        TapWeapon(game, 17);
        Filter(game, "ButtonOK", "Blade", "4 stars", "5 stars");
        Assert.Equal([12, 11, 13, 14, 15, 22, 19], Listed());
        Assert.Empty(Ringed());
        Assert.Equal(NameOf(3004), Text("WeaponCard/Name"));

        // A cancelled filter must leave no trace: Pistol plays no part in the next list.
        Filter(game, "ButtonCancel", "Pistol");
        Filter(game, "ButtonOK", "Attack");
        Assert.Equal("Attack", Text("ButtonFilter/Text"));
        // Skips the five worn weapons. Attack is an order and not a filter, so the same two spares
        // remain but change places.
        Assert.Equal([19, 22], Listed()[5..]);
        // Blade was confirmed on this screen, and the type filters of UIWeaponFilterRecycle must
        // not pick it up.
        Assert.Empty(UIWeaponFilterRecycle.WeaponTypeFilters);

        // Reset takes effect with OK, and brings back the order from the start as well as all
        // twelve weapons.
        game.Choose("ButtonFilter");
        game.Choose("ButtonReset");
        game.Choose("ButtonOK");
        Assert.Equal([12, 11, 13, 14, 15, 18, 16, 22, 19, 17, 21, 20], Listed());
    }

    [Fact]
    public void The_boxes_follow_the_choice_which_a_second_press_does_not_take_back()
    {
        // Level 200 has no row in the data, which the step with weapon 18 below relies on.
        using var game = Enter("ButtonWeapons", player => player.WeaponOf(18)!.Level = 200);
        TapWeapon(game, 11);
        TapWeapon(game, 11);
        Assert.Equal([11], Ringed());
        Assert.Equal(NameOf(3001), Text("WeaponCard/Name"));
        Assert.Equal("10/40", Text("Status/Level/Value"));

        // The weapon holds 200 experience at level 10, and the bar shows that as a share of what
        // the next level needs.
        var need = CalculateWeapon.GetNeedExp(3001, 10);
        Assert.Equal($"200/{need}", Text("Experience"));
        Assert.Equal(200f / need, Hand.Find<Slider>("Status/Bar").Value, tolerance: 0.001);

        // A level without a row leaves the values as they were.
        TapWeapon(game, 18);
        Assert.Equal(NameOf(3008), Text("WeaponCard/Name"));
        Assert.Equal("10/40", Text("Status/Level/Value"));

        // The stored level is changed without a message to the screen, so 11 is chosen in between
        // to make 18 a new choice that redraws the boxes. At the top level a text replaces the
        // numbers and the bar is full.
        Stored(18)!.Lv = LogicWeapon.GetMaxLv(3008);
        TapWeapon(game, 11);
        TapWeapon(game, 18);
        Assert.Equal(UITools.GetLocalizeText("ui_general_17"), Text("Experience"));
        Assert.Equal(1, Hand.Find<Slider>("Status/Bar").Value);

        game.Choose("ButtonArsenal");
        var lines = Scenes.FindAll<WeaponArsenalAttr>();
        // Every other line has a band, starting with the first, and the five lines end with level
        // 5.
        Assert.Equal([true, false, true, false, true], lines.Select(line => line.SceneObject.Find("Band")!.Active));
        Assert.Equal("Lv.5", TextsIn(lines[^1].SceneObject)[0]);
    }

    [Fact]
    public void The_growth_buttons_open_their_panels_and_the_list_follows_the_result()
    {
        using var game = Enter("ButtonWeapons");
        game.Choose("ButtonRankUp");
        Assert.IsType<UIWeaponRankUp>(UIManager.GetTopPanel());
        game.PressKeys(Key.Escape);

        TapWeapon(game, 20);
        game.Choose("ButtonLevelUp");
        var panel = Assert.IsType<UIWeaponLvUp>(UIManager.GetTopPanel());
        Assert.Contains($"0/{CalculateWeapon.GetNeedExp(3010, 1)}", panel.Texts());
        game.PressKeys(Key.Escape);

        // Sent past the panel, which is closed by now. The raised weapon moves from the end of the
        // list to index 5, the first place behind the worn ones, and stays chosen.
        LogicWeapon.Instance.SendUpgrade(20, new() { [2012] = 5 });
        Assert.Single(game.ClosePopups());
        Assert.Equal(20UL, Listed()[5]);
        Assert.Equal([20], Ringed());
        Assert.Equal($"{Stored(20)!.Lv}/40", Text("Status/Level/Value"));
    }

    [Fact]
    public void A_long_list_opens_at_the_preselected_weapon_and_scrolls_by_wheel_and_drag()
    {
        // Enter would open the list by the lobby's button, without a preselection, so the lobby is
        // entered by hand here.
        using var game = new TestGame(prepare: player => AddTwins(player, 200)).EnterLobby();
        UIWeaponList.Open(FirstTwin + 100);
        game.StepSeconds(0.5f);
        // Only cells in sight are read, so this ring also proves that the list has scrolled to
        // weapon 400.
        Assert.Equal([FirstTwin + 100], Ringed());

        game.Scroll(TopList().SceneObject, notches: 12);
        // The choice still stands; its cell has just left the view.
        Assert.Empty(Ringed());

        var offset = TopList().Offset.Y;
        game.Drag(TopList().SceneObject, new Vector2(0, 300));
        Assert.True(TopList().Offset.Y > offset + 200);
        Assert.Empty(Ringed());

        // Coming back from evolution must bring the chosen weapon into view again, wherever the
        // lists were scrolled to.
        game.Choose("ButtonEvolve");
        TopList().ScrollTo(0);
        game.Choose("ButtonLeave");
        Assert.Equal([FirstTwin + 100], Ringed());
    }

    [Fact]
    public void Without_a_weapon_the_cold_lantern_stands_alone()
    {
        using var game = Enter("ButtonWeapons", player =>
        {
            player.Weapons.Clear();
            // The actors let go of their weapons too, or they would name guids that no longer
            // exist.
            player.Actors.ForEach(actor => actor.WeaponGuid = 0);
        });

        Assert.Contains(UITools.GetLocalizeText("label_weapon_none_to_pick"), TextsIn(Hand.Find("UIWeapon")));
        Assert.False(Shows<WeaponBox>());
    }

    [Fact]
    public void The_switch_never_shows_a_lock_that_the_server_has_not_confirmed()
    {
        using var game = Enter("ButtonWeapons");
        // 16 is a spare that isn't locked, so a switch that is on can only come from the presses
        // below.
        TapWeapon(game, 16);
        var toggle = Hand.Find<Toggle>("KeepSafe");

        Refuse(game, eMsgID.eMsg_Weapon_Lock_CS);
        game.Choose("KeepSafe");
        game.ConfirmHint("ProcesseWeaponLock fail error:");
        Assert.False(toggle.IsOn);

        // The request vanishes without an error, so the switch has to be off again once the lock
        // has given up.
        game.Faults.Drop(eMsgID.eMsg_Weapon_Lock_CS);
        game.Choose("KeepSafe");
        WaitOutTheLock(game);
        Assert.False(toggle.IsOn);

        game.Choose("KeepSafe");
        Assert.True(toggle.IsOn);
        Assert.True(Stored(16)!.Locked);
        Assert.True(Cell(16).SceneObject.Find("Lock")!.Active);

        // Redrawing the switch for other weapons asks for nothing.
        TapWeapon(game, 17);
        TapWeapon(game, 19);
        // One request for each press: the refused, the dropped and the accepted one. 19 is locked,
        // so choosing it turns the switch on without a press, and that must not send a fourth.
        Assert.Equal(3, game.Sent<Weapon_Lock_CS>().Count);
    }

    [Fact]
    public void A_lock_that_cannot_be_saved_is_explained_once()
    {
        using var game = Enter("ButtonWeapons");
        game.ExpectError("Proto error");
        game.Faults.Refuse(eMsgID.eMsg_Weapon_Lock_CS, eErrCode.eErrCode_ObjOptAndSave);
        game.Choose("KeepSafe");

        // This error has its own text, and Single makes sure that no general hint comes up beside
        // it.
        var hint = Assert.Single(Scenes.FindAll<UIHint>());
        Assert.Contains(UITools.GetLocalizeText("label_all_save_trouble"), string.Concat(TextsIn(hint.SceneObject)));
    }

    [Fact]
    public void The_first_evolution_tells_what_it_brings()
    {
        using var game = Enter("ButtonWeapons", player => AddTwins(player, 1));
        TapWeapon(game, FirstTwin);
        game.Choose("ButtonEvolve");

        Assert.Equal("Evolution 0", Text("Step/Now"));
        Assert.Contains("rise by 4%", Text("Step/FirstGain"));
    }

    [Fact]
    public void A_weapon_evolves_to_its_top_with_spare_twins_only()
    {
        const ulong locked = FirstTwin;
        const ulong worn = 11;
        const ulong target = 16;
        using var game = Enter("ButtonWeapons", player =>
        {
            AddTwins(player, 3);
            player.WeaponOf(locked)!.Locked = true;
            player.WeaponOf(target)!.Evolution = 1;
        });
        TapWeapon(game, target);
        game.Choose("ButtonEvolve");
        // The target itself is missing from its list of twins. The worn and the locked one are
        // shown, though neither can be used.
        Assert.Equal([worn, 302, 301, locked], Listed());
        Assert.DoesNotContain("In use", TextsIn(TopList().SceneObject));
        Assert.Equal(["Evolution 1", "2"], [Text("Step/Now"), Text("Step/Next")]);
        Assert.NotEmpty(Text("Step/Gain"));

        // The worn and the locked twin don't take the press, and the second press on 301 takes
        // back the first. Nothing is chosen in the end, so the button sends nothing.
        foreach (var guid in new ulong[] { worn, locked, 301, 301 })
            TapWeapon(game, guid);

        game.Choose("ButtonEvolve");
        Assert.Empty(game.Sent<Weapon_Evolution_CS>());

        // Each round uses up one twin, from evolution 1 over 2 to 3. The button is shut again at
        // the start of the second round, so a used twin doesn't stay chosen.
        foreach (var twin in new ulong[] { 301, 302 })
        {
            Assert.False(Hand.Find<Button>("ButtonEvolve").Interactable);
            TapWeapon(game, twin);
            Assert.Equal(twin, Hand.Find<WeaponIconItem>("Twin/WeaponCell").Guid);
            game.Choose("ButtonEvolve");
            Assert.Single(game.ClosePopups());
            Assert.Null(Stored(twin));
        }

        Assert.Equal("Evolution 3", Text("Step/Now"));
        Assert.Equal(UITools.GetLocalizeText("ui_weapon_14"), Text("Hint/Text"));
        // At the top the list is empty, even though 11 and the locked twin still exist.
        Assert.Empty(Listed());

        game.Choose("ButtonLeave");
        Assert.Equal([target], Ringed());
        // 18 can't evolve here either, but for another reason than being at its top, and the hint
        // says so.
        TapWeapon(game, 18);
        game.Choose("ButtonEvolve");
        Assert.Equal(UITools.GetLocalizeText("ui_weapon_13"), Text("Hint/Text"));

        // The back key goes one step at a time.
        game.PressKeys(Key.Escape);
        Assert.True(Shows<WeaponContent_Status>());
    }

    /// <summary>
    /// The first case has grown by evolution only and the second by level only: either is enough
    /// for the question.
    /// </summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(40, 0)]
    public void A_twin_that_has_grown_itself_is_used_up_only_after_a_yes(uint level, uint evolution)
    {
        using var game = Enter("ButtonWeapons", player =>
        {
            AddTwins(player, 1);
            player.WeaponOf(FirstTwin)!.Level = level;
            player.WeaponOf(FirstTwin)!.Evolution = evolution;
        });
        TapWeapon(game, 16);
        game.Choose("ButtonEvolve");
        TapWeapon(game, FirstTwin);
        Assert.Equal($"Evolution {evolution}", Text("Twin/About"));

        game.Choose("ButtonEvolve");
        // Closing the question by the back key counts as a no.
        game.Escape();
        Assert.Empty(game.Sent<Weapon_Evolution_CS>());

        game.Choose("ButtonEvolve", "UIConfirm/ButtonSubmit");
        Assert.Null(Stored(FirstTwin));
    }

    [Fact]
    public void A_cell_in_battle_shows_the_arsenal_row_and_no_stars_without_one()
    {
        using var game = Enter("ButtonWeapons");
        var cell = Cell(19);
        var picture = cell.SceneObject.Find("Picture")!.Get<Image>()!;
        var stars = cell.SceneObject.Find("Stars")!;
        var firstLevel = GameDataManager.GetData<CDatasetWeaponData>(4001)!.Value.Arsenal;
        // Arsenal names the row of level 1 and the later levels follow it, so level 2 is one row
        // on.
        var arsenal = GameDataManager.GetData<CDatasetArsenalData>(firstLevel + 1);

        cell.SetDataArsenal(guid: 0, baseId: 4001, arsenalLv: 2);
        game.StepSeconds(0.2f);
        var shown = picture.Picture;
        Assert.Same(Assets.Get<Picture>(arsenal!.Value.Icon), shown);
        Assert.Equal(arsenal.Value.Rarity, stars.GetAllInChildren<Image>().Count);
        Assert.False(cell.SceneObject.Find("Lock")!.Active);

        // Level 40 has no row: the picture of level 2 stays, and the stars are hidden instead of
        // showing an old rarity.
        cell.SetDataArsenal(guid: 0, baseId: 4001, arsenalLv: 40);
        game.StepSeconds(0.2f);
        Assert.Same(shown, picture.Picture);
        Assert.False(stars.Active);
    }
}
