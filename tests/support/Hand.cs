using System.Numerics;

namespace LanternDrift.Tests;

/// <summary>
/// Plays as a player does: through real pointer and key events, a frame at a time. Whatever is hidden, covered or off
/// the screen can't be reached, and trying to fails the test.
/// </summary>
public static class Hand
{
    private const int DragSteps = 6;

    /// <summary>The topmost active object with this name, or with this path of names such as "UIHint/Close".</summary>
    public static SceneObject Find(string path)
    {
        var found = Scenes.Roots.SelectMany(root => root.Tree()).Where(each => each.IsActiveInHierarchy);
        foreach (var name in path.Split('/'))
            found = found.SelectMany(above => above.Tree()).Where(each => each.IsActiveInHierarchy && each.Name == name);

        return found.LastOrDefault() ?? throw new InvalidOperationException($"Nothing on the screen is called \"{path}\".");
    }

    public static T Find<T>(string path) where T : class =>
        Find(path).Get<T>() ?? throw new InvalidOperationException($"\"{path}\" has no {typeof(T).Name}.");

    /// <summary>The topmost active label with exactly this text. Clicking it clicks the control that it belongs to.</summary>
    public static Label FindText(string text) =>
        Scenes.FindAll<Label>().LastOrDefault(label => label.Text == text)
        ?? throw new InvalidOperationException($"No label says \"{text}\". They say: {string.Join(" | ", Texts())}");

    /// <summary>What the active labels say.</summary>
    public static IEnumerable<string> Texts() =>
        Scenes.FindAll<Label>().Where(label => label.Enabled && label.Text != "").Select(label => label.Text);

    public static Vector2 MiddleOf(SceneObject target) => target.GetOrAdd<Box>().ScreenRect.Center;

    public static void Click(this TestRun run, string path) => run.Click(Find(path));

    public static void Click(this TestRun run, Component target) => run.Click(target.SceneObject);

    /// <summary>Looks first, as a player does where a click costs something.</summary>
    public static void Click(this TestRun run, SceneObject target)
    {
        if (CanReach(target)) run.StepUntil(() => IsNoticed(target));
        run.Click(Reach(target));
    }

    public static void Click(this TestRun run, Vector2 pixel)
    {
        run.Press(pixel);
        run.Release();
    }

    public static void MoveTo(this TestRun run, Vector2 pixel)
    {
        Input.MovePointer(pixel);
        run.Step();
    }

    public static void Press(this TestRun run, SceneObject target) => run.Press(Reach(target));

    public static void Press(this TestRun run, Vector2 pixel)
    {
        Input.MovePointer(pixel);
        Input.PressPointer();
        run.Step();
    }

    public static void Release(this TestRun run)
    {
        Input.ReleasePointer();
        run.Step();
    }

    /// <summary>Drags by so many pixels, y up, and lets go while still moving.</summary>
    public static void Drag(this TestRun run, SceneObject target, Vector2 by) => run.Drag(Reach(target), by);

    public static void Drag(this TestRun run, Vector2 start, Vector2 by)
    {
        run.Press(start);
        for (var step = 1; step <= DragSteps; step++)
            run.MoveTo(start + by * step / DragSteps);

        run.Release();
    }

    public static void Drag(this TestRun run, SceneObject target, SceneObject onto) =>
        run.Drag(target, MiddleOf(onto) - MiddleOf(target));

    /// <summary>
    /// Turns the wheel towards the player, so that a list shows later rows, and waits until it has come to rest.
    /// </summary>
    public static void Scroll(this TestRun run, SceneObject target, float notches)
    {
        Input.MovePointer(Reach(target));
        Input.TurnWheel(new Vector2(0, -notches));
        run.StepSeconds(1);
    }

    /// <summary>Types into the field that has the focus.</summary>
    public static void Type(this TestRun run, string text)
    {
        Input.Type(text);
        run.Step();
    }

    /// <summary>Presses the keys one after another, as for a shortcut, and lets go of all.</summary>
    public static void PressKeys(this TestRun run, params Key[] keys)
    {
        foreach (var key in keys)
            Input.PressKey(key);

        foreach (var key in keys)
            Input.ReleaseKey(key);

        run.Step();
    }

    /// <summary>Whether a pointer on its middle hits it, or the control that it is the label of.</summary>
    public static bool CanReach(SceneObject target)
    {
        Canvas.LayOutAll();
        var control = target.Get<Label>() is null ? null : target.GetInParents<Control>();
        return HitAt(MiddleOf(target))?.IsInside(control?.SceneObject ?? target) == true;
    }

    /// <summary>Whether a click would count. What spends something takes none before it can have been seen.</summary>
    public static bool IsNoticed(SceneObject target) => target.GetInParents<Button>() is not { IsNoticed: false };

    private static SceneObject? HitAt(Vector2 pixel) =>
        new Rect(Vector2.Zero, Screen.Size).Contains(pixel) ? Input.HitAt(pixel) : null;

    private static Vector2 Reach(SceneObject target)
    {
        if (CanReach(target)) return MiddleOf(target);

        var hit = HitAt(MiddleOf(target))?.ToString() ?? "nothing";
        throw new InvalidOperationException($"{target} can't be reached: at {MiddleOf(target)} the pointer hits {hit}.");
    }
}
