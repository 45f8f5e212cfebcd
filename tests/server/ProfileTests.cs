/*
 * Checks a player's own record over the wire: energy and its countdown, names and their price,
 * guide words, unlock conditions and requests that are refused. The primary constructor hands
 * GameTest the small level and unlock tables on which the expected numbers rest. A test shapes the
 * player with Arrange, moves the server's clock where time matters, sends a request through
 * Client, and compares the reply, the pushed messages or the stored player.
 */
using Google.Protobuf;

namespace LanternDrift.Tests;

public sealed class ProfileTests() : GameTest(tables => tables
    .Set(new CDatasetLevelData { LV = 3, EXP = 50, Energy = 90 })
    .Set<CDatasetUnlockData>(
        new() { ID = 1, Type = 1, Value1 = 3 }, new() { ID = 2, Type = 1, Value1 = 4 },
        new() { ID = 3, Type = 2, Value1 = 101 }, new() { ID = 4, Type = 2, Value1 = 102 },
        new() { ID = 5, Type = 3, Value1 = 3001 }, new() { ID = 6, Type = 3, Value1 = 1001 },
        new() { ID = 7, Type = 4, Value1 = 12 }, new() { ID = 8, Type = 4, Value1 = 13 }))
{
    // A point takes 300 seconds: after 650 seconds 86 has become 88, and 250 seconds remain.
    // Recovery stops at 90, the Energy of the level row, but an amount already above it, such as
    // 200, is kept. A clock set back takes nothing away and leaves a full countdown.
    [Theory]
    [InlineData(86, 299, 86, 1)]
    [InlineData(86, 650, 88, 250)]
    [InlineData(86, 5000, 90, 300)]
    [InlineData(200, 650, 200, 300)]
    [InlineData(86, -5000, 86, 300)]
    public void Energy_returns_up_to_its_maximum_and_is_told_before_its_countdown(int had, int seconds, int has, uint countdown)
    {
        Arrange(player => player.SetAmount(Energy, had));
        Server.Clock.Advance(TimeSpan.FromSeconds(seconds));

        var info = Client.Ask<GetEnergyInfo_SC>(new GetEnergyInfo_CS());
        Assert.Equal((has, 90u, countdown), (Client.PushedAttribute(Energy), info.MaxEnergy, info.NextAutoRecoverTime));
    }

    [Fact]
    public void Time_spent_at_full_energy_does_not_count_towards_the_next_point()
    {
        Server.Clock.Advance(TimeSpan.FromSeconds(5100));
        Server.Server.ChangePlayer(player => player.SetAmount(Energy, 10));
        Assert.Equal(300u, Client.ReadAll().OfType<GetEnergyInfo_SC>().Single().NextAutoRecoverTime);
    }

    // From the second rename on the price is 50. The 30 diamonds go first and paid ones cover the
    // other 20, so 49 paid diamonds alone are one short.
    [Fact]
    public void The_first_rename_is_free_and_later_ones_take_diamonds_before_paid_diamonds()
    {
        Arrange(player => player.SetAmount(Diamond, 30));
        AskAndExpect<ChangePlayerName_SC>(new ChangePlayerName_CS { ChangeName = "灯塔" }, (Jewel, 0));
        AskAndExpect<ChangePlayerName_SC>(new ChangePlayerName_CS { ChangeName = "Old Salt" },
            (Diamond, -30), (PaidDiamond, -20));

        Assert.Equal([2L], Client.Pushed<Number_PC>().Num);
        Assert.Equal(180, Client.PushedAttribute(Jewel));
        Assert.Equal("Old Salt", Client.Ask<PlayerInfo_SC>(new PlayerInfo_CS()).Name);

        Arrange(player => player.SetAmount(PaidDiamond, 49));
        AssertRefused(new ChangePlayerName_CS { ChangeName = "New Salt" }, eErrCode_Diamond_NotEnough);
    }

    [Theory]
    [InlineData("Captain", eLanguage_Type.eLanguage_ChineseSimplified, "船长")]
    [InlineData("船长", eLanguage_Type.eLanguage_ChineseTraditional, "船長")]
    [InlineData("船長", eLanguage_Type.eLanguage_English, "Captain")]
    [InlineData("Old Salt", eLanguage_Type.eLanguage_ChineseSimplified, "Old Salt")]
    public void Who_has_not_chosen_a_name_is_called_captain_in_the_language_of_the_login(
        string before, eLanguage_Type language, string after)
    {
        // The default name is recognised in whichever of the three languages it was stored, so
        // that a login can translate it. Old Salt is not a default and stays.
        Arrange(player => player.Name = before);
        var ticket = Server.Ticket();
        ticket.Type = (int)language;
        Server.Connect().Ask<PlayerLogin_SC>(ticket);
        Assert.Equal(after, Server.Player.Name);
    }

    // Length is not a plain count of characters: Short is refused with five, while the rename test
    // passes a Chinese name of two. The later rows hold line breaks, text that shows as blank, and
    // a mark that reverses the reading direction.
    [Theory]
    [InlineData("Short", eErrCode_Name_Len_error)]
    [InlineData("七个汉字太长了", eErrCode_Name_Len_error)]
    [InlineData("Two\nlines", eErrCode_Invalid_Name)]
    [InlineData("Two\u2028lines", eErrCode_Invalid_Name)]
    [InlineData("       ", eErrCode_Invalid_Name)]
    [InlineData("\u200B\u3164\u2800", eErrCode_Invalid_Name)]
    [InlineData("Marin\u202EWick", eErrCode_Invalid_Name)]
    public void A_bad_name_is_refused(string name, eErrCode code) =>
        AssertRefused(new ChangePlayerName_CS { ChangeName = name }, code);

    [Fact]
    public void Both_guide_words_come_back_whole_also_when_they_are_0()
    {
        // Guide2 is left unset here, so HasGuide2 proves that a word of 0 is written out in the
        // reply.
        var reply = Client.Ask<SetGuide_SC>(new SetGuide_CS { Guide1 = ulong.MaxValue });
        Assert.True(reply is { Guide1: ulong.MaxValue, HasGuide2: true });
        Assert.Equal([ulong.MaxValue, 0], Server.LogIn().Ask<PlayerInfo_SC>(new PlayerInfo_CS()).Guide);
    }

    [Fact]
    public void Every_condition_asked_is_answered()
    {
        // The unlock rows come in pairs of one type, and the player meets the first of each pair.
        // Id 99 has no row and must still be answered, as not reached.
        var reply = Client.Ask<CheckConditions_SC>(new CheckConditions_CS { ConditionIds = { 1, 2, 3, 4, 5, 6, 7, 8, 99 } });
        Assert.Equal(9, reply.Conditons.Count);
        Assert.Equal([1, 3, 5, 7], reply.Conditons.Where(state => state.IsReach).Select(state => state.ConditionId));
    }

    [Fact]
    public void Requests_that_no_screen_sends_are_answered_and_change_nothing()
    {
        IMessage[] refused =
        [
            new Actor_Create_CS { Baseid = 104 }, new Weapon_Create_CS { Baseid = 3012 }, new TaskAccept_CS(),
            new TaskRefresh_CS(), new TaskAutoComplete_CS(), new Task4ActivityReward_CS(),
            new Task4ActivityComplete_CS(), new Task4ActivityAllReward_CS(),
        ];
        foreach (var request in refused)
            AssertRefused(request, eErrCode_Fail);

        Assert.Empty(Client.Ask<Task4ActivityList_SC>(new Task4ActivityList_CS()).TaskChains);
        Assert.Empty(Client.Ask<Building_GetInfo_SC>(new Building_GetInfo_CS()).BuildingData);
    }
}
