using LanternDrift.Client.Sdk;
using LanternDrift.Server;
using Xunit.Abstractions;

namespace LanternDrift.Tests;

/// <summary>
/// A player who knows where to click, follows every tutorial and closes every popup. The other files of this class hold
/// one topic each: the harbour's errands, growth, the maps and the battle.
/// </summary>
internal sealed partial class Captain(TestGame game, ITestOutputHelper logbook)
{
    /// <summary>The longest frame with which the simulation keeps up.</summary>
    private const float FrameSeconds = (float)GameCenterPlugin.Battle.MostTicksAnUpdate / GameCenterPlugin.Ticks.PerSecond;

    /// <summary>Longer than any entrance during which a screen takes no click.</summary>
    private const float GlanceSeconds = 0.8f;

    /// <summary>Whatever is repeated until it has worked gives up after so many times.</summary>
    private const int MostTries = 60;

    public static long Energy => Agreement.Amount(AttributeIds.Energy);

    private static bool IsInBattle => ShootGameMain.Instance is not null;

    private static bool IsLoading => UILoading._state != UILoading.eState.None || SceneManager.Instance!.IsLoading;

    private static bool IsBeingTaught => UIGuide.Instance is { IsBeingDestoryed: false };

    public void Click(string path) => Click(Hand.Find(path));

    /// <summary>Waits until the game waits for the player, then holds client and server against each other.</summary>
    public void Rest()
    {
        Glance();
        Repeat(WatchWhatIsShown, until: () => !IsLoading && !IsBeingTaught && !RewardPopups.IsOpen && !SurveyPanel.IsShown);
        game.Settle();
        game.AssertAgreement();
    }

    /// <summary>Goes back to the lobby, and presses one of its buttons.</summary>
    public void Visit(string button)
    {
        Repeat(GoBack, until: () => UIManager.GetTopPanel() is UILobbyMain);
        Click(button);
    }

    public void QuitAndComeBack()
    {
        var before = Agreement.OnClient();
        game.Restart();
        game.LogIn();
        Rest();

        // Energy goes on recovering meanwhile.
        Assert.All(before.Except(Agreement.OnClient()), fact => Assert.Contains("Energy", fact, StringComparison.Ordinal));
    }

    public void AssertTaught(params int[] groups) =>
        Assert.All(groups, group => Assert.True(LogicPlayer.Instance.CheckGuide(group), $"Tutorial {group} was not played."));

    public void AssertRead(params int[] stories) =>
        Assert.All(stories, story => Assert.True(game.Logged($"event Story chapter={story}"), $"Story {story} was not told."));

    private static void Repeat(Action step, Func<bool> until)
    {
        for (var tries = 0; !until(); tries++)
        {
            Assert.True(tries < MostTries, $"The player gets no further on {UIManager.GetTopPanel()}.");
            step();
        }
    }

    private void Click(SceneObject target)
    {
        game.Click(target);
        Rest();
    }

    private void GoBack()
    {
        game.PressKeys(Key.Escape);
        Rest();
    }

    private void Glance()
    {
        game.Settle();
        Wait(GlanceSeconds);
    }

    private void Wait(float seconds) => game.Step((int)MathF.Ceiling(seconds / FrameSeconds), FrameSeconds);

    private void WatchWhatIsShown()
    {
        if (SurveyPanel.IsShown) game.PressKeys(Key.Escape);
        else if (IsBeingTaught) game.FollowGuide();
        else if (RewardPopups.IsOpen) game.ClosePopups();
        Glance();
    }

    private void ConfirmIfAsked()
    {
        if (UIManager.IsOpen<UIConfirm>()) Click("UIConfirm/ButtonSubmit");
    }

    /// <summary>Turns the wheel over the topmost list until the cell can be clicked, and clicks it.</summary>
    private void ClickCell<T>(Func<T, bool> isWanted) where T : Component
    {
        const float notchesToTheTop = -100;
        if (Reachable() is null) game.Scroll(Armoury.TopList().SceneObject, notchesToTheTop);
        Repeat(() => game.Scroll(Armoury.TopList().SceneObject, 1), until: () => Reachable() is not null);
        Click(Reachable()!);

        SceneObject? Reachable() =>
            Armoury.Cells<T>().Where(isWanted).Select(cell => cell.SceneObject).FirstOrDefault(Hand.CanReach);
    }
}
