/*
 * Checks how the camera rig moves, follows, shakes and is dragged, by stepping frames and reading
 * the rig and its camera. Scripted moves come in through CameraController.SetAnimation, shakes
 * through a raised world event, and following through the leader that PuppetBattle reports. Rig
 * and camera are reached through static members, so each test reads them after the scene has
 * opened.
 */
namespace LanternDrift.Tests;

public sealed class CameraRigTests : PuppetBattle
{
    private static CameraController Rig => CameraController._Instance!;

    /// <summary>
    /// Read from the blackout object's animator state: 1 while the scene is darkened, 0 when it is
    /// clear.
    /// </summary>
    private static int Darkness => Rig.SceneObject.Find("SceneBlackout2")!.Get<Animator>()!.GetInt(Actor._StateHash);

    [Fact]
    public void A_move_that_is_asked_for_in_every_frame_runs_once_darkens_and_returns()
    {
        var origin = (Rig._Tilt, Rig._Zoom);
        for (var frame = 0; frame < 120; frame++)
        {
            // Repeating the request must not restart the move, or tilt 50 and distance 15 would
            // not be reached and held. Once the requests stop, 0.35 seconds are enough to return
            // to the origin.
            CameraController.SetAnimation(7, 2, 50, 15, final: false);
            Step();
        }

        Assert.Equal(50, Rig._Tilt, 0.1);
        Assert.Equal(15, Vector3.Distance(Rig.SceneObject.Position, CameraController._Camera!.SceneObject.Position), 0.1);
        Assert.Equal(1, Darkness);

        StepSeconds(0.35f);
        Assert.Equal((origin, 0), ((Rig._Tilt, Rig._Zoom), Darkness));
    }

    [Fact]
    public void The_rig_brakes_onto_a_leader_twenty_away_in_two_seconds()
    {
        AddActor(Emri);
        AddActor(Fenlo, new Vector3(20, 0, 0)).SwitchLeader();

        StepSeconds(1);
        // Even braking over two seconds covers 20 * (1 - 0.5 * 0.5) = 15 in the first one, where a
        // constant speed would give 10.
        Assert.Equal(15, Rig.SceneObject.Position.X, 0.2);
        StepSeconds(1.05f);
        Assert.Equal((20, false), (Rig.SceneObject.Position.X, Rig._SmoothFollow));
        Assert.True(CameraController.RaycastCenter(out var middle));
        Assert.Equal(20, middle.X, 0.01);
    }

    [Fact]
    public void A_pause_in_the_middle_of_a_shake_leaves_the_camera_straight()
    {
        var camera = CameraController._Camera!.SceneObject;
        Reports.Raise(World.EventType.eCameraShake, 2);
        Step(4);
        // Without this check the final assertion would also pass if the shake had never begun.
        Assert.NotEqual(Vector3.Zero, camera.LocalPosition);

        World.SetPause(true, false);
        World.SetPause(false, false);
        Step();
        Assert.Equal(Vector3.Zero, camera.LocalPosition);
    }

    [Fact]
    public void Without_a_leader_the_dragged_ground_stays_under_the_pointer()
    {
        UIBattle.Instance!.Hide();
        Vector2 from = Screen.Size / 2;
        Vector2 to = from + new Vector2(300, 100);
        this.Press(from);
        // The grabbed ground point is kept from before the drag. Projected through the moved
        // camera, it has to land within one pixel of the pointer's new place.
        var held = Input.Pointers[0].WorldPoint;
        this.MoveTo(Vector2.Lerp(from, to, 0.5f));
        this.MoveTo(to);

        var seenAt = CameraController._Camera!.ToViewport(held).AsVector2() * Screen.Size;
        Assert.True(Vector2.Distance(to, seenAt) < 1, $"It shows at {seenAt}.");
    }
}
