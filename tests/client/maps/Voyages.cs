using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>What the tests of both maps do again and again.</summary>
internal static class Voyages
{
    /// <summary>Seconds after which the screen lock has given up on an answer.</summary>
    public const float LockTimeOut = 31;

    public static readonly int[] NormalStory = [101, 102, 103, 104, 105];

    /// <summary>A player in the lobby who has cleared these stages and no others.</summary>
    public static TestGame After(int[] cleared, Action<SavedPlayer>? prepare = null) => new TestGame(
        prepare: player =>
        {
            player.ClearedStages = [.. cleared];
            player.SetAmount(AttributeIds.Energy, 120);
            prepare?.Invoke(player);
        }).EnterLobby();

    public static string Text(string key, params object[] args) => UITools.GetLocalizeText(key, args);

    public static bool Shows(string name) => Scenes.Roots.SelectMany(root => root.Tree())
        .Any(each => each.Name == name && each.IsActiveInHierarchy);

    public static TestGame OnMapOf(this TestGame game, int stage)
    {
        UISection.OpenStage(stage);
        game.Rest();
        return game;
    }

    public static void Sweep(this TestGame game)
    {
        game.Choose("ButtonSweep");
        UIManager.CloseUIPanel<UISweepResult>();
        game.ClosePopups();
    }

    public static void AssertStage(int stage) => Assert.Equal(Text($"stage_{stage}_name"), Hand.Find<Label>("StageName").Text);

    /// <summary>The nodes by their order: "#" passed, "O" open and chosen, "o" open, "x" skipped, "." waiting.</summary>
    public static string Graph() => string.Concat(Scenes.FindAll<UISectionItem>().OrderBy(node => node._NodeOrder).Select(Sign));

    private static char Sign(UISectionItem node) => node._Status switch
    {
        UISectionItem.Status.eFinish => '#',
        UISectionItem.Status.eOpen => node.SceneObject.Tree().First(part => part.Name == "Chosen").Active ? 'O' : 'o',
        UISectionItem.Status.eSkip => 'x',
        _ => '.',
    };
}
