using static LanternDrift.Tests.Armoury;
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests;

public sealed class LevelUpTests
{
    private const int SmallFlask = 2001;
    private const int Flask = 2002;
    private const int FlaskExp = 1000;
    private const int FlaskGold = 100;

    private static uint Picked(string picker) => Hand.Find<UIAddItemIcon>(picker).SelectAmount;

    [Fact]
    public void Holding_adds_faster_and_faster_and_stops_with_the_unit_that_reaches_the_ranks_end()
    {
        using var game = AtKeeper(Emri, player => player.Hold(Flask, 99));
        var before = game.Server.Player;
        var missing = Enumerable.Range(12, 8).Sum(level => new ActorGrowth(Emri).GetNeedExp((uint)level)!.Value) - 640;
        var enough = (uint)Math.Ceiling((double)missing / FlaskExp);
        game.Choose("ButtonLevelUp");

        game.Press(Hand.Find("Picker2"));
        game.StepSeconds(1.5f);
        var early = Picked("Picker2");
        game.StepSeconds(1.5f);
        Assert.InRange(early, 2u, (Picked("Picker2") - early) / 2);
        game.StepSeconds(5);
        game.Release();
        game.Choose("Picker1");

        Assert.Equal((0u, enough), (Picked("Picker1"), Picked("Picker2")));
        Assert.Equal("20", Text("NewLevel"));
        Assert.Contains(">0<", Text("UIActorLvUp/Experience"));
        Assert.EndsWith($"/{enough * FlaskGold}", Text("Gold/Cost"));

        game.Choose("ButtonOK");
        game.ClosePopups();
        var after = game.Server.Player;
        Assert.Equal((20u, 0u), (after.Keeper(Emri).Level, after.Keeper(Emri).Experience));
        Assert.Equal(enough, before.Held(Flask) - after.Held(Flask));
        Assert.Equal(enough * FlaskGold, before.Attributes[GoldId] - after.Attributes[GoldId]);

        game.Choose("Picker2");
        Assert.Equal(0u, Picked("Picker2"));
        Assert.False(CanPress("ButtonOK"));
        Assert.Equal(UITools.GetLocalizeText("ui_actor_5"), Text("RankFirst"));
    }

    [Fact]
    public void The_button_wants_a_pick_and_the_gold_for_it()
    {
        using var game = AtKeeper(Emri, player => player.Attributes[GoldId] = FlaskGold);
        game.Choose("ButtonLevelUp");
        Assert.False(CanPress("ButtonOK"));

        game.Choose("Picker2");
        Assert.True(CanPress("ButtonOK"));

        game.Choose("Picker2");
        Assert.False(CanPress("ButtonOK"));
        Assert.Equal($"{Red(FlaskGold)}/{2 * FlaskGold}", Text("Gold/Cost"));

        game.Choose("Picker2/ButtonLess");
        game.Choose("Picker2/ButtonLess");
        Assert.False(CanPress("ButtonOK"));
        Assert.Equal("/20", Text("NewLevel"));
    }

    [Fact]
    public void A_refused_or_lost_request_keeps_the_pick_for_another_try_and_a_part_of_a_level_is_not_celebrated()
    {
        using var game = AtKeeper(Emri);
        game.Choose("ButtonLevelUp");
        game.Choose("Picker1");

        Refuse(game, eMsgID.eMsg_Actor_Upgrade_CS);
        game.Choose("ButtonOK");
        game.ConfirmHint("ProcesseActorUpgradeSc fail error:" + GlobalDefine.ErrCodeToString(eErrCode.eErrCode_Param));
        game.StepSeconds(0.3f);

        game.Faults.Drop(eMsgID.eMsg_Actor_Upgrade_CS);
        game.Choose("ButtonOK");
        WaitOutTheLock(game);

        game.Choose("ButtonOK");
        Assert.Equal(840u, game.Server.Player.Keeper(Emri).Experience);
        Assert.False(UIManager.IsOpen<UILevelUp>());
        Assert.Equal(23, game.Server.Player.Held(SmallFlask));
        Assert.Equal(23u, Hand.Find<UIAddItemIcon>("Picker1").Amount);
        Assert.StartsWith("840/", Text("UIActorLvUp/Experience"));
    }

    [Fact]
    public void A_level_whose_reply_was_lost_shows_everywhere_after_the_new_login_and_is_not_offered_again()
    {
        using var game = AtKeeper(Emri);
        game.Choose("ButtonLevelUp");
        game.Choose("Picker3");
        var promised = Text("NewLevel");

        game.Faults.Delay(eMsgID.eMsg_Actor_Upgrade_SC);
        game.Choose("ButtonOK");
        game.Reconnect();
        game.StepSeconds(0.5f);

        Assert.Equal([promised], TextsIn(Hand.Find("OldLevel")));
        Assert.False(CanPress("ButtonOK"));
        Assert.Equal($"{promised}/20", Text("PageInfo/Level"));
        Assert.Contains($"Lv.{promised}", Card(Emri).Texts());
    }

    [Fact]
    public void A_panel_that_is_given_another_weapon_of_the_same_level_shows_that_ones_values()
    {
        using var game = new TestGame().EnterLobby();
        string[] LinesOf(ulong guid)
        {
            UIWeaponLvUp.Open(guid);
            game.StepSeconds(0.3f);
            return AttrLines();
        }

        var plain = LinesOf(16);
        Assert.NotEqual(plain, LinesOf(19));

        game.Choose("Picker1");
        LinesOf(guid: 404);
        game.Choose("Picker1");
        Assert.Equal(0u, Picked("Picker1"));
        Assert.False(CanPress("ButtonOK"));
    }

    [Fact]
    public void The_last_level_of_all_puts_the_star_in_place_of_the_items()
    {
        using var game = AtKeeper(Fenlo, player =>
        {
            player.Keeper(Fenlo).Level = 89;
            player.Keeper(Fenlo).Rank = 5;
            player.Hold(2005, 9);
        });
        game.Choose("ButtonLevelUp");
        for (var tap = 0; tap < 9; tap++)
            game.Click("Picker5");

        game.Choose("ButtonOK");
        game.ClosePopups();

        Assert.Equal("MAX", Text("UIActorLvUp/Experience"));
        Assert.Contains(UITools.GetLocalizeText("ui_actor_6"), TextsIn(Hand.Find("AtTop")));
        Assert.False(Shows<UIAddItemIcon>());
    }
}
