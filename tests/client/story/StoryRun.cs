namespace LanternDrift.Tests;

/// <summary>The game in its lobby, on content in which a test has replaced some files.</summary>
public sealed class StoryRun : TestGame
{
    private readonly TempFolder _content;

    private StoryRun(TempFolder content, Action<Server.SavedPlayer>? prepare)
        : base(prepare: prepare, change: options => options with { ContentFolder = content.Path })
    {
        _content = content;
        this.EnterLobby();
    }

    /// <summary>Rows are written with single quotes.</summary>
    public static (string Path, string Text) Table(string name, params string[] rows) =>
        ($"AddressableBundle/GameData/{name}.json", $"[{string.Join(',', rows).Replace('\'', '"')}]");

    public static StoryRun With(params (string Path, string Text)[] files) => new(TempFolder.WithGameContent(files), null);

    public static StoryRun With(Action<Server.SavedPlayer> prepare, params (string Path, string Text)[] files) =>
        new(TempFolder.WithGameContent(files), prepare);

    /// <summary>Group 1 has these rows and nothing else. Unless it says otherwise, row n says "line n" and has order n.</summary>
    public static StoryRun WithDialogue(params string[] rows) => With(Table("dialogue", [.. rows.Select(Numbered)]));

    public override void Dispose()
    {
        try
        {
            base.Dispose();
        }
        finally
        {
            _content.Dispose();
        }
    }

    private static string Numbered(string cells, int index)
    {
        var number = index + 1;
        var order = cells.Contains("'Order'", StringComparison.Ordinal) ? "" : $", 'Order': {number}";
        return $"{{'ID': {number}, 'Group': 1, 'Dialog': 'line {number}'{order}{(cells == "" ? "" : ", ")}{cells}}}";
    }
}
