using System.Numerics;

namespace LanternDrift.Tests;

public sealed class WorldHintTests : IDisposable
{
    private const int Boss = 591;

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

        var middle = Hand.MiddleOf(Assert.Single(Indicators).SceneObject);
        Assert.True(Vector2.Distance(new Vector2(x, y), middle) < 2, $"It stands at {middle}.");

        var pointsTo = Hand.Find("Pin/Arrow").Right.AsVector2();
        Assert.True(Vector2.Dot(pointsTo, Vector2.Normalize(new Vector2(right, up))) > 0.99f, $"It points to {pointsTo}.");
    }

    [Fact]
    public void A_pin_lies_on_no_portrait_goal_boss_or_button()
    {
        StagedBattle.CallSquad();
        _battle.AddMob(Boss);
        _battle.Wait();
        var thing = Mark(new Vector3(100, 0, 20));
        for (var degrees = 0; degrees < 360; degrees += 5)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            thing.Position = CameraController._Camera!.SceneObject.ToWorld(new Vector3(100 * cos, 100 * sin, 20));
            _battle.Step();

            var pin = Hand.Find("Pin").Get<Box>()!.ScreenRect;
            foreach (var plate in UIBattle.Instance!.Plates.Where(plate => plate.SceneObject.IsActiveInHierarchy))
                Assert.False(Overlap(pin, plate.ScreenRect), $"At {degrees} degrees it lies on {plate.SceneObject.Name}.");
        }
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

    private static bool Overlap(Rect a, Rect b) => a.X < b.Right && b.X < a.Right && a.Y < b.Top && b.Y < a.Top;

    /// <param name="place">As the camera sees it.</param>
    private SceneObject Mark(Vector3 place)
    {
        var thing = new SceneObject("Thing") { Position = CameraController._Camera!.SceneObject.ToWorld(place) };
        thing.Add<WorldHint>();
        _battle.Step(2);
        return thing;
    }
}
