using static LanternDrift.Tests.Armoury;

namespace LanternDrift.Tests;

public sealed class TeamTests
{
    private static uint[] Seated() => [.. Enumerable.Range(1, 3).Select(seat => Hand.Find<UICellTeamActor>($"Member{seat}").BaseId)];

    private static void Move(TestGame game, int from, int to)
    {
        game.Drag(Hand.Find($"Member{from}"), Hand.Find($"Seat{to}"));
        game.Settle();
        game.StepSeconds(0.3f);
    }

    private static void Rename(TestGame game, string name)
    {
        Tap(game, "ButtonRename");
        game.Type(name);
        Tap(game, "UIInput/ButtonSubmit");
    }

    [Fact]
    public void The_teams_go_round_and_a_team_that_was_never_saved_is_empty()
    {
        using var game = Enter("ButtonTeam");
        Assert.Equal([101, 102, 103], Seated());
        Assert.Equal([false, false, true, true], Hand.Find("Member1/Gears").Children.Select(gear => gear.Find("Lock")!.Active));

        Tap(game, "ButtonPrevious");
        Assert.Equal("Team 10", Text("TeamName"));
        Assert.Equal(Hand.MiddleOf(Hand.Find("Dots").Children[9]), Hand.MiddleOf(Hand.Find("Dots/Mark")));
        Assert.Equal([0, 0, 0], Seated());
        Assert.False(Shows<WeaponIconItem>());

        Tap(game, "ButtonClear");
        Tap(game, "ButtonNext");
        Tap(game, "ButtonNext");
        Assert.Equal("Night watch", Text("TeamName"));
        Assert.Empty(game.Sent<Team_Set_One_CS>());

        foreach (var (asked, shown) in new[] { (0u, 1u), (11u, 10u) })
        {
            UITeamActor.Open(asked);
            Assert.Equal(shown, UIManager.GetUIPanel<UITeamActor>()!.TeamId);
        }
    }

    [Fact]
    public void A_card_dragged_to_another_seat_changes_places_and_any_other_drop_does_nothing()
    {
        using var game = Enter("ButtonTeam");
        Tap(game, "ButtonNext");
        game.Drag(Hand.Find("Member1"), new Vector2(40, 40));
        game.Drag(Hand.Find("Member1"), new Vector2(0, 420));
        game.Settle();
        Assert.Empty(game.Sent<Team_Set_One_CS>());
        Assert.IsType<UITeamActor>(UIManager.GetTopPanel());

        Move(game, from: 1, to: 3);
        Assert.Equal([0, 107, 105], Seated());
        Move(game, from: 2, to: 3);
        Assert.Equal([0, 105, 107], Seated());
        Assert.Equal([0, 105, 107], TeamSeats.Of(2));
        for (var seat = 1; seat <= 3; seat++)
            Assert.Equal(Hand.MiddleOf(Hand.Find($"Seat{seat}")), Hand.MiddleOf(Hand.Find($"Member{seat}")));
    }

    [Fact]
    public void A_refused_or_unanswered_change_leaves_the_stored_team_on_show()
    {
        using var game = Enter("ButtonTeam");
        game.Faults.Refuse(eMsgID.eMsg_Team_Set_One_CS, eErrCode.eErrCode_Param);
        Move(game, from: 1, to: 2);
        Assert.Equal([101, 102, 103], Seated());
        game.ConfirmHint("ProcesseTeamSetOneSc fail error:");

        game.Faults.Drop(eMsgID.eMsg_Team_Set_One_CS);
        Tap(game, "ButtonClear");
        Assert.Equal([0, 0, 0], Seated());
        WaitOutTheLock(game);
        Assert.Equal([101, 102, 103], Seated());
    }

    [Theory]
    [InlineData(new uint[] { 101, 102, 103, 105, 107 }, new uint[] { 105, 107, 102 })]
    [InlineData(new uint[] { 101, 103 }, new uint[] { 101, 103, 0 })]
    public void The_recommendation_goes_by_rarity_then_level_and_seats_nobody_twice(uint[] owned, uint[] recommended)
    {
        using var game = Enter("ButtonTeam", player =>
        {
            player.Actors.RemoveAll(actor => !owned.Contains(actor.BaseId));
            player.TeamOf(1)!.Seats = [103, 0, 101];
            player.Teams.RemoveAll(team => team.Id != 1);
        });

        Tap(game, "ButtonRecommend");
        Assert.Equal(recommended, Seated());
        Assert.Equal(recommended, TeamSeats.Of(1));
    }

    [Fact]
    public void A_name_is_shown_as_typed_up_to_its_limit_and_an_empty_one_brings_back_the_default()
    {
        using var game = Enter("ButtonTeam");
        Rename(game, "<b>Gulls</b> of the mist");
        Assert.Equal(Markup.Literal("<b>Gulls</b> of "), Text("TeamName"));

        game.Faults.Refuse(eMsgID.eMsg_Team_Change_Name_CS, eErrCode.eErrCode_Param);
        Rename(game, "Terns");
        game.ConfirmHint("ProcesseTeamChangeNameSc fail error:");
        Assert.DoesNotContain("Terns", Text("TeamName"));

        Rename(game, "");
        Assert.Equal("Team 1", Text("TeamName"));
    }
}
