using System.Numerics;
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class RaycasterTests
{
    [Fact]
    public void A_pointer_hits_the_ground_that_is_drawn_under_it_though_the_camera_draws_smaller()
    {
        using var battle = new StagedBattle();
        var camera = CameraController._Camera!;
        camera.Target = new RenderTarget(640, 360);
        var ground = new Vector3(3, 0, -4);

        battle.MoveTo(camera.ToViewport(ground).AsVector2() * Screen.Size);

        Assert.True(Vector3.Distance(ground, Input.Pointers[0].WorldPoint) < 0.01f, $"It hits {Input.Pointers[0].WorldPoint}.");
    }
}
