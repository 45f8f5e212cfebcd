using static LanternDrift.Records.GlobalEnum;
using static LanternDrift.Tests.Armoury;
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests;

public sealed class KeeperListTests
{
    private static uint[] Keepers() => [.. Cells<ActorIconItem>().Select(card => card.BaseId)];

    [Fact]
    public void Owned_keepers_stay_in_front_in_both_directions_and_equal_ones_go_by_their_number()
    {
        using var game = AtList();
        Assert.Equal("5/8", Text("Count"));
        Assert.Equal([Fenlo, Emri, Pomlin, Tibba, Dindle, Ilvane, Borrum, Hallorn], Keepers());

        game.Choose("SortDirection");
        Assert.Equal([Dindle, Tibba, Pomlin, Emri, Fenlo, Hallorn, Borrum, Ilvane], Keepers());

        Filter(game, "ButtonOK", "Newest");
        Assert.Equal("Newest", Text("ButtonFilter/Text"));
        Assert.Equal([Emri, Fenlo, Pomlin, Tibba, Dindle, Hallorn, Borrum, Ilvane], Keepers());
    }

    [Fact]
    public void Each_filter_keeps_its_keepers_and_cancel_keeps_the_old_choice()
    {
        using var game = AtList(player => player.Keeper(Emri).Evolution = GlobalDefine.MaxActorEvo);
        (string[] Captions, uint[] Listed)[] cases =
        [
            (["5 stars"], [Ilvane, Hallorn]),
            (["Fire", "Frost"], [Emri, Tibba, Borrum]),
            (["Pistol", "4 stars"], [Tibba]),
            (["Can rank up"], [Fenlo]),
            (["Can evolve"], [Fenlo, Pomlin, Tibba, Dindle]),
            (["5 stars", "Can train"], []),
        ];
        foreach (var (captions, listed) in cases)
        {
            Filter(game, "ButtonOK", ["Reset", .. captions]);
            Assert.Equal(listed, Keepers());
            Assert.Equal(listed.Length == 0, Hand.Texts().Contains(UITools.GetLocalizeText("label_all_no_match")));
        }

        Filter(game, "ButtonCancel", "Reset");
        Filter(game, "ButtonOK");
        Assert.Empty(Keepers());
    }

    [Fact]
    public void A_card_follows_the_server_and_one_that_is_not_owned_is_locked_in_the_plain_frame()
    {
        using var game = AtList();
        Picture? Frame(uint keeper) => Card(keeper).SceneObject.Find("Button/Base")!.Get<Image>()!.Picture;
        Assert.Equal(1, CountShown(Card(Ilvane), "Lock"));
        Assert.Same(Frame(Borrum), Frame(Ilvane));

        var met = new ActorObj { Guid = 900, Baseid = Ilvane, Lv = 15, Skilllv = 3 };
        game.Faults.Push(new Actor_Create_SC { ErrCode = eErrCode.eErrCode_Success, ActorData = met });
        game.StepSeconds(0.3f);

        Assert.Equal([Fenlo, Ilvane, Emri], Keepers()[..3]);
        Assert.Equal(["Lv.15", "Ilvane"], Card(Ilvane).Texts());
        Assert.Equal(0, CountShown(Card(Ilvane), "Lock"));
        Assert.Equal(3, CountShown(Card(Ilvane), "Petal"));
        Assert.NotSame(Frame(Borrum), Frame(Ilvane));
    }

    [Fact]
    public void A_keeper_at_a_level_that_the_tables_lack_sorts_as_zero_and_can_be_looked_at()
    {
        using var game = AtList();
        var beyond = new ActorObj { Guid = 900, Baseid = Ilvane, Lv = 150 };
        game.Faults.Push(new Actor_Create_SC { ErrCode = eErrCode.eErrCode_Success, ActorData = beyond });
        Filter(game, "ButtonOK", "Attack");
        Assert.Equal(Ilvane, Keepers()[5]);

        TapCard(game, Ilvane);
        foreach (var button in new[] { "TabWeapon", "TabGear", "TabSkills", "TabEvolution", "TabInfo" })
            game.Choose(button);

        Assert.Equal("Ilvane", Text("Identity/Name"));
    }

    [Fact]
    public void A_teams_members_keep_their_seats_whatever_filter_and_direction_say()
    {
        using var game = new TestGame().LogIn();
        var rows = new ActorSort_Team { TeamId = 2 };
        UIActorFilter.RaritySelected = [eRarityFilter.Star3];
        rows.Remake();

        rows.Resort(isReverse: false);
        Assert.Equal([0, 1, 2, 3, 4, -1], new[] { Tibba, Dindle, Pomlin, Emri, Fenlo, Ilvane }.Select(rows.GetIndex));
        rows.Resort(isReverse: true);
        Assert.Equal([0, 1, 4, 3, 2, -1], new[] { Tibba, Dindle, Pomlin, Emri, Fenlo, Ilvane }.Select(rows.GetIndex));
        Assert.Equal(5, rows.GetCount());
    }
}
