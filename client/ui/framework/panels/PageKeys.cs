namespace LanternDrift.Client;

/// <summary>
/// Lets Space and Enter click the button on its object, which covers the whole screen, unless something else lies over that.
/// </summary>
[Needs(typeof(Button))]
public sealed class PageKeys : Component
{
    private static int _actedInFrame;

    private Button _button = null!;

    /// <summary>A pixel of the window's corner: nothing but what covers the screen stops a pointer there.</summary>
    private static Vector2 Corner => Vector2.One;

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
