namespace LanternDrift.Tests;

/// <summary>Reads the whole shipped story.</summary>
public sealed class StoryWalkTests
{
    public enum Way { Clicks, AutoPlay, Skip }

    [Theory]
    [InlineData(Way.Clicks)]
    [InlineData(Way.AutoPlay)]
    [InlineData(Way.Skip)]
    public void Every_group_plays_to_its_end(Way way)
    {
        using var game = new TestGame().EnterLobby();
        var rows = GameDataManager.GetTableIntIDs<CDatasetDialogueData>()!
            .Select(id => GameDataManager.GetData<CDatasetDialogueData>(id)!.Value).ToList();
        Assert.NotEmpty(rows);

        foreach (var group in rows.GroupBy(row => row.Group))
        {
            var closed = game.OpenStory(group.Key);
            var read = Read(game, way, closed);

            var mustRead = group.Where(row => way != Way.Skip || row.Order == 1 || row.Flag.Contains(1));
            Assert.Empty(mustRead.Select(row => row.Order).Except(read));
            Assert.Equal([group.Key], closed);
            Assert.True(game.Logged($"event Story chapter={group.Key}"));
            Assert.Equal(way == Way.Skip, game.Logged($"event Story_Skip chapter={group.Key}"));
            game.AwaitMove();
        }

        Assert.DoesNotContain(game.LogLines, line => line.Level == LogLevel.Warn);
        Assert.True(UIManager.GetUIPanel<UILobbyMain>()!._OnTop);
    }

    /// <returns>The orders of the rows that were shown, and of the answers that were given.</returns>
    private static HashSet<int> Read(TestGame game, Way way, List<int> closed)
    {
        HashSet<int> read = [];
        for (var turn = 0; closed.Count == 0; turn++)
        {
            Assert.True(turn < 60, "The story doesn't end.");
            game.AwaitMove();
            var order = UIDialogue.CurrentOrder;
            read.Add(order);
            Assert.DoesNotContain("dialogue_", UIDialogue.CurrentDialogue);

            if (way == Way.Skip && !UIDialogue.CurrentDialogueData.Flag.Contains(1)) game.SkipStory();
            else if (Reader.Answers().Count > 0) read.Add(game.Answer(read));
            else if (way != Way.AutoPlay) game.TurnPage();
            else AwaitNextRow(game, order, closed);
        }

        return read;
    }

    private static void AwaitNextRow(TestGame game, int order, List<int> closed)
    {
        const float longFrame = 0.25f;
        for (var frame = 0; frame < 120 && UIDialogue.CurrentOrder == order && closed.Count == 0; frame++)
            game.Step(1, longFrame);
    }
}
