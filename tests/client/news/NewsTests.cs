namespace LanternDrift.Tests;

public sealed class NewsTests
{
    private static string Page => Assert.Single(Scenes.FindAll<UIAnnouncementItem>()).SceneObject.Name;

    [Fact]
    public void Any_click_turns_the_page_and_news_that_was_read_waits_for_another_date()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonEvents");
        Assert.Equal("PageStorm", Page);
        Assert.Contains("Next", Hand.Texts());

        game.Click(Hand.MiddleOf(Hand.Find("Ship")));
        game.Rest();
        Assert.Equal("PageTickets", Page);
        Assert.Contains("Close", Hand.Texts());
        game.Choose("ButtonNext");

        game.Restart();
        game.EnterLobby();
        Assert.False(OpensUnforced());

        // The same day and month.
        game.Clock.Advance(TimeSpan.FromDays(365));
        Assert.False(OpensUnforced());

        game.Clock.Advance(TimeSpan.FromDays(1));
        Assert.True(OpensUnforced());
        Assert.Equal("PageIlvane", Page);
        game.Escape();
        Assert.False(UIManager.IsOpen<UIAnnouncement>());

        bool OpensUnforced()
        {
            UIAnnouncement.Open(force: false, startIndex: 5);
            game.Rest();
            return UIManager.IsOpen<UIAnnouncement>();
        }
    }

    [Theory]
    [InlineData(0, typeof(UITask), "Main tasks")]
    [InlineData(1, typeof(UISection), "Eye of the Storm")]
    [InlineData(2, typeof(UITask), "Daily tasks")]
    public void The_button_of_each_page_arrives(int page, Type screen, string text)
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonMenu", "MenuNews");
        for (var turn = 0; turn < page; turn++)
            game.Choose("ButtonNext");

        game.Choose("UIAnnouncement/ButtonGo");
        game.StepSeconds(1);

        Assert.False(UIManager.IsOpen<UIAnnouncement>());
        Assert.IsType(screen, UIManager.GetTopPanel());
        Assert.Contains(text, UIManager.GetTopPanel()!.Texts());
    }

    [Fact]
    public void Ilvane_need_not_be_found_once_she_has_joined()
    {
        using var game = new TestGame(prepare: player => player.Life.Deeds["StageWon 102"] = 1).EnterLobby();
        game.Choose("ButtonTasks", "TabMain");
        game.Click(Hand.Find<RecyclingList>("TaskList").CellAt(0)!.Part("ButtonClaim"));
        game.ClosePopups();
        game.BackToHub();

        game.Choose("ButtonMenu", "MenuNews");

        Assert.Equal("PageIlvane", Page);
        Assert.DoesNotContain("Find her", Hand.Texts());
    }
}
