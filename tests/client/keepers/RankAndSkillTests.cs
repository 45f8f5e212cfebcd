using static LanternDrift.Tests.Armoury;
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests;

public sealed class RankAndSkillTests
{
    private const int Rope = 2101;
    private const int EmrisSkillItem = 2111;

    [Theory]
    [InlineData(19, 3, 1000, 19)]
    [InlineData(20, 2, 1000, 2)]
    [InlineData(20, 3, 999, 999)]
    [InlineData(20, 3, 1000, null)]
    public void A_rank_wants_level_items_and_gold_and_what_falls_short_is_red(uint level, int rope, int gold, int? red)
    {
        using var game = AtKeeper(Fenlo, player =>
        {
            player.Keeper(Fenlo).Level = level;
            player.Hold(Rope, rope);
            player.Attributes[GoldId] = gold;
        });
        game.Choose("ButtonRankUp");

        var shortOnes = Hand.Texts().Where(text => text.Contains(GlobalDefine.ColorRed, StringComparison.Ordinal));
        Assert.Equal(red is null ? [] : [Red(red)], shortOnes.Select(text => text[..text.LastIndexOf('/')]));
        Assert.Equal(red is null, CanPress("ButtonOK"));
    }

    [Fact]
    public void All_ranks_can_be_browsed_but_only_the_next_one_is_on_offer()
    {
        using var game = AtKeeper(Fenlo);
        var panel = OpenRanks(game);
        Assert.Equal(0, CountShown(panel, "ButtonEarlier"));
        var firstStep = AttrLines()[0].Split(' ');

        game.Choose("ButtonLater");
        Assert.False(CanPress("ButtonOK"));
        Assert.EndsWith("/3000", Text("Gold/Cost"));
        Assert.Equal($"Health {firstStep[1]} {int.Parse(firstStep[1]) + 300}", AttrLines()[0]);

        for (var rank = 2; rank <= 5; rank++)
            game.Click("ButtonLater");

        Assert.Equal((0, 0), (CountShown(panel, "ButtonLater"), CountShown(panel, "Needs")));
        Assert.Equal(["90"], TextsIn(Hand.Find("OldCap")));

        for (var rank = 5; rank > 0; rank--)
            game.Click("ButtonEarlier");

        game.Choose("ButtonOK");
        game.ClosePopups();
        Assert.Equal("60", Text("NewCap"));

        game.Choose("ButtonEarlier");
        Assert.Equal("Level 20 reached", Text("Reached"));
        Assert.Equal($"Health {firstStep[2]}", AttrLines()[0]);
        Assert.False(CanPress("ButtonOK"));
    }

    [Fact]
    public void A_skill_rises_while_items_and_rank_allow_and_its_dot_goes_with_them()
    {
        using var game = AtKeeper(Emri, player => player.Hold(EmrisSkillItem, 2));
        var gold = game.Server.Player.Attributes[GoldId];
        game.Choose("TabSkills");
        game.Choose("Passive");
        game.Choose("ButtonTrain");
        Assert.EndsWith("/500", Text("Gold/Cost"));

        Refuse(game, eMsgID.eMsg_Actor_SkillUp_CS);
        game.Choose("ButtonOK");
        game.ConfirmHint("ProcesseActorSkillUp fail error:");
        game.StepSeconds(0.3f);
        game.Choose("ButtonOK");
        game.ClosePopups();

        var trained = game.Server.Player.Keeper(Emri);
        Assert.Equal((1u, 2u), (trained.UltimateSkill, trained.PassiveSkill));
        Assert.Equal(gold - 500, game.Server.Player.Attributes[GoldId]);
        Assert.Equal($"{Red(1)}/2", Text("OwnAndNeed"));
        Assert.False(CanPress("ButtonOK"));

        game.Escape();
        Assert.Equal([1, 0], Scenes.FindAll<SkillIcon>().Select(slot => CountShown(slot, "RedDot")));
    }

    [Fact]
    public void A_step_whose_costs_are_missing_is_not_for_free() => Assert.False(CostRow.AreHeld([]));

    [Theory]
    [InlineData(499, false)]
    [InlineData(500, true)]
    public void A_skill_wants_the_last_piece_of_its_gold(int gold, bool canTrain)
    {
        using var game = AtKeeper(Emri, player =>
        {
            player.Hold(EmrisSkillItem, 99);
            player.Attributes[GoldId] = gold;
        });
        game.Choose("TabSkills", "ButtonTrain");
        Assert.Equal(canTrain, CanPress("ButtonOK"));
    }

    [Fact]
    public void A_double_click_opens_the_panel_and_pays_nothing()
    {
        using var game = AtKeeper(Emri, player => player.Hold(EmrisSkillItem, 99));
        game.Choose("TabSkills");
        var place = Hand.MiddleOf(Hand.Find("ButtonTrain"));

        game.Click(place);
        game.StepSeconds(0.15f);
        game.Click(place);
        game.Settle();

        Assert.True(CanPress("ButtonOK"));
        Assert.Empty(game.Sent<Actor_SkillUp_CS>());
    }

    [Theory]
    [InlineData(0, GlobalDefine.ColorRed)]
    [InlineData(1, GlobalDefine.ColorYellow)]
    public void A_skill_that_comes_to_need_a_rank_says_so_in_red_until_it_is_reached(uint rank, string color)
    {
        using var game = AtKeeper(Emri, player =>
        {
            player.Keeper(Emri).UltimateSkill = 2;
            player.Keeper(Emri).Rank = rank;
            player.Hold(EmrisSkillItem, 99);
        });
        game.Choose("TabSkills", "ButtonTrain");
        game.Choose("ButtonOK");
        game.ClosePopups();

        Assert.Equal("Needs rank 1", Text("NeedRank"));
        Assert.Equal(UITools.ColorOf(color), Hand.Find<Label>("NeedRank").Color);
        Assert.Equal((rank > 0, rank > 0), (CanPress("ButtonOK"), CanPress("ButtonTrain")));
        if (rank == 0) Assert.Equal("Needs rank 1", Text("Obstacle"));
    }

    private static UIActorRankUp OpenRanks(TestGame game)
    {
        game.Choose("ButtonRankUp");
        return UIManager.GetUIPanel<UIActorRankUp>()!;
    }
}
