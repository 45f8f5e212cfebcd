using static LanternDrift.Tests.StagedBattle;

namespace LanternDrift.Tests;

public sealed class PausePanelTests : IDisposable
{
    private readonly StagedBattle _battle = new();

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void It_lists_who_has_joined_and_what_each_weapon_has_dealt_beside_the_best()
    {
        Map.AddActorArsenalLV(Emri, 11, 0, 9);
        Map.AddActorArsenalLV(Pomlin, 13, 0, 1);
        Map.AddActorArsenalLV(Emri, 0, 5006, 2);
        _battle.Damage[3001] = 800.9f;
        _battle.Damage[3007] = 200.2f;
        _battle.Click("ButtonPause");
        _battle.Wait();

        Assert.Equal("Wickhaven - Dark Pier", TextOf("Detail/Title"));
        Assert.Equal(["Lv.12", "Lv.9"], Scenes.FindAll<BattleDetailActor>().SelectMany(row => row.Texts()));
        Assert.Equal(
            ["Level <color=#FF0000>5/5</color> 800 100%", "Level <color=#FFFFFF>1/5</color> 200 25%"],
            from row in Scenes.FindAll<BattleDetailWeapon>()
            select $"{string.Join(' ', row.Texts())} {row.SceneObject.GetInChildren<Slider>()!.Value * 100:0}%");
        Assert.Equal(["<color=#FFFFFF>2/5</color>"], Assert.Single(Scenes.FindAll<BattleDetailSupport>()).Texts());
    }

    [Fact]
    public void The_back_key_opens_it_and_closes_it_but_not_over_cards()
    {
        _battle.PressKeys(Key.Escape);
        _battle.Wait();
        Assert.True(World.IsPause());

        _battle.PressKeys(Key.Escape);
        Assert.False(World.IsPause());

        _battle.ReachLevel(2);
        _battle.PressKeys(Key.Escape);
        Assert.False(Shows("Detail"));
    }

    [Fact]
    public void A_lost_focus_pauses_once_and_getting_it_back_resumes_nothing()
    {
        Application.SetFocus(false);
        Application.SetFocus(true);
        Application.SetFocus(false);
        Application.SetFocus(true);
        _battle.Wait();
        Assert.True(World.IsPause());

        _battle.Click("ButtonResume");
        Assert.False(World.IsPause());
    }

    [Fact]
    public void Below_a_chest_it_is_unseen_and_then_shows_the_levels_that_the_chest_gave()
    {
        Map.AddActorArsenalLV(Emri, 11, 0, 1);
        UIBox.Open(1);
        _battle.StepUntil(() => UIBox.Instance is not null);
        UIManager.SendUIMsg(UIMsgId.BattlePause, new EventParamBase());
        _battle.Wait();
        Assert.Equal(0, Hand.Find<WidgetGroup>("Detail").Alpha);

        Map.AddActorArsenalLV(Emri, 11, 0, 1);
        UIBox.Instance!.Close();
        _battle.Wait();
        Assert.Equal(1, Hand.Find<WidgetGroup>("Detail").Alpha);
        Assert.Contains("3/5", string.Join(' ', Assert.Single(Scenes.FindAll<BattleDetailWeapon>()).Texts()));
    }

    [Fact]
    public void A_hidden_hud_takes_no_pause_that_nobody_could_end()
    {
        Hud.Hide();
        Application.SetFocus(false);

        Assert.False(World.IsPause());
    }

    [Fact]
    public void A_lost_connection_lays_it_over_the_cards_which_are_still_there_after_it()
    {
        _battle.ReachLevel(2);
        UIManager.SendUIMsg(UIMsgId.BattlePause, new EventParamBase());
        _battle.Wait();

        _battle.Click("ButtonResume");
        Assert.True(World.IsPause());
        _battle.Click("WeaponItem1");
        Assert.False(World.IsPause());
    }

    [Fact]
    public void Leaving_asks_first_tells_only_the_analytics_and_returns_to_the_stages_map()
    {
        _battle.Click("ButtonPause");
        _battle.Wait();
        _battle.Click("ButtonLeave");
        _battle.Wait();
        _battle.PressKeys(Key.Escape);
        _battle.Wait();
        Assert.True(Shows("Detail"));

        _battle.Click("ButtonLeave");
        _battle.Wait();
        _battle.Click("UIConfirm/ButtonSubmit");
        _battle.StepUntil(UIManager.IsOpen<UISection>);

        Assert.True(_battle.Logged("event Battle_Exit") && _battle.Logged("event battle_exit_support"));
        Assert.Empty(_battle.Sent<Stage_Abort_CS>());
        Assert.False(World.IsPause());
    }

    [Fact]
    public void A_story_battle_shows_its_own_levels_and_skills_and_cannot_be_left()
    {
        _battle.ReturnToLobby();
        Map.EnterStageActor(1);
        _battle.AwaitBattle();
        Assert.NotNull(Assert.Single(Hand.Find("ButtonBurst/Icons").GetAllInChildren<Image>()).Picture);

        _battle.Click("ButtonPause");
        _battle.Wait();
        Assert.Equal(["Lv.5", "Lv.5", "Lv.5"], Scenes.FindAll<BattleDetailActor>().SelectMany(row => row.Texts()));
        Assert.False(Shows("ButtonLeave"));
    }
}
