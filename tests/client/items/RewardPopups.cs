namespace LanternDrift.Tests;

/// <summary>The popups that a reply opens cover the screen, and a player has to click them away.</summary>
internal static class RewardPopups
{
    /// <summary>Long enough for a popup to rise, and for its cells to pop up.</summary>
    private const float EntranceSeconds = 1;

    public static bool IsOpen => UIManager.GetTopPanel() is UIRewardBase or UILevelUp or UIItemShow;

    /// <summary>Waits for the replies, then reads and closes the popups from the top down. Each gives one line.</summary>
    public static List<string> ClosePopups(this TestGame game)
    {
        List<string> read = [];
        game.Settle();
        game.StepSeconds(EntranceSeconds);
        while (IsOpen)
        {
            var popup = UIManager.GetTopPanel()!;
            read.Add(string.Join(" | ", popup.Texts()));
            game.Click(popup switch { UIRewardBase => "ButtonExit", UILevelUp => "ButtonConfirm", _ => "ButtonNext" });
            game.StepSeconds(EntranceSeconds);
        }

        return read;
    }

    /// <summary>What its labels say, without those that are switched off or in a view that is hidden.</summary>
    public static List<string> Texts(this Component part) =>
        [.. part.SceneObject.GetAllInChildren<Label>().Where(IsSeen).Select(label => label.Text)];

    public static bool IsSeen(this Component part)
    {
        for (var each = part.SceneObject; each is not null; each = each.Parent)
        {
            if (!each.Active || each.Get<WidgetGroup>() is { Alpha: 0 }) return false;
        }

        return part is not Label { Text: "" };
    }
}
