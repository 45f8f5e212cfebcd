using static LanternDrift.Tests.Armoury;
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests;

public sealed class KeeperScreenTests
{
    private const float ToNext = -200;
    private const float ToPrevious = 200;

    private static UIActor KeeperScreen => UIManager.GetUIPanel<UIActor>()!;

    private static uint Swipe(TestGame game, float pixels)
    {
        game.Drag(Hand.Find("Keeper/Figure"), new Vector2(pixels, 0));
        game.StepSeconds(0.3f);
        return KeeperScreen.GetBaseId();
    }

    [Fact]
    public void Swiping_walks_the_filtered_list_on_the_same_page_and_stops_at_its_ends()
    {
        using var game = AtList();
        Filter(game, "ButtonOK", "Fire", "Frost");
        TapCard(game, Emri);
        game.Choose("TabWeapon");
        Assert.Equal(Emri, Swipe(game, ToPrevious));

        Assert.Equal(Tibba, Swipe(game, ToNext));
        Assert.Equal(NameOf(3005), Text("WeaponName"));

        Assert.Equal(Borrum, Swipe(game, ToNext));
        Assert.Equal("Borrum", Text("Identity/Name"));
        Assert.Equal(0, CountShown(KeeperScreen, "Carried"));
        Assert.False(CanPress("ButtonSwap") || CanPress("ButtonImprove"));

        Assert.Equal(Borrum, Swipe(game, ToNext));
        Assert.Equal(Tibba, Swipe(game, ToPrevious));
    }

    [Fact]
    public void Of_the_pictures_on_their_way_only_the_last_keepers_shows()
    {
        using var game = AtKeeper(Fenlo);
        var fenlosPicture = Hand.Find("Keeper/Figure").GetInChildren<Puppet>()!.Picture;

        KeeperScreen.ShiftActor(next: true);
        KeeperScreen.ShiftActor(next: false);
        KeeperScreen.UpdateUI();
        game.StepSeconds(0.3f);

        Assert.Same(fenlosPicture, Assert.Single(Hand.Find("Keeper/Figure").GetAllInChildren<Puppet>()).Picture);
    }

    [Fact]
    public void A_keeper_who_is_not_owned_shows_as_at_the_start_and_can_do_nothing()
    {
        using var game = AtKeeper(Ilvane);
        Assert.Equal(1, CountShown(KeeperScreen, "NotMet"));
        Assert.Equal("1/20", Text("PageInfo/Level"));
        Assert.False(CanPress("ButtonLevelUp") || CanPress("ButtonRankUp") || CanPress("ButtonDetails"));

        game.Choose("TabSkills");
        Assert.False(CanPress("ButtonTrain"));
        Assert.Equal(0, CountShown(KeeperScreen, "RedDot"));

        game.Choose("TabEvolution");
        game.Choose("Stage1");
        Assert.False(CanPress("ButtonEvolve"));

        Swipe(game, ToPrevious);
        Assert.Equal(0, CountShown(KeeperScreen, "NotMet"));
    }

    [Theory]
    [InlineData(20, 0, "ui_actor_5", "0/")]
    [InlineData(90, 5, "ui_actor_6", "MAX")]
    public void At_a_top_level_the_button_says_why_and_opens_nothing(uint level, uint rank, string tip, string experience)
    {
        using var game = AtKeeper(Fenlo, player =>
        {
            player.Keeper(Fenlo).Level = level;
            player.Keeper(Fenlo).Rank = rank;
        });
        game.Choose("ButtonLevelUp");

        Assert.StartsWith(experience, Text("PageInfo/Experience"));
        Assert.Contains(UITools.GetLocalizeText(tip), Hand.Texts());
        Assert.False(Shows<UIActorLvUp>());
    }

    [Fact]
    public void The_table_of_attributes_splits_what_the_page_adds_up()
    {
        using var game = AtKeeper(Emri);
        var attack = int.Parse(AttrLines()[1]["Attack ".Length..]);
        game.Choose("TabWeapon");
        var weaponsShare = int.Parse(AttrLines()[1]["Attack ".Length..]);
        Assert.Equal(4, AttrLines().Length);

        game.Choose("TabInfo");
        game.Choose("ButtonDetails");
        var rows = Scenes.FindAll<ActorDetailAttr>();
        Assert.Equal(25, rows.Count);
        Assert.Equal(["Attack", $"{attack - weaponsShare} (+{weaponsShare})"], rows[1].Texts());
    }

    [Fact]
    public void Gear_opens_on_the_weapon_that_was_asked_for_and_is_locked_by_rank()
    {
        using var game = new TestGame(prepare: player => player.Keeper(Fenlo).Rank = 1).EnterLobby();
        UIActor.OpenGear(Fenlo, weaponBaseId: 4005);
        game.StepSeconds(0.5f);
        Assert.Equal(NameOf(4005), Text("GearName"));
        Assert.Equal([0, 0, 0, 1], Scenes.FindAll<EquipIcon>().Select(entry => CountShown(entry, "Lock")));

        game.Choose("Gear4");
        Assert.Equal(NameOf(4006), Text("GearName"));
        Assert.Equal(Fenlo, Swipe(game, ToNext));
    }

    [Fact]
    public void Evolving_lights_the_stage_and_its_line_once_the_popup_is_confirmed()
    {
        using var game = AtKeeper(Pomlin, player => player.Hold(6103, 2));
        game.Choose("TabEvolution");
        foreach (var (stage, costs, obstacle) in new[]
        {
            ("Stage1", 0, "This light is lit already."),
            ("Stage3", 1, "Evolution 2 comes first."),
            ("Stage2", 1, null),
        })
        {
            if (CountShown(KeeperScreen, "StageView") > 0) game.Escape();
            game.Choose(stage);
            Assert.Equal((costs, obstacle is null), (CountShown(KeeperScreen, "Cost"), CanPress("ButtonEvolve")));
            Assert.Equal(obstacle, CountShown(KeeperScreen, "NotNext") > 0 ? Text("NotNext") : null);
        }

        game.Choose("ButtonEvolve");
        Assert.Equal(0, CountShown(KeeperScreen, "StageEffect"));
        Assert.Single(game.ClosePopups());

        Assert.Equal(2u, game.Server.Player.Keeper(Pomlin).Evolution);
        Assert.Equal(0, CountShown(KeeperScreen, "StageView"));
        Assert.Equal((1, 1), (CountShown(KeeperScreen, "StageEffect"), CountShown(KeeperScreen, "LineEffect")));
        Assert.NotNull(Hand.Find("Stage2/StageEffect"));
        Assert.NotNull(Hand.Find("Line1/LineEffect"));
    }

    [Fact]
    public void A_stage_stays_open_after_a_refusal_and_can_be_opened_again_after_a_change_of_page_or_keeper()
    {
        using var game = AtKeeper(Tibba);
        game.Choose("TabEvolution");
        game.Choose("Stage1");
        Refuse(game, eMsgID.eMsg_Actor_Evolution_CS);
        game.Choose("ButtonEvolve");
        game.ConfirmHint("ProcesseActorEvolution fail error:");
        Assert.True(CanPress("ButtonEvolve"));

        game.Choose("TabStory");
        game.Choose("TabEvolution");
        game.Choose("Stage1");
        Assert.True(CanPress("ButtonEvolve"));

        Swipe(game, ToNext);
        Assert.Equal(0, CountShown(KeeperScreen, "StageView"));
        Swipe(game, ToPrevious);
        game.Choose("Stage1");
        Assert.True(CanPress("ButtonEvolve"));
    }

    [Theory]
    [InlineData("Stage1")]
    [InlineData("Stage2")]
    [InlineData("Stage5")]
    public void A_double_click_on_a_light_opens_its_view_and_does_no_more(string stage)
    {
        using var game = AtKeeper(Tibba);
        game.Choose("TabEvolution");
        var light = Hand.Find<Box>(stage).ScreenRect;
        var place = light.Center with { Y = light.Min.Y + 20 };

        game.Click(place);
        game.StepSeconds(0.1f);
        game.Click(place);
        game.StepSeconds(0.5f);

        Assert.True(Hand.Find("StageView").IsActiveInHierarchy);
        Assert.IsType<UIActor>(UIManager.GetTopPanel());
        Assert.Empty(game.Sent<Actor_Evolution_CS>());
    }
}
