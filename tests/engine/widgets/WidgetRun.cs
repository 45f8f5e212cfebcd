namespace LanternDrift.Tests;

/// <summary>A run with the game's own styles, in a window of the reference size, where a unit is a pixel.</summary>
public abstract class WidgetRun() : TestRun(typeof(WidgetRun).Assembly)
{
    protected static void AssertNear(Rect expected, Rect actual) =>
        Assert.True(Vector2.Distance(expected.Min, actual.Min) + Vector2.Distance(expected.Size, actual.Size) < 0.01f,
            $"Expected {expected}, but it is {actual}.");

    /// <summary>Where an object stands in the window, in pixels.</summary>
    protected static Rect RectOf(string name) => Hand.Find<Box>(name).ScreenRect;

    protected SceneObject Show(string xml)
    {
        var canvas = Template.Parse($"<canvas>{xml}</canvas>").Instantiate();
        Step(2);
        return canvas;
    }
}
