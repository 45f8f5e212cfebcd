namespace LanternDrift.Tests;

public sealed class LobbyPlayTests
{
    [Fact]
    public void A_player_reaches_the_lobby_copies_the_id_and_renames()
    {
        using var game = new TestGame().EnterLobby();
        Assert.Null(Scenes.Find<UIDownload>());
        Assert.Null(Scenes.Find<UILoginRelease>());

        game.Choose("ButtonPlayer");
        game.Escape();
        Assert.Throws<InvalidOperationException>(() => Hand.Find("PlayerMenu"));

        game.Choose("ButtonMenu");
        game.Choose("ButtonCopy");
        Assert.Equal($"{LogicPlayer.Instance.PlayerInfo!.Korrid}", Clipboard.Text);
        Assert.True(UIManager.IsOpen<UIHint>());
        game.Escape();
        Assert.False(UIManager.IsOpen<UIHint>());

        game.Choose("ButtonPlayer");
        game.Choose("ButtonRename");
        game.Click(Scenes.Find<TextField>()!);
        game.Type("Marlow Reed");
        game.Choose("UIInput/ButtonSubmit");
        Assert.Equal("Marlow Reed", Hand.Find<Label>("PlayerName").Text);
    }

    [Theory]
    [InlineData(104, false)]
    [InlineData(105, true)]
    public void The_lighthouse_is_dark_until_the_story_lights_it(int reached, bool burns)
    {
        int[] cleared = [.. Enumerable.Range(101, reached - 100)];
        using var game = new TestGame(prepare: player => player.ClearedStages = [.. cleared]).EnterLobby();
        var pier = Scenes.Find<UILobbyMain>()!.SceneObject.Tree();
        Assert.Equal(burns, pier.Single(part => part.Name == "Lighthouse").Active);
    }

    [Fact]
    public void A_second_rename_names_its_price_sends_only_a_new_name_and_tells_of_a_refusal()
    {
        using var game = new TestGame(prepare: player => player.Renames = 1).EnterLobby();
        game.Faults.Refuse(eMsgID.eMsg_ChangePlayerName_CS, eErrCode.eErrCode_Diamond_NotEnough);
        foreach (var name in new[] { "Marin Wick", "Marlow Reed" })
        {
            game.Choose("ButtonPlayer");
            game.Choose("ButtonRename");
            Assert.Contains("for 50 Diamonds", Hand.Find<Label>("UIInput/Message").Text);
            game.Click(Scenes.Find<TextField>()!);
            game.Type(name);
            game.Choose("UIInput/ButtonSubmit");
        }

        Assert.Single(game.Sent<ChangePlayerName_CS>());
        Assert.Equal("Marin Wick", Hand.Find<Label>("PlayerName").Text);
        Assert.Contains(UITools.GetLocalizeText("label_lobby_rename_cost"), Hand.Texts());

        game.Choose("UIHint/ButtonSubmit");
        Assert.Equal("Marlow Reed", TextField.Focused?.Text);
    }

    [Fact]
    public void The_name_field_has_the_focus_after_a_click_that_was_over_within_one_frame()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonPlayer");
        Input.Tap(Hand.MiddleOf(Hand.Find("ButtonRename")));
        game.StepSeconds(1);
        Assert.NotNull(TextField.Focused);
    }

    [Fact]
    public void A_stored_tutorial_is_asked_for_once_when_the_hub_comes_back_on_top()
    {
        using var game = new TestGame(prepare: player => player.Guide1 &= ~(1UL << 18)).EnterLobby();
        UILobbyMain._NextGuideGroup = 18;
        for (var i = 0; i < 2; i++)
        {
            UIHint.Open(null, "Ahoy");
            game.StepSeconds(0.5f);
            game.Escape();
            Assert.Equal(i == 0, UIManager.IsOpen<UIGuide>());
            UIGuide.CloseGuide(18);
        }
    }

    [Fact]
    public void The_title_offers_no_login_while_one_is_under_way()
    {
        using var game = new TestGame();
        game.StepUntil(() =>
        {
            Assert.DoesNotContain(Scenes.FindAll<Button>(), button => button is { SceneObject.Name: "ButtonLogin", Interactable: true });
            return game.IsInLobby;
        });
    }

    [Theory]
    [InlineData(eErrCode.eErrCode_Fail, "did not recognise you")]
    [InlineData(eErrCode.eErrCode_Server_Maintenance, "closed for repairs")]
    public void A_refused_login_says_why_and_leaves_a_button_that_leads_to_the_lobby(eErrCode code, string reason)
    {
        using var game = new TestGame();
        game.Faults.Refuse(eMsgID.eMsg_AccountCheck_CS, code);
        game.StepUntil(UIManager.IsOpen<UIHint>);
        game.StepSeconds(0.5f);
        Assert.Contains(reason, Hand.Find<Label>("UIHint/Message").Text);
        game.Escape();

        game.Choose("ButtonLogin");
        game.StepUntil(UIManager.IsOpen<UILobbyMain>);
    }

    [Fact]
    public void The_developers_screen_remembers_a_typed_id_but_not_in_the_clear()
    {
        using var game = new TestGame().EnterLobby();
        UIManager.OpenUIPanel(UILogin.Address);
        game.StepSeconds(0.5f);
        game.Choose("AccountId");
        game.Type("123456789");
        game.Click("ButtonLogin");

        var config = MainSystem._ServerConfig!;
        Assert.Equal("123456789", config.GetKorrId());
        Assert.DoesNotContain("123456789", Preferences.GetString("LastKorrId"));

        config.Setup();
        Assert.Single(config.GetServerList(), server => server.name == "Local");
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(99, 30)]
    public void The_loading_screen_waits_for_its_checks_but_not_for_ever(float passesAfter, float closesAfter)
    {
        using var game = new TestGame().EnterLobby();
        var began = Time.Now;
        UILoading.ShowLoading();
        UILoading.AddEndCheck(() => Time.Now - began >= passesAfter);
        UILoading.SetLoading(0.5f);
        Assert.Contains("50.00%", Hand.Texts());
        UILoading.EndLoading();

        game.StepUntil(() => !UIManager.IsOpen<UILoading>(), withinSeconds: 40);
        Assert.InRange(Time.Now - began, closesAfter, closesAfter + 1.4);
    }

    [Fact]
    public void A_load_that_begins_while_the_loading_screen_fades_is_covered()
    {
        using var game = new TestGame().EnterLobby();
        UILoading.ShowLoading();
        UILoading.EndLoading();
        game.StepUntil(() => UILoading._state == UILoading.eState.None);
        game.Step(5);

        UILoading.ShowLoading();
        game.StepSeconds(2);
        Assert.True(Hand.Find<WidgetGroup>("UILoading") is { Alpha: 1, BlocksPointer: true });
    }

    [Fact]
    public void Holding_the_energy_shows_its_recovery_in_a_popup_wide_enough_for_it()
    {
        using var game = new TestGame().EnterLobby();
        game.Press(Hand.Find("EnergyBar"));
        game.StepSeconds(0.7f);
        var popup = Hand.Find<Box>("Recovery");
        Assert.Equal(Hand.MiddleOf(Hand.Find("EnergyBar")).X, popup.ScreenRect.Center.X, tolerance: 1);
        Assert.All(popup.SceneObject.GetAllInChildren<Label>(), label => Assert.True(label.Box.Width > 100));
        game.Release();
        Assert.False(popup.SceneObject.Active);
    }

    [Fact]
    public void The_keepers_take_turns_again_after_a_dialog_and_follow_a_swipe()
    {
        using var game = new TestGame().EnterLobby();
        var carousel = Scenes.Find<BannerController>()!;
        UIHint.Open(null, "Ahoy");
        game.StepSeconds(0.5f);
        game.Escape();
        game.StepUntil(() => carousel._curIndex == 1, withinSeconds: 5);
        game.StepSeconds(0.5f);

        var pages = Hand.Find("Keepers/Pages");
        var width = pages.Get<Box>()!.ScreenRect.Width;
        foreach (var (share, page) in new[] { (-0.1f, 1), (-0.4f, 2), (0.4f, 1) })
        {
            game.Drag(pages, new System.Numerics.Vector2(share * width, 0));
            game.StepSeconds(0.5f);
            Assert.Equal(page, carousel._curIndex);
        }
    }

    [Fact]
    public void A_cleared_carousel_keeps_its_marker_and_stands_a_single_page()
    {
        using var game = new TestGame().EnterLobby();
        var carousel = Scenes.Find<BannerController>()!;
        carousel.ClearBanner();
        game.Step(2);
        carousel.AddSpine(101);
        game.StepSeconds(5);
        Assert.Equal("Dot", Hand.Find("Keepers/Marker").Parent!.Name[..3]);
        Assert.Equal(0, Hand.Find<ScrollView>("Keepers/Pages").Offset.X);
    }

    [Fact]
    public void The_pier_follows_the_window_when_it_is_resized()
    {
        using var game = new TestGame().EnterLobby();
        Screen.Resize(1200, 900);
        game.Step(3);
        Assert.Equal(2200, Hand.Find<Box>("Harbour").ScreenRect.Width, tolerance: 1);
        Assert.Equal(Hand.Find<Box>("Keepers/Pages").Width, Hand.Find<Box>("Keepers/Stand").Width, tolerance: 1);

        Screen.Resize(900, 1200);
        game.Step(3);
        Assert.Equal(0, Hand.Find<Box>("Keepers/Pages").ScreenRect.Min.X, tolerance: 1);
    }
}
