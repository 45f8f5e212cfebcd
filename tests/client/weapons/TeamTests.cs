/*
 * Plays the team screen as a player would, by drags, presses and typing, and compares what it then
 * shows with the stored teams and the requests sent. The tests enter through the lobby's team
 * button, which opens team 1 with 101, 102 and 103 seated. Seated reads the three cards and Ticks
 * the picker, while Move, Pick and Rename are the gestures that the tests share. Refused and
 * dropped requests are set up before the gesture that sends them.
 */
using static LanternDrift.Tests.Armoury;

namespace LanternDrift.Tests;

public sealed class TeamTests
{
    /// <summary>
    /// Read in seat order, with 0 for an empty seat, so that a result can be compared directly with
    /// TeamSeats.Of.
    /// </summary>
    private static uint[] Seated() =>
        [.. Enumerable.Range(1, 3).Select(seat => Hand.Find<UICellTeamActor>($"Member{seat}").BaseId)];

    /// <summary>
    /// Seats count from 1. The waits come after the drop, so that Seated reads the result and not a
    /// card on its way.
    /// </summary>
    private static void Move(TestGame game, int from, int to)
    {
        game.Drag(Hand.Find($"Member{from}"), Hand.Find($"Seat{to}"));
        game.Settle();
        game.StepSeconds(0.3f);
    }

    /// <summary>
    /// Looks only among the cells in sight, and Single throws if the actor is filtered away.
    /// </summary>
    private static void Pick(TestGame game, uint actorId) =>
        game.Choose(Cells<UICellTeamActorList>().Single(cell => cell.BaseId == actorId).SceneObject);

    /// <summary>Each card of the picker as its actor and the number on its pill.</summary>
    private static string[] Ticks() =>
    [
        .. from cell in Cells<UICellTeamActorList>()
           let pill = cell.SceneObject.Find("Seat")!
           select $"{cell.BaseId}:{(pill.Active ? TextsIn(pill)[0] : "")}",
    ];

    private static void Rename(TestGame game, string name)
    {
        game.Choose("ButtonRename");
        game.Type(name);
        game.Choose("UIInput/ButtonSubmit");
    }

    [Fact]
    public void The_teams_go_round_and_a_team_that_was_never_saved_is_empty()
    {
        using var game = Enter("ButtonTeam");
        Assert.Equal([101, 102, 103], Seated());
        Assert.Equal([false, false, true, true], Hand.Find("Member1/Gears").Children.Select(gear => gear.Find("Lock")!.Active));

        // The ten teams form a ring: one step back from team 1 is team 10, whose dot has the index
        // 9.
        game.Choose("ButtonPrevious");
        Assert.Equal("Team 10", Text("TeamName"));
        Assert.Equal(Hand.MiddleOf(Hand.Find("Dots").Children[9]), Hand.MiddleOf(Hand.Find("Dots/Mark")));
        Assert.Equal([0, 0, 0], Seated());
        Assert.False(Shows<WeaponIconItem>());

        // Clearing a team that is already empty must send nothing. The two steps onwards then go
        // from 10 over 1 to 2.
        game.Choose("ButtonClear");
        game.Choose("ButtonNext");
        game.Choose("ButtonNext");
        Assert.Equal("Night watch", Text("TeamName"));
        Assert.Empty(game.Sent<Team_Set_One_CS>());

        // A number outside 1 to 10 opens the nearest team there is.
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
        game.Choose("ButtonNext");
        game.Drag(Hand.Find("Member1"), new Vector2(40, 40));
        game.Drag(Hand.Find("Member1"), new Vector2(0, 420));
        game.Settle();
        Assert.Empty(game.Sent<Team_Set_One_CS>());
        // A press on a card opens the picker, so the team screen still being on top shows that a
        // failed drag doesn't count as a press.
        Assert.IsType<UITeamActor>(UIManager.GetTopPanel());

        // Team 2 starts as 105, 107, 0. Changing seats 1 and 3 gives 0, 107, 105, so an empty seat
        // takes part like a full one.
        Move(game, from: 1, to: 3);
        Assert.Equal([0, 107, 105], Seated());
        Move(game, from: 2, to: 3);
        Assert.Equal([0, 105, 107], Seated());
        Assert.Equal([0, 105, 107], TeamSeats.Of(2));
        // Member cards belong to their seats: after a change they stand where they stood and only
        // the actors on them differ.
        for (var seat = 1; seat <= 3; seat++)
            Assert.Equal(Hand.MiddleOf(Hand.Find($"Seat{seat}")), Hand.MiddleOf(Hand.Find($"Member{seat}")));
    }

    [Fact]
    public void A_refused_or_unanswered_change_leaves_the_stored_team_on_show()
    {
        using var game = Enter("ButtonTeam");
        Refuse(game, eMsgID.eMsg_Team_Set_One_CS);
        Move(game, from: 1, to: 2);
        Assert.Equal([101, 102, 103], Seated());
        game.ConfirmHint("ProcesseTeamSetOneSc fail error:");

        // Without an answer the cleared seats show at first, and the stored team returns once the
        // lock has given up.
        game.Faults.Drop(eMsgID.eMsg_Team_Set_One_CS);
        game.Choose("ButtonClear");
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
            // The team starts with a gap between two actors, so the recommendation has to replace
            // the seats and not just fill the gap: with only 101 and 103 owned, 103, 0, 101
            // becomes 101, 103, 0.
            player.TeamOf(1)!.Seats = [103, 0, 101];
            player.Teams.RemoveAll(team => team.Id != 1);
        });

        game.Choose("ButtonRecommend");
        Assert.Equal(recommended, Seated());
        Assert.Equal(recommended, TeamSeats.Of(1));
    }

    [Fact]
    public void The_picker_fills_the_first_free_seat_and_keeps_its_ticks_through_sorting_and_filters()
    {
        using var game = Enter("ButtonTeam");
        var full = UITools.GetLocalizeText("label_team_full");
        game.Choose("Member2");
        Pick(game, 105);
        Assert.Equal(["101:1", "102:2", "103:3", "105:", "107:"], Ticks());
        Assert.Contains(full, Hand.Texts());

        // The full team turned 105 away. Taking 102 and 101 out frees seats 2 and 1, so 107 gets
        // seat 1, the lower one.
        Pick(game, 102);
        Pick(game, 101);
        Assert.DoesNotContain(full, Hand.Texts());
        Pick(game, 107);
        game.Choose("SortDirection");
        Assert.Equal(["101:", "102:", "103:3", "107:1", "105:"], Ticks());

        // The filter hides 107, but its tick on seat 1 holds and it still goes aboard.
        Filter(game, "ButtonOK", "Pistol");
        Assert.Equal(["101:", "102:", "103:3", "105:"], Ticks());
        game.Choose("ButtonAboard");
        Assert.Equal([107, 0, 103], Seated());

        // An empty seat leads there too, and going back drops the ticks.
        game.Choose("Member2");
        Pick(game, 105);
        game.Choose("ButtonBack");
        Assert.Equal([107, 0, 103], Seated());
        // The one request is from going aboard; leaving by the back button added none.
        Assert.Single(game.Sent<Team_Set_One_CS>());
    }

    [Fact]
    public void Locked_gear_leads_to_its_keeper_whose_growth_shows_on_the_way_back()
    {
        using var game = Enter("ButtonTeam");
        var gear = Hand.Find("Member2/Gears").Children[2];
        game.Choose(gear);
        Assert.True(Shows<ActorPage_Equip>());

        // Member2 is 102, so this rank-up is the one that opens the gear pressed above.
        LogicActor.Instance.SendRankUp(102);
        Assert.Single(game.ClosePopups());
        game.PressKeys(Key.Escape);
        Assert.False(gear.Find("Lock")!.Active);
    }

    [Theory]
    [InlineData(""), InlineData("   ")]
    public void A_name_is_shown_as_typed_up_to_its_limit_and_an_empty_one_brings_back_the_default(string blank)
    {
        using var game = Enter("ButtonTeam");
        // The limit is 16 characters and the tags count: "<b>Gulls</b>" takes 12 and " of " the
        // other 4. Markup.Literal expects the tags as plain text, not as styling.
        Rename(game, "<b>Gulls</b> of the mist");
        Assert.Equal(Markup.Literal("<b>Gulls</b> of "), Text("TeamName"));

        Refuse(game, eMsgID.eMsg_Team_Change_Name_CS);
        Rename(game, "Terns");
        game.ConfirmHint("ProcesseTeamChangeNameSc fail error:");
        Assert.DoesNotContain("Terns", Text("TeamName"));

        Rename(game, blank);
        Assert.Equal("Team 1", Text("TeamName"));
    }
}
