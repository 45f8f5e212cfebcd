/*
 * Checks the blocker that keeps the pointer off the game while something is pending. Holds are
 * either anonymous, counted by SetBlock, or named, set by Lock with an optional action for when
 * time runs out. A hold asks for the blocker panel if there is none, so tests settle before they
 * look at the pointer. IsLock tells the state, StopsPointer what the player would feel.
 */
namespace LanternDrift.Tests;

public sealed class ScreenLockTests : IDisposable
{
    private readonly UIRun _run = UIRun.WithGameContent();

    /// <summary>
    /// Tests a point in the corner, so a blocker that does not cover the whole window fails.
    /// </summary>
    private static bool StopsPointer => Input.HitAt(Vector2.One)?.GetInParents<UIScreenBlock>() is not null;

    /// <summary>
    /// Single throws unless there is exactly one; Tree also finds it while it is inactive.
    /// </summary>
    private SceneObject Spinner => _run.Canvas.Tree().Single(each => each.Name == "Circle");

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Anonymous_holds_count_and_never_fall_below_nothing()
    {
        UIManager.OpenUIPanel(UIScreenBlock.Address);
        _run.Settle();
        Assert.False(StopsPointer);

        // The first false meets a count of 0 and must leave it there. The count then goes 1, 2, 1,
        // so the lock holds; had it gone to -1, it would end at 0.
        foreach (var block in (bool[])[false, true, true, false])
            UIScreenBlock.SetBlock(block);

        _run.Step();
        Assert.Equal((true, true), (UIScreenBlock.IsLock(), StopsPointer));

        UIScreenBlock.SetBlock(false);
        _run.Step();
        Assert.Equal((false, false), (UIScreenBlock.IsLock(), StopsPointer));
    }

    [Fact]
    public void A_hold_stops_the_next_click_of_the_same_frame_in_a_window_of_any_shape()
    {
        UIManager.OpenUIPanel(UIScreenBlock.Address);
        _run.Settle();
        Screen.Resize(720, 1280);
        _run.Step();

        // No frame runs after this, so the blocker must stop the pointer at once.
        UIScreenBlock.SetBlock(true);

        Assert.True(StopsPointer);
    }

    [Fact]
    public void Holds_before_there_is_a_blocker_bring_one_that_shows_at_once()
    {
        UIScreenBlock.SetBlock(true);
        UIScreenBlock.Lock("early");
        UIManager.OpenUIPanel(UIScreenBlock.Address);
        _run.Settle();

        Assert.True(StopsPointer);
        // The holds have already asked for a blocker, so the explicit open must not add a second
        // one.
        Assert.Single(_run.Canvas.GetAllInChildren<UIScreenBlock>(includeInactive: true));
    }

    [Fact]
    public void A_blocker_whose_open_was_cancelled_is_asked_for_again()
    {
        UIScreenBlock.SetBlock(true);
        UIManager.CloseUIPanelAll();
        _run.Settle();

        UIScreenBlock.SetBlock(true);
        _run.Settle();

        Assert.True(StopsPointer);
    }

    [Fact]
    public void After_30_real_seconds_every_time_out_action_runs_once_and_may_lock_again()
    {
        _run.ExpectError("broken action");
        _run.ExpectError("UIScreenBlock same Lock key:lost");
        _run.ExpectError("UIScreenBlock no Unlock key:lost");
        List<string> ran = [];
        UIScreenBlock.Lock("throws", () => throw new InvalidOperationException("broken action"));
        UIScreenBlock.Lock("lost", () => ran.Add("lost"));
        // The key is taken, so this is reported and its action dropped; the first action for the
        // key stays.
        UIScreenBlock.Lock("lost", () => ran.Add("refused"));
        UIScreenBlock.Lock("answered", () => ran.Add("answered"));
        UIScreenBlock.Lock("retries", () => UIScreenBlock.Lock("again", () => ran.Add("again")));
        UIScreenBlock.Unlock("answered");
        UIScreenBlock.SetBlock(true);
        _run.Settle();
        // Stops game time, so only real time can bring the time-out.
        Time.Scale = 0;

        _run.Step(29, seconds: 1);
        Assert.Empty(ran);
        _run.Step(2, seconds: 1);
        // The action that throws does not stop the others, and "answered" was unlocked in time.
        // The pointer is still stopped because "retries" has locked "again".
        Assert.Equal(("lost", true), (string.Join(' ', ran), StopsPointer));

        UIScreenBlock.Unlock("lost");
        UIScreenBlock.Unlock("again");
        // The anonymous hold was never released by hand, so the time-out must have cleared it as
        // well.
        Assert.False(UIScreenBlock.IsLock());
    }

    [Fact]
    public void Clearing_drops_the_actions_unrun()
    {
        var ran = false;
        UIScreenBlock.Lock("dropped", () => ran = true);
        _run.Settle();

        UIScreenBlock.ClearLock();
        _run.Step(40, seconds: 1);

        Assert.Equal((false, false), (ran, StopsPointer));
    }

    [Fact]
    public void The_spinner_shows_three_seconds_after_the_last_hold_and_turns_clockwise()
    {
        UIScreenBlock.SetBlock(true);
        _run.StepSeconds(2.9f);
        UIScreenBlock.SetBlock(true);
        _run.StepSeconds(2.9f);
        // 5.8 seconds after the first hold but only 2.9 after the second, which started the wait
        // afresh.
        Assert.False(Spinner.IsActiveInHierarchy);

        _run.StepSeconds(0.85f);

        Assert.True(Spinner.IsActiveInHierarchy);
        // Up has turned to the right, a quarter turn clockwise, 0.75 seconds after the
        // three-second mark.
        Assert.Equal(1, Vector3.Transform(Vector3.UnitY, Spinner.LocalRotation).X, tolerance: 0.01);
    }
}
