namespace LanternDrift.Client;

/// <summary>
/// Lets Space and Enter click the button on its object, unless something else lies over that. It is for what only goes on:
/// the pages of a story, rewards, a victory.
/// </summary>
[Needs(typeof(Button))]
public sealed class PageKeys : Component
{
    private static int _actedInFrame;

    private Button _button = null!;

    /// <summary>A pixel in the button's corner, where what stands on a page leaves the page itself free.</summary>
    private Vector2 Corner => SceneObject.Get<Box>()!.ScreenRect.Min + Vector2.One;

    protected override void OnCreate() => _button = SceneObject.Get<Button>()!;

    protected override void OnUpdate()
    {
        if (!Input.WasPressed(Key.Space) && !Input.WasPressed(Key.Enter)) return;

        // The page that comes may have such a button too.
        if (_actedInFrame == Time.Frame || Input.HitAt(Corner) != SceneObject) return;

        _actedInFrame = Time.Frame;
        _button.Click();
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _actedInFrame = 0;
}
