/*
 * Checks the rules that decide whether and when the client moves to another screen: unlock
 * conditions asked of the server, go buttons, and actions delayed until a condition holds. Time
 * moves only as the tests step it, so each effect is asserted after a step that gives it room to
 * happen.
 */
using LanternDrift.Server;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class NavigationTests
{
    private const int AfterFirstStage = 1;

    private static TestGame NewPlayer() => new TestGame(FirstState.Beginning).EnterLobby();

    [Fact]
    public void Conditions_are_asked_in_one_request_and_again_only_after_clearing()
    {
        using var game = NewPlayer();
        // Entering the lobby may already have sent such requests, so only those after this count
        // are judged.
        var before = game.Sent<CheckConditions_CS>().Count;
        var unlocks = new UnlockComponent();

        // The zero and the second 2 drop out, which leaves [2, 3]; the next 2 is already known and
        // sends nothing until Clear forgets it.
        Ask(2, 0, 3, 2);
        Ask(2);
        unlocks.Clear();
        Ask(2);

        Assert.Equal([[2, 3], [2]], game.Sent<CheckConditions_CS>().Skip(before).Select(sent => sent.ConditionIds.ToArray()));

        void Ask(params int[] ids)
        {
            foreach (var id in ids)
                unlocks.Add(id);

            unlocks.RequestData();
            game.Settle();
        }
    }

    [Theory]
    [InlineData(AfterFirstStage, "unlock_1_name")]
    [InlineData(99, "99 condition fail.")]
    [InlineData(0, null)]
    public void A_go_button_leaves_its_screen_only_when_the_target_is_open(int unlockId, string? toast)
    {
        using var game = NewPlayer();
        UIElement.Open();
        game.StepSeconds(0.5f);

        GoButton.FollowAccess(unlockId, [(int)eUIType.UILobbyMain]);
        game.StepSeconds(0.5f);

        // A toast means a refusal, and then the screen must still be open.
        Assert.Equal(toast is not null, UIManager.IsOpen<UIElement>());
        if (toast is null) Assert.IsType<UILobbyMain>(UIManager.GetTopPanel());
        else Assert.Contains(UITools.GetLocalizeText(toast), Hand.Texts());
    }

    /// <summary>
    /// Five seconds are played. A condition that holds after 1 second runs the action once and not
    /// again; one that needs 4 seconds comes after the wait has been given up; and Go ends the wait
    /// even when its target is None.
    /// </summary>
    [Theory]
    [InlineData(1, false, 1)]
    [InlineData(1, true, 0)]
    [InlineData(4, false, 0)]
    public void A_delayed_action_runs_once_unless_it_is_too_late_or_the_player_went_on(float holdsAfter, bool goes, int runs)
    {
        using var run = UIRun.WithFiles();
        var began = Time.Now;
        var count = 0;
        RedirectionUI.DoDelayAction(() => Time.Now - began >= holdsAfter, () => count++);
        if (goes) RedirectionUI.Go(eUIType.None);

        run.StepSeconds(5);
        Assert.Equal(runs, count);
    }
}
