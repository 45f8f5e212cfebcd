using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class RankingTests
{
    private const uint CreatureCount = 1;

    private static RecyclingList Places => Hand.Find<RecyclingList>("Places");

    private static List<string> Mine => Hand.Find<Box>("MyPlace").Texts();

    private static string ChosenTab => Hand.Find<Label>("TextOn").Text;

    [Fact]
    public void A_ranking_is_fetched_to_its_end_opens_on_the_own_place_and_scrolls_through_all()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonRanking");
        Assert.Equal([1u, 51u, 101u], game.Sent<GetRankWorld_CS>().Select(page => page.Begin));
        Assert.Equal(120, Places.Count);
        Assert.Equal(["66", "Lv.3", "4012", "Marin Wick"], Mine);
        Assert.Equal(Mine, Places.CellAt(65)!.Get<RankItem>()!.Texts());

        game.Scroll(Places.SceneObject, 200);
        Assert.Equal("120", Places.CellAt(119)!.Get<RankItem>()!.Texts()[0]);

        game.Scroll(Places.SceneObject, -200);
        var medals = Enumerable.Range(0, 4).Select(index => Places.CellAt(index)!.Part("Medal").Active);
        Assert.Equal([true, true, true, false], medals);
    }

    [Fact]
    public void After_a_reconnect_the_ranking_is_still_there_to_its_end()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonRanking", "Tab2");
        var chosen = ChosenTab;
        game.Reconnect();
        game.Rest();

        game.Scroll(Places.SceneObject, 200);
        Assert.Equal("120", Places.CellAt(119)!.Get<RankItem>()!.Texts()[0]);
        Assert.Equal(chosen, ChosenTab);
    }

    [Fact]
    public void Each_tab_is_fetched_once_and_has_its_own_score()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonRanking", "Tab2");
        Assert.Equal(("Legs Sailed", "60"), (ChosenTab, Mine[2]));

        game.Choose("Tab1");
        Assert.Equal(("Still Cove Hunt", "4012"), (ChosenTab, Mine[2]));
        Assert.Equal((6, 2), (game.Sent<GetRankWorld_CS>().Count, game.Sent<Quel_GetMyRank_CS>().Count));
    }

    [Theory]
    [InlineData(1000, "1000")]
    [InlineData(1001, "Unranked")]
    public void A_long_ranking_ends_at_place_200_and_names_are_no_markup(uint myRank, string shown)
    {
        using var game = new TestGame().EnterLobby();
        for (var begin = 1u; begin < 200; begin += 50)
            game.Faults.Replace(FullPage(begin));

        game.Faults.Replace(
            new Quel_GetMyRank_SC { ErrCode = eErrCode.eErrCode_Success, ActivityId = CreatureCount, Rank = myRank });

        game.Choose("ButtonRanking");

        Assert.Equal((4, 200, shown), (game.Sent<GetRankWorld_CS>().Count, Places.Count, Mine[0]));
        Assert.Contains(Markup.Literal("<b>Gull"), Places.CellAt(0)!.Get<RankItem>()!.Texts());
    }

    [Fact]
    public void Refused_requests_leave_the_tabs_and_nothing_of_the_ranking_before()
    {
        using var game = new TestGame().EnterLobby();
        game.ExpectError("ActivityNotOpen");
        game.Faults.Refuse(eMsgID.eMsg_PuzzleGetRankWorld_CS, eErrCode.eErrCode_ActivityNotOpen);
        game.Choose("ButtonRanking");
        Assert.Contains("Nothing here yet", Hand.Texts());

        game.Faults.Refuse(eMsgID.eMsg_Quel_GetMyRank_CS, eErrCode.eErrCode_ActivityNotOpen);
        game.Choose("Tab2");
        Assert.Equal((120, "0"), (Places.Count, Mine[2]));
    }

    [Fact]
    public void An_activity_that_ends_gives_way_to_the_first_and_the_last_leaves_an_empty_list()
    {
        using var game = new TestGame().EnterLobby();
        RedirectionUI.Go(eUIType.UIRank, [(int)eOperationType.StageActivity]);
        game.Rest();
        Assert.Equal("Storm Board", ChosenTab);

        End(2);
        Assert.Equal("Storm Board", ChosenTab);
        End(3);
        Assert.Equal(("Still Cove Hunt", "4012"), (ChosenTab, Mine[2]));
        End(1);
        Assert.Equal(0, Places.Count);
        Assert.DoesNotContain("Still Cove Hunt", Hand.Texts());

        void End(uint activityId) =>
            game.Receive(new DelActivity_PC { Guid = LogicActivity.Instance.DataMgr.GetById(activityId)!.Data.Guid });
    }

    [Fact]
    public void The_mail_is_collected_and_the_end_of_the_week_brings_more()
    {
        using var game = new TestGame().EnterLobby();
        var dot = Hand.Find("ButtonRanking/RedDot");
        game.Choose("ButtonRanking", "Tab2");
        var collect = Hand.Find<Button>("ButtonCollect");
        var diamonds = LogicPlayer.Instance.GetAttr(eAttrID.eAttrID_Diamond);

        game.Faults.Refuse(eMsgID.eMsg_MailExtract_CS, eErrCode.eErrCode_ObjOptAndSave);
        game.Click(collect);
        game.ConfirmHint(UITools.GetLocalizeText(UITools.SaveTroubleKey(eErrCode.eErrCode_ObjOptAndSave)));
        game.Click(collect);
        Assert.Single(game.ClosePopups());
        Assert.Equal((diamonds + 200, false), (LogicPlayer.Instance.GetAttr(eAttrID.eAttrID_Diamond), collect.Interactable));
        Assert.False(dot.Active);

        game.Pass((float)TimeSpan.FromDays(7).TotalSeconds);
        game.StepUntil(() => collect.Interactable);
        game.Rest();
        Assert.True(dot.Active);
        Assert.Equal((120, "120"), (Places.Count, Mine[0]));
        Assert.Equal(["Still Cove Hunt", "Legs Sailed", "Storm Board"], Hand.Find<Box>("Tabs").Texts());
        game.Click(collect);
        Assert.Single(game.ClosePopups());
    }

    [Theory]
    [InlineData("Tab1", typeof(UISection), "Still Cove")]
    [InlineData("Tab2", typeof(UIWorld), "Thunder Shallows")]
    public void Go_leads_to_the_activitys_stage_or_else_to_the_sea_chart(string tab, Type screen, string text)
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonRanking", tab, "Mine/ButtonGo");
        game.StepSeconds(1);

        Assert.False(UIManager.IsOpen<UIRank>());
        Assert.IsType(screen, UIManager.GetTopPanel());
        Assert.Contains(text, UIManager.GetTopPanel()!.Texts());
    }

    private static GetRankWorld_SC FullPage(uint begin) => new()
    {
        ErrCode = eErrCode.eErrCode_Success,
        ActivityId = CreatureCount,
        Begin = begin,
        RankData = { Enumerable.Range((int)begin, 50).Select(rank => new RankData { Rank = (uint)rank, Name = "<b>Gull" }) },
    };
}
