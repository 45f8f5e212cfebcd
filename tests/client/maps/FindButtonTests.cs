/*
 * Follows the access data of the shipped items, and one piece of news, through a running game and
 * checks where the player ends up. After builds a game from a list of cleared stages, a button is
 * pressed, and two private helpers judge the result by what is on screen. UIManager and Hand are
 * reached statically, so the helpers mean something only while a game is alive.
 */
using static LanternDrift.Records.GlobalEnum;
using static LanternDrift.Tests.Voyages;

namespace LanternDrift.Tests;

/// <summary>Follows the shipped ways from items and news, for a player at the story's beginning and at its end.</summary>
public sealed class FindButtonTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_find_button_of_every_item_arrives_or_says_what_opens_its_place(bool storyIsOver)
    {
        using var game = After(storyIsOver ? NormalStory : []);
        // Items that share both Access and AccessUnlock are followed once, because the second
        // round would repeat the first.
        var ways = GameDataManager.GetTableIntIDs<CDatasetItemData>()!
            .Select(id => GameDataManager.GetData<CDatasetItemData>(id)!.Value)
            .Where(item => !item.Access.IsEmpty)
            .DistinctBy(item => (string.Join(' ', item.Access), item.AccessUnlock)).ToList();
        // With no way to follow, the loop below would pass without checking anything.
        Assert.NotEmpty(ways);

        foreach (var item in ways)
        {
            UIItemTip.Open(0, (uint)item.ID, showRedirection: true);
            game.Rest();
            game.Choose("ButtonFind");

            // The lock is judged first, since a locked way must stay on the tip wherever it
            // points; once the story is over, the same way has to arrive.
            if (item.AccessUnlock != 0 && !storyIsOver) AssertStaysWithReason(item.AccessUnlock);
            else if (item.Access is [(int)eUIType.UIWorld, _, var stage]) AssertOnMapOf(game, stage);
            else Assert.Equal((eUIType)item.Access[0], UIManager.GetTopPanel()!.GetUIType());
            game.BackToHub();
        }
    }

    [Fact]
    public void News_of_an_island_that_is_still_locked_leads_to_its_map_which_says_what_opens_it()
    {
        using var game = After([]);
        game.Choose("ButtonEvents", "UIAnnouncement/ButtonGo");
        AssertOnMapOf(game, 303);
        Assert.Contains(Text("ui_section_6", Text("stage_105_name")), Hand.Texts());

        game.Escape();
        game.Escape();
        Assert.IsType<UILobbyMain>(UIManager.GetTopPanel());
    }

    private static void AssertStaysWithReason(int unlockId)
    {
        Assert.Contains(Text(GameDataManager.GetData<CDatasetUnlockData>(unlockId)!.Value.Name), Hand.Texts());
        Assert.IsType<UIItemTip>(UIManager.GetTopPanel());
    }

    private static void AssertOnMapOf(TestGame game, int stage)
    {
        game.Rest();
        Assert.IsType<UISection>(UIManager.GetTopPanel());
        AssertStage(stage);
        Assert.True(Shows("ButtonSetOut") || Shows("Unlock"), $"Stage {stage} offers no start and gives no reason.");
    }
}
