using System.Numerics;

namespace LanternDrift.Tests;

public sealed class WorldHintTests : IDisposable
{
    private readonly StagedBattle _battle = new();

    private static List<UIWorldHintItem> Indicators => Scenes.FindAll<UIWorldHintItem>();

    private static bool IsShown => StagedBattle.Shows("Pin");

    public void Dispose() => _battle.Dispose();

    [Theory]
    [InlineData(100, 0, 20, 1632, 540)]
    [InlineData(0, 100, 20, 960, 918)]
    [InlineData(-100, -100, 20, 582, 162)]
    [InlineData(100, 0, -20, 1632, 540)]
    [InlineData(0, -1, -20, 960, 162)]
    public void An_indicator_stands_on_the_frame_towards_its_thing_even_one_behind_the_camera(
        float right, float up, float ahead, float x, float y)
    {
        Mark(new Vector3(right, up, ahead));

        var middle = Hand.MiddleOf(Hand.Find("Pin"));
        Assert.True(Vector2.Distance(new Vector2(x, y), middle) < 2, $"It stands at {middle}.");

        var pointsTo = Hand.Find("Pin/Arrow").Right.AsVector2();
        Assert.True(Vector2.Dot(pointsTo, Vector2.Normalize(new Vector2(right, up))) > 0.99f, $"It points to {pointsTo}.");
    }

    [Fact]
    public void An_indicator_hides_while_its_thing_is_seen_and_goes_with_it()
    {
        var thing = Mark(new Vector3(100, 0, 20));
        UIWorldHint.Instance!.AddHint(thing.Get<WorldHint>()!);
        Assert.Single(Indicators);

        thing.Position = CameraController._Camera!.SceneObject.ToWorld(new Vector3(1, 1, 20));
        _battle.Step();
        Assert.False(IsShown);

        thing.Active = false;
        _battle.Step();
        Assert.Empty(Indicators);
    }

    /// <param name="place">As the camera sees it.</param>
    private SceneObject Mark(Vector3 place)
    {
        var thing = new SceneObject("Thing") { Position = CameraController._Camera!.SceneObject.ToWorld(place) };
        thing.Add<WorldHint>();
        _battle.Step(2);
        return thing;
    }
}
