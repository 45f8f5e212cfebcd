/*
 * Tests reward chests from opening to the levels they give. UIBox.Open queues a chest by its box
 * id; its panel spins arrows over a wheel of weapons, and each arrow raises the weapon it stops on
 * by one level. Start loads a small box table, seeds the random numbers and arms Emri, whose
 * arsenal in LogicWorld is both the source of the wheel's sectors and the place where results are
 * checked. Press moves an open panel on by one stage: spin, skip, results, close.
 */
using System.Numerics;
using static LanternDrift.Client.LogicWorld;

namespace LanternDrift.Tests;

public sealed class ChestTests
{
    private const int Emri = 101;
    private const int TopLevel = 5;
    private const int OneArrow = 1;
    private const int TwoArrows = 2;
    private const int NineArrows = 3;
    private const int NoCounts = 4;
    private const int NoRow = 5;
    private const int NeverOne = 6;

    /// <summary>
    /// The rows cover uneven lists. In row 1 the heavy second weight has no count, and in row 2 the
    /// count 7 has no weight, so neither may be drawn. Row 4 has no counts and row 5 does not
    /// exist; both fall back to three arrows. In row 6 a weight of 0 rules out 1 and leaves 4.
    /// </summary>
    private static readonly (string, string) _boxes = StoryRun.Table(
        "box",
        "{'ID': 1, 'Count': [1], 'Weights': [5, 900]}", "{'ID': 2, 'Count': [2, 7], 'Weights': [1]}",
        "{'ID': 3, 'Count': [9], 'Weights': [1]}", "{'ID': 4, 'Weights': [1]}", "{'ID': 6, 'Count': [1, 4], 'Weights': [0, 1]}");

    private static BoxReward Wheel => Scenes.Find<BoxReward>()!;

    private static BoxArrow Arrows => Scenes.Find<BoxArrow>()!;

    private static string Caption => Hand.Find<Label>("UIBox/Hint").Text;

    /// <summary>
    /// In arsenal order, which is also the order of the wheel's sectors.
    /// </summary>
    private static uint[] Levels => [.. LogicWorld.Instance._ActorArsenals[Emri].Select(held => held.Value.arsenalLV)];

    private static string[] ShownLevels =>
        [.. Scenes.FindAll<BoxResultItem2>().Select(row => row.SceneObject.Find("Level/NewLevel")!.Get<Label>()!.Text)];

    [Fact]
    public void Two_arrows_on_one_weapon_raise_it_twice_and_the_next_chest_starts_from_there()
    {
        // The second weapon is already at the top, so it gets no sector and the wheel has just
        // one.
        using var game = Start(2, TopLevel);
        UIBox.Open(TwoArrows);
        UIBox.Open(OneArrow);
        UIBox.Open(OneArrow);
        game.AwaitMove();
        Assert.Equal((1, "Spin"), (Wheel.RewardCount, Caption));

        Press(game);
        game.StepSeconds(4.8f);
        // The level is still 2 shortly before the arrows stop; it is credited when the spin ends,
        // not when it begins.
        Assert.Equal(("Skip", 2u), (Caption, Levels[0]));
        game.StepSeconds(0.3f);
        Assert.Equal(("Next", 4u), (Caption, Levels[0]));
        Press(game);
        // One row for each arrow: the first lifts the weapon from 2 to 3, the second from 3 to 4.
        Assert.Equal(["3", "4"], ShownLevels);
        Press(game);
        game.AwaitMove();

        Assert.Equal(4u, Wheel.GetRewardParamAt(0).ArsenalLv);
        // Without a wait, the four presses spin, skip, show the results and close. The second
        // chest takes the weapon from 4 to 5.
        for (var press = 0; press < 4; press++)
            Press(game);

        game.AwaitMove();

        // Nothing is left for the third.
        Assert.Equal([TopLevel, TopLevel], Levels);
        Assert.Null(UIBox.Instance);
    }

    [Theory]
    [InlineData(OneArrow, 1)]
    [InlineData(NeverOne, 4)]
    [InlineData(NoCounts, 3)]
    [InlineData(NoRow, 3)]
    [InlineData(NineArrows, 9)]
    public void A_chest_draws_its_arrows_and_gives_a_level_for_each_on_at_most_twelve_sectors(int box, int arrows)
    {
        using var game = Start([.. Enumerable.Repeat(1, 15)]);
        UIBox.Open(box);
        game.AwaitMove();
        Assert.Equal((arrows, 12), (Arrows.GetHitAngle().Count, Wheel.RewardCount));

        // Spin, skip and results, stopping short of the press that would close the panel, so that
        // its rows can be counted.
        for (var press = 0; press < 3; press++)
            Press(game);

        // Fifteen weapons begin at level 1, so the sum starts at 15 and grows by one for each
        // arrow.
        Assert.Equal(15 + arrows, Levels.Sum(level => level));
        Assert.Equal(arrows, ShownLevels.Length);
        // More than eight results are put into a scroll view.
        Assert.Equal(arrows > 8, Scenes.Find<BoxResultItem2>()!.SceneObject.GetInParents<ScrollView>() is not null);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    [InlineData(12)]
    public void Every_arrow_stops_on_the_sector_that_was_drawn_for_it_with_or_without_a_skip(int sectors)
    {
        using var game = Start([.. Enumerable.Repeat(1, sectors)]);
        UIBox.Open(NineArrows);
        game.AwaitMove();

        HashSet<int> seen = [];
        for (var spin = 0; spin < 40; spin++)
        {
            var stops = Wheel.Play(9)!;
            Arrows.Play(stops);
            if (spin % 2 == 0) UIBox.Instance!.OnSkip();
            // Even spins are skipped and get one short frame; odd ones run their full course, 26 *
            // 0.2 = 5.2 seconds. Both must end on the stops that were drawn.
            game.Step(spin % 2 == 0 ? 1 : 26, seconds: 0.2f);

            Assert.False(Wheel.IsPlaying || Arrows.IsPlaying);
            // Turns each arrow's final angle back into a sector, so the picture is checked against
            // the draw, in the order of the arrows.
            Assert.Equal(stops.Select(stop => stop.Index), Arrows.GetHitAngle().Select(Wheel.GetHitIndex));
            seen.UnionWith(stops.Select(stop => stop.Index));
        }

        // 40 spins of nine arrows make 360 draws, enough to reach each of up to twelve sectors.
        Assert.Equal(sectors, seen.Count);
    }

    [Fact]
    public void The_icon_that_an_arrow_points_at_on_the_screen_is_the_lit_one_and_the_prize()
    {
        using var game = Start(1, 1, 1, 1, 1);
        UIBox.Open(OneArrow);
        game.AwaitMove();
        Press(game);
        Press(game);

        // A point 300 units along the arrow's own up axis, taken to world space, where the icons'
        // positions can be compared with it.
        var tip = Scenes.Find<BoxArrowItem>()!.SceneObject.ToWorld(new Vector3(0, 300, 0));
        var sectors = Scenes.FindAll<BoxRewardPiece>().ToList();
        var nearest = sectors.MinBy(sector => Vector3.Distance(tip, sector.SceneObject.Find("Icon")!.Position))!;
        Assert.Same(nearest, Assert.Single(sectors, sector => sector.IsLit));
        // Relies on sectors and weapons having the same order, so one index serves both.
        Assert.Equal(2u, Levels[sectors.IndexOf(nearest)]);
        Assert.True(Vector3.Distance(Vector3.UnitY, nearest.SceneObject.Find("Icon")!.Up) < 0.01f);
    }

    [Fact]
    public void A_chest_stops_the_battle_and_none_that_waits_follows_the_player_out_of_it()
    {
        using var game = new StagedBattle();
        UIBox.Open(1);
        game.Wait();
        Assert.True(World.IsPause());
        for (var press = 0; press < 4; press++)
            Press(game);

        game.Wait();
        Assert.False(World.IsPause());

        // One chest shows and two wait behind it. Leaving has to drop the waiting ones, or they
        // would open in the lobby or in the next battle.
        for (var chest = 0; chest < 3; chest++)
            UIBox.Open(1);

        game.Wait();
        Assert.NotNull(UIBox.Instance);
        game.ReturnToLobby();
        game.Wait();
        Assert.False(UIManager.IsOpen<UIBox>() || UIManager.IsOpening<UIBox>());

        game.Enter(101, 1);
        Assert.Null(UIBox.Instance);
        UIBox.Open(1);
        game.Wait();
        Assert.NotNull(UIBox.Instance);
    }

    [Fact]
    public void A_panel_that_fails_to_load_blocks_no_later_chest()
    {
        // The panel's template is replaced by an object without a UIBox. The second chest is
        // already waiting when the first fails, so a failure must hand on to the next one; three
        // openings leave three messages.
        using var game = StoryRun.With((UIBox.Address, "<object/>"));
        Arm(1);
        UIBox.Open(1);
        UIBox.Open(1);
        game.AwaitMove();
        UIBox.Open(1);
        game.AwaitMove();

        Assert.Equal(3, game.LogLines.Count(line => line.Text.Contains("found no UIBox", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Only a plain number with a decimal point is taken. A comma, a negative value and one too
    /// large for a float all end as 0.
    /// </summary>
    [Theory]
    [InlineData("2.5", 2.5f)]
    [InlineData("2,5", 0)]
    [InlineData("-3", 0)]
    [InlineData("1e99", 0)]
    public void The_test_controls_bear_any_use_and_forfeit_the_chest(string typed, float weight)
    {
        using var game = Start(1);
        UIBox.Open(OneArrow);
        game.AwaitMove();
        Assert.DoesNotContain("Test", Hand.Texts());
        UIBox.Instance!.SceneObject.Find("ButtonCheatOpen")!.Active = true;

        // The wheel begins with one reward and is asked to lose two before one is added, so the
        // second removal meets an empty wheel and must not count below zero. One arrow is left
        // although one was deleted.
        ClickAll("ButtonCheatOpen", "ButtonArrowDel", "ButtonRewardDel", "ButtonRewardDel", "HitWeight");
        game.Type(typed);
        ClickAll("ButtonRewardAdd", "ButtonPlay", "ButtonSkip", "ButtonCheatClose");

        Assert.Equal((1, 1, weight), (Arrows.BoxArrowCount, Wheel.RewardCount, Wheel.GetRewardParamAt(0).HitWeight));
        // The spin ends as usual, but the weapon stays at level 1: using the test controls costs
        // the chest its reward.
        Assert.Equal(("Next", 1u), (Caption, Levels[0]));

        void ClickAll(params string[] controls) => Array.ForEach(controls, control => game.Click(control));
    }

    /// <summary>Where automatic play clicks.</summary>
    private static void Press(TestGame game)
    {
        game.Click(Screen.Size * new Vector2(0.5f, 0.25f));
        game.Step();
    }

    private static StoryRun Start(params int[] levels)
    {
        var game = StoryRun.With(_boxes);
        // A fixed seed makes the draws the same in every run.
        Chance.Seed(1);
        Arm(levels);
        return game;
    }

    /// <summary>Gives Emri a different weapon at each of these levels.</summary>
    internal static void Arm(params int[] levels)
    {
        // Only weapons whose highest level is 5 qualify, so TopLevel holds for each of them. Zip
        // pairs them with the levels and stops at the shorter list, and the result replaces Emri's
        // whole arsenal.
        var weapons = GameDataManager.GetTableIntIDs<CDatasetWeaponData>()!
            .Where(id => LogicWeapon.GetMaxArsenalLv((uint)id, 1) == TopLevel);
        LogicWorld.Instance._ActorArsenals[Emri] = [.. weapons.Zip(levels, Held)];

        static ClassStruct<LogicWorld.ArsenalWeaponData> Held(int id, int level)
        {
            var weapon = new LogicWorld.ArsenalWeaponData();
            weapon.SetKind(id);
            return new() { Value = weapon with { arsenalLV = (uint)level } };
        }
    }
}
